#include "game/ui/states/ButtonFader.h"

#include "engine/objects/Known.h"

static const Known<ButtonFader> known("ButtonFader");

void ButtonFader::SetUp() {
    if (m_button) return;
    m_button = Get<Button>();
    if (!m_button) return;
    // So that the colour is seen as it is.
    Control::Tints tints = m_button->tints();
    tints.normal = tints.hovered = tints.pressed = {};
    m_button->tints(tints);
    if (m_startFaded) Fade();
}

void ButtonFader::Fade() {
    SetColor(m_fadedColor);
}

void ButtonFader::Unfade() {
    SetColor(m_defaultColor);
}

void ButtonFader::SetColor(Color color) {
    SetUp();
    Routine::StopAll(*this);
    if (isOn())
        SetColorLater(color);
    else if (Graphic* graphic = m_button ? m_button->target() : nullptr)
        graphic->color(color);
}

/// Of several changes in one frame only the last is seen.
Routine ButtonFader::SetColorLater(Color color) {
    co_await EndOfFrame();
    if (Graphic* graphic = m_button ? m_button->target() : nullptr) graphic->color(color);
}
