/*
 * Spawns the selected car at its current level on the first run. The car is read only then, so a
 * selection made later is not followed.
 */
#include "game/leagues/screens/ChosenMachine.h"

#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"

static const Known<ChosenMachine> known("ChosenMachine");

void ChosenMachine::OnFirstRun() {
    const std::string& car = Player::progress().campaignSelectedCar;
    CarHelper::SpawnUiCar(object().MakeRect(), car, true, CarsManager::GetCarLevel(car),
                          AspectFitter::Mode::FitInParent, Alignment::LowerCenter, false, false);
}
