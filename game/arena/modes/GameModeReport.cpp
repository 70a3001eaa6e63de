/*
 * Reports how fights and series ended, to analytics as one event and to the back end as a league
 * result. PostResultScreen covers series that ran to a decision, and OnExitGameplay those that the
 * player quits while they are open. Both take their parameters from GetGameLevelCompletedParams,
 * which reads the two cars, the arena and the flags that the manager gathered during the fight, so
 * they need the fight's objects to be still alive.
 */
#include <algorithm>

#include "game/arena/ArenaController.h"
#include "game/arena/CustomArena.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/leagues/RoomStakes.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/services/analytics/FPSMeter.h"

// What is told of a series to analytics and to the back end

static void LogLevelCompleted(const ValueMap& parameters) {
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "GAME_LEVEL_COMPLETED", parameters,
                                  ETrackingEndpoint::AMPLITUDE);
}

void GameModeManager::PostResultScreen(Car* player1Car, Car* player2Car) {
    // Fights inside an open series are not reported one by one, except in the campaign, where each
    // call sends the event.
    if (m_modeResult != GameResult::InProgress || m_gameMode == GameMode::Campaign)
        LogLevelCompleted(GetGameLevelCompletedParams(player1Car, player2Car));
    // The back end hears of wins and losses alone, and only when both cars are there to be
    // described.
    bool isDecided = m_modeResult == GameResult::Won || m_modeResult == GameResult::Lost;
    if (m_gameMode == GameMode::CompetitiveLeague && isDecided && player1Car && player2Car) {
        int points = GetTotalLeaguePoints();
        // The first argument tells whether the player won, read from the opponent's death. Rooms
        // are an index from 0 on the device and are sent from 1, so index 0 goes out as room 1.
        ClientMessages::SaveMatchResult(player2Car->IsDead(), player1Car->_carId(), generatedSeriesId, points,
                                        Player::progress().selectedRoomId + 1);
        // The next series may end before the back end has answered.
        if (auto* league = CompetitiveLeagueController::Instance())
            league->UpdatePlayerData(CompetitiveLeagueController::playerPosition(), points);
    }
    CompetitiveLeagueController::EnableAutomaticSequenceDisplay();
}

int GameModeManager::GetTotalLeaguePoints() const {
    if (!CompetitiveLeagueController::currentLeague()) return 0;
    int points = CompetitiveLeagueController::playerScore();
    // The reward is added for a won series in a running league: a score of 120 and a reward of 30
    // Xp make 150, while a loss or an expired league leaves 120. A negative reward counts as 0, so
    // that a win cannot lower the score.
    if (!CompetitiveLeagueController::leagueIsExpired() && m_modeResult == GameResult::Won) {
        int won = RoomStakes::GetReward(true).GetSummaryCurrency(Currency::Xp, false);
        points = Amounts::Sum(points, std::max(0, won));
    }
    return std::max(0, points);
}

void GameModeManager::OnExitGameplay(Car* player1Car, Car* player2Car, bool userInitiated) {
    // Read before the mode is told of the exit, because the mode may settle the result there and
    // the quit would then go unreported.
    bool isOpen = m_modeResult == GameResult::InProgress;
    if (m_modeInstance) m_modeInstance->OnExitGamePlay(player1Car, player2Car, userInitiated);
    if (!userInitiated || !isOpen) return;
    ValueMap parameters = GetGameLevelCompletedParams(player1Car, player2Car);
    // With the opponent still alive the parameters would say "fail" and name the last hit, so both
    // entries are overwritten. If a car is missing, these two are all that is sent.
    parameters["result"] = "quit";
    parameters["reason_of_death"] = "";
    LogLevelCompleted(parameters);
}

