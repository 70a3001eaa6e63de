/*
 * Colours the button's parts from two base colours and keeps the second side within the body.
 * Creation, new colours and a new width or rectangle each lead to UpdateVisual, UpdateWidth or
 * both.
 */
#include "game/ui/widgets/TwoSidedCustomButton.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

static const Known<TwoSidedCustomButton> known("TwoSidedCustomButton");

// Clamping keeps bright colours in range: 0.8 times 1.5 gives 1, not 1.2. Alpha becomes 1.
static Color MultiplyBrightness(Color color, float factor) {
    auto channel = [factor](float value) { return std::clamp(value * factor, 0.0f, 1.0f); };
    return {channel(color.r), channel(color.g), channel(color.b), 1};
}

void TwoSidedCustomButton::OnCreate() {
    UpdateVisual();
    UpdateWidth();
}

void TwoSidedCustomButton::secondaryWidth(float value) {
    m_secondaryWidth = Fitted(value);
    UpdateWidth();
}

// A body of 300 with a slanted edge of 40 leaves room for 260. If the edge is wider than the body,
// the room counts as 0, as std::clamp needs an upper bound not below the lower.
float TwoSidedCustomButton::Fitted(float width) const {
    float room = m_commonBody->rect()->size().x - m_leftSideSkew->object().rect()->size().x;
    return std::clamp(width, 0.0f, std::max(room, 0.0f));
}

void TwoSidedCustomButton::UpdateWidth() {
    // The fitted width isn't stored, so the side grows back with the button.
    for (Image* side : {m_leftSide.get(), m_leftLowerSide.get()})
        side->object().rect()->width(Fitted(m_secondaryWidth));
}

void TwoSidedCustomButton::SetColors(Color mainColor, Color secondaryColor) {
    m_mainColor = mainColor;
    m_secondaryColor = secondaryColor;
    UpdateVisual();
}

void TwoSidedCustomButton::UpdateVisual() {
    Color main = m_mainColor.WithAlpha(1);
    Color secondary = m_secondaryColor.WithAlpha(1);
    m_buttonStylizer->SetCustomColors(MultiplyBrightness(main, m_brightnessLowerSide), main,
                                      MultiplyBrightness(main, m_brightnessSecondGradient), {});
    m_leftSide->color(secondary);
    m_leftSideSkew->color(secondary);
    m_leftLowerSide->color(MultiplyBrightness(secondary, m_brightnessLowerSide));
}
