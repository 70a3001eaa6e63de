/*
 * Bakes two fonts into one texture of glyph fields, a table of measures and places, and copies of
 * the font files. MakeFonts collects the characters; Bake turns them into glyphs per font, makes
 * the fields in parallel, packs them and writes the results into a folder from the store, whose
 * files then go to the output. Jobs, packed boxes and faces are matched by index alone, so their
 * order must not change between these steps.
 */
#include "tools/makecontent/Fonts.h"

#include <ft2build.h>
#include <hb-ot.h>

#include <algorithm>
#include <memory>
#include <set>
#include <stdexcept>

#include "engine/graphics/Bitmap.h"
#include "engine/graphics/FontFormat.h"
#include "engine/graphics/GlyphField.h"
#include "engine/graphics/PackedBitmap.h"
#include "tools/makecontent/Files.h"
#include "tools/makecontent/Output.h"
#include "tools/makecontent/Packer.h"
#include "tools/makecontent/Store.h"
#include "tools/makecontent/Work.h"
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H

namespace fs = std::filesystem;

namespace {

struct Source {
    const char *name, *path;
};
constexpr Source fonts[] = {
    {"Roboto Black Italic", "/usr/share/fonts/truetype/roboto/unhinted/RobotoTTF/Roboto-BlackItalic.ttf"},
    {"Roboto Condensed Bold", "/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-Bold.ttf"},
};

// The widest outline is 0.14 of the font size, on a 26 unit number; the rest is for shadows.
constexpr int size = 48, spread = 9;
// Pack knows one limit for both sides and is given the width, so the height may not be the smaller
// of the two.
constexpr int width = 2048, height = 2048;

/// Latin with accents, Cyrillic, and the signs that texts use.
constexpr std::pair<char32_t, char32_t> alphabets[] = {
    {0x20, 0x7e},     {0xa0, 0x17f},    {0x218, 0x21b},   {0x400, 0x45f},   {0x490, 0x491},
    {0x2010, 0x2027}, {0x2030, 0x2030}, {0x2039, 0x203a}, {0x20ac, 0x20ac}, {0x2116, 0x2116},
    {0x2122, 0x2122}, {0x2190, 0x2193}, {0x2212, 0x2212}, {0x221e, 0x221e}, {0x2260, 0x2265}};

// Makes a C library's free function part of the type, so an Owned pointer can be made without
// passing a deleter.
template <class T, auto Free>
struct Release {
    void operator()(T* thing) const { Free(thing); }
};
template <class T, auto Free>
using Owned = std::unique_ptr<T, Release<T, Free>>;

std::set<char32_t> Characters(const std::vector<fs::path>& sources) {
    std::set<char32_t> characters;
    for (const auto& [first, last] : alphabets) {
        for (char32_t c = first; c <= last; ++c) characters.insert(c);
    }
    // HarfBuzz serves only as a UTF-8 decoder here: as long as a buffer is not shaped, its
    // codepoints are characters and not glyph numbers.
    const Owned<hb_buffer_t, hb_buffer_destroy> buffer(hb_buffer_create());
    for (const fs::path& source : sources) {
        for (const fs::path& file : FilesBelow(source / "texts")) {
            const std::string text = ReadFile(file);
            hb_buffer_clear_contents(buffer.get());
            hb_buffer_add_utf8(buffer.get(), text.data(), static_cast<int>(text.size()), 0, -1);
            unsigned count = 0;
            const hb_glyph_info_t* read = hb_buffer_get_glyph_infos(buffer.get(), &count);
            for (unsigned i = 0; i < count; ++i) characters.insert(read[i].codepoint);
        }
    }
    return characters;
}

/// The glyphs of these characters and all that shaping may put in their place.
std::vector<std::uint32_t> Glyphs(const char* path, const std::set<char32_t>& characters) {
    const Owned<hb_blob_t, hb_blob_destroy> blob(hb_blob_create_from_file(path));
    const Owned<hb_face_t, hb_face_destroy> face(hb_face_create(blob.get(), 0));
    const Owned<hb_font_t, hb_font_destroy> font(hb_font_create(face.get()));
    const Owned<hb_set_t, hb_set_destroy> glyphs(hb_set_create()), lookups(hb_set_create());
    hb_set_add(glyphs.get(), 0);  // the box for what is missing
    for (const char32_t character : characters) {
        hb_codepoint_t glyph = 0;
        // A character that the font lacks is passed over, as glyph 0 is in the set already.
        if (hb_font_get_nominal_glyph(font.get(), character, &glyph)) hb_set_add(glyphs.get(), glyph);
    }
    // The list ends with the 0. Lookups of other features are not followed, so glyphs reachable
    // only through, say, small capitals stay out.
    const hb_tag_t features[] = {HB_TAG('c', 'c', 'm', 'p'),
                                 HB_TAG('l', 'o', 'c', 'l'),
                                 HB_TAG('r', 'l', 'i', 'g'),
                                 HB_TAG('l', 'i', 'g', 'a'),
                                 HB_TAG('c', 'l', 'i', 'g'),
                                 HB_TAG('c', 'a', 'l', 't'),
                                 0};
    hb_ot_layout_collect_lookups(face.get(), HB_OT_TAG_GSUB, nullptr, nullptr, features, lookups.get());
    // Adds what the lookups can make from the set, such as a ligature that no single character
    // maps to.
    hb_ot_layout_lookups_substitute_closure(face.get(), lookups.get(), glyphs.get());

    std::vector<std::uint32_t> list;
    for (hb_codepoint_t glyph = HB_SET_VALUE_INVALID; hb_set_next(glyphs.get(), &glyph);)
        list.push_back(glyph);
    return list;
}

/// Each has a library of its own, so that glyphs are made on all cores.
class Reader {
public:
    explicit Reader(const char* path) {
        if (FT_Init_FreeType(&m_library) || FT_New_Face(m_library, path, 0, &m_face)) {
            throw std::runtime_error(std::string(path) + " is missing; tools/install installs it");
        }
    }
    // This also frees the face, which belongs to the library.
    ~Reader() { FT_Done_FreeType(m_library); }
    Reader(const Reader&) = delete;

