/*
 * Fills the settings screen from the player's data and carries each change straight back into it.
 * A toggle's handler writes the preference, and Switch then sets the mixer, plays the tap and
 * saves. The question on consent runs as a separate task that may outlast the screen. Showing and
 * hiding also set the performance tuner's annotation.
 */
#include "game/ui/screens/SettingsScreen.h"

#include "engine/base/Log.h"
#include "engine/device/DeviceFacts.h"
#include "engine/objects/Known.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/audio/AudioController.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/services/consent/UserConsentModule.h"
#include "game/store/purchases/StoreModel.h"
#include "game/ui/Links.h"
#include "game/ui/screens/SettingsToggle.h"

static const Known<SettingsScreen> known("SettingsScreen");

namespace {

void Annotate(context where) {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::MAIN_SCENE, where);
}

// Gives, for instance, "version 1.2 (34) 5.6", with the server's name in front unless it is
// production. Without configuration data, or with an empty list of versions, the last two numbers
// are 0.
std::string VersionLine() {
    const auto* data = Config::Data();
    const auto* version = data && !data->version.empty() ? &data->version.front() : nullptr;
    std::string line =
        Format("version {0} ({1}) {2}.{3}", DeviceFacts::Own().version, ApplicationSettings::buildNumber,
               version ? version->subVersion : 0, version ? version->patch : 0);
    if (ApplicationSettings::server == ServerEnvironment::Production) return line;
    return std::string(EnumName(ApplicationSettings::server)) + " " + line;
}

void Show(Toggle& toggle, bool on) {
    toggle.SetQuietly(on);
    // The look is told directly, and only if the toggle has a SettingsToggle on its object.
    if (auto* look = toggle.Get<SettingsToggle>()) look->OnToggle(on);
}

void Switch(AudioMixer& mixer, const char* parameter, bool on) {
    mixer.SetFloat(parameter, on ? 0 : -80);
    AudioController::Play(AudioIds::RegularTap);
    // The handlers write the preference before they call Switch, so this save already contains the
    // new choice.
    Player::Save();
}

// The screen may be gone by the time the player answers, so it is held as a Ref and tested after
// the wait. The answer is stored and the ads are set up either way.
Task<> ChangeConsent(Ref<SettingsScreen> screen) {
    co_await UserConsentModule::personalizedAds.ShowPopupAsync();
    bool consent = UserConsentModule::personalizedAds.consent();
    Player::ads().consentGiven = consent;
    Player::ads().consentPopupShown = true;
    Player::Save();
    if (screen) screen->SetConsentFeedback(consent);
    // Comes last, when the new consent is already in the player's data.
    AdsManager::Setup();
}

}  // namespace

void SettingsScreen::OnFirstRun() {
    Annotate(context::Settings);
    Show(*_musicToggle, Player::preferences().musicIsOn());
    Show(*_soundToggle, Player::preferences().soundIsOn());
    SetConsentFeedback(UserConsentModule::personalizedAds.consent());
    _buildData->text(VersionLine());
}

void SettingsScreen::OnHidden() {
    object().active(false);
    Annotate(context::MainMenu);
}

void SettingsScreen::OnMusicToggled(bool on) {
    Player::preferences().musicIsOn(on);
    Switch(*m_audioMixer, "MusicVolume", on);
}

void SettingsScreen::OnSoundToggled(bool on) {
    Player::preferences().soundIsOn(on);
    Switch(*m_audioMixer, "SoundVolume", on);
}

void SettingsScreen::OpenAdsConsentPopup() {
    // Not awaited: the handler returns at once and the task goes on by itself.
    ChangeConsent(this).Forget();
}

void SettingsScreen::SetConsentFeedback(bool consentGiven) {
    _consentGivenLocalizedText->SetLocalizationKey(consentGiven ? _consentGivenKey : _consentNotGivenKey);
}

void SettingsScreen::RestorePurchasesFromSettings() {
    Log::Info("RestorePurchasesFromSettings");
    StoreModel::Instance().RestorePurchases();
}

void SettingsScreen::OpenTerms() {
    Links::OpenInBrowser(ApplicationSettings::termsLink);
}

void SettingsScreen::OpenPrivacyPolicy() {
    Links::OpenInBrowser(ApplicationSettings::privacyPolicyLink);
}
