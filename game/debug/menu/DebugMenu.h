/*
 * Declares the testers' panel and the button of its feedback popup, both driven by content:
 * Describe ties names to the fields and handlers, and the controls then call the handlers by these
 * names. The first run leads to Start, which fills the controls, and each handler acts at once on
 * the game's own state. A renamed handler or field therefore has to keep its text in Describe, or
 * the content has to change with it.
 */
#pragma once

#include "engine/objects/Component.h"
#include "game/ui/popups/UnmanagedPopup.h"

// Names are enough for the Ref members below; the full types are needed where the handlers use
// them, in the .cpp.
class Dropdown;
class Label;
class Slider;
class Toggle;

/// The testers' panel in the main menu: where the build stands, and cheats. It keeps nothing itself, and only
/// content keeps it from players.
class DebugMenu : public Component {
public:
    // Showing only switches the object on and doesn't fill the controls again; that is left to
    // Start.
    void Show() { object().active(true); }
    void Hide() { object().active(false); }

    // Switches
    void OnChangeEnvironment(int index);
    // The dropdown handlers receive the position in the list, not its text, so they depend on the
    // options that Start has filled in.
    void OnChangeLanguage(int index);
    void OnShowAIRadiusToggle(bool value);
    void OnHudTransparencySliderChanged();
    void OnTimeScaleSliderChanged();
    // Takes the same way as the slider, so the slider and the caption go back along with the
    // clock.
    void OnTimeScaleReset() { SetTimeScale(1); }

    // Gifts
    void OnRewardSliderChanged();
    // Position 0 is the prompt and grants nothing.
    void OnRewardSelect(int index);
    void UnlockCars();
    void IncreasePowerRoad();
    void OnAddVipStatus();
    void OnAddKeys();
    void OnAddVictories();

    // Things to look at
    void ShowRateMe();
    void ShowFeedback();
    void ShowServerMessage();
    void ShowAdminPanel();
    void OnLoadInterstitial();
    void OnShowInterstitial();
    void OnRewardedVideo();
    void OnBalanceFights();

    // Beginning anew
    void ResetProfile();
    // Sets the stages back without reloading, unlike ResetProfile.
    void ResetTutorial();
    // Makes the request and no more: the label with the config version isn't written again here.
    void UpdateConfig();

    /// Fills the controls without acting on what they then show.
    void Start();
    // The engine's hook; Start has its own name and can also be called directly.
    void OnFirstRun() override { Start(); }

    // Fields are listed first, then handlers. A new control needs a line here as well as its
    // member below.
    static void Describe(auto& menu) {
        // The twelve references are needed because Start and the handlers use them without asking
        // whether they are set.
        menu.Needed("topRightCornerText", &DebugMenu::topRightCornerText);
        menu.Needed("environmentsDropdown", &DebugMenu::environmentsDropdown);
        menu.Needed("m_languagesDropdown", &DebugMenu::m_languagesDropdown);
        menu.Needed("rewardsDropdown", &DebugMenu::rewardsDropdown);
        menu.Needed("m_rewardsSliderCount", &DebugMenu::m_rewardsSliderCount);
        menu.Needed("m_rewardsSlider", &DebugMenu::m_rewardsSlider);
        menu.Needed("displayAIRadius", &DebugMenu::displayAIRadius);
        menu.Needed("m_hudTransparencySlider", &DebugMenu::m_hudTransparencySlider);
        menu.Needed("m_timeScaleTitle", &DebugMenu::m_timeScaleTitle);
        menu.Needed("m_timeScaleSlider", &DebugMenu::m_timeScaleSlider);
        menu.Needed("m_feedbackPopup", &DebugMenu::m_feedbackPopup);
        menu.Needed("m_rateMePopup", &DebugMenu::m_rateMePopup);
        menu("Show", &DebugMenu::Show);
        menu("Hide", &DebugMenu::Hide);
        menu("OnChangeEnvironment", &DebugMenu::OnChangeEnvironment);
        menu("OnChangeLanguage", &DebugMenu::OnChangeLanguage);
        menu("OnShowAIRadiusToggle", &DebugMenu::OnShowAIRadiusToggle);
        menu("OnHudTransparencySliderChanged", &DebugMenu::OnHudTransparencySliderChanged);
        menu("OnTimeScaleSliderChanged", &DebugMenu::OnTimeScaleSliderChanged);
        menu("OnTimeScaleReset", &DebugMenu::OnTimeScaleReset);
        menu("OnRewardSliderChanged", &DebugMenu::OnRewardSliderChanged);
        menu("OnRewardSelect", &DebugMenu::OnRewardSelect);
        menu("UnlockCars", &DebugMenu::UnlockCars);
        menu("IncreasePowerRoad", &DebugMenu::IncreasePowerRoad);
        menu("OnAddVipStatus", &DebugMenu::OnAddVipStatus);
        menu("OnAddKeys", &DebugMenu::OnAddKeys);
        menu("OnAddVictories", &DebugMenu::OnAddVictories);
        menu("ShowRateMe", &DebugMenu::ShowRateMe);
        menu("ShowFeedback", &DebugMenu::ShowFeedback);
        menu("ShowServerMessage", &DebugMenu::ShowServerMessage);
        menu("ShowAdminPanel", &DebugMenu::ShowAdminPanel);
        menu("OnLoadInterstitial", &DebugMenu::OnLoadInterstitial);
        menu("OnShowInterstitial", &DebugMenu::OnShowInterstitial);
        menu("OnRewardedVideo", &DebugMenu::OnRewardedVideo);
        menu("OnBalanceFights", &DebugMenu::OnBalanceFights);
        menu("ResetProfile", &DebugMenu::ResetProfile);
        menu("ResetTutorial", &DebugMenu::ResetTutorial);
        menu("UpdateConfig", &DebugMenu::UpdateConfig);
        // Private, but within reach here because Describe is a member; so a control can trigger
        // the bare reload too.
        menu("ReloadGame", &DebugMenu::ReloadGame);
    }

private:
    // Called by the slider's handler and by the reset; it isn't offered to content, as it needs a
    // value.
    void SetTimeScale(float value);
    void ReloadGame();

    // References to objects that belong to the content; the panel reads and sets them but doesn't
    // create them.
    Ref<Label> topRightCornerText;
    Ref<Dropdown> environmentsDropdown;
    Ref<Dropdown> m_languagesDropdown;
    Ref<Dropdown> rewardsDropdown;
    Ref<Label> m_rewardsSliderCount;
    Ref<Slider> m_rewardsSlider;  // how often a reward is granted
    Ref<Toggle> displayAIRadius;
    Ref<Slider> m_hudTransparencySlider;
    Ref<Label> m_timeScaleTitle;
    Ref<Slider> m_timeScaleSlider;
    // Shown through PopupsManager, not by switching them on as Show does for the panel.
    Ref<UnmanagedPopup<>> m_feedbackPopup;
    Ref<UnmanagedPopup<>> m_rateMePopup;
};

/// The button of the feedback popup.
class FeedbackButtonController : public Component {
public:
    // Opens the feedback address from the settings inside the game. It is a component of its own,
    // so the button needs no reference to the panel.
    void OnButtonPressed();

    static void Describe(auto& button) {
        button("OnButtonPressed", &FeedbackButtonController::OnButtonPressed);
    }
};
