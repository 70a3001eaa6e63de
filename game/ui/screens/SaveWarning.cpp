/*
 * Answers a failed save with a one-button popup. The SavingFailed event only asks ModalManager to
 * show; whether the window may come is decided by needToShow, and InnerShow builds and awaits it.
 */
#include "game/ui/screens/SaveWarning.h"

#include "engine/files/DataFolder.h"
#include "engine/objects/Known.h"
#include "engine/ui/MarkedText.h"
#include "game/core/ApplicationEvents.h"
#include "game/core/localization/Localization.h"
#include "game/player/Player.h"
#include "game/ui/modal/ModalManager.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<SaveWarning> known("SaveWarning");

void SaveWarning::OnEnable() {
    ModalElement::OnEnable();
    Listen(this, &SaveWarning::OnSavingFailed);
}

void SaveWarning::OnSavingFailed(const SavingFailed&) {
    ModalManager::RequestShow();
}

bool SaveWarning::needToShow() {
    return Player::Instance()->isFailureUntold && IsMainMenuOnTop();
}

Task<> SaveWarning::InnerShow() {
    // Cleared before the popup is awaited, so that needToShow is already false while it is open
    // and one failure is told once.
    Player::Instance()->isFailureUntold = false;
    TextPopupContent warning;
    warning.titleId(LocalizationKey("save-fails-title"));
    warning.text(
        Format(Localization::GetText(LocalizationKey("save-fails")), MarkedText::Escape(DataFolder::path())));
    warning.singleButtonId(LocalizationAlias::OK);
    co_await PopupsManager::ShowTextPopup(std::move(warning));
}
