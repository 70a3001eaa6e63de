/*
 * Builds a fight in two stages: OnFirstRun wires up what lasts as long as the scene, then Init
 * sets up one fight on top of it. Init works from the place to the cars to their drivers.
 * LoadArena settles the start points and the gravity flag that SpawnCar reads, and SetupCars fills
 * the two car pointers that the bots and the camera rely on. The game mode manager supplies the
 * mode, the arena, the cars and the round figures along the way. If no arena loads or a side has
 * no car, Init ends early through GiveUp.
 */
#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/ui/Label.h"
#include "game/arena/ArenaController.h"
#include "game/arena/ArenaMockHolder.h"
#include "game/arena/CameraControl.h"
#include "game/arena/CustomArena.h"
#include "game/arena/hud/HealthBar.h"
#include "game/arena/hud/RoundIndicator.h"
#include "game/arena/hud/TapToFightBar.h"
#include "game/arena/hud/VictoriesCounter.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/bots/BotController.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/cars/control/PlayerCarController.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/Config.h"
#include "game/configuration/GameSettingsManager.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/Pool.h"
#include "game/core/audio/AudioController.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"
#include "game/store/vip/SubscriptionsController.h"
#include "game/ui/states/UiStateController.h"

// Once for each opening of the scene

void ArenaController::OnFirstRun() {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::GAME_SCENE, context::Gameplay);
    FirstTimeSetup();
    // Init doesn't touch this countdown, so it gets its starting value here.
    _timeUntillDeathwall = GameSettingsManager::Settings()._wallTime;
    Init(false, false, false, false);
    m_isStarted = true;
    OnEnable();
}

void ArenaController::FirstTimeSetup() {
    // Comes first because other classes reach the controller through this pointer:
    // CameraControl::Initialize, for one, does nothing while it is null.
    m_instance = this;
    // A manager that is already there keeps its own mode. Only one created here is set to the
    // league, so that a scene opened without any manager still has a mode to play.
    m_gameModeManager = Find<GameModeManager>();
    if (!m_gameModeManager) {
        m_gameModeManager = &Create<GameModeManager>("FightGameModeManager");
        m_gameModeManager->GameMode(GameMode::CompetitiveLeague);
    }
    m_gameModeManager->FirstInit();
    PlayerProgress& progress = Player::progress();
    // The stored charge belongs to the car last used in the campaign. After a change of car it is
    // dropped, and that has to happen before the loop below asks GetStoredUltimate for the
    // starting charges.
    if (m_gameModeManager->GameMode() == GameMode::Campaign &&
        progress.campaignSelectedCar != progress.lastUsedCampaignCar)
        progress.campaignStoredUltimate = 0;
    m_gameModeManager->UltimateController(ultimateController);
    for (int player : {1, 2}) ultimateController->InitUltimate(player, GetStoredUltimate(player));
    // Two people play here, so no bot may take part. With the list emptied, the loop in SetupBots
    // has nothing to go through in later fights either.
    if (m_gameModeManager->GameMode() == GameMode::LocalMultiplayer) {
        for (auto& bot : m_botControllers)
            if (bot) bot->object().active(false);
        m_botControllers.clear();
    }
    for (auto& bar : {_healthPlayer1, _healthPlayer2}) bar->InitVisuals();
    m_menuButton->active(m_gameModeManager->GameMode() != GameMode::CompetitiveLeague);
    Player::Save();
    m_uiController = Get<UiStates::UiStateController>();
}

// Once for each fight

