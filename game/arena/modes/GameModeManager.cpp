/*
 * Runs a series of fights: it holds the cars of both sides, the results and the counters, and
 * leaves the rules to a mode object. FirstInit makes that object and lets it line up the cars.
 * Init then prepares a round, RoundStarted opens the results, and RoundFinished passes both cars
 * to the mode, which answers through the setters for results, health and queues. The same state
 * decides the arena, the background and the next car, and the last arena and drawn car are
 * remembered to avoid repeats. Developers can force cars and places through a restart whose Init
 * is skipped.
 */
#include "game/arena/modes/GameModeManager.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/device/DeviceFacts.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/arena/ArenaController.h"
#include "game/arena/CustomArena.h"
#include "game/arena/modes/CompetitiveLeaguesGameMode.h"
#include "game/arena/modes/DebugCarSettings.h"
#include "game/arena/modes/GameModeFactory.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/core/RandomUtilities.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/leagues/RoomStakes.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "game/store/vip/SubscriptionsController.h"

static const Known<GameModeManager> known("GameModeManager");

static bool IsDebugBuild() {
    return DeviceFacts::Own().isDebugBuild;
}

void GameModeManager::OnCreate() {
    // A newer manager replaces the one before it, and the older series goes with it.
    if (m_instance) Destroy(&m_instance->object());
    m_instance = this;
    Scenes::MakePersistent(object());
}

UltimateController* GameModeManager::UltimateController() const {
    return m_ultimateController;
}
void GameModeManager::UltimateController(::UltimateController* value) {
    m_ultimateController = value;
}

GameModeManager::PlayerInfo GameModeManager::GetDriver(int player) const {
    // Hidden rooms count like no rooms: both sides get an empty name and no VIP mark.
    if (m_gameMode != GameMode::CompetitiveLeague || Config::Settings()->hideRooms) return {};
    if (player == 1) return {Player::passport().name, SubscriptionsController::isVipShown()};
    return m_opponentInfo;
}

// The series

void GameModeManager::FirstInit() {
    // A series started without a chosen mode becomes a league series. The choice is stored, so
    // that later reads of the mode agree with it.
    if (m_gameMode == GameMode::None) m_gameMode = GameMode::CompetitiveLeague;
    SetupMode();
}

void GameModeManager::SetupMode() {
    m_modeResult = GameResult::InProgress;
    m_playerCars.clear();
    // Two draws make one id, the second shifted into the upper half: low 5 and high 2 give 2 *
    // 4294967296 + 5 = 8589934597.
    uint64_t low = Random::Game().Next(), high = Random::Game().Next();
    generatedSeriesId = high << 32 | low;
    ClientMessages::StartFightSeries(generatedSeriesId);
    TotalFightsDuration = 0;
    CarsLost = 0;
    m_roundNumber = 0;

    m_modeInstance = GameModeFactory::CreateInstance(m_gameMode);
    if (m_modeInstance) m_modeInstance->Setup(*this);
    // Counted after Setup, because the mode fills the queues there. Without a mode both counts are
    // 0.
    m_initialCarCount = {GetPlayerCarsLeft(1), GetPlayerCarsLeft(2)};
    // The report subtracts this from the later balance to tell what the series brought.
    m_totalTrophies = CurrencyManager::GetCurrency(Currency::Trophies);
}

void GameModeManager::Init(bool sameFight, bool keepOpponent, bool keepArena) {
    // ApplyDebugSettings has already lined up the forced cars, and the mode could replace them in
    // OnNewRound. The exchange clears the flag, so it skips a single Init.
    if (IsDebugBuild() && std::exchange(m_ignoreModeRestart, false)) return;
    m_sameFightArena = keepArena;
    // A repair or a swap is remembered through repeats of the same fight, while the ultimate flags
    // start afresh in each round.
    if (!sameFight) m_repairUsedInFight = m_replaceUsedInFight = false;
    m_ultimateAvailableInFight = false;
    m_ultimateUsedInFight = false;
    if (m_gameMode == GameMode::LocalMultiplayer || m_gameMode == GameMode::CompetitiveLeague)
        ++m_fightNumber;
    ++m_roundNumber;
    // When the mode answers true, the opponent's queue is measured again so that GetMaxCarCount
    // matches it. Side 1 keeps its count from the start of the series.
    if (m_modeInstance && m_modeInstance->OnNewRound(*this, sameFight, keepOpponent, keepArena))
        m_initialCarCount[1] = GetPlayerCarsLeft(2);
    Player::Save();
}

void GameModeManager::RoundStarted() {
    m_modeResult = GameResult::InProgress;
    m_fightResult = GameResult::InProgress;
}

// The fight statistics are updated even when the series is already decided or has no mode; then
// just the mode's verdict is skipped and false returned.
bool GameModeManager::RoundFinished(Car& player1Car, Car& player2Car) {
    UpdatedPersonalWinstreak = UpdatedWorldWinstreak = 0;
    ++m_sessionFights;
    IsFlawlessVictory = !player1Car.ReceivedDamage();
    // Each fight adds whole seconds: 41.9 and 30.5 come to 71, not 72.4.
    TotalFightsDuration += std::trunc(ArenaController::m_instance->fightTime());
    if (player1Car.IsDead()) ++CarsLost;
    if (m_modeResult != GameResult::InProgress || !m_modeInstance) return false;
    m_modeInstance->OnRoundFinished(player1Car, player2Car);
    return true;
}

