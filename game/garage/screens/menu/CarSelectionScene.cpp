/*
 * Runs the main menu: it sets the game mode and music, prepares the car scroll, leads on to a
 * fight and plays the show for new cars. The show is a state machine: Show fills the list and
 * starts it, OnFrame runs the current stage against m_carShowTime, and Enter changes the stage.
 * Each car goes through ScrollToCar, ShowCar and HoldCar, and when the list is empty Disappear and
 * ShowButton wind things up. ScrollToCar ends when the scroll reports a stop, the other running
 * stages when their time is up. The task that Show returns is completed apart from the stages, by
 * OnUnlockAnimationEnded.
 */
#include "game/garage/screens/menu/CarSelectionScene.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/arena/modes/CompetitiveLeaguesGameMode.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/configuration/Config.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/audio/AudioController.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/Reward.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/player/Player.h"
#include "game/store/offers/OffersManager.h"
#include "game/ui/modal/CarUnlockAnimationStarted.h"
#include "game/ui/modal/ModalManager.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<CarSelectionScene> known("CarSelectionScene");

void CarSelectionScene::OnCreate() {
    Player::progress().lastPlayedGameMode = GameMode::CompetitiveLeague;
    OffersManager::RequestOffers();
}

void CarSelectionScene::OnFirstRun() {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::MAIN_SCENE, context::MainMenu);
    // The show leaves the ScrollToCar stage only through this callback; without it, it would stay
    // there with the touches blocked.
    _carScroll->_onScrollStopped = [this] { OnScrollStopped(); };
    // Gathered first, as Init below is given the list.
    CheckNewUnlocks();
    if (!GameModeManager::Instance()) Create<GameModeManager>("FightGameModeManager");
    GameModeManager::Instance()->GameMode(Player::progress().lastPlayedGameMode);
    AudioController::Stop(AudioSources::GameScene);
    AudioController::Play(AudioIds::MainMusic, AudioSources::MainMenu, -1, -1,
                          AudioController::PlayType::LOOP);
    // Show calls Init as well, so a scroll that is set up already is left as it is.
    if (_carScroll->alreadyInialized()) return;
    _carScroll->Init(m_newUnlocks);
    _carScroll->UpdateShardsNumber();
}

void CarSelectionScene::OnEnable() {
    ModalManager::Register(*this);
}

void CarSelectionScene::OnDisable() {
    ModalManager::Unregister(*this);
    // Completes a pending show, so that whoever awaits it isn't left waiting once the menu is
    // switched off.
    OnUnlockAnimationEnded();
}

// Buttons

Task<> CarSelectionScene::Play() {
    // The menu may be gone by the time the leaderboard closes; the Ref tells whether it is.
    Ref<CarSelectionScene> self = this;
    if (CompetitiveLeagueController::hasResultSequences())
        co_await CompetitiveLeagueController::OpenLeaderboard(LeaderboardMode::PartOfSequence);
    if (!self) co_return;
    _carScroll->Choose();
    Config::Settings()->hideRooms ? InstantPlay() : ShowRooms();
}

void CarSelectionScene::InstantPlay() {
    // A second press while the tutorial screen is up must not choose a room again.
    if (m_tutorialScreen->active()) return;
    AndroidPerformanceTunerManager::Annotate(k::Scenes::MAIN_SCENE, context::Tutorial);
    Player::progress().selectedRoomId = CompetitiveLeaguesGameMode::ChooseAvailableRoom();
    Player::Save();
    m_tutorialScreen->active(true);
}

void CarSelectionScene::ShowRooms() {
    ScenesManager::OpenCompetitiveLeagues();
}

void CarSelectionScene::OnGameModeSelected(GameMode gameMode) {
    GameModeManager::Instance()->GameMode(gameMode);
    Player::progress().lastPlayedGameMode = gameMode;
    Player::Save();
}

