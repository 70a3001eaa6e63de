#include "engine/objects/Palette.h"

#include <charconv>

static const KnownAsset<Palette> known("Palette");

std::optional<Color> Palette::Find(std::string_view text) {
    if (size_t blank = text.find(' '); blank != text.npos) {
        auto color = Find(text.substr(0, blank));
        int percent = -1;
        const char* last = text.data() + text.size();
        const char* end = std::from_chars(text.data() + blank + 1, last, percent).ptr;
        if (!color || percent < 0 || percent > 100 || std::string_view(end, last) != "%") return std::nullopt;
        return color->WithAlpha(static_cast<float>(percent) / 100);
    }
    if (auto color = Color::Parse(text)) return color;
    Ref<Palette> palette = Load<Palette>("Palette");
    if (!palette) return std::nullopt;
    auto found = palette->m_colors.find(std::string(text));
    return found == palette->m_colors.end() ? std::nullopt : std::optional(found->second);
}
