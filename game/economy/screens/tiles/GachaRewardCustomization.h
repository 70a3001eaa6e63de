#pragma once

#include <optional>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Gradient;
class Image;
class Label;
namespace Rewards {
class Reward;
}

/// Gives a tile the colour of its box and tells how many there are.
class GachaRewardCustomization : public Component {
public:
    void Init(const Rewards::Reward& reward);
    void SetLocked();

    static void Describe(auto& tile) {
        tile.Needed("m_backgroundGradient", &GachaRewardCustomization::m_backgroundGradient);
        tile.Needed("m_countBadge", &GachaRewardCustomization::m_countBadge);
        tile.Needed("m_count", &GachaRewardCustomization::m_count);
        tile.Needed("m_glow", &GachaRewardCustomization::m_glow);
        tile("m_colourGradient", &GachaRewardCustomization::m_colourGradient);
    }

private:
    Ref<Gradient> m_backgroundGradient;
    Ref<Object> m_countBadge;
    Ref<Label> m_count;
    Ref<Image> m_glow;
    bool m_colourGradient = false;
    std::optional<std::pair<Color, Color>> m_plainColors;  // so that a second box does not darken the first
};