void ArenaController::Init(bool sameFight, bool sameOpponent, bool sameArena, bool instantStart) {
    // The first three flags only go on to the manager. The last one skips the wait before the
    // fight: no jingle, no tap message, and the interface goes straight to its fight state.
    GameMode mode = m_gameModeManager->GameMode();
    // A balance test is driven by AI on both sides, so nobody is there to tap.
    instantStart = instantStart || mode == GameMode::BalanceTest;
    m_fightIsStarted = false;
    UpdateTimeSpeed();
    // Comes before anything below asks the manager for the round, the arena or the cars, so that
    // the answers belong to this fight.
    m_gameModeManager->Init(sameFight, sameOpponent, sameArena);
    ChooseControls();
    ShowBanner();
    if (startsByCountdown()) ShowRound();
    ultimateController->OnRestart();

    // A fresh parent for each fight: the arena and both cars are hung below it, and the pool gets
    // it as the default parent. It is moved into the controller's own scene so that it doesn't end
    // up in another one.
    m_gameScene = &CreateObject("GameScene");
    Scenes::Move(*m_gameScene, *object().scene());
    m_pool->defaultObjectParent(m_gameScene);
    ArenaMockHolder* holder = ArenaMockHolder::Instance();
    // An arena chosen in the holder overrides the manager's choice, but the background still comes
    // from the manager.
    bool isArenaChosen = holder && !holder->selectedArenaId().empty();
    std::string arenaId = isArenaChosen ? holder->selectedArenaId() : m_gameModeManager->GetArenaId();
    // Nothing below may run without an arena: SpawnCar reads m_customArena and the start points
    // that LoadArena copies.
    if (!LoadArena(arenaId, m_gameModeManager->GetBackgroundId())) return GiveUp("no arena can be loaded");

    // Before SetupCars, which fills the bars with the health of the new cars.
    for (auto& bar : {_healthPlayer1, _healthPlayer2}) bar->ResetRound();
    _centerOfMass = GameSettingsManager::Settings()._centerOfMass;
    if (!SetupCars()) return GiveUp("a side has no car");
    // Runs after ShowRound and so has the last word: these two modes hide the round and the
    // victories even if ShowRound has just shown them. Local multiplayer and free try show both,
    // whatever hideRooms says. Campaign and league keep what they had.
    if (mode == GameMode::Deathmatch || mode == GameMode::BalanceTest) {
        m_roundIndicator->object().active(false);
        UpdateVictoryCounters(false);
        m_timerAndScores->active(mode == GameMode::Deathmatch);
    } else if (mode == GameMode::LocalMultiplayer || mode == GameMode::FreeTry) {
        m_roundIndicator->Init(m_gameModeManager->GetRoundNumber());
        UpdateVictoryCounters(true);
    }
    // Only the campaign has a text of its own; all other modes share that of the league.
    m_exitPopupMessage =
        Localization::GetText(mode == GameMode::Campaign ? LocalizationAlias::CAMPAIGN_EXIT_CONFIRMATION_TEXT
                                                         : LocalizationAlias::LEAGUE_EXIT_CONFIRMATION_TEXT);
    // Both lists are filled before either car picks its target.
    _player1Car->opponents = {_player2Car};
    _player2Car->opponents = {_player1Car};
    _player1Car->SelectTargetOpponent();
    _player2Car->SelectTargetOpponent();
    Clock::targetFrameRate(60);

    // Only after SetupCars, because a bot is set up with the level of a car that has been spawned.
    SetupBots();
    AudioController::Stop(AudioSources::MainMenu);
    AudioController::Play(AudioIds::FightMusic, AudioSources::GameScene, -1, -1,
                          AudioController::PlayType::LOOP);
    AudioController::VolumeFade(AudioSources::GameScene, 1, 0.3f);  // a result may have lowered it
    if (!instantStart)
        AudioController::Play(AudioIds::ContinueJingle, AudioController::UNDEFINED, -1, -1,
                              AudioController::PlayType::NORMAL, m_gameScene);
    SetupPlayers();

    // Exactly one of the two states is on. Both are set before ApplyStates, so the interface never
    // gets applied with a mix of them.
    m_uiController->ChangeState(LogicParameter::Ingame_PreFight, !instantStart);
    m_uiController->ChangeState(LogicParameter::Ingame_Fight, instantStart);
    // SetupCars has turned the tap message on; an instant start has to turn it off again.
    if (instantStart) {
        m_tapToFightMessageAnimator->SetBool(m_tapToFightMessageAnimatorShownKey, false);
        m_instantStartRequested = true;
    }
    m_uiController->ApplyStates();
    if (startsByCountdown()) m_timeToFightStart = m_timeToFightStartMax;
    // Needs both cars and the final background, so it comes after LoadArena and SetupCars. Without
    // the cars the camera would ignore the call.
    m_cameraControl->Initialize(m_customArena->arenaBackground);
    EventManager::Raise(TutorialRequest());
    m_tapToFightMessageAnimator->SetTrigger(m_tapToFightMessageAnimatorResetKey);
    m_sparklesController->Clear();
}

