/*
 * Runs the plate's entry and exit, and holds the token that keeps the canvases behind it hidden.
 */
#include "game/store/screens/FullScreenPlate.h"

#include "game/ui/canvases/CanvasManager.h"
#include "game/ui/widgets/ShowHideController.h"

void FullScreenPlate::Show() {
    m_showHideController->Show();
}

void FullScreenPlate::Close() {
    if (!std::exchange(m_closing, true)) m_showHideController->Close();
}

void FullScreenPlate::OnBackgroundHidden() {
    m_hideCanvasesToken = nullptr;
    // A plate that is already closing takes no new token, so the screens behind stay visible for
    // its exit.
    if (!m_closing) m_hideCanvasesToken = CanvasManager::HideAllBehind(*this);
}

void FullScreenPlate::OnBackgroundShown() {
    m_hideCanvasesToken = nullptr;
}
