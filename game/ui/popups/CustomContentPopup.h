#pragma once

#include "game/ui/popups/TextPopup.h"

/// A template with a body of its own between the usual title and buttons.
class CustomContentPopup : public BasePopup<BasePopupContent, PressedButtonResult> {
protected:
    void OnButton(BasePopupButtonType buttonType) override;
    Result result() const override { return m_result; }

private:
    Result m_result;
};
