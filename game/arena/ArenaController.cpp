/*
 * Carries a fight from its start to its result, driven by the frame and the physics step. OnFrame
 * lets the bots think and decides when StartFight may run; OnFixedStep advances the fight's clock
 * and the walls and, through FollowCars, notices a death and calls OnRoundFinish. That one does
 * the bookkeeping, while the result waits in OnCarExplode until the explosion reports back. Reinit
 * clears the old fight before Init sets up the next. The flags for started, paused, time up and
 * result shown are shared by these methods, and UpdateTimeSpeed turns them into the speed of the
 * match.
 */
#include "game/arena/ArenaController.h"

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/DeviceFacts.h"
#include "engine/graphics/ScenePictures.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "engine/ui/Label.h"
#include "game/arena/CameraControl.h"
#include "game/arena/CustomArena.h"
#include "game/arena/MatchEvents.h"
#include "game/arena/hud/HealthBar.h"
#include "game/arena/hud/RoundIndicator.h"
#include "game/arena/hud/TapToFightBar.h"
#include "game/arena/hud/VictoriesCounter.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/bots/BotController.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarExplosion.h"
#include "game/cars/control/PlayerCarController.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/effects/PhysicalBonusController.h"
#include "game/cars/shots/SpawnController.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/core/Pool.h"
#include "game/core/TimeController.h"
#include "game/core/audio/AudioController.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/garage/screens/lessons/TutorialController.h"
#include "game/leagues/LeagueEvents.h"
#include "game/leagues/screens/results/IntermediateResultScreen.h"
#include "game/leagues/screens/results/PowerResultScreen.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/services/analytics/FPSMeter.h"
#include "game/ui/effects/Afterimage.h"
#include "game/ui/popups/PopupsManager.h"
#include "game/ui/states/UiStateController.h"

static const Known<ArenaController> known("ArenaController");

Ref<ArenaController> ArenaController::m_instance;

// Does nothing until the first set-up is done. The 60 frames asked for here drop to 30 again in
// OnDisable, on phones only.
void ArenaController::OnEnable() {
    if (!m_isStarted) return;
    Clock::targetFrameRate(60);
    Listen(this, &ArenaController::OnRefillHealth);
    Listen(this, &ArenaController::OnResultTransitionFinished);
    if (m_dangerMetaManager) m_dangerMetaManager->Subscribe();
    Application::quitting.Add(0, this, &ArenaController::OnApplicationQuit);
}

void ArenaController::OnDisable() {
    if (DeviceFacts::Own().isPhone()) Clock::targetFrameRate(30);  // spares the battery
    if (m_dangerMetaManager) m_dangerMetaManager->Unsubscribe();
    Application::quitting.Remove(this, &ArenaController::OnApplicationQuit);
}

// During an explosion the result is still owed, so it is settled here before the mode hears of the
// exit. A deathmatch is left out because OnCarExplode would set up a whole new fight there.
void ArenaController::OnApplicationQuit() {
    if (!m_gameScene) return;  // the player has left the fight before
    // Who has won keeps the prize, even without waiting for the smoke to clear.
    if (m_isExploding && m_gameModeManager->GameMode() != GameMode::Deathmatch) OnCarExplode();
    m_gameModeManager->OnExitGameplay(_player1Car, _player2Car, true);
}

// What others ask

VPoolManagement::Pool* ArenaController::pool() const {
    return m_pool;
}
SpawnController* ArenaController::spawnController() const {
    return m_spawnController;
}
GameplayVFXManager* ArenaController::GetVfxManager() const {
    return m_vfxManager;
}
PhysicalBonusController* ArenaController::physicalBonusController() const {
    return m_physicalBonusController;
}

