/*
 * Shapes text into glyphs with HarfBuzz and finds their pictures on one texture that all fonts
 * share. The first use of any font creates Fonts, which loads the baked atlas, a Font for each of
 * its faces, and the texture. Shape cuts text into runs of one font and one script. Picture looks
 * among the baked glyphs, then among those made earlier, and at last lets Fonts::Make draw the
 * glyph with FreeType into the free rows of the texture.
 */
#include "engine/ui/Font.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>

#include <deque>
#include <map>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/graphics/Bitmap.h"
#include "engine/graphics/GlyphField.h"
#include "engine/graphics/Texture.h"
#include FT_FREETYPE_H

/// The font file as the shaping library sees it, and the glyphs made from it while the game runs.
struct Font::Shaper {
    // HarfBuzz and FreeType both read these bytes in place, so the string must stay unchanged for
    // as long as font and face are in use.
    std::string file;
    hb_font_t* font = nullptr;
    FT_Face face = nullptr;  // only once a foreign glyph turned up
    // A map keeps its entries where they are when it grows, so the pointers that Picture hands out
    // stay good.
    std::map<uint32_t, FontGlyph> made;
};

/// All that was baked, read once and kept to the end.
struct Fonts {
    FontAtlas atlas;
    // Each font holds a reference into atlas.faces, so that list must not change once they are
    // built.
    std::deque<Font> fonts;
    Ref<Texture> texture;
    hb_buffer_t* buffer = hb_buffer_create();
    FT_Library library = nullptr;
    // The free rows of the texture are filled from left to right.
    int x = 0, y = 0, height = 0;

    static Fonts& Shared() {
        static auto* fonts = new Fonts;
        return *fonts;
    }

    Fonts() {
        std::string bytes;
        if (!Content::ReadFile("fonts/fonts", bytes)) throw std::runtime_error("there are no fonts");
        atlas = ReadFonts(bytes);
        // Rows before usedHeight belong to the baked glyphs; new ones start there.
        y = atlas.usedHeight;
        for (const FontFace& face : atlas.faces) fonts.push_back(Font(face));
        texture = Load<Texture>("fonts/" + atlas.texture);
    }

    /// None when the texture is full.
    const FontGlyph* Make(Font::Shaper& shaper, uint32_t glyph);
};

