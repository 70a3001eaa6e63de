/*
 * Writes and reads the font index through the same Pass, so both directions share one list of
 * fields. WriteFonts runs it with a ByteWriter, ReadFonts with a ByteReader.
 */
#include "engine/graphics/FontFormat.h"

#include <algorithm>

#include "engine/graphics/Bytes.h"

namespace {

void Pass(auto& bytes, auto& fonts) {
    // The order of these calls is the order in the file.
    bytes.Mark("fonts 1");
    bytes(fonts.texture);
    bytes(fonts.width);
    bytes(fonts.height);
    bytes(fonts.usedHeight);
    bytes(fonts.size);
    bytes(fonts.spread);
    bytes.List(fonts.faces, [&](auto& face) {
        bytes(face.name);
        bytes(face.file);
        bytes(face.ascent);
        bytes(face.descent);
        bytes(face.lineGap);
        bytes(face.capitalHeight);
        bytes(face.smallHeight);
        bytes.List(face.glyphs, [&](auto& glyph) { bytes(glyph); });
    });
}

}  // namespace

const FontGlyph* FontFace::Find(std::uint32_t index) const {
    // The binary search needs glyphs sorted by index. With 3 and 7 in the list, a search for 5
    // stops at 7 and gives null.
    const auto found = std::ranges::lower_bound(glyphs, index, {}, &FontGlyph::index);
    return found != glyphs.end() && found->index == index ? &*found : nullptr;
}

std::string WriteFonts(const FontAtlas& fonts) {
    ByteWriter writer;
    Pass(writer, fonts);
    return std::move(writer.bytes);
}

FontAtlas ReadFonts(std::string_view bytes) {
    ByteReader reader(bytes);
    FontAtlas fonts;
    Pass(reader, fonts);
    return fonts;
}
