#pragma once

#include <gmock/gmock.h>

#include "game/arena/ArenaController.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/body/Car.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/player/Player.h"
#include "standins/backend/Host.h"
#include "tests/game/ScreenTest.h"

/// For tests of rooms, series and leagues, played against the local back end.
class LeaguesTest : public ScreenTest {
protected:
    using Leagues = CompetitiveLeagueController;

    /// With rooms and without interstitials, unless the rows say otherwise.
    void StartWith(std::string_view rows = "{}");

    static int Owned(Currency currency) { return CurrencyManager::GetCurrency(currency); }
    static int SavedGold();
    /// Of the chosen machine, with its levels seen already.
    static void SetReputation(int points);
    static void BecomeVip();

    /// From the menu. The plates are then called "1", "2" and so on, from the left.
    static void OpenRooms();

    static ArenaController& arena() { return *ArenaController::m_instance; }
    /// From the menu, over the room on which the scroll rests, into the countdown.
    static void EnterRoom();
    /// Waits for the next fight, ends it, and returns when its plate is seen.
    static void Decide(bool isWon);
    /// Two fights, up to the button of the final screen.
    static void PlaySeries(bool isWon);

    /// Waits for an opening of boxes, and touches the screen until it is over.
    static void OpenBoxes();

    /// Gives the player the points for this place, counted from 1, and tells the game.
    void TakePlace(const std::string& leagueId, int place, double secondsLeft);

    /// Pictures at all three sizes, for whoever sets PICTURES to look at them.
    static void Look(const std::string& name);
};