void CarSelectionScene::OnSettingsPressed() {
    PopupsManager::Show(*m_settingsPopup).Forget();
}

void CarSelectionScene::OnCommunityBtnPressed() {
    PopupsManager::Show(*m_communityPopup).Forget();
}

// The unlock show

bool CarSelectionScene::needToShow() {
    // Counts both the cars already in m_newUnlocks and those the progress still holds, which Show
    // fetches through CheckNewUnlocks.
    return ModalElement::IsMainMenuOnTop() && (NeedToShowUnlock() || Player::progress().hasCarsToUnlock());
}

Task<> CarSelectionScene::Show() {
    // Completes the task of an earlier show first, because emplace below would replace it while
    // someone may still await it.
    OnUnlockAnimationEnded();
    CheckNewUnlocks();
    // The progress may have held only cars without a tile. Nothing is played then, and the caller
    // gets a finished task.
    if (!NeedToShowUnlock()) return Task<>::Done();
    // Taken before the show starts, so the returned task doesn't depend on m_unlockTask still
    // being set afterwards.
    Task<> shown = m_unlockTask.emplace().task();
    _carScroll->Init(m_newUnlocks);
    StartUnlockShow();
    _carScroll->UpdateShardsNumber();
    return shown;
}

/// One without a tile can't be shown, but is owned all the same.
void CarSelectionScene::CheckNewUnlocks() {
    // Popped ids that wait already are skipped: with a in the list, popping a and b leaves a and
    // b, provided that b has a tile.
    for (const std::string& carId : Player::progress().PopNewUnlockedCars())
        if (!std::ranges::count(m_newUnlocks, carId) && std::ranges::count(CarScroll::ShownCars(), carId))
            m_newUnlocks.push_back(carId);
}

void CarSelectionScene::StartUnlockShow() {
    EventManager::Raise(CarUnlockAnimationStarted());
    BlockTouches(true);
    // Needs a list that isn't empty, which Show has checked.
    TakeColorOf(m_newUnlocks.front());
    ScaleTitle(0);
    Enter(CarUnlockStage::Wait);
    m_animator->SetBool("showsUnlock", true);
}

// Takes the next car or begins the end. With a and b waiting, the first call leaves b and scrolls
// to a, the second empties the list and scrolls to b, and the third enters Disappear.
void CarSelectionScene::ContinueCarUnlockShow() {
    if (!NeedToShowUnlock()) {
        Enter(CarUnlockStage::Disappear);
        return m_animator->SetBool("showsUnlock", false);
    }
    m_unlockedCarId = m_newUnlocks.front();
    m_newUnlocks.erase(m_newUnlocks.begin());
    // Entered before the scroll starts, since OnScrollStopped ignores a stop in any other stage
    // and one that came at once would be lost.
    Enter(CarUnlockStage::ScrollToCar);
    _carScroll->ScrollToCar(m_unlockedCarId, false);
    _carScroll->BringSelectedCarUp(m_unlockedCarId, true);
    _carScroll->OnUnlockActive(true);
}

void CarSelectionScene::OnScrollStopped() {
    // A stop in any other stage doesn't belong to the show and must not reveal a car.
    if (m_carUnlockStage != CarUnlockStage::ScrollToCar) return;
    TakeColorOf(m_unlockedCarId);
    _carScroll->UnlockCarVisuals(m_unlockedCarId, true);
    ParticleBurst::Replay(_unlockFX, m_unlockFxSystems);
    AudioController::Play(AudioIds::CarUnlockFx);
    Enter(CarUnlockStage::ShowCar);
    _carsUnlockedText->alpha(1);
    // Shrunk before it is switched on, so that the title doesn't flash at the size left by the car
    // before.
    ScaleTitle(0);
    _carsUnlockedText->object().active(true);
}

void CarSelectionScene::OnFrame() {
    if (m_carUnlockStage == CarUnlockStage::None) return;
    // The time is added after the stage has run, so a stage entered in here has one frame on its
    // clock when it first runs.
    RunStage();
    m_carShowTime += Clock::frameTime();
}

