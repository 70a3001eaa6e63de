/*
 * Has FreeType render one glyph as a distance field and copies the pixels into a GlyphField that
 * no longer depends on the face.
 */
#include "engine/graphics/GlyphField.h"

#include <ft2build.h>

#include <stdexcept>
#include FT_FREETYPE_H
#include FT_MODULE_H

GlyphField MakeGlyphField(FT_FaceRec_* face, std::uint32_t glyph, int size, int spread) {
    // The spread belongs to the library's renderer and not to the face, so it is set for each
    // glyph.
    FT_Property_Set(face->glyph->library, "sdf", "spread", &spread);
    if (FT_Set_Pixel_Sizes(face, 0, size) ||
        FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) {
        throw std::runtime_error("glyph " + std::to_string(glyph) + " cannot be read");
    }
    // A blank such as the space has no outline to render.
    if (face->glyph->outline.n_points == 0) return {};
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_SDF)) {
        throw std::runtime_error("glyph " + std::to_string(glyph) + " cannot be drawn");
    }
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    GlyphField field{face->glyph->bitmap_left, face->glyph->bitmap_top, int(bitmap.width), int(bitmap.rows)};
    for (int y = 0; y < field.height; ++y) {
        // Rows may be padded, so each one begins a pitch after the last, not a width.
        const unsigned char* row = bitmap.buffer + y * bitmap.pitch;
        field.pixels.insert(field.pixels.end(), row, row + field.width);
    }
    return field;
}
