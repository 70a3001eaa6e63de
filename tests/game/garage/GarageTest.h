#pragma once

#include "game/configuration/Config.h"
#include "game/core/ApplicationEvents.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"
#include "tests/game/ScreenTest.h"

/// For the garage's screens. The player owns the first three machines.
class GarageTest : public ScreenTest {
protected:
    static const std::string& Car(size_t place) { return Config::Settings()->presetCarIds[place]; }
    static std::string Tile(size_t place) { return Car(place) + "Button"; }
    static int Gold() { return CurrencyManager::GetCurrency(Currency::Gold); }
    /// The menu shows it at once.
    static void Give(size_t place, int level, int shards) {
        CarsManager::SetCarLevel(Car(place), level);
        Player::cars().CreateAndGetData(Car(place)).shards(shards);
        EventManager::Raise(ProfileUpdated(true, true));
        Pass(0.1f);
    }
};
