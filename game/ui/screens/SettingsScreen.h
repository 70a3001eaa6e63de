#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

/// Music, sound, the legal pages and which version this is. Everything applies at once.
class SettingsScreen : public Component {
public:
    void OnMusicToggled(bool on);
    void OnSoundToggled(bool on);
    void OpenTerms();
    void OpenPrivacyPolicy();
    /// For the end of the screen's hiding.
    void OnHidden();

    void OnFirstRun() override;

    static void Describe(auto& screen) {
        screen.Needed("_buildData", &SettingsScreen::_buildData);
        screen.Needed("_musicToggle", &SettingsScreen::_musicToggle);
        screen.Needed("_soundToggle", &SettingsScreen::_soundToggle);
        screen("OnMusicToggled", &SettingsScreen::OnMusicToggled);
        screen("OnSoundToggled", &SettingsScreen::OnSoundToggled);
        screen("OpenTerms", &SettingsScreen::OpenTerms);
        screen("OpenPrivacyPolicy", &SettingsScreen::OpenPrivacyPolicy);
        screen("OnHidden", &SettingsScreen::OnHidden);
    }

private:
    Ref<Label> _buildData;
    Ref<Toggle> _musicToggle;
    Ref<Toggle> _soundToggle;
};