// Init calls this when either the arena or a car is lacking. In both cases no car of this fight
// has been spawned yet, so there is none to pass to the manager. The caller must return at once,
// as Init does, since the rest of the set-up has not been done.
void ArenaController::GiveUp(const char* reason) {
    Log::Error("{0}, back to the menu", reason);
    m_gameModeManager->OnExitGameplay(nullptr, nullptr, false);
    GoToVictory();
}

// Two modes dictate who drives; the others leave m_playerControls as it is. It has to run before
// SetupBots and SetupPlayers, which go by the control type of each side.
void ArenaController::ChooseControls() {
    switch (m_gameModeManager->GameMode()) {
        case GameMode::BalanceTest:
            m_playerControls = {ControlType::AI, ControlType::AI};
            break;
        case GameMode::LocalMultiplayer:
            m_playerControls = {ControlType::Player, ControlType::Player};
            break;
        default:
            break;
    }
    int side = 0;
    // Sides count from 1, and the increment stands left of || so that it happens for each entry.
    // The controls of side 1 are always hidden here, even for a human; SetupPlayers shows them
    // again once the cars stand. In local multiplayer that means side 1 goes off and side 2 stays
    // as it was, then both are switched on.
    for (auto& controls : m_playerCarControllers)
        if (++side == 1 || GetControlType(side) != ControlType::Player) controls->object().active(false);
}

// Shows either the bar, for a start by countdown, or the message that asks for a tap. Unless both
// exist, nothing changes. On the bar, a deathmatch comes before hideRooms, and the round number is
// used only if neither applies.
void ArenaController::ShowBanner() {
    if (!m_tapToFightMessage || !m_tapToFightBar) return;
    bool isBar = startsByCountdown();
    m_tapToFightBar->object().active(isBar);
    m_tapToFightMessage->object().active(!isBar);
    if (!isBar)
        m_tapToFightMessage->text(Localization::GetText(LocalizationAlias::TAP_TO_FIGHT));
    else if (m_gameModeManager->GameMode() == GameMode::Deathmatch)
        m_tapToFightBar->SetText("Deathmatch!");
    else if (Config::Settings()->hideRooms)
        m_tapToFightBar->SetText(Localization::GetText(LocalizationAlias::PREFIGHT_TEXT));
    else
        m_tapToFightBar->SetText(Format(Localization::GetText(LocalizationAlias::ROUND_NUMBER),
                                        m_gameModeManager->GetRoundNumber()));
}

// hideRooms hides the round and the victories together, so the two never disagree.
void ArenaController::ShowRound() {
    bool hasRooms = !Config::Settings()->hideRooms;
    m_roundIndicator->object().active(hasRooms);
    if (hasRooms) m_roundIndicator->Init(m_gameModeManager->GetRoundNumber());
    UpdateVictoryCounters(hasRooms);
}

// The figure is the side's maximum number of cars less those it has left: with 3 and 1 it is 2. An
// empty entry still counts as a side, so the next counter keeps its number. A counter being hidden
// is not updated.
void ArenaController::UpdateVictoryCounters(bool show) {
    int side = 0;
    for (auto& counter : m_victoryCounters) {
        ++side;
        if (!counter) continue;
        counter->object().active(show);
        if (show)
            counter->Set(m_gameModeManager->GetMaxCarCount(side) -
                         m_gameModeManager->GetPlayerCarsLeft(side));
    }
}

// The place