Car* ArenaController::GetOwnCar(int playerId) const {
    return playerId == 1 ? _player1Car : _player2Car;
}
// Any id but 1 counts as player 2, so 0 or 3 also gives the car of player 1 here.
Car* ArenaController::GetOpponentCar(int playerId) const {
    return playerId == 1 ? _player2Car : _player1Car;
}
Car* ArenaController::GetCar(int index) const {
    return index == 0 ? _player1Car.get() : index == 1 ? _player2Car.get() : nullptr;
}
// Always two entries, in the order of the players. After ClearCars both are null, so callers must
// test them.
std::vector<Car*> ArenaController::GetCars() const {
    return {_player1Car, _player2Car};
}
void ArenaController::ClearCars() {
    _player1Car = nullptr;
    _player2Car = nullptr;
}
// A missing car doesn't count as dead, so this is false between fights.
bool ArenaController::AnyCarDead() const {
    return (_player1Car && _player1Car->IsDead()) || (_player2Car && _player2Car->IsDead());
}

// Counted from 0, unlike the ids of GetOwnCar. Whatever isn't 0 gives the bar of player 2.
HealthBar* ArenaController::GetHealthBar(int playerIndex) const {
    return playerIndex == 0 ? _healthPlayer1 : _healthPlayer2;
}

void ArenaController::AddSparklesSpawnRequest(const SparklesController::SparklesSpawnInfo& info) {
    m_sparklesController->Add(info);
}

// Player 0 becomes -1, which the cast wraps to a huge index, so one comparison covers both ends of
// the list. Whoever is outside it counts as Player.
ArenaController::ControlType ArenaController::GetControlType(int player) const {
    auto index = static_cast<size_t>(player - 1);
    return index < m_playerControls.size() ? m_playerControls[index] : ControlType::Player;
}
void ArenaController::SetControlType(int player, ControlType type) {
    auto index = static_cast<size_t>(player - 1);
    if (index < m_playerControls.size()) m_playerControls[index] = type;
}

bool ArenaController::startsByCountdown() const {
    GameMode mode = m_gameModeManager->GameMode();
    return mode == GameMode::CompetitiveLeague || mode == GameMode::Deathmatch;
}

// Serves player 1 alone. The bar, the mode's record and the car are each told, so that they agree
// on the health.
void ArenaController::OnRefillHealth(const RefillHealth&) {
    if (!_player1Car) return;
    _healthPlayer1->OnRefillHealth();
    m_gameModeManager->SetPlayerCarHealth(1, _player1Car->_maxHealth());
    _player1Car->SetInitialHealth(_player1Car->_maxHealth());
}

// Each frame

void ArenaController::OnFrame() {
    // DestroyGameScene clears the arena, so between fights neither bots nor countdown run.
    if (!m_customArena) return;
    if (!m_timeController->IsPaused()) {
        // The side is counted up in the first test, so an empty entry still counts and the bots
        // after it keep their own number.
        int side = 0;
        for (auto& bot : m_botControllers)
            if (GetControlType(++side) == ControlType::AI && bot) bot->UpdateAi();
    }
    if (!m_fightIsStarted) CountDown();
    m_customArena->InnerUpdate();
    m_sparklesController->InnerUpdate();
}

// StartFight may refuse, for want of a car or because a result is still on display. The time then
// stays at or below 0, or the request stays set, and the next frame tries again.
void ArenaController::CountDown() {
    if (startsByCountdown()) {
        m_timeToFightStart -= Clock::frameTime();
        if (m_timeToFightStart <= 0) StartFight();
    } else if (m_instantStartRequested) {
        // In driven time steps and frames meet now and then. Begun there, a fight can be repeated alone.
        constexpr float together = 0.001f;
        // A clock that isn't driven starts at once. A driven one starts at 0.0005 between steps,
        // but at 0.008 waits for a later frame.
        if (!Clock::isDriven() || Frame::betweenSteps() < together) StartFight();
    }
}

void ArenaController::OnTapToFight() {
    if (startsByCountdown() || m_fightIsStarted) return;
    AudioController::Play(AudioIds::ConfirmTap);
    StartFight();
}

