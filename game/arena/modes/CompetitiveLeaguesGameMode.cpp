/*
 * Runs a series in a room. Setup draws one opponent and lines it up against the player's selected
 * car. After a fight OnRoundFinished removes the loser's car, and once a side has none left it
 * sets the result, updates the streaks and saves. A won fight also gathers badge prizes and sends
 * icons flying, which only show the prizes. The win streak flows back into CreateOpponentCar,
 * where it can raise the next opponent's level. Leaving an open series counts as losing it.
 */
#include "game/arena/modes/CompetitiveLeaguesGameMode.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/EnumNames.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/cars/effects/PhysicalBonusController.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/core/RandomUtilities.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/leagues/RoomStakes.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"

void CompetitiveLeaguesGameMode::Setup(GameModeManager& manager) {
    ++Player::analytics().competitive_league_fights;
    AnalyticsController::SendProgressionEventIfNecessary();

    const std::string& own = Player::progress().campaignSelectedCar;
    CarInfo opponent = CreateOpponentCar(manager);
    // Stored only after CreateOpponentCar has returned, because that call still needs the previous
    // opponent's id for its filter.
    Player::progress().lastFoughtRoomEnemyId = opponent.carId;
    Player::Save();

    // With rooms hidden a single fight decides the series; otherwise a side has to lose twice. The
    // same opponent is queued both times.
    int cars = Config::Settings()->hideRooms ? 1 : 2;
    for (int i = 0; i < cars; ++i) {
        manager.AddCarForPlayer(
            1, {own, -1, CarsManager::GetCarLevel(own), CarsManager::GetZeroBasedCarRank(own) + 1, false});
        manager.AddCarForPlayer(2, opponent);
    }
}

// The opponent

std::vector<std::string> CompetitiveLeaguesGameMode::GetCarIdsList(const std::vector<int>& rarityChances) {
    using Cars::Rarity;
    // The order gives the weights their meaning: the first belongs to Common, the last to
    // Legendary.
    static const std::vector<Rarity> rarities = {Rarity::Common, Rarity::Rare, Rarity::Epic,
                                                 Rarity::Legendary};
    std::vector<float> weights(rarityChances.begin(), rarityChances.end());
    // Missing weights become 0 and surplus ones are dropped, so there is exactly one for each
    // rarity.
    weights.resize(rarities.size());
    Rarity rarity = RandomUtilities::WeightedRandom(rarities, weights);
    std::vector<std::string> ids = CarsManager::GetCarsByRarity(rarity);
    std::string list;
    for (const std::string& id : ids) list += (list.empty() ? "" : ",") + id;
    Log::Info("selected rarity: {0} available cars: {1}", EnumName(rarity), list);
    return ids;
}

CarInfo CompetitiveLeaguesGameMode::CreateOpponentCar(GameModeManager& manager) {
    const Log::In log("gameplay");
    const PlayerProgress& progress = Player::progress();
    const auto* room = RoomStakes::selectedRoom();

    std::vector<std::string> candidates =
        room ? GetCarIdsList(room->raritiesChances) : std::vector<std::string>();
    // A lone candidate skips the filter and stays available, even if it was the last opponent.
    if (candidates.size() > 1)
        candidates = manager.GetCarListFiltered(candidates, false, true, progress.lastFoughtRoomEnemyId);
    std::string car = manager.GetRandomCarId(candidates);
    log.Info("selected car: {0}", car);

    const std::string& own = progress.campaignSelectedCar;
    int reputation = CarsManager::GetCarReputation(own);
    int spread = std::max(Config::Settings()->matchmakingRepSpread, 0);
    // Reputation 100 with a spread of 20 draws around 80 to 120. Near the bottom, 5 - 20 would be
    // negative and becomes 0.
    int opponentReputation =
        std::max(0, Amounts::Sum(reputation, Random::Game().Range(-spread, Amounts::Sum(spread, 1))));
    const auto* row = Config::Instance()->GetCarReputationProgressData(opponentReputation);
    // Without a row there is neither a level bracket nor a rank, so the opponent falls back to
    // level 0 and rank 1 and the fight can still take place.
    if (!row) {
        log.Error("can't find progression for reputation {0}", opponentReputation);
        return {car, -1, 0, 1, false};
    }
    log.Info("current rep: {0} offset {1} resulting rep {2} rank {3}", reputation, spread, opponentReputation,
             row->level);

    // The player's own level is always among those that may be met.
    int ownLevel = CarsManager::GetCarLevel(own);
    // The bracket counts levels from 1, the cars count from 0, hence the -1. A bracket of 5 to 8
    // and an own level of 9 give 4 to 9.
    int low = std::min(ownLevel, Amounts::Sum(row->machinePowerMin, -1));
    int high = std::max(ownLevel, Amounts::Sum(row->machinePowerMax, -1));
    int level = Random::Game().Range(low, high + 1);
    log.Info("level bracket {0} to {1}, corrected {2} to {3} level result {4}", row->machinePowerMin,
             row->machinePowerMax, low + 1, high + 1, level + 1);

    int streak = progress.competitiveLeagueWinstreak;
    // Only whole levels count: an increase of 0.5 after 3 wins is 1.5, so 1 level.
    int bonus = Amounts::Round(std::floor(row->winstreakLevelIncrease * static_cast<float>(streak)));
    log.Info("win coefficient for {0} wins (coeff is {1}) winstreak is {2}", streak,
             row->winstreakLevelIncrease, bonus);

    int levels = UpgradeManager::GetCarMaxLevel();
    // The streak may lift the level above the bracket but not past the last one: with 10 levels, 8
    // + 3 ends at 9. The inner max keeps the upper bound from falling below 0, which std::clamp
    // requires, if there are no levels.
    level = std::clamp(Amounts::Sum(level, bonus), 0, std::max(0, levels - 1));
    log.Info("capped by max {0} to {1}", levels, level + 1);
    return {car, -1, level, row->level, false};
}

