/*
 * Applies a style's colours and a size's scale from a shared asset to the parts of a button.
 * Creation and the setters lead to UpdateStyle and UpdateSize, while custom colours go straight to
 * Paint. Parts that aren't set are skipped.
 */
#include "game/ui/widgets/ButtonStylizer.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

static const Known<ButtonStylizer> known("ButtonStylizer");

/// In sixths of the circle, from red.
static float HueOf(Color color, float most, float span) {
    // Greys have no hue, and the division below would be by 0.
    if (span <= 0) return 0;
    if (most == color.r) return (color.g - color.b) / span;
    return most == color.g ? 2 + (color.b - color.r) / span : 4 + (color.r - color.g) / span;
}

Color ButtonStylizer::ApplyHsv(Color color, float h, float s, float v) {
    auto [least, most] = std::minmax({color.r, color.g, color.b});
    float hue = HueOf(color, most, most - least) * 60 + h * 360;
    float saturation = (most > 0 ? 1 - least / most : 0) + s;
    auto channel = [&, value = most + v](float ownHue) {
        // A channel is full up to 60 degrees from its own hue and lowest from 120 on. Red shifted
        // by a third has hue 120: green is 0 away and stays 1, red and blue are 120 away and
        // become 0.
        float missing = Clamp01(std::abs(AngleBetween(hue, ownHue)) / 60 - 1);
        return Clamp01(value * (1 - saturation * missing));
    };
    return {channel(0), channel(120), channel(240), color.a};
}

void ButtonStylizer::OnCreate() {
    UpdateSize();
    UpdateStyle();
}

void ButtonStylizer::style(ButtonStyles::Style value) {
    m_style = value;
    UpdateStyle();
}

void ButtonStylizer::size(ButtonStyles::Size value) {
    m_size = value;
    UpdateSize();
}

void ButtonStylizer::SetCustomColors(Color lowerSide, Color bodyFirstGradient, Color bodySecondGradient,
                                     Color upperFlare) {
    m_style = ButtonStyles::Style::Custom;
    // The struct has the upper flare before the body colours, unlike the parameters.
    Paint({m_style, lowerSide, upperFlare, bodyFirstGradient, bodySecondGradient});
}

void ButtonStylizer::UpdateStyle() {
    // Custom colours aren't stored here, so they must be left as painted.
    if (m_styles && m_style != ButtonStyles::Style::Custom) Paint(m_styles->GetVisual(m_style));
}

void ButtonStylizer::Paint(const ButtonStyles::ButtonVisual& visual) {
    if (m_commonLowerSide) m_commonLowerSide->color(visual.lowerSideColor);
    if (m_commonPlate) {
        m_commonPlate->first(visual.bodyFirstGradientColor);
        m_commonPlate->second(visual.bodySecondGradientColor);
    }
    for (Image* flare : {m_commonUpperFlare.get(), m_commonUpperFlareAngle.get()})
        if (flare) flare->color(visual.upperFlareColor);
}

/// What is on the button gets more room and is then drawn smaller, so that it covers the button again.
void ButtonStylizer::UpdateSize() {
    if (!m_styles || !m_scaleWrapper) return;
    float scale = m_styles->GetSize(m_size).scale;
    // At a scale of 0.5 half is 1, so the anchors go from -0.5 to 1.5: twice the button's size,
    // drawn at half.
    Vector2 half = Vector2{0.5f, 0.5f} / scale;
    Rectangle& rect = m_scaleWrapper->MakeRect();
    rect.anchorMin(Vector2{0.5f, 0.5f} - half);
    rect.anchorMax(Vector2{0.5f, 0.5f} + half);
    rect.sizeDelta({0, 0});
    m_scaleWrapper->localScale({scale, scale});
}
