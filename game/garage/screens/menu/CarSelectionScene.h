/*
 * Declares the main menu as both a component and a modal element, so one object serves the buttons
 * and the unlock show. The show's state is a stage, a clock for that stage and the list of cars
 * still to come; Passed turns the clock into the progress behind the fades and scales. It ends on
 * two tracks: the stages run down to None and free the touches, while the callbacks or OnDisable
 * complete the task of Show.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Task.h"
#include "game/garage/screens/menu/CarScroll.h"
#include "game/garage/screens/widgets/ParticleBurst.h"
#include "game/terms/GameMode.h"
#include "game/ui/modal/ModalElement.h"
#include "game/ui/popups/UnmanagedPopup.h"

class Animator;
class CanvasGroup;
class Graphic;
class Image;

/// The main menu: goes to the fight with the machine in the middle, and reveals new machines one after
/// another.
class CarSelectionScene : public Component, public IModalElement {
public:
    // The stages run in this order, except that HoldCar goes back to ScrollToCar while cars are
    // left.
    enum class CarUnlockStage { None, Wait, ScrollToCar, ShowCar, HoldCar, Disappear, ShowButton };

    // A button handler can't wait, so Play goes on by itself, possibly behind the leaderboard.
    void OnPlayPressed() { Play().Forget(); }
    void OnSettingsPressed();
    void OnCommunityBtnPressed();
    void OnGameModeSelected(GameMode gameMode);
    void ShowRooms();
    /// Goes to the best room without asking.
    void InstantPlay();
    void ScrollToCar(const std::string& carId, bool forced) { _carScroll->ScrollToCar(carId, forced); }

    // The unlock show
    bool needToShow() override;
    ModalType type() const override { return ModalType::CarUnlock; }
    /// Ends when the menu's animation says so, or when the menu goes.
    Task<> Show() override;
    // Turns false as soon as the last car is taken from the list, while that car is still being
    // shown.
    bool NeedToShowUnlock() const { return !m_newUnlocks.empty(); }
    void OnScrollStopped();
    void OnUnlockAnimationEnded();
    // This and ContinueShowingLogic do the same; whichever comes second finds no task and does
    // nothing.
    void AnimationFinished() { OnUnlockAnimationEnded(); }
    void ContinueShowingLogic() { OnUnlockAnimationEnded(); }
    // Called at the end of ShowButton, and can also be called by its bound name.
    void EndShowingUnlock();

    // Collected ahead of the show, so that OnScrollStopped only has to replay them.
    void OnAuthored() override { m_unlockFxSystems = ParticleBurst::Gather(_unlockFX); }
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstRun() override;
    void OnFrame() override;

    static void Describe(auto& menu) {
        menu.Needed("m_settingsPopup", &CarSelectionScene::m_settingsPopup);
        menu.Needed("m_communityPopup", &CarSelectionScene::m_communityPopup);
        menu.Needed("_carScroll", &CarSelectionScene::_carScroll);
        menu.Needed("_touchBlock", &CarSelectionScene::_touchBlock);
        menu.Needed("_carsUnlockedText", &CarSelectionScene::_carsUnlockedText);
        menu("_unlockFX", &CarSelectionScene::_unlockFX);
        menu("m_unlockFxSystems", &CarSelectionScene::m_unlockFxSystems);
        menu("m_rarityColored", &CarSelectionScene::m_rarityColored);
        menu.Needed("m_tutorialScreen", &CarSelectionScene::m_tutorialScreen);
        menu("_beforeCarUnlockTime", &CarSelectionScene::_beforeCarUnlockTime);
        menu("_carUnlockTime", &CarSelectionScene::_carUnlockTime);
        menu("_textDisappearBetweenShift", &CarSelectionScene::_textDisappearBetweenShift);
        menu("_holdCarTime", &CarSelectionScene::_holdCarTime);
        menu("_disappearTime", &CarSelectionScene::_disappearTime);
        menu("_buttonFadeTime", &CarSelectionScene::_buttonFadeTime);
        menu.Needed("m_animator", &CarSelectionScene::m_animator);
        menu("OnPlayPressed", &CarSelectionScene::OnPlayPressed);
        menu("OnSettingsPressed", &CarSelectionScene::OnSettingsPressed);
        menu("OnCommunityBtnPressed", &CarSelectionScene::OnCommunityBtnPressed);
        menu("OnGameModeSelected", &CarSelectionScene::OnGameModeSelected);
        menu("ShowRooms", &CarSelectionScene::ShowRooms);
        menu("InstantPlay", &CarSelectionScene::InstantPlay);
        menu("AnimationFinished", &CarSelectionScene::AnimationFinished);
        menu("ContinueShowingLogic", &CarSelectionScene::ContinueShowingLogic);
        menu("EndShowingUnlock", &CarSelectionScene::EndShowingUnlock);
    }

private:
    Task<> Play();

    void CheckNewUnlocks();
    void StartUnlockShow();
    void ContinueCarUnlockShow();
    void RunStage();
    void Enter(CarUnlockStage stage);
    /// How much of so many seconds the stage has had, from 0 to 1.
    float Passed(float seconds) const { return seconds > 0 ? Clamp01(m_carShowTime / seconds) : 1; }
    void ScaleTitle(float scale);
    void TakeColorOf(const std::string& carId);
    void BlockTouches(bool block);

    Ref<UnmanagedPopup<>> m_settingsPopup;
    Ref<UnmanagedPopup<>> m_communityPopup;
    Ref<CarScroll> _carScroll;
    Ref<Image> _touchBlock;
    // Its scale brings it in and takes it away at the end, while its alpha fades it out between
    // cars.
    Ref<CanvasGroup> _carsUnlockedText;  // the title with its plate
    Ref<Object> _unlockFX;
    ParticleBurst::Systems m_unlockFxSystems;
    std::vector<Ref<Graphic>> m_rarityColored;  // the show's backdrop
    Ref<Object> m_tutorialScreen;               // opens the fight after its lesson
    Ref<Animator> m_animator;
    // Seconds
    float _beforeCarUnlockTime = 1;
    // For this and the fades, zero or less counts as fully passed, so the title would jump to full
    // size.
    float _carUnlockTime = 0.4f;
    // Limits the title's fade, not the scroll, which takes as long as it needs.
    float _textDisappearBetweenShift = 0.2f;
    // With the defaults a car takes 0.4 + 3.2 = 3.6 seconds, besides the scroll to it.
    float _holdCarTime = 3.2f;
    float _disappearTime = 0.4f;
    // With the defaults the touches come back 0.4 + 0.4 = 0.8 seconds after the last car's hold.
    float _buttonFadeTime = 0.4f;

    // Set only while a task from Show is pending; OnUnlockAnimationEnded empties it.
    std::optional<TaskSource<>> m_unlockTask;
    CarUnlockStage m_carUnlockStage = CarUnlockStage::None;
    float m_carShowTime = 0;  // in this stage
    // 0 until a show has reached its first fade, and BlockTouches then leaves the colour alone.
    float m_initialTouchBlockAlpha = 0;
    // Holds no id twice and only ids that have a tile, since CheckNewUnlocks filters both.
    CarScroll::Ids m_newUnlocks;
    // A copy, because the id leaves the list when its turn begins but is needed until HoldCar
    // ends.
    std::string m_unlockedCarId;
};
