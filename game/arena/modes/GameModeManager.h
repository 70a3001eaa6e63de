#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/objects/Component.h"
#include "game/arena/modes/BaseGameMode.h"
#include "game/economy/rewards/Reward.h"
#include "game/terms/GameMode.h"

class Car;
class UltimateController;
struct GameplayDebugSettings;

/// A car that waits for its fight.
struct CarInfo {
    std::string carId;
    float health = -1;  // -1 for full health
    int level = 0;      // zero-based
    int rank = 0;
    bool forceInverted = false;  // painted as the opponent's double
};

/// One series of fights from its start to its end. It outlives scenes, so that menus can choose what is
/// played and see how it went.
class GameModeManager : public Component {
public:
    /// A driver as the player sees them.
    struct PlayerInfo {
        std::string name;
        bool isVip = false;
    };

    /// How a fight ended, for whoever shows it.
    struct State {
        struct Competitive {
            std::optional<Rewards::Reward> currentSummaryBadgesRewards;  // none in other modes
        };
        ::GameMode mode = GameMode::None;
        GameResult result = GameResult::None;  // of the series
        GameResult fightResult = GameResult::None;
        bool isFlawlessVictory = false;
        float fightTime = 0;
        Competitive competitive;

        /// Quick enough for a badge.
        bool isFastFight() const;
    };

    static GameModeManager* Instance() { return m_instance; }

    // What is played
    ::GameMode GameMode() const { return m_gameMode; }
    void GameMode(::GameMode value) { m_gameMode = value; }
    std::string GetGameModeString() const;
    const PlayerInfo& opponentInfo() const { return m_opponentInfo; }
    void SetOpponentInfo(PlayerInfo info) { m_opponentInfo = std::move(info); }
    /// Who drives for a side; only in rooms have drivers names.
    PlayerInfo GetDriver(int player) const;

    // The fight scene reports here, in this order
    void FirstInit();
    void Init(bool sameFight, bool keepOpponent, bool keepArena);
    void OnUltimateAvailableInFight() { m_ultimateAvailableInFight = true; }
    void OnUltimateUsedInFight() { m_ultimateUsedInFight = true; }
    void RoundStarted();
    /// False when the series had been decided before.
    bool RoundFinished(Car& player1Car, Car& player2Car);
    void PostResultScreen(Car* player1Car, Car* player2Car);
    void OnTimerFinished();
    void OnExitGameplay(Car* player1Car, Car* player2Car, bool userInitiated);
    /// Before each set-up but the first; no mode needs to know.
    void OnRestart() {}
    ::UltimateController* UltimateController() const;
    void UltimateController(::UltimateController* value);

    // What the next fight needs
    std::string GetArenaId();
    std::string GetBackgroundId() const;
    float GetDamageReduction(int playerId) const;
    float GetPlayerHealthCoefficient(int player) const { return 1; }

    // How it stands
    State state() const;
    GameResult GetGameState() const { return m_modeResult; }
    GameResult GetFightState() const { return m_fightResult; }
    void SetModeResult(GameResult value) { m_modeResult = value; }
    void SetFightResult(GameResult value) { m_fightResult = value; }
    int GetFightNumber() const { return m_fightNumber; }
    /// Which fight of this series is on or has just ended, from 1.
    int GetRoundNumber() const { return m_roundNumber; }
    /// Finished fights since the manager was made.
    int GetSessionFights() const { return m_sessionFights; }
    bool IsFastFight() const;
    /// What the player has in the league with this series; 0 without a league.
    int GetTotalLeaguePoints() const;
    int UpdatedPersonalWinstreak = 0;
    int UpdatedWorldWinstreak = 0;
    bool IsFlawlessVictory = false;
    float TotalFightsDuration = 0;
    int CarsLost = 0;

    // The cars that each side still has; the first one fights next
    /// None when the side has none left.
    CarInfo* GetPlayerCar(int player);
    int GetPlayerCarsLeft(int playerId) const;
    /// At the start of the series.
    int GetMaxCarCount(int player) const;
    void AddCarForPlayer(int playerId, CarInfo car);
    void ClearCarsForPlayer(int playerId);
    void RemovePlayerCar(int playerId);
    void SetPlayerCarHealth(int playerId, float health);
    void SetMachineLevelsManually(int playerId, int level);
    /// Lines up so many different cars.
    void FillRandomCarIds(int playerId, const std::vector<std::string>& availableCarIds, int number);
    std::string GetRandomCarId(const std::vector<std::string>& carList);
    /// Without one car, which is the one drawn last unless another is named. Cars have no tiers
    /// to be filtered by.
    std::vector<std::string> GetCarListFiltered(const std::vector<std::string>& carIds, bool filterByTier,
                                                bool noRepetition, const std::string& repeatCarId) const;

    // The power road, which only developers still travel
    void OnCampaignWon();
    void OnCheckpointReached();
    void ResetToLastCheckpoint(bool onDefeat);
    static bool CheckpointAfterFight() { return false; }
    /// The owned machines that could take over after a lost fight.
    std::vector<std::string> GetCarsForBackup() const;
    bool HasCarsForBackup() const { return !GetCarsForBackup().empty(); }
    void ChangeForBackup();
    void Repair();
    // None of this costs anything.
    static int GetRepairCost() { return 0; }
    static int GetBackupCallCost() { return 0; }

    // For developers
    void ApplyDebugSettings(const GameplayDebugSettings& settings);

    void OnCreate() override;

    static void Describe(auto& manager) { manager("m_gameMode", &GameModeManager::m_gameMode); }

private:
    void SetupMode();
    void AddSelectedCar();
    std::string ChooseArenaId() const;
    std::string GetRandomArenaId(const std::vector<std::string>& ids, bool filterByTier,
                                 bool noRepetition) const;
    /// All that is told of a fight. None when a car is missing.
    ValueMap GetGameLevelCompletedParams(Car* player1Car, Car* player2Car) const;

    static inline Ref<GameModeManager> m_instance;

    ::GameMode m_gameMode = GameMode::None;
    std::unique_ptr<BaseGameMode> m_modeInstance;
    PlayerInfo m_opponentInfo;
    GameResult m_modeResult = GameResult::None;
    GameResult m_fightResult = GameResult::None;
    int m_sessionFights = 0;
    uint64_t generatedSeriesId = 0;
    Ref<::UltimateController> m_ultimateController;
    bool m_repairUsedInFight = false;
    bool m_replaceUsedInFight = false;
    bool m_ultimateAvailableInFight = false;
    bool m_ultimateUsedInFight = false;
    int m_totalTrophies = 0;
    std::vector<int> m_initialCarCount;
    std::map<int, std::deque<CarInfo>> m_playerCars;
    int m_startingPlayersRank = 0;  // of the cars that were fetched last
    int m_startingOpponentRank = 0;
    std::string m_previousArenaName;
    std::string m_previousEnemyId;
    int m_fightNumber = 0;
    int m_roundNumber = 0;
    bool m_sameFightArena = false;
    bool m_ignoreModeRestart = false;  // once, so that forced cars stay
    std::string m_forcedArena;         // for one fight
    std::string m_forcedBackground;
};
