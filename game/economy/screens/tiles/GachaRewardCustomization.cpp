/*
 * Tints a tile after its first box and shows a count when there are several.
 */
#include "game/economy/screens/tiles/GachaRewardCustomization.h"

#include "engine/objects/Known.h"
#include "engine/ui/Gradient.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/economy/boxes/GachaBox.h"

static const Known<GachaRewardCustomization> known("GachaRewardCustomization");

void GachaRewardCustomization::Init(const Rewards::Reward& reward) {
    // The reward must hold at least one box, as the first is read without a test.
    const GachaVisualSettings::Visual& visual = reward.gachas().front()->visual();
    if (m_colourGradient && visual.color.a > 0) {
        // Kept from the first tinting: a plain 0.8 times 0.5 gives 0.4 at every `Init`, not 0.2 at
        // the second.
        if (!m_plainColors) m_plainColors = {m_backgroundGradient->first(), m_backgroundGradient->second()};
        m_backgroundGradient->first(m_plainColors->first * visual.color);
        m_backgroundGradient->second(m_plainColors->second * visual.color);
        if (visual.glowColor.a > 0) m_glow->color(visual.glowColor);
    }
    m_countBadge->active(reward.gachas().size() > 1);
    m_count->text(std::to_string(reward.gachas().size()));
}

void GachaRewardCustomization::SetLocked() {
    m_glow->enabled(false);
}
