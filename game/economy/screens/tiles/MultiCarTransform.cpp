/*
 * Finds a car's own transform by its id, or `m_default` when the id is not listed or its entry is
 * empty.
 */
#include "game/economy/screens/tiles/MultiCarTransform.h"

#include <algorithm>

#include "engine/objects/Known.h"

static const Known<MultiCarTransform> known("MultiCarTransform");

Object* MultiCarTransform::GetCarTransform(std::string_view carId) const {
    auto own = std::ranges::find(m_carTransformSettings, carId, &CarTransformSettings::carId);
    return own != m_carTransformSettings.end() && own->carTransform ? own->carTransform : m_default;
}
