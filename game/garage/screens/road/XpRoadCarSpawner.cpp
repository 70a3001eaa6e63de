/*
 * Paints the name and rarity colors as soon as the id is set, but leaves the costly part, the
 * machine itself, to the first late frame in which its renderer is not clipped.
 */
#include "game/garage/screens/road/XpRoadCarSpawner.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/economy/rewards/Reward.h"
#include "game/garage/screens/widgets/ShownCar.h"
#include "game/ui/live/GameplayToUI.h"

static const Known<XpRoadCarSpawner> known("XpRoadCarSpawner");

/// The board comes into view before its machine does, so it is painted at once.
void XpRoadCarSpawner::SetCarId(const std::string& carId) {
    m_carId = CarHelper::GetCarSettingsInfo(carId).id;
    m_carName->text(CarHelper::GetCarName(m_carId));
    for (auto& element : m_rareColoredElements)
        element->color(CarHelper::GetRarityColor(Rewards::RarityOfCar(m_carId)));
}

void XpRoadCarSpawner::OnLateFrame() {
    if (m_needToSpawnCarDeferred && !m_carRenderer->isClippedByCanvas()) SpawnCar();
}

void XpRoadCarSpawner::SpawnCar() {
    // Without an id the flag stays set, so the next late frame tries again.
    if (m_carId.empty()) return;
    ShownCar::Spawn(*m_carRenderer, m_carId, 0);
    m_needToSpawnCarDeferred = false;
}