/// Turns an id that leads nowhere into that of the first arena that can be loaded.
static CustomArena* FindArena(std::string& id) {
    // The id is changed in place so that the caller learns which arena it really got. Rows are
    // tried in the order of the configuration; if none loads, the id is left at the last row
    // tried.
    const Config& config = *Config::Instance();
    if (CustomArena* arena = config.GetArenaById(id)) return arena;
    for (auto& row : Config::Arenas()) {
        id = row.id;
        if (CustomArena* arena = config.GetArenaById(id)) return arena;
    }
    return nullptr;
}

// Takes the id by value because FindArena may replace it, and the arena is then named after the
// replacement. When it returns false, nothing has been copied or changed in the scene.
bool ArenaController::LoadArena(std::string arenaId, const std::string& backgroundId) {
    CustomArena* original = FindArena(arenaId);
    if (!original) return false;
    // The fight moves, resizes and redecorates its arena, so it works on a copy and leaves the
    // configured one alone.
    m_customArena = &Copy(*original);
    Object& arena = m_customArena->object();
    arena.position(Vector3());
    arena.name(arenaId);
    m_customArena->Setup();
    Physics::gravity({0, Config::Settings()->gravity});
    // SetSize works out the two start coordinates, so they can only be read after it.
    m_customArena->SetSize(GameSettingsManager::Settings()._ArenaSize);
    _spawnVectorPlayer1 = m_customArena->_spawnCoordinatePlayer1;
    _spawnVectorPlayer2 = m_customArena->_spawnCoordinatePlayer2;
    // While a wall is switched off, UpdateDeathWallEffects skips it, so no sparks fly from it.
    m_customArena->_deathwallLeft->active(false);
    m_customArena->_deathwallRight->active(false);
    arena.SetParent(m_gameScene);
    if (!backgroundId.empty()) m_customArena->SetBackground(backgroundId);
    m_vfxManager->container(&arena);
    return true;
}

// The cars

std::string ArenaController::GetRandomCarId() {
    // The result is empty if there are no presets, since nothing can be drawn from an empty list.
    const auto& ids = Config::Settings()->presetCarIds;
    if (ids.empty()) return "";
    return Random::Game().Among(ids);
}

/// The driver, or the machine where drivers have no names.
static GameModeManager::PlayerInfo NameOnBanner(const GameModeManager& series, const Car& car) {
    GameModeManager::PlayerInfo driver = series.GetDriver(car.playerNumber());
    if (driver.name.empty()) driver.name = CarHelper::GetCarName(car._carId());
    return driver;
}

// Both sides are checked before anything is spawned, so a false result never leaves one car
// standing alone.
bool ArenaController::SetupCars() {
    const CarInfo* info1 = m_gameModeManager->GetPlayerCar(1);
    const CarInfo* info2 = m_gameModeManager->GetPlayerCar(2);
    if (!info1 || !info2) return false;
    SpawnCar(1, true, *info1, false);
    // Not only a twin: whatever drives for the other side wears red, so that nobody mistakes it, or its
    // shots, for their own.
    SpawnCar(2, false, *info2, true);
    // Only the car of side 1 is recorded, under the id that the manager gave. If that id is empty,
    // SpawnCar draws a random car, and this fight adds nothing to the statistics.
    if (!info1->carId.empty()) {
        Player::analytics().carsTriedAtLeastOnce.insert(info1->carId);
        if (m_gameModeManager->GameMode() == GameMode::CompetitiveLeague)
            Player::analytics().OnCompetitiveRoomFight(info1->carId);
    }
    if (m_tapToFightBar)
        m_tapToFightBar->SetNames(NameOnBanner(*m_gameModeManager, *_player1Car),
                                  NameOnBanner(*m_gameModeManager, *_player2Car));
    m_tapToFightMessageAnimator->SetBool(m_tapToFightMessageAnimatorShownKey, true);
    for (auto [car, info, bar] :
         {std::tuple(_player1Car, info1, _healthPlayer1), std::tuple(_player2Car, info2, _healthPlayer2)}) {
        // Health above 0 replaces the one from Init, capped at the car's maximum: with a maximum
        // of 500, a value of 620 becomes 500 and 120 stays 120. Zero keeps what Init gave.
        if (info->health > 0) car->SetInitialHealth(std::min(car->_maxHealth(), info->health));
        bar->UpdateFill(car->_health(), car->_maxHealth(), true);
    }
    return true;
}

