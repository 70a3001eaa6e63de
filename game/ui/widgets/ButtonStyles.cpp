#include "game/ui/widgets/ButtonStyles.h"

#include <algorithm>

static const KnownAsset<ButtonStyles> known("ButtonStyles");

ButtonStyles::ButtonVisual ButtonStyles::GetVisual(Style style) const {
    auto found =
        std::find_if(m_visuals.begin(), m_visuals.end(), [&](auto& one) { return one.style == style; });
    return found == m_visuals.end() ? ButtonVisual() : *found;
}

ButtonStyles::SizeSettings ButtonStyles::GetSize(Size size) const {
    auto found = std::find_if(m_sizes.begin(), m_sizes.end(), [&](auto& one) { return one.size == size; });
    return found == m_sizes.end() ? SizeSettings() : *found;
}