// The end of a fight

void CompetitiveLeaguesGameMode::OnRoundFinished(Car& player1Car, Car& player2Car) {
    GameModeManager& manager = *GameModeManager::Instance();
    PlayerProgress& progress = Player::progress();
    AnalyticsData& analytics = Player::analytics();
    // Only the opponent's death is tested, so if both cars are dead the player wins the fight.
    bool isWon = player2Car.IsDead();
    // Holds unless one of the branches below finds a side without cars and replaces it.
    manager.SetModeResult(GameResult::InProgress);
    manager.RemovePlayerCar(isWon ? 2 : 1);
    manager.SetFightResult(isWon ? GameResult::Won : GameResult::Lost);

    bool isDecided = manager.GetPlayerCarsLeft(2) == 0;
    if (manager.GetPlayerCarsLeft(1) == 0) {
        manager.SetModeResult(GameResult::Lost);
        CountLostSeries();
        Player::Save();
    } else if (isDecided) {
        // The loss counters are reset here, the win counters in CountLostSeries, so a finished
        // series always breaks the opposite streak.
        manager.SetModeResult(GameResult::Won);
        ++progress.competitiveLeagueWinstreak;
        ++analytics.winsInARowRooms;
        analytics.lossesInARowRooms = 0;
        analytics.maxWinsInARowRooms = std::max(analytics.maxWinsInARowRooms, analytics.winsInARowRooms);
        Player::Save();
    }
    if (!isWon) return;

    Rewards::Reward bonus;
    const GameModeManager::State state = manager.state();
    for (const auto& reward : RoomStakes::GetBadgeKeys(true, state.isFastFight(), state.isFlawlessVictory)) {
        // Badges go into two sums: the one for the whole series, which summaryBadgesReward
        // returns, and the one for this fight's icons.
        m_summaryBadgesReward.Merge(reward);
        bonus.Merge(reward);
    }
    // The room's prize joins the icons only with the fight that decides the series.
    if (isDecided) bonus.Merge(RoomStakes::GetReward(true));
    // A health share of 0 prepares no health icons, so no callback is needed.
    LaunchBonuses(player1Car, player2Car, 0, bonus, nullptr);
}

void CompetitiveLeaguesGameMode::LaunchBonuses(Car& playerCar, Car& enemyCar, float healthPercentage,
                                               const Rewards::Reward& reward,
                                               std::function<void()> refillHealthCallback) {
    ArenaController* arena = ArenaController::m_instance;
    auto* source = enemyCar.object().GetBelow<SpriteRenderer>();
    auto* target = playerCar.object().GetBelow<SpriteRenderer>();
    // If anything needed for the flight is absent, no icon starts and the callback isn't called.
    if (!arena || !arena->physicalBonusController() || !source || !target) return;
    PhysicalBonusController& bonuses = *arena->physicalBonusController();

    constexpr int health = 0, other = -1;
    constexpr float healthPerIcon = 0.05f;
    // Rounds up and stops at ten. An amount of 35 is divided by 10 below, so 3.5 becomes 4 icons,
    // while keys aren't divided and 3 of them give 3.
    auto icons = [](float amount) { return static_cast<int>(std::ceil(std::min(amount, 10.0f))); };
    // Walks the currencies by number, so a value placed after PartsLack would get no icons.
    for (int i = 0; i <= static_cast<int>(Currency::PartsLack); ++i) {
        auto currency = static_cast<Currency>(i);
        bool isKey = currency == Currency::GachaRegularKey || currency == Currency::GachaSpecialKey;
        auto amount = static_cast<float>(reward.GetSummaryCurrency(currency, true));
        bonuses.AddCurrency(currency, icons(isKey ? amount : amount / 10), other);
    }
    // One icon stands for 5 percent of health: a share of 0.2 gives 4.
    bonuses.AddHealth(icons(healthPercentage / healthPerIcon), health);
    bonuses.LaunchPreparedIcons(&source->object(), &target->object(), arena->gameSceneTransform(),
                                [refill = std::move(refillHealthCallback)](
                                    const PhysicalBonusController::PreparedSprite& icon) mutable {
                                    // The exchange empties refill before the call, so later health
                                    // icons find nothing left to call.
                                    if (icon.tag == health && refill) std::exchange(refill, nullptr)();
                                });
}

// Changes the counters without saving; both callers save afterwards.
void CompetitiveLeaguesGameMode::CountLostSeries() {
    AnalyticsData& analytics = Player::analytics();
    Player::progress().competitiveLeagueWinstreak = 0;
    analytics.winsInARowRooms = 0;
    ++analytics.lossesInARowRooms;
    analytics.maxLossesInARowRooms = std::max(analytics.maxLossesInARowRooms, analytics.lossesInARowRooms);
}

void CompetitiveLeaguesGameMode::OnExitGamePlay(Car*, Car*, bool userInitiated) {
    // A decided series was already counted in OnRoundFinished; going on here would count a loss
    // twice or turn a win into one.
    if (!userInitiated || GameModeManager::Instance()->GetGameState() != GameResult::InProgress) return;
    RewardsManager::ApplyReward(RoomStakes::GetReward(false), "competitive_mode_exit");
    CountLostSeries();
    Player::Save(true);
}

int CompetitiveLeaguesGameMode::ChooseAvailableRoom() {
    return RoomStakes::lastOpenRoom();
}
