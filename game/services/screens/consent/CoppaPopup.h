#pragma once

#include "game/ui/popups/UnmanagedPopup.h"

namespace Coppa {

struct CoppaResult : IPopupResult {
    std::string playerAgeRange = "default";
    bool inited = false;  // whether a range was chosen
};

/// Asks the player for an age range. It closes only with one.
class CoppaPopup : public UnmanagedPopup<IPopupContent, CoppaResult> {
public:
    /// What the player points at. It may be no age, and then the button waits.
    void OnAgeChanged(const std::string& text, bool isValid);

protected:
    void OnButton(BasePopupButtonType buttonType) override;
    Result result() const override { return m_result; }

private:
    Result m_result;
    bool m_buttonPressed = false;
};

}  // namespace Coppa

using Coppa::CoppaPopup;
