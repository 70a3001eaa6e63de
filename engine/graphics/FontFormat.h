#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// A glyph's place in the text texture. Lengths are fractions of the font size, y upwards from the baseline.
struct FontGlyph {
    std::uint32_t index = 0;  // number of the glyph in its font file, as shaping gives it
    float left = 0, bottom = 0, right = 0, top = 0;  // with room for outlines on all sides
    int x = 0, y = 0, width = 0, height = 0;         // pixels from the texture's upper left corner
};

struct FontFace {
    std::string name;  // "Roboto Black Italic"
    std::string file;  // the font itself, beside the index, for shaping and for glyphs that were not baked
    float ascent = 0, descent = 0, lineGap = 0;  // descent is negative
    float capitalHeight = 0, smallHeight = 0;
    std::vector<FontGlyph> glyphs;  // by index

    const FontGlyph* Find(std::uint32_t index) const;
};

/// One texture with the glyphs of all fonts. Each pixel holds the distance to the glyph's edge: 0 is `spread`
/// pixels outside, 1 as far inside, 0.5 the edge itself.
struct FontAtlas {
    std::string texture;        // packed bitmap beside the index, one channel
    int width = 0, height = 0;  // pixels
    int usedHeight = 0;         // the rows below are empty: room for glyphs made while the game runs
    float size = 0;             // pixels to one font size
    float spread = 0;           // pixels
    std::vector<FontFace> faces;
};

/// The index as it is written to and read from "fonts/fonts". Reading throws std::runtime_error if it is
/// damaged.
std::string WriteFonts(const FontAtlas& fonts);
FontAtlas ReadFonts(std::string_view bytes);
