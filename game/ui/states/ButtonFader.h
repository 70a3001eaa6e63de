#pragma once

#include "engine/time/Routine.h"
#include "engine/ui/Button.h"

/// Gives a button of the match screen its faded look and its usual one.
class ButtonFader : public Component {
public:
    void Fade();
    void Unfade();

    void OnCreate() override { SetUp(); }

    static void Describe(auto& fader) {
        fader("m_defaultColor", &ButtonFader::m_defaultColor);
        fader("m_fadedColor", &ButtonFader::m_fadedColor);
        fader("m_startFaded", &ButtonFader::m_startFaded);
        fader("Fade", &ButtonFader::Fade);
        fader("Unfade", &ButtonFader::Unfade);
    }

private:
    /// Once; a button that has never been active may be faded too.
    void SetUp();
    void SetColor(Color color);
    Routine SetColorLater(Color color);

    Color m_defaultColor;
    Color m_fadedColor;
    bool m_startFaded = false;
    Ref<Button> m_button;
};
