#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/core/scenes/LoadingManager.h"
#include "game/services/screens/consent/CoppaPopup.h"
#include "game/start/NameInputPopup.h"

/// Asks a new player the first questions and then opens the main menu.
class Login : public Component {
public:
    /// Unless it is empty: opens this scene and asks nothing.
    static std::string sceneInstead;

    /// 3 to 12 characters.
    static bool NameIsValid(std::string_view name);

    static bool needToAskName();
    static bool needToAskAge();
    static bool needToShowTos();
    static bool needToAskAdsConsent();

    /// Nobody can touch anything until it is hidden.
    void ShowLoadingAnimation();
    void HideLoadingAnimation();

    void OnFirstRun() override { Begin(); }
    void OnFrame() override;

    static void Describe(auto& login) {
        login("m_agePopup", &Login::m_agePopup);
        login("m_namePopup", &Login::m_namePopup);
        login.Needed("m_cover", &Login::m_cover);
    }

private:
    Routine Begin();
    Routine ShowPopups();
    // Each gives whether it had to ask
    Task<bool> AskAge();
    Task<bool> AskTerms();
    Task<bool> AskAdsConsent();
    Task<bool> AskName();

    // Templates
    Ref<CoppaPopup> m_agePopup;
    Ref<NameInputPopup> m_namePopup;
    Ref<Object> m_cover;  // seen until the first scene is open
    bool m_allInputSet = false;
    bool m_finished = false;
    std::shared_ptr<LoadingManager::Token> m_loadingToken;
};
