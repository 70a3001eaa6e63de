/*
 * Declares the settings screen and, in Describe, ties its fields and handlers to the names that a
 * template uses. The handlers are public so that toggles and buttons can be bound to them.
 */
#pragma once

#include "engine/audio/AudioMixer.h"
#include "engine/ui/Toggle.h"
#include "game/core/localization/LocalizedValues.h"

/// Music, sound, ads, purchases, the legal pages and which version this is. Everything applies at once.
class SettingsScreen : public Component {
public:
    void OnMusicToggled(bool on);
    void OnSoundToggled(bool on);
    void OpenTerms();
    void OpenPrivacyPolicy();
    void RestorePurchasesFromSettings();
    /// Asks the question on personalised ads again.
    void OpenAdsConsentPopup();
    // Public because the consent task, a free function, calls it after the popup; OnFirstRun uses
    // it for the first state.
    void SetConsentFeedback(bool consentGiven);
    /// For the end of the screen's hiding.
    void OnHidden();

    void OnFirstRun() override;

    // The strings are what templates refer to, so a name changed here must be changed there too.
    // The references marked Needed are used by the code without a test for null.
    static void Describe(auto& screen) {
        screen.Needed("_buildData", &SettingsScreen::_buildData);
        screen.Needed("_musicToggle", &SettingsScreen::_musicToggle);
        screen.Needed("_soundToggle", &SettingsScreen::_soundToggle);
        screen.Needed("_consentGivenLocalizedText", &SettingsScreen::_consentGivenLocalizedText);
        screen("_consentGivenKey", &SettingsScreen::_consentGivenKey);
        screen("_consentNotGivenKey", &SettingsScreen::_consentNotGivenKey);
        screen.Needed("m_audioMixer", &SettingsScreen::m_audioMixer);
        screen("OnMusicToggled", &SettingsScreen::OnMusicToggled);
        screen("OnSoundToggled", &SettingsScreen::OnSoundToggled);
        screen("OpenTerms", &SettingsScreen::OpenTerms);
        screen("OpenPrivacyPolicy", &SettingsScreen::OpenPrivacyPolicy);
        screen("RestorePurchasesFromSettings", &SettingsScreen::RestorePurchasesFromSettings);
        screen("OpenAdsConsentPopup", &SettingsScreen::OpenAdsConsentPopup);
        screen("OnHidden", &SettingsScreen::OnHidden);
    }

private:
    Ref<Label> _buildData;
    Ref<Toggle> _musicToggle;
    Ref<Toggle> _soundToggle;
    Ref<BasicLocalizeValue> _consentGivenLocalizedText;
    // One of these two keys is handed to the text above, depending on the consent.
    LocalizationKey _consentGivenKey;
    LocalizationKey _consentNotGivenKey;
    // Its parameters "MusicVolume" and "SoundVolume" are set by the two toggles.
    Ref<AudioMixer> m_audioMixer;
};