Font::Font(const FontFace& face) : m_face(face), m_shaper(new Shaper) {
    if (!Content::ReadFile("fonts/" + face.file, m_shaper->file))
        throw std::runtime_error("the font " + face.file + " is missing");
    hb_blob_t* blob = hb_blob_create(m_shaper->file.data(), static_cast<unsigned>(m_shaper->file.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* shape = hb_face_create(blob, 0);
    m_shaper->font = hb_font_create(shape);
    // The font keeps its own reference to the face, and the face to the blob, so the local ones
    // can go.
    hb_face_destroy(shape);
    hb_blob_destroy(blob);
}

const Font& Font::Named(std::string_view name) {
    for (const Font& font : Fonts::Shared().fonts)
        if (font.name() == name) return font;
    Log::Error("there is no font \"{0}\"", name);
    return usual();
}

const Font& Font::usual() {
    // The last face of the atlas is the default.
    return Fonts::Shared().fonts.back();
}

bool Font::Has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(m_shaper->font, character, &glyph);
}

bool Font::CanDraw(char32_t character) {
    for (const Font& font : Fonts::Shared().fonts)
        if (font.Has(character)) return true;
    return false;
}

void Font::Shape(std::string_view text, size_t from, size_t to, std::vector<Glyph>& glyphs) const {
    // Parts of one script that one font can draw are shaped together.
    hb_unicode_funcs_t* unicode = hb_unicode_funcs_get_default();
    size_t start = from;
    const Font* font = nullptr;
    hb_script_t script = HB_SCRIPT_COMMON;
    auto finish = [&](size_t end) {
        if (start == end) return;
        hb_buffer_t* buffer = Fonts::Shared().buffer;
        hb_buffer_clear_contents(buffer);
        // The whole text goes in, with the run given as offset and length. HarfBuzz thus sees the
        // neighbouring letters as context, and clusters count bytes from the start of the whole
        // text, as Glyph::at needs.
        hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(start),
                           static_cast<int>(end - start));
        // A run of neutral characters alone, such as digits, is shaped as Latin.
        hb_buffer_set_script(buffer, script == HB_SCRIPT_COMMON ? HB_SCRIPT_LATIN : script);
        hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
        hb_buffer_set_language(buffer, hb_language_get_default());
        hb_shape(font->m_shaper->font, buffer, nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        // A new HarfBuzz font is scaled to the face's units per em, so dividing by them gives
        // fractions of the font size: an advance of 500 at 1000 units becomes 0.5.
        auto unit = 1 / static_cast<float>(hb_face_get_upem(hb_font_get_face(font->m_shaper->font)));
        for (unsigned i = 0; i < count; ++i)
            glyphs.push_back({font,
                              infos[i].codepoint,
                              infos[i].cluster,
                              static_cast<float>(places[i].x_advance) * unit,
                              {static_cast<float>(places[i].x_offset) * unit,
                               static_cast<float>(places[i].y_offset) * unit}});
        start = end;
    };
    for (std::string_view rest = text.substr(from, to - from); !rest.empty();) {
        size_t here = to - rest.size();
        char32_t character = Utf8::Next(rest);
        const Font* wanted = this;
        // The loop runs to the end, so among several fonts that have the character the last one
        // wins. If none has it, the asked font stays and shapes it as a missing glyph.
        if (!Has(character))
            for (const Font& other : Fonts::Shared().fonts)
                if (other.Has(character)) wanted = &other;
        hb_script_t own = hb_unicode_script(unicode, character);
        bool isNeutral = own == HB_SCRIPT_COMMON || own == HB_SCRIPT_INHERITED || own == HB_SCRIPT_UNKNOWN;
        // A run ends where the font changes or a second script follows a first. Neutral characters
        // do not end one by script: for a Latin word, a space and a Cyrillic word in the same
        // font, the space stays with the Latin run. At the very first character font is null, but
        // finish has nothing gathered yet and returns.
        if (wanted != font || (!isNeutral && script != HB_SCRIPT_COMMON && script != own)) {
            finish(here);
            script = HB_SCRIPT_COMMON;
        }
        font = wanted;
        // A run that began with neutral characters takes on the first real script it meets.
        if (!isNeutral) script = own;
    }
    finish(to);
}

const FontGlyph* Font::Picture(uint32_t glyph) const {
    if (const FontGlyph* baked = m_face.Find(glyph)) return baked->width > 0 ? baked : nullptr;
    auto found = m_shaper->made.find(glyph);
    const FontGlyph* made =
        found != m_shaper->made.end() ? &found->second : Fonts::Shared().Make(*m_shaper, glyph);
    return made && made->width > 0 ? made : nullptr;
}

const FontGlyph* Fonts::Make(Font::Shaper& shaper, uint32_t glyph) {
    if (!library) FT_Init_FreeType(&library);
    if (!shaper.face)
        FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(shaper.file.data()),
                           static_cast<FT_Long>(shaper.file.size()), 0, &shaper.face);
    // The entry exists before anything can go wrong, so a glyph that is blank or found no room is
    // remembered too, and Picture does not try to make it again.
    FontGlyph& own = shaper.made[glyph];
    own.index = glyph;
    GlyphField field =
        MakeGlyphField(shaper.face, glyph, static_cast<int>(atlas.size), static_cast<int>(atlas.spread));
    if (field.pixels.empty()) return &own;
    // A glyph that does not fit into the rest of the row opens a new one, below the tallest glyph
    // of the old: at x 1000 in a texture 1024 wide, a field of 40 goes to x 0.
    if (x + field.width > atlas.width) {
        x = 0;
        y += height;
        height = 0;
    }
    if (y + field.height > atlas.height) {
        Log::Warning("there is no room for more letters; some stay blank");
        return &own;
    }
    Bitmap bitmap(field.width, field.height, 1);
    bitmap.pixels = field.pixels;
    texture->Write(x, y, bitmap);
    // Pixels to fractions of the font size: 12 pixels at an atlas size of 48 give 0.25.
    auto place = [this](int pixels) { return static_cast<float>(pixels) / atlas.size; };
    own = {glyph,
           place(field.left),
           place(field.top - field.height),
           place(field.left + field.width),
           place(field.top),
           x,
           y,
           field.width,
           field.height};
    x += field.width;
    height = std::max(height, field.height);
    return &own;
}

Texture& Font::texture() {
    return *Fonts::Shared().texture;
}

float Font::textureSize() {
    return Fonts::Shared().atlas.size;
}

float Font::spread() {
    return Fonts::Shared().atlas.spread;
}
