/*
 * Keeps a typed name within the allowed letters and the counter and the button in step with it.
 * CheckInput cleans the field after a change, OnEntered presses the button if it is ready, and
 * OnButton cleans the text once more for the result that the caller awaits.
 */
#include "game/start/NameInputPopup.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Utf8.h"
#include "engine/device/OnScreenKeyboard.h"
#include "engine/objects/Known.h"
#include "game/start/Login.h"

static const Known<NameInputPopup> known("NameInputPopup");

namespace {

constexpr AnimationId isKeyboardOpened = "IsKeyboardOpened";

// Digits and Latin letters with the French accents. Spaces and punctuation are not among them.
bool IsSupported(char32_t letter) {
    static const std::u32string supported = Utf8::Letters(
        "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyzàÀâÂèÈéÉêÊëËîÎïÏôÔùÙûÛüÜÿŸçÇœŒ");
    return supported.find(letter) != std::u32string::npos;
}

}  // namespace

std::string NameInputPopup::RemoveIncorrectSymbols(const std::string& text) {
    std::string cleaned;
    for (char32_t letter : Utf8::Letters(text))
        if (IsSupported(letter) && Label::CanDraw(letter)) Utf8::Append(cleaned, letter);
    return cleaned;
}

void NameInputPopup::CheckInput() {
    // The cleaned text goes back first, so that the count and the button judge what will be kept:
    // "Al ex!" becomes "Alex", which counts 4 and makes the button ready.
    m_inputField->text(RemoveIncorrectSymbols(m_inputField->text()));
    const std::string& name = m_inputField->text();
    if (m_lengthText) m_lengthText->text(Format("{0}/{1}", Utf8::Utf16Length(name), m_inputField->limit()));
    if (Button* button = m_baseVisualController->singleButton())
        button->interactable(Login::NameIsValid(name));
}

void NameInputPopup::OnEntered() {
    Button* button = m_baseVisualController->singleButton();
    if (button && button->isReady())
        button->click();
    else
        m_inputField->Focus();  // there is more to type
}

void NameInputPopup::OnShown() {
    UnmanagedPopup::OnShown();
    m_inputField->Focus();
}

void NameInputPopup::OnButton(BasePopupButtonType buttonType) {
    m_result.playerName = RemoveIncorrectSymbols(m_inputField->text());
    UnmanagedPopup::OnButton(buttonType);
}

void NameInputPopup::OnFrame() {
    // Only a change of the keyboard gets past this line, so the animator isn't set in each frame.
    if (m_isKeyboardOpened == OnScreenKeyboard::isVisible()) return;
    m_isKeyboardOpened = !m_isKeyboardOpened;
    if (m_keyboardAnimator) m_keyboardAnimator->SetBool(isKeyboardOpened, m_isKeyboardOpened);
}
