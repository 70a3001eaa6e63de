#pragma once

#include "game/services/screens/consent/CoppaScroller.h"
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
    void OnAgeChanged(const CoppaScroller::Age& age);

    static void Describe(auto& popup) {
        UnmanagedPopup::Describe(popup);
        popup.Needed("m_coppaScroller", &CoppaPopup::m_coppaScroller);
        popup("OnAgeChanged", &CoppaPopup::OnAgeChanged);
    }

protected:
    void InitVisual(const Content* content) override;
    void OnButton(BasePopupButtonType buttonType) override;
    Result result() const override { return m_result; }

private:
    Ref<CoppaScroller> m_coppaScroller;
    Result m_result;
    bool m_buttonPressed = false;
};

}  // namespace Coppa

using Coppa::CoppaPopup;
