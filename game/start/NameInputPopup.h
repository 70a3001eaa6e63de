#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "engine/ui/InputField.h"
#include "game/ui/popups/UnmanagedPopup.h"

struct NameInputResult : IPopupResult {
    std::string playerName;
};

/// Asks the player for a name. The button is ready while the name is a valid one.
class NameInputPopup : public UnmanagedPopup<IPopupContent, NameInputResult> {
public:
    /// To be called whenever the text changes.
    void CheckInput();
    /// The entry was ended on the keyboard.
    void OnEntered();
    /// Keeps what a name may hold and the fonts can draw.
    static std::string RemoveIncorrectSymbols(const std::string& text);

    void OnFrame() override;

    static void Describe(auto& popup) {
        UnmanagedPopup::Describe(popup);
        popup.Needed("m_inputField", &NameInputPopup::m_inputField);
        popup("m_lengthText", &NameInputPopup::m_lengthText);
        popup("m_keyboardAnimator", &NameInputPopup::m_keyboardAnimator);
        popup("CheckInput", &NameInputPopup::CheckInput);
        popup("OnEntered", &NameInputPopup::OnEntered);
    }

protected:
    void OnShown() override;
    void OnButton(BasePopupButtonType buttonType) override;
    void InitVisual(const IPopupContent* content) override { CheckInput(); }
    Result result() const override { return m_result; }

private:
    Ref<InputField> m_inputField;
    Ref<Label> m_lengthText;
    Ref<Animator> m_keyboardAnimator;  // lifts the popup above the keyboard of a phone
    Result m_result;
    bool m_isKeyboardOpened = false;
};
