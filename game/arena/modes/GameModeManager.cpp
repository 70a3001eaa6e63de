#include "game/arena/modes/GameModeManager.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/base/Log.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/arena/ArenaController.h"
#include "game/arena/modes/CompetitiveLeaguesGameMode.h"
#include "game/arena/modes/DebugSettingsForCar.h"
#include "game/arena/modes/GameModeFactory.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/core/RandomUtilities.h"
#include "game/core/player/Player.h"
#include "game/economy/CurrencyManager.h"
#include "game/garage/CarsManager.h"
#include "game/garage/PlayerLevels.h"
#include "game/network/ClientMessages.h"

static const Known<GameModeManager> known("GameModeManager");

void GameModeManager::OnCreate() {
    if (m_instance) Destroy(&m_instance->object());
    m_instance = this;
    Scenes::MakePersistent(object());
}

void GameModeManager::SetUltimateController(UltimateController* value) {
    m_ultimateController = value;
}

// The series

void GameModeManager::FirstInit() {
    if (m_gameMode == GameMode::None) m_gameMode = GameMode::CompetitiveLeague;
    m_modeResult = GameResult::InProgress;
    m_playerCars.clear();
    generatedSeriesId = uint64_t(Random::Game().Next()) << 32 | Random::Game().Next();
    ClientMessages::StartFightSeries(generatedSeriesId);
    TotalFightsDuration = 0;
    CarsLost = 0;

    m_modeInstance = GameModeFactory::CreateInstance(m_gameMode);
    if (m_modeInstance) m_modeInstance->Setup(*this);
    m_initialCarCount = {GetPlayerCarsLeft(1), GetPlayerCarsLeft(2)};
    m_totalTrophies = CurrencyManager::GetCurrency(Currency::Trophies);
}

void GameModeManager::Init(bool sameFight, bool keepOpponent, bool keepArena) {
    if (std::exchange(m_ignoreModeRestart, false)) return;
    m_sameFightArena = keepArena;
    if (!sameFight) m_repairUsedInFight = m_replaceUsedInFight = false;
    m_ultimateAvailableInFight = false;
    m_ultimateUsedInFight = false;
    if (m_gameMode == GameMode::LocalMultiplayer || m_gameMode == GameMode::CompetitiveLeague)
        ++m_fightNumber;
    if (m_modeInstance && m_modeInstance->OnNewRound(*this, sameFight, keepOpponent, keepArena))
        m_initialCarCount[1] = GetPlayerCarsLeft(2);
    Player::Save();
}

void GameModeManager::RoundStarted() {
    m_modeResult = GameResult::InProgress;
    m_fightResult = GameResult::InProgress;
}

bool GameModeManager::RoundFinished(Car& player1Car, Car& player2Car) {
    ++m_sessionFights;
    IsFlawlessVictory = !player1Car.ReceivedDamage();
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
    if (auto* competitive = dynamic_cast<CompetitiveLeaguesGameMode*>(m_modeInstance.get()))
        state.competitive.currentSummaryBadgesRewards = competitive->summaryBadgesReward();
    return state;
}

bool GameModeManager::IsFastFight() const {
    return ArenaController::m_instance->fightTime() <=
           static_cast<float>(Config::Settings()->fastWinBadgeSeconds);
}

std::string GameModeManager::GetGameModeString() const {
    if (m_gameMode == GameMode::CompetitiveLeague) return "room_match";
    std::string name(EnumName(m_gameMode));
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return name;
}

void GameModeManager::ApplyDebugSettings(const std::map<int, DebugSettingsForCar>& cars,
                                         const std::string& forcedArena, const std::string& forcedBackground,
                                         float deathWallTimer) {
    using enum Configuration;
    if (ApplicationSettings::configuration != Development && ApplicationSettings::configuration != QA) return;
    ArenaController& arena = *ArenaController::m_instance;
    arena.ClearCars();
    for (auto& [player, queue] : m_playerCars) queue.clear();
    for (auto& [side, car] : cars) {
        int player = side + 1;
        ClearCarsForPlayer(player);
        AddCarForPlayer(
            player, {car.carId, -1, car.level, CarsManager::GetZeroBasedCarRank(car.carId), car.inverted});
        arena.SetControlType(player, car.controlType);
    }
    m_forcedArena = forcedArena;
    m_forcedBackground = forcedBackground;
    m_ignoreModeRestart = true;
    arena.Restart(false, false, false, false);
    arena.SetDWTime(deathWallTimer);
}

// Where

