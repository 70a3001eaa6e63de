/*
 * Lists the trail renderers below the object when authored; Clean then clears those that still
 * exist.
 */
#include "game/cars/effects/TrailCleaner.h"

#include "engine/objects/Known.h"

static const Known<TrailCleaner> known("TrailCleaner");

void TrailCleaner::OnAuthored() {
    m_renderers.clear();
    for (auto* trail : object().GetAllBelow<TrailRenderer>(true)) m_renderers.emplace_back(trail);
}

void TrailCleaner::Clean() {
    for (auto& trail : m_renderers)
        if (trail) trail->Clear();
}
