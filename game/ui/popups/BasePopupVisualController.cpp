/*
 * Fills in and reads the common parts of a popup, skipping a part whose reference is empty.
 * Writing a caption also picks the button layout, so the last caption written decides whether one
 * button or two are shown. On the first run each button present is tied to its kind, and its
 * presses then leave through one shared event.
 */
#include "game/ui/popups/BasePopupVisualController.h"

#include "engine/objects/Known.h"

static const Known<BasePopupVisualController> known("BasePopupVisualController");

const std::string& BasePopupVisualController::titleText() const {
    // The caller gets a reference, so the empty answer must be a string that outlives the call.
    static const std::string none;
    return m_title ? m_title->text() : none;
}

void BasePopupVisualController::titleText(std::string_view text) {
    if (m_title) m_title->text(text);
}

void BasePopupVisualController::singleButtonText(std::string_view text) {
    if (m_singleButtonText) m_singleButtonText->text(text);
    ShowSingleButton(true);
}

void BasePopupVisualController::doubleLeftButtonText(std::string_view text) {
    if (m_doubleLeftButtonText) m_doubleLeftButtonText->text(text);
    ShowSingleButton(false);
}

void BasePopupVisualController::doubleRightButtonText(std::string_view text) {
    if (m_doubleRightButtonText) m_doubleRightButtonText->text(text);
    ShowSingleButton(false);
}

void BasePopupVisualController::ShowSingleButton(bool isSingle) {
    if (m_singleButtonArea) m_singleButtonArea->active(isSingle);
    if (m_doubleButtonsArea) m_doubleButtonsArea->active(!isSingle);
}

bool BasePopupVisualController::hasCloseButton() const {
    // Asks about the whole tree: a button switched on under an inactive parent still counts as
    // absent, even right after `hasCloseButton(true)`.
    return m_closeButton && m_closeButton->object().isActiveInTree();
}

void BasePopupVisualController::hasCloseButton(bool value) {
    if (m_closeButton) m_closeButton->object().active(value);
}

void BasePopupVisualController::OnFirstRun() {
    Listen(m_closeButton, BasePopupButtonType::Close);
    Listen(m_singleButton, BasePopupButtonType::Single);
    Listen(m_doubleLeftButton, BasePopupButtonType::DoubleLeft);
    Listen(m_doubleRightButton, BasePopupButtonType::DoubleRight);
}

void BasePopupVisualController::Listen(Button* button, BasePopupButtonType type) {
    if (button) button->click.Add(Handler<>(this, [this, type] { m_onButtonPressed(type); }));
}