    FT_Face face() const { return m_face; }

private:
    FT_Library m_library = nullptr;
    FT_Face m_face = nullptr;
};

// Divides the font's own units by those of an em, so the measures are fractions of the font size.
// The descender is negative below the baseline: with an em of 1000, an ascender of 900, a
// descender of -200 and a height of 1150 the line gap is (1150 - 900 - 200) / 1000 = 0.05.
FontFace Measure(const Source& source) {
    const Reader reader(source.path);
    const FT_Face face = reader.face();
    const auto* more = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
    const float em = face->units_per_EM;
    return {
        .name = source.name,
        .file = fs::path(source.path).filename(),
        .ascent = face->ascender / em,
        .descent = face->descender / em,
        .lineGap = (face->height - face->ascender + face->descender) / em,
        .capitalHeight = more->sCapHeight / em,
        .smallHeight = more->sxHeight / em,
    };
}

void Bake(const std::set<char32_t>& characters, const fs::path& folder) {
    FontAtlas atlas{
        .texture = "glyphs.pixels", .width = width, .height = height, .size = size, .spread = spread};
    struct Job {
        int font;
        std::uint32_t glyph;
        GlyphField field;
    };
    // The jobs of a font follow each other, and faces are added in the same order, so Job::font is
    // also the index into atlas.faces.
    std::vector<Job> jobs;
    for (int i = 0; i < int(std::size(fonts)); ++i) {
        atlas.faces.push_back(Measure(fonts[i]));
        for (const std::uint32_t glyph : Glyphs(fonts[i].path, characters)) jobs.push_back({i, glyph});
    }
    // Opening a font costs time, so a task shares one Reader among up to 32 glyphs. With 70 jobs
    // there are (70 + 31) / 32 = 3 parts, the last for jobs 64 to 69.
    constexpr int chunk = 32;
    ForEach((int(jobs.size()) + chunk - 1) / chunk, [&](int part) {
        std::unique_ptr<Reader> reader;
        for (int i = part * chunk; i < std::min<int>(jobs.size(), (part + 1) * chunk); ++i) {
            // The first job of a part finds no reader, which also keeps i - 1 from reaching below
            // zero.
            if (!reader || jobs[i].font != jobs[i - 1].font)
                reader = std::make_unique<Reader>(fonts[jobs[i].font].path);
            jobs[i].field = MakeGlyphField(reader->face(), jobs[i].glyph, size, spread);
        }
    });

    std::vector<PackedBox> boxes;
    for (const Job& job : jobs) boxes.push_back({job.field.width, job.field.height});
    if (Pack(boxes, width).size() > 1) throw std::runtime_error("the glyphs do not fit in one texture");

    Bitmap texture(width, height, 1);
    for (std::size_t i = 0; i < jobs.size(); ++i) {
        const GlyphField& field = jobs[i].field;
        const PackedBox& box = boxes[i];
        for (int y = 0; y < field.height; ++y) {
            std::copy_n(field.pixels.data() + y * field.width, field.width, texture.At(box.x, box.y + y));
        }
        atlas.usedHeight = std::max(atlas.usedHeight, box.y + box.height);
        // From pixels to fractions of the font size, with y upwards: a field 24 pixels high whose
        // top is at 36 reaches from 12 / 48 = 0.25 to 0.75. The place in the texture stays in
        // pixels.
        atlas.faces[jobs[i].font].glyphs.push_back({
            .index = jobs[i].glyph,
            .left = float(field.left) / size,
            .bottom = float(field.top - field.height) / size,
            .right = float(field.left + field.width) / size,
            .top = float(field.top) / size,
            .x = box.x,
            .y = box.y,
            .width = field.width,
            .height = field.height,
        });
    }
    fs::create_directories(folder);
    WriteFile(folder / atlas.texture, PackedBitmap::Pack(texture, false));
    WriteFile(folder / "fonts", WriteFonts(atlas));
    for (int i = 0; i < int(std::size(fonts)); ++i)
        fs::copy_file(fonts[i].path, folder / atlas.faces[i].file);
}

}  // namespace

void MakeFonts(const std::vector<fs::path>& sources, const Store& store, Output& output) {
    const std::set<char32_t> characters = Characters(sources);
    // Holds the characters rather than the texts, so a rewording that leaves the set as it was
    // leaves the recipe too.
    std::string recipe = "fonts " + store.ownWork();
    for (const char32_t character : characters) recipe += " " + std::to_string(character);
    const fs::path made = store.Take(recipe, [&](const fs::path& folder) { Bake(characters, folder); });
    for (const fs::path& file : FilesBelow(made)) output.Put("fonts" / file.filename(), file);
}
