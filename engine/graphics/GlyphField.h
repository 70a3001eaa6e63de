#pragma once

#include <cstdint>
#include <vector>

struct FT_FaceRec_;

/// A glyph as distances to its edge: 0 is `spread` pixels outside, 255 as far inside.
struct GlyphField {
    int left = 0, top = 0;  // pixels from the baseline's origin to the upper left corner, y upwards
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;  // none for a blank
};

/// `size` is in pixels to one font size, `spread` from 2 to 32. Takes milliseconds: what is known beforehand
/// is made with the content, foreign characters when they turn up.
GlyphField MakeGlyphField(FT_FaceRec_* face, std::uint32_t glyph, int size, int spread);
