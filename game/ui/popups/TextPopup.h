#pragma once

#include "game/ui/popups/BasePopup.h"

/// Which button ended a popup; `Close` also for the background and the back key.
struct PressedButtonResult : IPopupResult {
    BasePopupButtonType pressedButton = BasePopupButtonType::Close;
};

/// Tells or asks something in words.
class TextPopup : public BasePopup<TextPopupContent, PressedButtonResult> {
public:
    static void Describe(auto& popup) {
        BasePopup::Describe(popup);
        popup("m_text", &TextPopup::m_text);
    }

protected:
    void OnButton(BasePopupButtonType buttonType) override;
    void InitVisual(const TextPopupContent* content) override;
    Result result() const override { return m_result; }

private:
    Ref<Label> m_text;
    Result m_result;
};
