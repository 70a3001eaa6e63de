#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimationId.h"
#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/cars/effects/SparklesController.h"
#include "game/core/EventManager.h"
#include "game/core/Order.h"

class Animator;
class BotController;
class CameraControl;
class Car;
class CustomArena;
class DangerMetaManager;
class FPSMeter;
class GameModeManager;
class GameplayVFXManager;
class HealthBar;
class IntermediateResultScreen;
class Label;
class PhysicalBonusController;
class PlayerCarController;
class PowerResultScreen;
class RoundIndicator;
class SpawnController;
class TapToFightBar;
class TimeController;
class TutorialController;
class UltimateController;
class VictoriesCounter;
struct CarInfo;
struct RefillHealth;
struct ResultTransitionFinished;
namespace UiStates {
class UiStateController;
}
namespace VPoolManagement {
class Pool;
}

/// A fight is set up: whoever has a lesson to teach may do so now.
struct TutorialRequest : GameEvent {};

/// Runs the fights of the game scene: sets each one up, starts it, watches over it, ends it, and shows how it
/// went. Elsewhere there is none, so whoever needs it asks first.
class ArenaController : public Component {
public:
    static constexpr int order = Order::arena;

    /// Who drives a side.
    enum class ControlType { Player = 0, AI = 1, Off = 2 };

    static Ref<ArenaController> m_instance;
    static ArenaController* instance() { return m_instance; }

    // What cars, weapons, effects and bots use of a fight
    Ref<Car> _player1Car;
    Ref<Car> _player2Car;
    bool _turn = false;        // the arena allows a turn button
    bool _turnWall = false;    // a reverse wall also turns the car to face the other way
    float _centerOfMass = -2;  // added to every car's centre of mass
    Ref<UltimateController> ultimateController;
    Ref<SpawnController> m_spawnController;
    Ref<VPoolManagement::Pool> m_pool;
    Ref<GameplayVFXManager> m_vfxManager;
    std::shared_ptr<DangerMetaManager> m_dangerMetaManager;
    Ref<SparklesController> m_sparklesController;
    Ref<PhysicalBonusController> m_physicalBonusController;
    Ref<FPSMeter> fpsMeter;
    std::vector<Ref<PlayerCarController>> m_playerCarControllers;
    VPoolManagement::Pool* pool() const;
    SpawnController* spawnController() const;
    GameplayVFXManager* GetVfxManager() const;
    PhysicalBonusController* physicalBonusController() const;
    DangerMetaManager* dangerMetaManager() const { return m_dangerMetaManager.get(); }

    // Cars
    /// The car of player 1 for id 1, otherwise that of player 2.
    Car* GetOwnCar(int playerId) const;
    Car* GetOpponentCar(int playerId) const;
    /// Counted from 0; none for others.
    Car* GetCar(int index) const;
    std::vector<Car*> GetCars() const;
    void ClearCars();
    bool AnyCarDead() const;
    /// Any of the machines that take part in the game.
    static std::string GetRandomCarId();

    // The place
    CustomArena* Arena() const { return m_customArena; }
    /// Everything of one fight lies below it.
    Object* gameSceneTransform() const { return m_gameScene; }
    HealthBar* GetHealthBar(int playerIndex) const;
    void AddSparklesSpawnRequest(const SparklesController::SparklesSpawnInfo& info);

    // Sides, counted from 1
    ControlType GetControlType(int player) const;
    void SetControlType(int player, ControlType type);
    /// Every series begins with empty meters.
    static float GetStoredUltimate(int playerId) { return 0; }

    // How the fight stands
    /// Seconds on the fight's clock.
    float fightTime() const { return _time; }
    bool IsFightStarted() const { return m_fightIsStarted; }
    /// The fight is over and time runs out.
    bool IsResultShown() const { return m_isResultShown; }
    /// By a death or by the clock.
    bool IsFightOver() const { return m_isResultShown || m_isTimeUp; }
    bool isPaused() const { return m_isPaused; }
    void isPaused(bool value);
    void RequestPause(bool pause) { isPaused(pause); }

