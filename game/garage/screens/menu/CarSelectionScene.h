#pragma once

#include "engine/objects/Component.h"
#include "game/garage/screens/menu/CarScroll.h"
#include "game/ui/popups/UnmanagedPopup.h"

/// The main menu: choosing a machine and going to the fight with it.
class CarSelectionScene : public Component {
public:
    void OnPlayPressed();
    void OnSettingsPressed();
    /// The curtain has fallen.
    void OpenGame();

    void OnFirstRun() override;

    static void Describe(auto& menu) {
        menu.Needed("_carScroll", &CarSelectionScene::_carScroll);
        menu.Needed("m_tutorialScreen", &CarSelectionScene::m_tutorialScreen);
        menu.Needed("m_settingsPopup", &CarSelectionScene::m_settingsPopup);
        menu("OnSettingsPressed", &CarSelectionScene::OnSettingsPressed);
        menu("OnPlayPressed", &CarSelectionScene::OnPlayPressed);
        menu.Awaited("OpenGame", &CarSelectionScene::OpenGame);
    }

private:
    void InstantPlay();

    Ref<CarScroll> _carScroll;
    Ref<UnmanagedPopup<>> m_settingsPopup;
    Ref<Object> m_tutorialScreen;  // covers the menu and then opens the fight
};