void ArenaController::StartFight() {
    if (!_player1Car || !_player2Car) return;
    if (_winInfoDisplay && _winInfoDisplay->isActiveInTree()) return;
    m_instantStartRequested = false;
    // Must be set before UpdateTimeSpeed below, which holds the speed at 0 until the fight has
    // started.
    m_fightIsStarted = true;
    m_uiController->ChangeState(LogicParameter::Ingame_PreFight, false);
    m_uiController->ChangeState(LogicParameter::Ingame_Fight, true);
    m_tapToFightMessageAnimator->SetBool(m_tapToFightMessageAnimatorShownKey, false);
    m_uiController->ApplyStates();
    m_gameModeManager->RoundStarted();
    UpdateTimeSpeed();
    _player1Car->onRoundStarted();
    _player2Car->onRoundStarted();
    EventManager::Raise(MatchStarted());
    ultimateController->OnRoundStarted();
}

// Each physics step

void ArenaController::OnFixedStep() {
    if (!_player1Car || !_player2Car) return;
    float dt = m_timeController->FixedDeltaTime();
    // The clock stops with the result, so walls that were still waiting aren't set off during the
    // slowdown.
    if (!m_isResultShown) _time += dt;
    m_spawnController->CustomFixedUpdate();
    MoveDeathWalls(dt);
    // FollowCars is skipped once the result is shown, which keeps OnRoundFinish from running again
    // for the same death. The speed falls gradually, so it is worked out anew in each step.
    if (m_isResultShown)
        UpdateTimeSpeed();
    else
        FollowCars(dt);
    if (debugVelocity)
        debugVelocity->text(Format("Velocity: {0:0.##}", _player1Car->mainRigidbody()->velocity().x));
}

// Both walls move, so at a _deathwallSpeed of 1.6 the gap shrinks by 3.2 for each second of match
// time. They halt as soon as a car is dead.
void ArenaController::MoveDeathWalls(float dt) {
    if (!DeathWallActivated() || m_debugWallsDisabled || AnyCarDead()) return;
    Object& left = *m_customArena->_deathwallLeft;
    Object& right = *m_customArena->_deathwallRight;
    left.active(true);
    right.active(true);
    Vector3 leftPlace = left.position(), rightPlace = right.position();
    // Tested before the move, so the last step may carry the gap slightly below the minimum. The
    // walls then stay where they are, still switched on.
    if (Distance(leftPlace.flat(), rightPlace.flat()) <= Config::Settings()->minWallDistance) return;
    leftPlace.x += dt * _deathwallSpeed;
    rightPlace.x -= dt * _deathwallSpeed;
    left.position(leftPlace);
    right.position(rightPlace);
}

// The death of player 2 is tested first, so when both cars are dead in the same step the round
// goes to player 1. Deaths count only between the start and the end of the time.
void ArenaController::FollowCars(float dt) {
    _healthPlayer1->UpdateFill(_player1Car->_health(), _player1Car->_maxHealth(), false);
    _healthPlayer2->UpdateFill(_player2Car->_health(), _player2Car->_maxHealth(), false);
    ultimateController->UpdateUltimates(1, dt);
    ultimateController->UpdateUltimates(2, dt);
    if (ultimateController->IsUltimateReady(1)) m_gameModeManager->OnUltimateAvailableInFight();
    // Whoever takes the opponent along has won.
    if (!m_fightIsStarted || m_isTimeUp)
        UpdateTimeSpeed();
    else if (_player2Car->IsDead())
        OnRoundFinish(1, 2, *_player1Car, *_player2Car);
    else if (_player1Car->IsDead())
        OnRoundFinish(2, 1, *_player2Car, *_player1Car);
}

// A stop outranks the slowdown. With a m_slowdownTime of 20, a finished fight runs at 0.5 at
// first, at 0.25 when the match time is 10 further, and at 0 from 20 on.
void ArenaController::UpdateTimeSpeed() {
    float speed = 1;
    if (m_isPaused || !m_fightIsStarted || m_isTimeUp)
        speed = 0;
    else if (m_isResultShown)
        speed = Lerp(0.5f, 0, Clamp01((m_timeController->Time() - m_roundEndTime) / m_slowdownTime));
    m_timeController->SimulationSpeed(speed);
}