void GameModeManager::OnTimerFinished() {
    if (m_modeInstance) m_modeInstance->OnTimerFinished();
}

GameModeManager::State GameModeManager::state() const {
    State state = {m_gameMode, m_modeResult, m_fightResult, IsFlawlessVictory};
    if (ArenaController::m_instance) state.fightTime = ArenaController::m_instance->fightTime();
    // The cast gives null for another mode and for no mode at all, so both leave the rewards
    // unset.
    if (auto* competitive = dynamic_cast<CompetitiveLeaguesGameMode*>(m_modeInstance.get()))
        state.competitive.currentSummaryBadgesRewards = competitive->summaryBadgesReward();
    return state;
}

bool GameModeManager::State::isFastFight() const {
    return fightTime <= static_cast<float>(Config::Settings()->fastWinBadgeSeconds);
}

bool GameModeManager::IsFastFight() const {
    return state().isFastFight();
}

std::string GameModeManager::GetGameModeString() const {
    // This text goes into the analytics event as type and game mode, so another spelling would
    // look like another mode there.
    if (m_gameMode == GameMode::CompetitiveLeague) return "room_match";
    return Utf8::AsciiLower(EnumName(m_gameMode));
}

// For developers

static void AddDebugCar(GameModeManager& manager, int player,
                        const DebugCarSettings::DebugSettingsForCar& car) {
    // Clearing first makes the forced car the only one in the queue, whatever the mode had lined
    // up.
    manager.ClearCarsForPlayer(player);
    manager.AddCarForPlayer(
        player, {car.carId, -1, car.level, CarsManager::GetZeroBasedCarRank(car.carId), car.inverted});
    ArenaController::instance()->SetControlType(player, car.controlType);
}

void GameModeManager::ApplyDebugSettings(const GameplayDebugSettings& settings) {
    using enum Configuration;
    if (ApplicationSettings::configuration != Development && ApplicationSettings::configuration != QA) return;
    ArenaController& arena = *ArenaController::instance();
    arena.ClearCars();
    for (auto& [player, queue] : m_playerCars) queue.clear();
    // Sides count from 0 in the settings and from 1 in the manager, so side 0 becomes player 1. A
    // side that is not in the settings stays without cars.
    for (auto& [side, car] : settings.debugCarSettings) AddDebugCar(*this, side + 1, car);
    m_forcedArena = settings.forcedArena;
    m_forcedBackground = settings.forcedBackground;
    // The flag and the forced places have to be set before Restart, for the round that it begins.
    m_ignoreModeRestart = true;
    arena.Restart(false, false, false, false);
    arena.SetDWTime(settings.deathWallTimer);
}

// Where

std::string GameModeManager::GetArenaId() {
    // Asking has an effect: a forced name is used up, and otherwise a new arena is drawn unless
    // the last one is kept. Code that needs the name twice must hold on to the first answer. The
    // stored name is also the one that the next draw avoids and the report tells.
    if (IsDebugBuild() && !m_forcedArena.empty())
        m_previousArenaName = std::exchange(m_forcedArena, "");
    else if (!m_sameFightArena)
        m_previousArenaName = ChooseArenaId();
    return m_previousArenaName;
}

std::string GameModeManager::ChooseArenaId() const {
    switch (m_gameMode) {
        case GameMode::CompetitiveLeague:
            // A league without a selected room takes the general list below, as does a room
            // without arenas.
            if (const auto* room = RoomStakes::selectedRoom()) {
                if (!room->arenas.empty()) return GetRandomArenaId(room->arenas, false, true);
                Log::In("gameplay").Error("room {0} has no arenas, any other is taken", room->roomId);
            }
            [[fallthrough]];
        case GameMode::LocalMultiplayer:
        case GameMode::Deathmatch:
        case GameMode::FreeTry:
            return GetRandomArenaId(Config::Settings()->arenaIds, false, true);
        case GameMode::BalanceTest:
            return "pit";
        default:
            return "";
    }
}

std::string GameModeManager::GetRandomArenaId(const std::vector<std::string>& ids, bool filterByTier,
                                              bool noRepetition) const {
    // A single arena is returned at once, since the filter against repetition would remove it from
    // the second fight on.
    if (ids.size() == 1) return ids.front();
    std::vector<std::string> candidates = ids;
    // With a, b and c to choose from and b played last, the draw is between a and c.
    if (noRepetition) std::erase(candidates, m_previousArenaName);
    if (filterByTier)
        std::erase_if(candidates, [](const std::string& id) {
            // An id that the configuration does not know passes the filter.
            const CustomArena* arena = Config::Instance()->GetArenaById(id);
            return arena && arena->_tier > 0;
        });
    if (!candidates.empty()) return Random::Game().Among(candidates);
    Log::Error("no available arenas");
    // When the filters have removed everything, the first id is taken, even if it repeats. An
    // empty list gives an empty name.
    return ids.empty() ? "" : ids.front();
}

