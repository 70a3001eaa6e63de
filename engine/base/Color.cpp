/*
 * Reads colours from hex digits or a list of names and writes them as hex. Both ways of reading
 * end in one number with red in the highest byte and opacity in the lowest, which FromBytes splits
 * into parts from 0 to 1.
 */
#include "engine/base/Color.h"

#include <array>
#include <cstdint>
#include <utility>

namespace {

// Written as 0xRRGGBBAA. Parse compares names exactly, so "Red" finds nothing.
constexpr std::array<std::pair<std::string_view, uint32_t>, 22> names = {{
    {"aqua", 0x00ffffff},    {"black", 0x000000ff},  {"blue", 0x0000ffff},      {"brown", 0xa52a2aff},
    {"clear", 0x00000000},   {"cyan", 0x00ffffff},   {"darkblue", 0x0000a0ff},  {"fuchsia", 0xff00ffff},
    {"green", 0x008000ff},   {"grey", 0x808080ff},   {"lightblue", 0xadd8e6ff}, {"lime", 0x00ff00ff},
    {"magenta", 0xff00ffff}, {"maroon", 0x800000ff}, {"navy", 0x000080ff},      {"olive", 0x808000ff},
    {"orange", 0xffa500ff},  {"purple", 0x800080ff}, {"red", 0xff0000ff},       {"silver", 0xc0c0c0ff},
    {"white", 0xffffffff},   {"yellow", 0xffff00ff},
}};

int Digit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

Color FromBytes(uint32_t rgba) {
    auto part = [rgba](int shift) { return ((rgba >> shift) & 0xff) / 255.0f; };
    return {part(24), part(16), part(8), part(0)};
}

}  // namespace

std::optional<Color> Color::Parse(std::string_view text) {
    if (text.empty()) return std::nullopt;
    if (text[0] != '#') {
        for (auto& [name, rgba] : names)
            if (name == text) return FromBytes(rgba);
        return std::nullopt;
    }
    text.remove_prefix(1);
    bool isShort = text.size() == 3 || text.size() == 4;
    if (!isShort && text.size() != 6 && text.size() != 8) return std::nullopt;
    uint32_t rgba = 0;
    for (char c : text) {
        int digit = Digit(c);
        if (digit < 0) return std::nullopt;
        // A short digit counts twice: 8 * 17 is 136, or 0x88, so "#f80" reads like "#ff8800".
        rgba = isShort ? rgba << 8 | static_cast<uint32_t>(digit * 17)
                       : rgba << 4 | static_cast<uint32_t>(digit);
    }
    // Without digits for opacity the colour is opaque.
    if (text.size() == 3 || text.size() == 6) rgba = rgba << 8 | 0xff;
    return FromBytes(rgba);
}

std::string Color::Text() const {
    constexpr char digits[] = "0123456789abcdef";
    std::string text = "#";
    for (float part : {r, g, b, a}) {
        // Adding a half rounds to the nearest byte: 0.5 gives 128, written "80".
        int byte = static_cast<int>(Clamp01(part) * 255 + 0.5f);
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    // The text has nine characters here, so a final "ff" can only be full opacity.
    if (text.ends_with("ff")) text.resize(7);
    return text;
}