// Lifting the pause doesn't always set the match going: the speed stays 0 if the fight hasn't
// started or its time is up.
void ArenaController::isPaused(bool value) {
    m_isPaused = value;
    UpdateTimeSpeed();
}

// With 30 the walls set off once the clock passes 30. With -1 DeathWallActivated is true from the
// start, and it is the flag set here that holds the walls back.
void ArenaController::SetDWTime(float time) {
    _timeUntillDeathwall = time;
    m_debugWallsDisabled = time < 0;
}

// The end of a fight

void ArenaController::OnRoundFinish(int winnerId, int, Car&, Car& loserCar) {
    m_isResultShown = true;
    _player1Car->onRoundFinished();
    _player2Car->onRoundFinished();
    // The slowdown in UpdateTimeSpeed is measured from this moment.
    m_roundEndTime = m_timeController->Time();
    ultimateController->OnRoundEnded();
    HideControls();
    m_isExploding = StartDefeatAnimation(loserCar);
    EventManager::Raise(MatchEnded());
    m_gameModeManager->RoundFinished(*_player1Car, *_player2Car);
    GameMode mode = m_gameModeManager->GameMode();
    if (winnerId == 1 && mode != GameMode::BalanceTest) {
        ++Player::progress().m_fightsWonSinceLastCollect;
        Player::Save();
    }
    if (mode == GameMode::Campaign) {
        // A win carries the meter over into the saved campaign; a defeat empties it.
        Player::progress().campaignStoredUltimate =
            winnerId == 1 ? ultimateController->GetUltimateValue(1) : 0;
        Player::Save();
    } else if (mode == GameMode::LocalMultiplayer || mode == GameMode::FreeTry ||
               mode == GameMode::Deathmatch) {
        UpdateVictoryCounters(true);
    } else if (mode == GameMode::CompetitiveLeague) {
        UpdateVictoryCounters(!Config::Settings()->hideRooms);
        ScenePictures::Prepare(k::Scenes::GAME_SCENE, {"series"}).Forget();
    }
    // Without an explosion nobody would call this later. It has to come last, because in a
    // deathmatch it runs Reinit, which clears the cars and flags used above.
    if (!m_isExploding) OnCarExplode();
}

// A side's number is its place in the list, so the order here must match that of m_playerControls.
void ArenaController::HideControls() {
    int side = 0;
    for (auto& controls : m_playerCarControllers)
        if (GetControlType(++side) == ControlType::Player) controls->ShowControls(false);
}

// The effect appears at the car's sprite, or at the car if it has none. The cast gives null for a
// missing effect as well as for one of another type, and OnRoundFinish then goes on at once.
bool ArenaController::StartDefeatAnimation(Car& loserCar) {
    auto* sprite = loserCar.object().GetBelow<SpriteRenderer>();
    Vector3 place = sprite ? sprite->object().position() : loserCar.position();
    VfxPoolObject* effect =
        m_vfxManager->SpawnVFXAtLocation(GameplayVFXManager::vfxType::CarExplosion, place, 0, {1, 1, 1});
    auto* explosion = dynamic_cast<CarExplosion*>(effect);
    if (!explosion) return false;
    explosion->Side(loserCar.playerNumber());
    // Holds a plain pointer to this component, which must still exist when the explosion reports
    // back.
    explosion->_onExplode = [this] { OnCarExplode(); };
    return true;
}

void ArenaController::OnCarExplode() {
    m_isExploding = false;
    // Time ran out during the explosion. OnTimerFinished has already shown the result, and a
    // Reinit would sweep it away.
    if (m_isTimeUp) return;
    switch (m_gameModeManager->GameMode()) {
        case GameMode::LocalMultiplayer:
        case GameMode::CompetitiveLeague:
        case GameMode::BalanceTest:
        case GameMode::FreeTry:
            ShowResultScreen();
            m_gameModeManager->PostResultScreen(_player1Car, _player2Car);
            break;
        case GameMode::Deathmatch:
            Reinit(true, true, true, true);
            break;
        default:
            break;
    }
}