std::string GameModeManager::GetBackgroundId() const {
    // Unlike the forced arena, the background is not used up by reading. It stays until the next
    // debug settings replace it.
    if (IsDebugBuild() && !m_forcedBackground.empty()) return m_forcedBackground;
    switch (m_gameMode) {
        case GameMode::LocalMultiplayer:
        case GameMode::FreeTry:
            return "harbour";
        case GameMode::CompetitiveLeague:
        case GameMode::Deathmatch: {
            const auto* room =
                Config::Instance()->GetCompetitiveRoomByIndex(Player::progress().selectedRoomId);
            return room ? room->background : "city";
        }
        case GameMode::BalanceTest:
            return "city";
        default:
            return "";
    }
}

float GameModeManager::GetDamageReduction(int playerId) const {
    const auto* level = PlayerLevels::current();
    // The opponent, the other modes and a missing level all get 1.
    return playerId == 1 && m_gameMode == GameMode::CompetitiveLeague && level ? level->damageReduction : 1;
}

// Cars

CarInfo* GameModeManager::GetPlayerCar(int player) {
    // The result points into the queue, so it must not be used after this side's car is removed or
    // its queue cleared. Fetching also notes the car's rank, and a number other than 1 counts as
    // the opponent.
    auto cars = m_playerCars.find(player);
    if (cars == m_playerCars.end() || cars->second.empty()) return nullptr;
    CarInfo& next = cars->second.front();
    if (next.carId.empty()) Log::Error("empty car name stored");
    (player == 1 ? m_startingPlayersRank : m_startingOpponentRank) = next.rank;
    return &next;
}

int GameModeManager::GetPlayerCarsLeft(int playerId) const {
    auto cars = m_playerCars.find(playerId);
    return cars == m_playerCars.end() ? 0 : static_cast<int>(cars->second.size());
}

int GameModeManager::GetMaxCarCount(int player) const {
    // Sides count from 1 and slots from 0. A side outside 1 and 2, or a call before SetupMode has
    // filled the counts, throws std::out_of_range.
    return m_initialCarCount.at(static_cast<size_t>(player - 1));
}

void GameModeManager::AddCarForPlayer(int playerId, CarInfo car) {
    m_playerCars[playerId].push_back(std::move(car));
}

void GameModeManager::ClearCarsForPlayer(int playerId) {
    if (auto cars = m_playerCars.find(playerId); cars != m_playerCars.end()) cars->second.clear();
}

void GameModeManager::RemovePlayerCar(int playerId) {
    // An empty queue is left alone, because pop_front on it would be undefined.
    if (GetPlayerCarsLeft(playerId) > 0) m_playerCars[playerId].pop_front();
}

void GameModeManager::SetPlayerCarHealth(int playerId, float health) {
    if (GetPlayerCarsLeft(playerId) == 0)
        return Log::In("gameplay").Error("No car found to update health value");
    m_playerCars[playerId].front().health = health;
}

void GameModeManager::SetMachineLevelsManually(int playerId, int level) {
    if (auto cars = m_playerCars.find(playerId); cars != m_playerCars.end())
        for (CarInfo& car : cars->second) car.level = level;
}

void GameModeManager::FillRandomCarIds(int playerId, const std::vector<std::string>& availableCarIds,
                                       int number) {
    std::vector<std::string> ids;
    for (const std::string& id : availableCarIds)
        if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    auto count = static_cast<size_t>(std::max(0, number));
    // Cars are shuffled and cut only when there are more than wanted. From a, a, b, c two of the
    // three different cars are drawn at random, while a wish for 3 or 5 takes a, b and c in their
    // listed order. A negative number counts as 0.
    if (count < ids.size()) {
        ids = IListExtensions::Shuffle(ids);
        ids.resize(count);
    }
    m_playerCars[playerId].clear();
    // Cars join with full health at level 0, so levels have to be set after this call.
    for (const std::string& id : ids) AddCarForPlayer(playerId, {id});
}

std::string GameModeManager::GetRandomCarId(const std::vector<std::string>& carList) {
    if (carList.empty()) {
        Log::Error("no cars to choose from");
        return "";
    }
    // Remembered so that GetCarListFiltered can leave this car out next time. An empty list keeps
    // the older memory.
    m_previousEnemyId = Random::Game().Among(carList);
    return m_previousEnemyId;
}

std::vector<std::string> GameModeManager::GetCarListFiltered(const std::vector<std::string>& carIds, bool,
                                                             bool noRepetition,
                                                             const std::string& repeatCarId) const {
    const std::string& repeated = repeatCarId.empty() ? m_previousEnemyId : repeatCarId;
    std::vector<std::string> kept;
    std::string list;
    for (const std::string& id : carIds) {
        // The result may be empty: a list of just the repeated car leaves nothing, for which
        // GetRandomCarId returns an empty id.
        if (noRepetition && id == repeated) continue;
        kept.push_back(id);
        list += id + " ";
    }
    Log::In("gameplay").Info("available car IDs are {0}", list);
    return kept;
}
