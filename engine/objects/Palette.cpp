/*
 * Looks up a colour by text: an opacity is split off first, then Color::Parse is tried and the
 * palette asset last, so a palette name that Color::Parse accepts is not reached.
 */
#include "engine/objects/Palette.h"

#include "engine/base/Numbers.h"

static const KnownAsset<Palette> known("Palette");

std::optional<Color> Palette::Find(std::string_view text) {
    if (size_t blank = text.find(' '); blank != text.npos) {
        auto color = Find(text.substr(0, blank));
        // For "ink 80%" the blank is at 3 and the size is 7, so 2 characters from 4 are read: 80,
        // an alpha of 0.8.
        auto percent = text.ends_with('%') ? ParseNumber<int>(text.substr(blank + 1, text.size() - blank - 2))
                                           : std::nullopt;
        if (!color || !percent || *percent < 0 || *percent > 100) return std::nullopt;
        return color->WithAlpha(static_cast<float>(*percent) / 100);
    }
    if (auto color = Color::Parse(text)) return color;
    Ref<Palette> palette = Load<Palette>("Palette");
    if (!palette) return std::nullopt;
    auto found = palette->m_colors.find(std::string(text));
    return found == palette->m_colors.end() ? std::nullopt : std::optional(found->second);
}
