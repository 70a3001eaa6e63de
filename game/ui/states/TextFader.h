#pragma once

#include "engine/ui/Label.h"

/// Gives a text of the match screen its faded look and its usual one.
class TextFader : public Component {
public:
    void Fade() { SetColor(m_fadedColor); }
    void Unfade() { SetColor(m_defaultColor); }
    void SetDefaultColor(Color color) { m_defaultColor = color; }

    static void Describe(auto& fader) {
        fader("m_defaultColor", &TextFader::m_defaultColor);
        fader("m_fadedColor", &TextFader::m_fadedColor);
        fader("Fade", &TextFader::Fade);
        fader("Unfade", &TextFader::Unfade);
    }

private:
    void SetColor(Color color);

    Color m_defaultColor;
    Color m_fadedColor;
};
