#include "game/garage/screens/menu/CarSelectButton.h"

#include <cmath>

#include "engine/graphics/Material.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"

static const Known<CarSelectButton> known("CarSelectButton");

namespace {

constexpr float farthestSeen = 2.5f;  // places from the middle, on the longest phones

// World units, in the middle and one place beside it
constexpr Vector2 onTheDisc = {0, -0.7f};
constexpr Vector2 besideIt = {4.5f, -0.72f};
constexpr float betweenOthers = 3.2f;
constexpr float sizeOnTheDisc = 0.59f;
constexpr float sizeBesideIt = 0.34f;

}  // namespace

void CarSelectButton::SpawnCar(const std::string& carId, bool isNewUnlock) {
    m_carId = carId;
    SetAvailable(Player::progress().PlayerHasUnlockedCar(carId) && !isNewUnlock);
}

void CarSelectButton::SetAvailable(bool available) {
    m_isAvailable = available;
    m_lock->active(!available);
    if (!m_sourceCar) return;
    m_sourceCar->SetMaterial(available ? Ref<Material>() : m_notAvailableMaterial);
    m_sourceCar->isAnimated(available);
}

void CarSelectButton::Build() {
    m_sourceCar = CarHelper::SpawnPresetCar(m_carId, true, Cars::CarsManager::GetCarLevel(m_carId), false);
    m_sourceCar->object().SetParent(&object(), Keep::Values);
    m_sourceCar->EnableShadow();
    m_sourceCar->mode(GameplayElementMode::UI);
    CarHelper::RemovePhysicsComponents(m_sourceCar->object());
    SetAvailable(m_isAvailable);
}

void CarSelectButton::Place(float places) {
    float distance = std::abs(places);
    object().active(distance < farthestSeen);
    if (!object().active()) return;
    if (!m_sourceCar) Build();

    float aside = std::min(distance, 1.0f);
    Vector2 place = Lerp(onTheDisc, besideIt, aside);
    place.x = std::copysign(place.x + betweenOthers * (distance - aside), places);
    object().localPosition(place);
    float size = Lerp(sizeOnTheDisc, sizeBesideIt, aside);
    object().localScale({size, size});
    m_sourceCar->RotateWheels(place.x * m_physicalCarRotationRatio);
    m_sourceCar->Get<SortingGroup>()->sortingOrder(static_cast<int>(-10 * distance));
}