void CarSelectionScene::RunStage() {
    switch (m_carUnlockStage) {
        case CarUnlockStage::None:
            break;
        case CarUnlockStage::Wait:
            if (m_carShowTime >= _beforeCarUnlockTime) ContinueCarUnlockShow();
            break;
        case CarUnlockStage::ScrollToCar:
            // Fades out the title of the car before: with 0.2 seconds, alpha is 0.5 after 0.1. The
            // stage goes on after the fade until the scroll stops.
            _carsUnlockedText->alpha(1 - Passed(_textDisappearBetweenShift));
            if (m_carShowTime > _textDisappearBetweenShift) _carsUnlockedText->object().active(false);
            break;
        case CarUnlockStage::ShowCar:
            ScaleTitle(Passed(_carUnlockTime));
            if (m_carShowTime >= _carUnlockTime) Enter(CarUnlockStage::HoldCar);
            break;
        case CarUnlockStage::HoldCar:
            if (m_carShowTime < _holdCarTime) break;
            // Has to come before the next call, which overwrites m_unlockedCarId with the next
            // car.
            _carScroll->BringSelectedCarUp(m_unlockedCarId, false);
            ContinueCarUnlockShow();
            break;
        case CarUnlockStage::Disappear:
            ScaleTitle(1 - Passed(_disappearTime));
            if (m_carShowTime < _disappearTime) break;
            _carsUnlockedText->object().active(false);
            // The starting point for the fade in ShowButton, and the value that BlockTouches
            // restores for a later show.
            m_initialTouchBlockAlpha = _touchBlock->color().a;
            Enter(CarUnlockStage::ShowButton);
            break;
        case CarUnlockStage::ShowButton:
            // Scales the stored alpha and not the current one, which keeps the fade linear: from
            // 0.8 over 0.4 seconds, it is 0.4 after 0.2.
            _touchBlock->color(
                _touchBlock->color().WithAlpha(m_initialTouchBlockAlpha * (1 - Passed(_buttonFadeTime))));
            if (m_carShowTime < _buttonFadeTime) break;
            Enter(CarUnlockStage::None);
            _carScroll->OnUnlockActive(false);
            EndShowingUnlock();
            break;
    }
}

// The only place that changes the stage, so the clock restarts with each one and the times in
// RunStage count from its start.
void CarSelectionScene::Enter(CarUnlockStage stage) {
    m_carUnlockStage = stage;
    m_carShowTime = 0;
}

// Frees the touches only; it neither changes the stage nor completes the task of Show.
void CarSelectionScene::EndShowingUnlock() {
    m_carShowTime = 0;
    BlockTouches(false);
}

void CarSelectionScene::OnUnlockAnimationEnded() {
    // The slot is emptied before Complete, so a second call finds nothing, and a show started by
    // the resumed code keeps its own task.
    if (auto pending = std::exchange(m_unlockTask, std::nullopt)) pending->Complete();
}

void CarSelectionScene::ScaleTitle(float scale) {
    _carsUnlockedText->object().localScale({scale, scale});
}

void CarSelectionScene::TakeColorOf(const std::string& carId) {
    Color color = CarHelper::GetRarityColor(Rewards::RarityOfCar(carId));
    // Only the hue changes; each graphic keeps its own alpha.
    for (auto& graphic : m_rarityColored) graphic->color(color.WithAlpha(graphic->color().a));
}

void CarSelectionScene::BlockTouches(bool block) {
    // The last show faded the block to nothing, so its alpha is put back. Before the first fade
    // the stored value is 0 and the current colour stays.
    if (block && m_initialTouchBlockAlpha > 0)
        _touchBlock->color(_touchBlock->color().WithAlpha(m_initialTouchBlockAlpha));
    _touchBlock->object().active(block);
}
