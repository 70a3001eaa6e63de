#pragma once

#include "engine/ui/Button.h"

/// The tap that leads on, which can be held back for a moment.
class SkipButton : public Component {
public:
    /// With true it waits for `LateSkipTime`.
    void Init(bool disableEarlySkip);
    void EnableButtons(bool areOn);
    /// Called by its clip, some time after each activation.
    void LateSkipTime() { Init(false); }

    static void Describe(auto& skip) {
        skip("m_button", &SkipButton::m_button);
        skip("m_backButton", &SkipButton::m_backButton);
        skip.Awaited("LateSkipTime", &SkipButton::LateSkipTime);
    }

private:
    Ref<Button> m_button;
    Ref<Button> m_backButton;
    bool m_disableEarlySkip = false;
};
