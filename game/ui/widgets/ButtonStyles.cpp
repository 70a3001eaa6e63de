/*
 * Finds looks and sizes by linear search, where the first of equal entries wins and a missing one
 * yields the invalid default, and brings authored values into their limits.
 */
#include "game/ui/widgets/ButtonStyles.h"

#include <algorithm>

static const KnownAsset<ButtonStyles> known("ButtonStyles");

void ButtonStyles::OnAuthored() {
    for (ButtonVisual& visual : m_visuals)
        for (Color* color : {&visual.lowerSideColor, &visual.upperFlareColor, &visual.bodyFirstGradientColor,
                             &visual.bodySecondGradientColor})
            color->a = 1;
    // ButtonStylizer divides by the scale, so it must stay above 0.
    for (SizeSettings& size : m_sizes) size.scale = std::clamp(size.scale, 0.1f, 2.0f);
}

ButtonStyles::ButtonVisual ButtonStyles::GetVisual(Style style) const {
    auto found =
        std::find_if(m_visuals.begin(), m_visuals.end(), [&](auto& one) { return one.style == style; });
    return found == m_visuals.end() ? ButtonVisual::invalid() : *found;
}

ButtonStyles::SizeSettings ButtonStyles::GetSize(Size size) const {
    auto found = std::find_if(m_sizes.begin(), m_sizes.end(), [&](auto& one) { return one.size == size; });
    return found == m_sizes.end() ? SizeSettings::invalid() : *found;
}