// The numbers on the screen are one above the manager's: a GetRoundNumber of 1 gives "Round 2".
// Once the series is decided, its outcome is shown instead.
void ArenaController::ShowResultScreen() {
    int nextFight = m_gameModeManager->GetSessionFights() + 1,
        nextRound = m_gameModeManager->GetRoundNumber() + 1;
    bool isDecided = m_gameModeManager->GetGameState() != GameResult::InProgress;
    switch (m_gameModeManager->GameMode()) {
        case GameMode::BalanceTest:
            _intermediateScreen->Init(isDecided ? "Going to menu" : Format("Fight {0}", nextFight));
            break;
        case GameMode::LocalMultiplayer:
        case GameMode::FreeTry:
            if (isDecided) HideControls();
            _intermediateScreen->Init(isDecided ? Format("player {0} won!", _player1Car->IsDead() ? 2 : 1)
                                                : Format("Round {0}", nextRound));
            break;
        case GameMode::CompetitiveLeague:
        case GameMode::Deathmatch: {
            // A deathmatch gets here through OnTimerFinished alone, since OnCarExplode restarts
            // it. No round need have finished then, so the controls may still be visible and are
            // hidden below.
            GameModeManager::State state = m_gameModeManager->state();
            // A decided series is judged as a whole, an open one by its last fight. Anything but
            // Won turns the camera to the car of player 2.
            bool isWon = (isDecided ? state.result : state.fightResult) == GameResult::Won;
            m_cameraControl->CloseInOn(GetOwnCar(isWon ? 1 : 2)->CarTransform());
            _powerResultScreen->Show(state);
            HideControls();
            break;
        }
        default:
            break;
    }
}

// The flag goes up first: it stops the match, keeps a second call out and holds back an explosion
// still under way. The mode is told before the screen asks it for the state.
void ArenaController::OnTimerFinished() {
    if (m_gameModeManager->GameMode() != GameMode::Deathmatch || m_isTimeUp) return;
    m_isTimeUp = true;
    UpdateTimeSpeed();
    m_gameModeManager->OnTimerFinished();
    ShowResultScreen();
}

// The next fight

void ArenaController::Restart(bool sameFight, bool sameOpponent, bool sameArena, bool instantFight) {
    Reinit(sameFight, sameOpponent, sameArena, instantFight);
}

// The order matters: the old scene and cars must be gone before Init sets up new ones. ResetState
// also drops the old danger manager, so the last line reaches only one created since.
void ArenaController::Reinit(bool sameFight, bool sameOpponent, bool sameArena, bool instantFight) {
    ResetState();
    m_gameModeManager->OnRestart();
    Init(sameFight, sameOpponent, sameArena, instantFight);
    if (m_dangerMetaManager) m_dangerMetaManager->OnRestart();
}

void ArenaController::ResetState() {
    DestroyGameScene();
    m_roundEndTime = 0;
    m_dangerMetaManager = nullptr;
    m_fightIsStarted = false;
    m_isResultShown = false;
    // Comes after the flags are cleared, so the match stands still until StartFight.
    UpdateTimeSpeed();
    _centerOfMass = 0;
    m_spawnController->ResetState();
    _turn = false;
    _turnWall = false;
    _spawnVectorPlayer1 = _spawnVectorPlayer2 = {};
    _time = 0;
    int side = 0;
    for (auto& bot : m_botControllers)
        if (GetControlType(++side) == ControlType::AI && bot) bot->Reinit();
    if (fpsMeter) fpsMeter->Clear();
}

// May be called again when nothing is left, as a null scene is skipped. Clearing m_gameScene also
// tells OnApplicationQuit that the fight has been left, and without cars OnFixedStep rests.
void ArenaController::DestroyGameScene() {
    m_pool->RemoveToPoolAll();
    if (m_gameScene) {
        m_gameScene->active(false);
        Destroy(m_gameScene.get());
    }
    m_gameScene = nullptr;
    m_customArena = nullptr;
    m_isExploding = false;
    ClearCars();
}

