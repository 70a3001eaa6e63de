#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/graphics/Sprite.h"

/// The character that stands for an inline picture.
constexpr std::string_view placeOfIcon = "\ufffc";

/// A text without its tags, and what they said.
struct MarkedText {
    struct Style {
        std::optional<Color> color;
        float size = 1;
        bool isBold = false;
        int link = -1;
        bool operator==(const Style&) const = default;
    };
    /// All up to a byte of the text looks the same.
    struct Part {
        size_t end;
        Style style;
    };
    struct Icon {
        size_t at;  // of the character that stands for it
        Ref<Sprite> sprite;
        bool isTinted;
    };

    std::string plain;
    std::vector<Part> parts;
    std::vector<Icon> icons;
    std::vector<std::string> links;

    void Read(std::string_view text);
    static std::string Escape(std::string_view text);
};
