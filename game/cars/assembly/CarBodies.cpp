/*
 * Finds a car template by its id, through a map built on the first lookup.
 */
#include "game/cars/assembly/CarBodies.h"

#include "engine/base/Log.h"
#include "game/cars/body/Car.h"

static const KnownAsset<CarBodies> known("CarBodies");

Car* CarBodies::GetBody(std::string_view id) {
    if (m_bodiesCache.empty())
        for (auto& body : m_bodies) {
            // Without an id it can't be looked up; of two with the same id, the later stays.
            if (body->bodyId().empty())
                Log::In("configs").Error("Empty body in for car prefab '{0}'", body->object().name());
            else
                m_bodiesCache[body->bodyId()] = body;
        }
    auto found = m_bodiesCache.find(id);
    return found == m_bodiesCache.end() ? nullptr : found->second.get();
}
