/*
 * Watches for the release of the Escape key in each frame and decides who gets it. A veil swallows
 * it first, then InvokeHandler offers it to the registered handlers, and only when none of them is
 * on does AskToLeave open its question. The static methods work on one persistent instance, which
 * holds the list of handlers.
 */
#include "game/ui/back/BackButtonController.h"

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/LoadingManager.h"
#include "game/ui/effects/Afterimage.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<BackButtonController> known("BackButtonController");

Ref<BackButtonController> BackButtonController::m_instance;

void BackButtonController::OnCreate() {
    // The first controller stays, because the handlers are registered with it; a later one removes
    // its own object.
    if (m_instance) return Destroy(&object());
    m_instance = this;
    Scenes::MakePersistent(object());
}

void BackButtonController::Register(BackHandler& handler) {
    if (m_instance) m_instance->m_backHandlers.push_back(&handler);
}

void BackButtonController::Unregister(BackHandler& handler) {
    if (!m_instance) return;
    std::erase_if(m_instance->m_backHandlers,
                  [&](auto& one) { return one.SameAs(Ref<BackHandler>(&handler)); });
}

void BackButtonController::Quit() {
    Application::Quit();
}

void BackButtonController::OnFrame() {
    // Worked out before the conditions below can cut it short, since it must notice the press,
    // which may come frames before the release.
    const bool isVeiled = IsVeiled();
    if (m_inExitPopup || !Input::WasReleased(Key::Escape) || isVeiled || InvokeHandler()) return;
    AskToLeave().Forget();
}

bool BackButtonController::IsVeiled() {
    const auto* loading = LoadingManager::Instance();
    const bool isVeiled = (loading && loading->isTouchBlocking()) || Afterimage::takesTouches();
    // Kept until the next press: if the veil was there at the press but is gone at the release,
    // that release is still ignored.
    if (Input::WasPressed(Key::Escape)) m_wasVeiled = isVeiled;
    return isVeiled || m_wasVeiled;
}

bool BackButtonController::InvokeHandler() {
    bool isSomebodyThere = false;
    for (size_t i = m_backHandlers.size(); i-- > 0;) {
        BackHandler* handler = m_backHandlers[i];
        if (!handler || !handler->isOn()) continue;
        isSomebodyThere = true;
        // One that can't act now lets older ones try, but has already counted as somebody, so the
        // exit question stays away.
        if (!handler->canInvoke()) continue;
        handler->Invoke();
        break;
    }
    return isSomebodyThere;
}

Task<> BackButtonController::AskToLeave() {
    m_inExitPopup = true;
    TextPopupContent question;
    question.titleId(LocalizationAlias::APPLICATION_EXIT_POPUP_TITLE);
    question.textId(LocalizationAlias::APPLICATION_EXIT_POPUP_MESSAGE);
    question.doubleLeftButtonId(LocalizationAlias::APPLICATION_EXIT_BUTTON_YES);
    question.doubleRightButtonId(LocalizationAlias::APPLICATION_EXIT_BUTTON_NO);
    // Stands if the popup fails, so that an error doesn't quit the game.
    BasePopupButtonType answer = BasePopupButtonType::Close;
    try {
        answer = (co_await PopupsManager::ShowTextPopup(std::move(question))).pressedButton;
    } catch (const std::exception& problem) {
        Log::Error("Can't ask whether to leave the game: {0}", problem.what());
    }
    // Goes through the instance because the controller may be gone after the wait.
    if (m_instance) m_instance->m_inExitPopup = false;
    if (answer == BasePopupButtonType::DoubleLeft) Quit();
}
