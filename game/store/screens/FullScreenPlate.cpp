#include "game/store/screens/FullScreenPlate.h"

#include "game/ui/canvases/CanvasManager.h"
#include "game/ui/widgets/ShowHideController.h"

void FullScreenPlate::Show() {
    m_showHideController->Show();
}

void FullScreenPlate::Close() {
    if (std::exchange(m_closing, true)) return;
    // Before it has begun to open there is no clip that could report its end.
    m_showHideController->hasBegun() ? m_showHideController->Hide() : m_showHideController->HideNow();
}

void FullScreenPlate::OnBackgroundHidden() {
    m_hideCanvasesToken = nullptr;
    if (!m_closing) m_hideCanvasesToken = CanvasManager::HideAllBehind(*this);
}

void FullScreenPlate::OnBackgroundShown() {
    m_hideCanvasesToken = nullptr;
}
