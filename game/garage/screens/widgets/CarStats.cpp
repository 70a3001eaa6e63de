/*
 * Writes a machine's name and level into two labels; the id is remembered, so Refresh can be
 * called again without the car.
 */
#include "game/garage/screens/widgets/CarStats.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"

static const Known<CarStats> known("CarStats");

void CarStats::UpdateForCar(const Car* car) {
    if (!car) return;
    m_carId = car->_carId();
    Refresh();
}

void CarStats::Refresh() {
    // Without a known machine the labels keep their old text.
    if (m_carId.empty() || !Config::Instance()->GetPresetSettings(m_carId)) return;
    _carName->text(CarHelper::GetCarName(m_carId));
    _carLevel->text(std::to_string(CarsManager::GetCarLevel(m_carId) + 1));
}