    // Death walls
    /// They have begun to close in.
    bool DeathWallActivated() const { return _time > _timeUntillDeathwall; }
    /// Seconds until then; -1 when they are switched off.
    float GetDWTime() const { return m_debugWallsDisabled ? -1 : _timeUntillDeathwall; }
    void SetDWTime(float time);

    // Bound to buttons, or called when a result has been seen
    void OnTapToFight();
    void OnHomePressed();
    void OnTimerFinished();
    void Restart(bool sameFight, bool sameOpponent, bool sameArena, bool instantFight);
    void ButtonRestart() { Restart(false, false, false, false); }
    void FightEndAction();
    void ExitToMenu() { ExitGameScene(false); }
    void ExitGameScene(bool userInitiated);
    void GoToVictory();

    // For developers
    void OnDebugWin(bool winAll);
    void DebugWin() { OnDebugWin(false); }
    void OnDebugLose();
    void OnDebugEnableWalls(bool enable);

    void OnRefillHealth(const RefillHealth& request);
    void OnResultTransitionFinished(const ResultTransitionFinished&) {}
    void OnApplicationQuit();

    void OnFirstRun() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFixedStep() override;
    void OnFrame() override;

    static void Describe(auto& arena) {
        arena("_healthPlayer1", &ArenaController::_healthPlayer1);
        arena("_healthPlayer2", &ArenaController::_healthPlayer2);
        arena("_winInfoDisplay", &ArenaController::_winInfoDisplay);
        arena("_powerResultScreen", &ArenaController::_powerResultScreen);
        arena("_intermediateScreen", &ArenaController::_intermediateScreen);
        arena("debugVelocity", &ArenaController::debugVelocity);
        arena("m_tapToFightMessage", &ArenaController::m_tapToFightMessage);
        arena("m_tapToFightBar", &ArenaController::m_tapToFightBar);
        arena("m_tapToFightMessageAnimator", &ArenaController::m_tapToFightMessageAnimator);
        arena("m_timeToFightStartMax", &ArenaController::m_timeToFightStartMax);
        arena("_deathwallSpeed", &ArenaController::_deathwallSpeed);
        arena("m_slowdownTime", &ArenaController::m_slowdownTime);
        arena("m_playerControls", &ArenaController::m_playerControls);
        arena("_botAllowedAirControl", &ArenaController::_botAllowedAirControl);
        arena("ultimateController", &ArenaController::ultimateController);
        arena("m_timeController", &ArenaController::m_timeController);
        arena("m_tutorialController", &ArenaController::m_tutorialController);
        arena("m_cameraControl", &ArenaController::m_cameraControl);
        arena("m_sparklesController", &ArenaController::m_sparklesController);
        arena("m_vfxManager", &ArenaController::m_vfxManager);
        arena("m_spawnController", &ArenaController::m_spawnController);
        arena("m_roundIndicator", &ArenaController::m_roundIndicator);
        arena("m_victoryCounters", &ArenaController::m_victoryCounters);
        arena("m_timerAndScores", &ArenaController::m_timerAndScores);
        arena("m_menuButton", &ArenaController::m_menuButton);
        arena("m_botControllers", &ArenaController::m_botControllers);
        arena("m_playerCarControllers", &ArenaController::m_playerCarControllers);
        arena("m_pool", &ArenaController::m_pool);
        arena("fpsMeter", &ArenaController::fpsMeter);
        arena("m_physicalBonusController", &ArenaController::m_physicalBonusController);
        arena("OnTapToFight", &ArenaController::OnTapToFight);
        arena("OnHomePressed", &ArenaController::OnHomePressed);
        arena("OnTimerFinished", &ArenaController::OnTimerFinished);
        arena("ButtonRestart", &ArenaController::ButtonRestart);
        arena("ExitToMenu", &ArenaController::ExitToMenu);
        arena("GoToVictory", &ArenaController::GoToVictory);
        arena("DebugWin", &ArenaController::DebugWin);
        arena("OnDebugWin", &ArenaController::OnDebugWin);
        arena("OnDebugEnableWalls", &ArenaController::OnDebugEnableWalls);
        arena("OnDebugLose", &ArenaController::OnDebugLose);
    }

private:
    // Set-up, once for each scene and once for each fight
    void FirstTimeSetup();
    void Init(bool sameFight, bool sameOpponent, bool sameArena, bool instantStart);
    void ChooseControls();
    void ShowBanner();
    void ShowRound();
    bool LoadArena(std::string arenaId, const std::string& backgroundId);
    bool SetupCars();
    void SpawnCar(int player, bool myCar, const CarInfo& carInfo, bool isMirrorOpponent);
    void SetupBots();
    void SetupPlayers();
    void UpdateVictoryCounters(bool show);
    /// Leaves a fight that can't be set up.
    void GiveUp(const char* reason);