// The way out

void ArenaController::FightEndAction() {
    GameResult result = m_gameModeManager->GetGameState();
    // A league or balance test still in progress stays where it is. For two players or a
    // deathmatch, only Won and Lost lead anywhere.
    switch (m_gameModeManager->GameMode()) {
        case GameMode::CompetitiveLeague:
        case GameMode::BalanceTest:
            if (result != GameResult::InProgress) ExitToMenu();
            break;
        case GameMode::LocalMultiplayer:
        case GameMode::Deathmatch:
            if (result == GameResult::Won) GoToVictory();
            if (result == GameResult::Lost) ExitToMenu();
            break;
        default:
            // The remaining modes, campaign and free try among them, go on to a new fight that
            // keeps nothing of the last.
            Reinit(false, false, false, false);
    }
}

void ArenaController::ExitGameScene(bool userInitiated) {
    const auto afterimage = Afterimage::Hold();  // while the arena still stands
    GameMode mode = m_gameModeManager->GameMode();
    // Needs the cars, so it must run before DestroyGameScene clears them.
    m_gameModeManager->OnExitGameplay(_player1Car, _player2Car, userInitiated);
    if (mode == GameMode::CompetitiveLeague && PlayerLevels::isLevelUpAvailable()) return OpenXpRoad();
    DestroyGameScene();
    if (mode == GameMode::LocalMultiplayer)
        ScenesManager::OpenGame();
    else
        ScenesManager::OpenMainMenu();
}

void ArenaController::OpenXpRoad() {
    DestroyGameScene();
    ScenesManager::OpenXpRoad([] {
        AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "SCREEN_SCREEN_SHOWN",
                                      {{"type", "reputation_road"}, {"reason", "level_up"}},
                                      ETrackingEndpoint::AMPLITUDE);
    });
}

void ArenaController::GoToVictory() {
    DestroyGameScene();
    ScenesManager::OpenMainMenu();
}

void ArenaController::OnHomePressed() {
    if (m_gameModeManager->GameMode() != GameMode::CompetitiveLeague) AskToLeave();
}

// The match stands still while the question is open, as the routine goes on only with the answer.
// Closing the popup in another way than by its button resumes the fight.
Routine ArenaController::AskToLeave() {
    isPaused(true);
    TextPopupContent question;
    question.titleId(LocalizationAlias::GAME_EXIT_POPUP_TITLE);
    question.text(m_exitPopupMessage);
    question.singleButtonId(LocalizationAlias::GAME_EXIT_POPUP_BUTTON);
    auto answer = co_await PopupsManager::ShowTextPopup(question);
    if (answer.pressedButton == BasePopupButtonType::Single) ExitGameScene(true);
    isPaused(false);
}

// For developers

bool ArenaController::mayEndByDebug() const {
    // A result already shown bars a second ending, and without a car there is nothing to end.
    return ApplicationSettings::configuration != Configuration::Production && _player1Car && !m_isResultShown;
}

void ArenaController::OnDebugWin(bool winAll) {
    if (!mayEndByDebug()) return;
    if (winAll) m_gameModeManager->ClearCarsForPlayer(2);
    _player2Car->OnDebugKill();
    if (!winAll && !m_fightIsStarted) StartFight();
}

// FollowCars notices a death only in a fight that has started, so one still waiting is started
// here.
void ArenaController::OnDebugLose() {
    if (!mayEndByDebug()) return;
    _player1Car->OnDebugKill();
    if (!m_fightIsStarted) StartFight();
}

// Switching the walls off leaves their time untouched, so once switched on again they follow the
// clock as before.
void ArenaController::OnDebugEnableWalls(bool enable) {
    if (ApplicationSettings::configuration != Configuration::Production) m_debugWallsDisabled = !enable;
}
