/*
 * Carries a popup from its listeners to the end of its task. A button press or a background tap
 * reaches `OnButton`, which by default calls `Close`; that starts the hiding, and the hidden event
 * completes the task that `Launch` awaits. Flags drop background taps that come too early and
 * closes that come twice.
 */
#include "game/ui/popups/PopupFrame.h"

#include "engine/objects/Known.h"
#include "game/core/ObjectUtilities.h"
#include "game/core/audio/AudioController.h"
#include "game/ui/effects/Afterimage.h"
#include "game/ui/popups/UnmanagedPopup.h"

namespace Popups {

static const Known<UnmanagedPopup<>> known("UnmanagedPopup");

ShowHideController& PopupFrame::showHideController() {
    // Looked up once and kept. Throwing makes the launch fail in `InitListeners`, where it would
    // otherwise wait for a hidden event that cannot come.
    if (!m_showHideController) m_showHideController = Get<ShowHideController>();
    if (!m_showHideController) throw std::logic_error("popup " + object().name() + " can't be shown");
    return *m_showHideController;
}

void PopupFrame::FillParent() {
    TransformExtentions::FillParent(object());
}

void PopupFrame::InitListeners() {
    if (m_baseVisualController) m_baseVisualController->onButtonPressed().Add(this, &PopupFrame::OnButton);
    showHideController().onShown().Add(this, &PopupFrame::OnShown);
    showHideController().onHidden().Add(this, &PopupFrame::OnClosed);
    if (m_backgroundButton) m_backgroundButton->click.Add(this, &PopupFrame::OnBackground);
}

void PopupFrame::OnBackground() {
    // Tested before the sound, so that an ignored tap is silent too.
    if (!m_isShown || m_alreadyClosed) return;
    AudioController::Play(AudioIds::CancelTap);
    OnButton(BasePopupButtonType::Close);
}

void PopupFrame::Close() {
    if (m_alreadyClosed) return;
    m_alreadyClosed = true;
    m_afterimage = Afterimage::Hold();
    // Let go before the hiding starts, so this popup no longer keeps the screens behind it hidden
    // while it goes away.
    if (m_hideCanvasesToken) m_hideCanvasesToken->Release();
    m_hideCanvasesToken = nullptr;
    showHideController().Close();
}

void PopupFrame::OnShown() {
    m_isShown = true;
    // Under another one that opened meanwhile it would hide itself, until it is closed.
    if (m_alreadyClosed || CanvasManager::topActiveScene() != object().scene()) return;
    if (m_hideCanvasesToken) m_hideCanvasesToken->Release();
    m_hideCanvasesToken = CanvasManager::HideAllBehind(*this);
}

void PopupFrame::OnClosed() {
    m_task.Complete();
}

void PopupFrame::OnDestroy() {
    if (m_hideCanvasesToken) m_hideCanvasesToken->Release();
    m_hideCanvasesToken = nullptr;
    // Whoever waits for an answer must not wait for ever.
    m_task.Complete();
}

}  // namespace Popups