    // The fight
    void CountDown();
    void StartFight();
    void MoveDeathWalls(float dt);
    void FollowCars(float dt);
    void OnRoundFinish(int winnerId, int loserId, Car& winnerCar, Car& loserCar);
    /// False when there is nothing to see, so that nobody needs to wait.
    bool StartDefeatAnimation(Car& loserCar);
    void OnCarExplode();
    void HideControls();
    void ShowResultScreen();
    void UpdateTimeSpeed();

    // Its end
    void Reinit(bool sameFight, bool sameOpponent, bool sameArena, bool instantFight);
    void ResetState();
    void DestroyGameScene();
    void OpenXpRoad();
    Routine AskToLeave();

    bool startsByCountdown() const;
    bool mayEndByDebug() const;

    // The screen
    Ref<HealthBar> _healthPlayer1;
    Ref<HealthBar> _healthPlayer2;
    Ref<Object> _winInfoDisplay;  // no fight starts while it is shown
    Ref<PowerResultScreen> _powerResultScreen;
    Ref<IntermediateResultScreen> _intermediateScreen;
    Ref<Label> debugVelocity;
    Ref<Label> m_tapToFightMessage;
    Ref<TapToFightBar> m_tapToFightBar;
    Ref<Animator> m_tapToFightMessageAnimator;
    AnimationId m_tapToFightMessageAnimatorShownKey = "Shown";
    AnimationId m_tapToFightMessageAnimatorResetKey = "Reset";
    Ref<RoundIndicator> m_roundIndicator;
    std::vector<Ref<VictoriesCounter>> m_victoryCounters;  // of the cars that each side has lost
    Ref<Object> m_timerAndScores;
    Ref<Object> m_menuButton;  // a league's fight is left only through its end
    Ref<UiStates::UiStateController> m_uiController;
    std::string m_exitPopupMessage;

    // Who takes part
    Ref<GameModeManager> m_gameModeManager;
    std::vector<ControlType> m_playerControls = {ControlType::Player, ControlType::AI};
    std::vector<Ref<BotController>> m_botControllers;
    bool _botAllowedAirControl = false;
    Ref<CameraControl> m_cameraControl;
    Ref<TutorialController> m_tutorialController;

    // Where
    Ref<Object> m_gameScene;
    Ref<CustomArena> m_customArena;
    Vector3 _spawnVectorPlayer1;
    Vector3 _spawnVectorPlayer2;

    // When
    Ref<TimeController> m_timeController;
    float _time = 0;  // the fight's clock
    float _timeUntillDeathwall = 0;
    float _deathwallSpeed = 1.6f;
    float m_timeToFightStartMax = 3;
    float m_timeToFightStart = 0;
    float m_roundEndTime = 0;   // match time
    float m_slowdownTime = 20;  // match seconds in which a finished fight comes to rest
    bool m_isStarted = false;   // the first set-up is done
    bool m_instantStartRequested = false;
    bool m_fightIsStarted = false;
    bool m_isResultShown = false;
    bool m_isExploding = false;  // the result waits for the end of it
    bool m_isPaused = false;
    bool m_isTimeUp = false;  // of a deathmatch, whose result stays
    bool m_debugWallsDisabled = false;
};
