/*
 * Forwards one animation callback to the menu, which then completes the pending task of its unlock
 * show.
 */
#include "game/garage/screens/menu/MainMenuAnimatorCallbacks.h"

#include "engine/objects/Known.h"
#include "game/garage/screens/menu/CarSelectionScene.h"

static const Known<MainMenuAnimatorCallbacks> known("MainMenuAnimatorCallbacks");

void MainMenuAnimatorCallbacks::OnStopUnlockingAnimation() {
    m_carSelectionScene->OnUnlockAnimationEnded();
}
