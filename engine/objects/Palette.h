#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/objects/Asset.h"

/// Colours named after their purpose, in content/settings/Palette.json.
class Palette : public Asset {
public:
    /// "gold", "ink 80%" with an opacity, or what `Color::Parse` understands.
    static std::optional<Color> Find(std::string_view text);

    static void Describe(auto& palette) { palette("colors", &Palette::m_colors); }

private:
    std::map<std::string, Color> m_colors;
};