std::string GameModeManager::GetArenaId() {
    if (!m_forcedArena.empty()) return m_previousArenaName = std::exchange(m_forcedArena, "");
    if (m_sameFightArena) return m_previousArenaName;
    const std::vector<std::string>* ids = &Config::Settings()->arenaIds;
    if (m_gameMode == GameMode::BalanceTest) return m_previousArenaName = "pit";
    if (m_gameMode == GameMode::CompetitiveLeague) {
        const auto* room = CompetitiveLeaguesGameMode::SelectedRoom();
        if (room && !room->arenas.empty()) ids = &room->arenas;
    }
    return m_previousArenaName = GetRandomArenaId(*ids);
}

std::string GameModeManager::GetRandomArenaId(const std::vector<std::string>& ids) const {
    if (ids.size() == 1) return ids.front();
    std::vector<std::string> others;
    std::ranges::copy_if(ids, std::back_inserter(others),
                         [this](const std::string& id) { return id != m_previousArenaName; });
    if (!others.empty())
        return others[static_cast<size_t>(Random::Game().Range(0, static_cast<int>(others.size())))];
    Log::Error("no available arenas");
    return ids.empty() ? "" : ids.front();
}

std::string GameModeManager::GetBackgroundId() const {
    if (!m_forcedBackground.empty()) return m_forcedBackground;
    switch (m_gameMode) {
        case GameMode::LocalMultiplayer:
        case GameMode::FreeTry:
            return "harbour";
        case GameMode::CompetitiveLeague:
        case GameMode::Deathmatch: {
            const auto* room = CompetitiveLeaguesGameMode::SelectedRoom();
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
    return playerId == 1 && m_gameMode == GameMode::CompetitiveLeague && level ? level->damageReduction : 1;
}

// Cars

CarInfo* GameModeManager::GetPlayerCar(int player) {
    auto cars = m_playerCars.find(player);
    if (cars == m_playerCars.end() || cars->second.empty()) return nullptr;
    CarInfo& next = cars->second.front();
    if (next.carId.empty()) Log::Error("empty car name stored");
    return &next;
}

int GameModeManager::GetPlayerCarsLeft(int playerId) const {
    auto cars = m_playerCars.find(playerId);
    return cars == m_playerCars.end() ? 0 : static_cast<int>(cars->second.size());
}

int GameModeManager::GetMaxCarCount(int player) const {
    return m_initialCarCount.at(static_cast<size_t>(player - 1));
}

void GameModeManager::AddCarForPlayer(int playerId, CarInfo car) {
    m_playerCars[playerId].push_back(std::move(car));
}

void GameModeManager::ClearCarsForPlayer(int playerId) {
    if (auto cars = m_playerCars.find(playerId); cars != m_playerCars.end()) cars->second.clear();
}

void GameModeManager::RemovePlayerCar(int playerId) {
    if (GetPlayerCarsLeft(playerId) > 0) m_playerCars[playerId].pop_front();
}

void GameModeManager::SetPlayerCarHealth(int playerId, float health) {
    if (GetPlayerCarsLeft(playerId) == 0)
        return Log::In("gameplay").Error("No car found to update health value");
    m_playerCars[playerId].front().health = health;
}

void GameModeManager::SetMachineLevelsManually(int playerId, int level) {
    for (CarInfo& car : m_playerCars[playerId]) car.level = level;
}

void GameModeManager::FillRandomCarIds(int playerId, const std::vector<std::string>& availableCarIds,
                                       int number) {
    std::vector<std::string> ids;
    for (const std::string& id : availableCarIds)
        if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    auto count = static_cast<size_t>(std::max(0, number));
    if (count < ids.size()) {
        ids = IListExtensions::Shuffle(ids);
        ids.resize(count);
    }
    m_playerCars[playerId].clear();
    for (const std::string& id : ids) AddCarForPlayer(playerId, {id});
}

std::string GameModeManager::GetRandomCarId(const std::vector<std::string>& carList) {
    if (carList.empty()) {
        Log::Error("no cars to choose from");
        return "";
    }
    m_previousEnemyId =
        carList[static_cast<size_t>(Random::Game().Range(0, static_cast<int>(carList.size())))];
    return m_previousEnemyId;
}

std::vector<std::string> GameModeManager::GetCarListFiltered(const std::vector<std::string>& carIds,
                                                             bool noRepetition,
                                                             const std::string& repeatCarId) const {
    const std::string& repeated = repeatCarId.empty() ? m_previousEnemyId : repeatCarId;
    std::vector<std::string> kept;
    std::string list;
    for (const std::string& id : carIds) {
        if (noRepetition && id == repeated) continue;
        kept.push_back(id);
        list += id + " ";
    }
    Log::In("gameplay").Info("available car IDs are {0}", list);
    return kept;
}