/// How often something happened to a car; -1 when the opponent had nothing to do it with.
static int Suffered(int count, const Car& opponent, bool (CarPartWeapon::*canDo)() const) {
    // An actual hit is proof enough, so weapons are searched only below 1. With a count of 0, an
    // opponent with a stunning weapon gives 0 and one without gives -1, which keeps "was spared"
    // apart from "could not happen".
    if (count >= 1) return count;
    bool could = std::ranges::any_of(opponent.Weapons(), [=](auto& weapon) { return (weapon->*canDo)(); });
    return could ? 0 : -1;
}

ValueMap GameModeManager::GetGameLevelCompletedParams(Car* player1Car, Car* player2Car) const {
    if (!player1Car || !player2Car) return {};
    const ArenaController& arena = *ArenaController::m_instance;
    const Config& config = *Config::Instance();
    const Car &own = *player1Car, &opponent = *player2Car;
    const auto* ownPreset = config.GetPresetSettings(own._carId());
    const auto* opponentPreset = config.GetPresetSettings(opponent._carId());
    // In the table below, a continuous shot count of 0 or more takes the place of the power shot
    // count, which is otherwise raised to at least -1.
    const Car::CarAnalytics counted = player1Car->analytics();
    // This judges the last fight, not the series, and counts as won when both cars died.
    bool isWon = opponent.IsDead();
    std::string mode = GetGameModeString();
    // Levels are told from 1, so a stored 20 is sent as 21, but tier and power are looked up with
    // the stored level. The layout is the name that GetArenaId stored last. Trophies are the
    // change since SetupMode and turn negative when more were spent than won.
    return {
        {"type", mode},
        {"result", isWon ? "won" : "fail"},
        {"car", ownPreset->analyticsId},
        {"layout", m_previousArenaName},
        {"fight_duration", static_cast<int>(arena.fightTime())},
        {"opponent_car", opponentPreset->analyticsId},
        {"reason_of_death", isWon ? "" : own.lastHitBy()},
        {"fps", arena.fpsMeter ? Value(arena.fpsMeter->GetData()) : Value()},
        {"game_mode", mode},
        {"flawless", false},
        {"car_level", own.level() + 1},
        {"opponent_car_level", opponent.level() + 1},
        {"fast_victory", m_gameMode == GameMode::CompetitiveLeague && isWon && IsFastFight()},
        {"badges", 0},
        {"destructible_layout", arena.Arena()->ArenaHasDestructibleGround()},
        {"car_rarity", ownPreset->rarity},
        {"opponent_car_rarity", opponentPreset->rarity},
        {"restore", m_replaceUsedInFight},
        {"repair", m_repairUsedInFight},
        {"trophies_got", CurrencyManager::GetCurrency(Currency::Trophies) - m_totalTrophies},
        {"ultimate", m_ultimateUsedInFight ? 1 : 0},
        {"ultimate_available", m_ultimateAvailableInFight ? 1 : 0},
        {"stunned", Suffered(counted.stunned, opponent, &CarPartWeapon::HasStunEffect)},
        {"frozen", Suffered(counted.frozen, opponent, &CarPartWeapon::HasFreezingEffect)},
        {"dash", counted.dash},
        {"stomp", counted.stomp},
        {"powershot", counted.continuousShot >= 0 ? counted.continuousShot : std::max(counted.powershot, -1)},
        {"start_health", counted.start_health},
        {"freeze_used", counted.freeze_used},
        {"stun_used", counted.stun_used},
        {"opponent_frozen", counted.opponent_frozen},
        {"opponent_stunned", counted.opponent_stunned},
        {"gadget_used", counted.gadget_used},
        {"shield_used", counted.shield_used},
        {"gadget_ammo_left", counted.gadget_ammo_left},
        {"car_tier", UpgradeManager::GetCarTier(own.level())},
        {"opponent_tier", UpgradeManager::GetCarTier(opponent.level())},
        {"car_power", CarHelper::GetCarPower(own._carId(), own.level())},
        {"opponent_power", CarHelper::GetCarPower(opponent._carId(), opponent.level())},
    };
}
