#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Vector.h"

/// Red, green, blue and opacity, each from 0 to 1, not premultiplied.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator*(const Color& other) const {
        return {r * other.r, g * other.g, b * other.b, a * other.a};
    }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    /// "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name such as "red".
    static std::optional<Color> Parse(std::string_view text);
    std::string Text() const;
};

constexpr Color Lerp(const Color& x, const Color& y, float t) {
    return {Lerp(x.r, y.r, t), Lerp(x.g, y.g, t), Lerp(x.b, y.b, t), Lerp(x.a, y.a, t)};
}