// Creates the car of one side and stores it in _player1Car or _player2Car. LoadArena must have
// run, for the start points, the gravity flag and the parent.
void ArenaController::SpawnCar(int player, bool myCar, const CarInfo& carInfo, bool isMirrorOpponent) {
    bool isFirst = player == 1;
    const std::string wanted = carInfo.carId.empty() ? GetRandomCarId() : carInfo.carId;
    bool isInverted = isMirrorOpponent || carInfo.forceInverted;
    Car& car = *CarHelper::SpawnPresetCar(wanted, isFirst, carInfo.level, isInverted);
    const std::string& carId = car._carId();  // another one stands in for a machine that doesn't exist
    car.object().position(isFirst ? _spawnVectorPlayer1 : _spawnVectorPlayer2);
    car.object().name(carId);
    car.playerNumber(player);
    if (!isFirst) {
        // Cars are turned round by a negative width, so that side 2 faces side 1: a scale of 1.2
        // becomes -1.2.
        Vector2 scale = car.body()->localScale();
        car.body()->localScale({-scale.x, scale.y});
    }
    const DebugMenuSetting& tuning = GameSettingsManager::Settings();
    const GameSettings& sides = GameSettingsManager::GloabalSettings();
    _turn = tuning._turnActive;
    _turnWall = tuning._turnWallActive;

    const auto* preset = Config::Instance()->GetPresetSettings(carId);
    // The coefficient of the mode scales the health for the car's level: 1.5 times 400 gives 600.
    car.Init(
        *preset,
        m_gameModeManager->GetPlayerHealthCoefficient(player) * CarHelper::GetCarHealth(carId, carInfo.level),
        m_gameModeManager->GetDamageReduction(player), !isFirst, m_customArena->_alternativeGravity,
        isFirst ? sides._player1Turnover : sides._player2Turnover);
    // The level decides whether the ultimate can be used. The cooldown is set only if the car
    // carries such a weapon; otherwise the controller keeps the one it has.
    ultimateController->SetUltimateAvailability(player, CarHelper::HasUltimateUnlocked(carInfo.level));
    if (CarPartWeapon* ultimate = car.ultimateWeapon())
        ultimateController->SetUltimateCooldown(player, ultimate->GetUltimateCooldown());

    // Bars are counted from 0 and players from 1.
    GetHealthBar(player - 1)
        ->InitParams(CarHelper::GetCarName(carId), carInfo.rank, CarsManager::GetRarity(preset->rarity),
                     isFirst && SubscriptionsController::isVipShown());
    (isFirst ? _player1Car : _player2Car) = &car;
    // Side 1 can always steer in the air; side 2 only if bots may, whoever drives it.
    car._allowAirControl = myCar || _botAllowedAirControl;
    car.object().SetParent(m_gameScene);
    car.OnSpawn();
    car.SetIsInGame();
}

// Who drives them

void ArenaController::SetupBots() {
    m_dangerMetaManager = std::make_shared<DangerMetaManager>();
    int side = 0;
    // The place in the list gives the side, and with it the control type, while the car comes from
    // the bot's own botPlayerIndex. Empty entries still count as a side. A bot whose side isn't
    // driven by AI is disabled.
    for (auto& bot : m_botControllers) {
        ++side;
        if (!bot) continue;
        if (GetControlType(side) == ControlType::AI)
            bot->SetupBot(GetOwnCar(bot->botPlayerIndex)->level());
        else
            bot->Disable();
    }
}

// The counterpart of ChooseControls: it shows the controls of human sides and initialises them,
// now that the cars exist.
void ArenaController::SetupPlayers() {
    int side = 0;
    for (auto& controls : m_playerCarControllers) {
        if (GetControlType(++side) != ControlType::Player) continue;
        controls->object().active(true);
        controls->Init();
    }
}
