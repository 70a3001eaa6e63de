#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Asset.h"

class Sprite;

namespace Gacha {

class GachaBoxVisual;

/// The looks that code tells apart.
namespace VisualIds {
inline constexpr std::string_view blue = "BlueBox";
inline constexpr std::string_view purple = "PurpleBox";
inline constexpr std::string_view league = "LeagueBox";
inline constexpr std::string_view timer = "TimerWoodenBox";
inline constexpr std::string_view firstPlace = "FirstPlaceBox";
}  // namespace VisualIds

/// The settings "GachaVisualSettings": how each kind of box looks.
class GachaVisualSettings : public Asset {
public:
    struct Visual {
        std::string visualId;
        Ref<Sprite> background;  // behind its opening
        Ref<GachaBoxVisual> box;
        Color color = {0, 0, 0, 0};  // of its tile
        Color glowColor = {0, 0, 0, 0};

        static void Describe(auto& visual) {
            visual("visualId", &Visual::visualId);
            visual("background", &Visual::background);
            visual("box", &Visual::box);
            visual("color", &Visual::color);
            visual("glowColor", &Visual::glowColor);
        }
    };

    /// An empty one for an unknown id.
    Visual FindVisual(std::string_view visualId) const;

    static void Describe(auto& settings) { settings("m_visual", &GachaVisualSettings::m_visual); }

private:
    std::vector<Visual> m_visual;
};

}  // namespace Gacha

using Gacha::GachaVisualSettings;
