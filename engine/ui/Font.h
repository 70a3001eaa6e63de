#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/graphics/FontFormat.h"

class Texture;

/// A typeface: turns text into glyphs and knows where they lie on the texture that all fonts share. Lengths
/// are fractions of the font size, and no picture is needed for them.
class Font {
public:
    struct Glyph {
        const Font* font;  // the one asked or a fallback
        uint32_t index;    // of the glyph in its font
        uint32_t at;       // byte of the text from which it was made
        float advance;
        Vector2 offset;
    };

    /// An unknown name gives the default font, and an error line.
    static const Font& Named(std::string_view name);
    static const Font& usual();
    /// Whether any font has this character.
    static bool CanDraw(char32_t character);

    /// Appends the glyphs of a part of the text, in the order in which they are read.
    void Shape(std::string_view text, size_t from, size_t to, std::vector<Glyph>& glyphs) const;

    const std::string& name() const { return m_face.name; }
    float ascent() const { return m_face.ascent; }
    float descent() const { return m_face.descent; }
    float lineHeight() const { return m_face.ascent - m_face.descent + m_face.lineGap; }
    float capitalHeight() const { return m_face.capitalHeight; }

    /// Where a glyph lies on the texture, made now if it is a foreign one. None for blanks.
    const FontGlyph* Picture(uint32_t glyph) const;
    /// Distances to the glyphs' edges, in one channel.
    static Texture& texture();
    /// Pixels of the texture to one font size, and from the edge to where its distances end.
    static float textureSize();
    static float spread();

private:
    struct Shaper;
    struct Shelf;
    friend struct Fonts;

    explicit Font(const FontFace& face);
    bool Has(char32_t character) const;

    const FontFace& m_face;
    Shaper* m_shaper;
};
