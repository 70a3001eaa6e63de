/*
 * Runs the real makecontent program on small source trees and reads its products back with the
 * readers of the engine. A test writes sources with Write, calls Make, checks the text it returns,
 * and then looks at the made files through Read, ReadAtlas or PackedBitmap. Several tests call
 * Make again on the same tree to see what a later run changes, removes or leaves alone. The
 * working directory lives as long as the fixture, so tests share no files.
 */
#include <gmock/gmock.h>

#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/graphics/AtlasFormat.h"
#include "engine/graphics/FontFormat.h"
#include "engine/graphics/PackedBitmap.h"

namespace fs = std::filesystem;
using testing::HasSubstr;

namespace {

/// A small house of sources, and what makecontent makes of it.
class MakeContentTest : public testing::Test {
protected:
    MakeContentTest() { fs::create_directories(house); }
    ~MakeContentTest() override { fs::remove_all(house); }

    // The stream is a temporary and closes at the end of its statement, so the text is on the disk
    // before Make starts the program.
    void Write(const std::string& file, const std::string& text) const {
        fs::create_directories((house / "content" / file).parent_path());
        std::ofstream(house / "content" / file) << text;
    }
    // A file that does not exist reads as an empty string, not as an error; use IsMade to tell the
    // two apart.
    std::string Read(const std::string& file) const {
        std::ostringstream bytes;
        bytes << std::ifstream(house / "made" / file, std::ios::binary).rdbuf();
        return bytes.str();
    }
    bool IsMade(const std::string& file) const { return fs::exists(house / "made" / file); }

    /// What it says; the last word is "done" unless it failed.
    std::string Make() const {
        // The shell prints "done" only if the program returned 0. Error output is joined to the
        // rest so that complaints can be searched in the same text.
        const std::string command =
            "cd " + house.string() + " && " MAKECONTENT " content made 2>&1 && echo done";
        std::string text;
        FILE* pipe = popen(command.c_str(), "r");
        // A longer line arrives in pieces of up to 1023 characters, which are simply joined again.
        for (std::array<char, 1024> part; std::fgets(part.data(), part.size(), pipe);) text += part.data();
        pclose(pipe);
        return text;
    }

    // The process number keeps test runs that go on at the same time out of each other's
    // directories.
    const fs::path house = fs::temp_directory_path() / ("makecontent-test-" + std::to_string(getpid()));
};

/// A flag on its pole: blue above, white below, held 10 units right of and 30 below the drawing's corner.
constexpr char flag[] = R"svg(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-20 -30 60 40">
  <g id="cloth" transform="translate(-10,0)">
    <path d="M0,-20H24V-10H0Z" fill="#2ec4e6"/><path d="M0,-10H24V0H0Z" fill="#ffffff"/>
  </g>
  <g id="pole"><path d="M-12,-24H-10V8H-12Z" fill="#171b33"/></g>
</svg>)svg";

// Comparison by all four channels is what lets the tests hand colours to EXPECT_EQ.
struct Colour {
    int red, green, blue, alpha;
    bool operator==(const Colour&) const = default;
};

/// The colour at a place of the picture, in units from its lower left corner, found as the game finds it.
Colour ColourAt(const Atlas& atlas, const Bitmap& page, const std::string& name, float x, float y) {
    // The name must be in the atlas and the place inside the drawn rectangle, since neither is
    // checked here.
    const AtlasSprite& sprite = *atlas.Find(name);
    const AtlasRectangle &drawn = sprite.drawn, &texture = sprite.texture;
    // The place becomes a share of the drawn rectangle, and the same share of the texture
    // rectangle leads to the pixel. The middle of one is therefore the middle of the other,
    // wherever the packer has put the sprite.
    const float right = (x - drawn.left) / (drawn.right - drawn.left);
    const float up = (y - drawn.bottom) / (drawn.top - drawn.bottom);
    const float u = texture.left + right * (texture.right - texture.left);
    const float v = texture.bottom + up * (texture.top - texture.bottom);
    const std::uint8_t* pixel = page.At(int(u * float(page.width)), int(v * float(page.height)));
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

}  // namespace

TEST_F(MakeContentTest, PicturesKeepSizePivotAndColoursWhereverTheyLie) {
    Write("art/world/flag.svg", flag);
    // The colour is written in capitals here and in small letters in the drawing, so matching must
    // not depend on case. The pattern "rope*" finds no group, which is allowed.
    Write("art/world/flag.json", R"({ "recolour": { "red": { "#2EC4E6": "#ff5a4e" } },
        "parts": { "cloth": {}, "pole": { "pivot": [0.5, 0] }, "rope*": {} } })");
    Write("art/menu/flag.svg", flag);
    Write("art/menu/flag.json", R"({ "icon": true, "border": [10, 4], "pivot": "origin" })");
    Write("art/menu/mast.svg", flag);
    Write("art/menu/mast.json", R"({ "parts": { "mast*": {} } })");
    Write("art/menu/tile.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 4">
        <path d="M0,0H4V4H0Z" fill="#ff0000"/></svg>)");
    Write("art/menu/tile.json", R"({ "repeat": true })");
    ASSERT_THAT(Make(), HasSubstr("done"));
    const Atlas atlas = ReadAtlas(Read("art/atlas"));

    const AtlasSprite& cloth = *atlas.Find("world/flag/cloth");
    // The cloth covers 24 by 20 units of the 60 by 40 drawing, so a part is measured by what it
    // shows. World art has 32 pixels to the unit, the menu 100.
    EXPECT_EQ(std::tuple(cloth.width, cloth.height, cloth.pixelsPerUnit), std::tuple(24, 20, 32));
    EXPECT_EQ(std::tuple(cloth.pivotX, cloth.pivotY), std::tuple(0, 0)) << "where its group has its 0,0";
    const AtlasSprite& whole = *atlas.Find("menu/flag");
    EXPECT_EQ(std::tuple(whole.width, whole.height, whole.pixelsPerUnit), std::tuple(60, 40, 100));
    // The drawing's 0,0 lies 20 units from its left edge at -20. SVG counts downwards, so the
    // lower edge is at 10 and the pivot 10 units above it.
    EXPECT_EQ(std::tuple(whole.pivotX, whole.pivotY), std::tuple(20 / 60.0f, 10 / 40.0f));
    EXPECT_EQ(std::tuple(whole.border.left, whole.border.bottom), std::tuple(10, 4));
    // A picture that is split into parts is not in the atlas as a whole.
    EXPECT_EQ(atlas.Find("world/flag"), nullptr);
    EXPECT_EQ(atlas.Find("menu/mast"), nullptr) << "a pattern may match nothing";
    const Bitmap icon = Bitmap::FromPng(Read("icon.png"));
    EXPECT_EQ(std::tuple(icon.width, icon.height), std::tuple(128, 128));

    const Bitmap world = PackedBitmap(Read("art/" + atlas.pages[cloth.page].file)).Unpack();
    // The cloth is 20 units high with blue in its upper half, so 15 from below is blue and 5 is
    // white.
    EXPECT_EQ(ColourAt(atlas, world, "world/flag/cloth", 12, 15), (Colour{0x2e, 0xc4, 0xe6, 255}));
    EXPECT_EQ(ColourAt(atlas, world, "world/flag/cloth", 12, 5), (Colour{255, 255, 255, 255}));
    // The recoloured copy is a sprite of its own, named after the original with "-red" behind it.
    EXPECT_EQ(ColourAt(atlas, world, "world/flag/cloth-red", 12, 15), (Colour{0xff, 0x5a, 0x4e, 255}));

    const AtlasSprite& tile = *atlas.Find("menu/tile");
    const AtlasPage& page = atlas.pages[tile.page];
    // A tile fills a page alone, 8 by 4 units at two pixels each, so that repeating the page
    // repeats the tile.
    EXPECT_EQ(std::tuple(page.width, page.height, page.repeats), std::tuple(16, 8, true));
    const Bitmap tiles = PackedBitmap(Read("art/" + page.file)).Unpack();
    // Red ends at 4 of the 8 units. Had the empty half been trimmed, the repeats would lie too
    // close together.
    EXPECT_EQ(ColourAt(atlas, tiles, "menu/tile", 6, 2).alpha, 0) << "an empty rim belongs to a tile";
}

TEST_F(MakeContentTest, WhatSmallScreensNeedWholeLiesApart) {
    // Coarse and large share the density 1 but differ in their levels, and levels belong to the
    // file of a page, so these two cannot lie on the same one.
    const struct {
        std::string name, options;
        float density;
        size_t levels;
    } pictures[] = {{"menu/fine", "{}", 2, 2},
                    {"menu/coarse", R"({ "density": 1 })", 1, 1},
                    {"menu/large", R"({ "enlarged": 2 })", 1, 2}};
    for (const auto& picture : pictures) {
        Write("art/" + picture.name + ".svg", flag);
        Write("art/" + picture.name + ".json", picture.options);
    }
    ASSERT_THAT(Make(), HasSubstr("done"));
    const Atlas atlas = ReadAtlas(Read("art/atlas"));
    for (const auto& picture : pictures) {
        const AtlasPage& page = atlas.pages[atlas.Find(picture.name)->page];
        EXPECT_EQ(page.group, "menu") << picture.name;
        EXPECT_EQ(page.density, picture.density) << picture.name;
        EXPECT_EQ(PackedBitmap(Read("art/" + page.file)).levels().size(), picture.levels) << picture.name;
    }
}

TEST_F(MakeContentTest, LargePicturesTellWhatIsEmptyAndWhatHides) {
    // A wall with a gap at the upper left, but for a spot in its corner.
    Write("art/menu/wall.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300">
        <path d="M0,105H105V0H400V300H0Z" fill="#ff0000"/><path d="M0,0H4V4H0Z" fill="#00ff00"/></svg>)");
    ASSERT_THAT(Make(), HasSubstr("done"));
    const Atlas atlas = ReadAtlas(Read("art/atlas"));
    float hiding = 0, mixed = 0;
    // The areas that hide what is behind them are summed apart from those that are partly clear.
    // Empty cells are in neither sum.
    for (const auto& [area, hides] : atlas.Find("menu/wall")->parts)
        (hides ? hiding : mixed) += (area.right - area.left) * (area.top - area.bottom);
    // Cells are 10 units wide: the spot's and those along the gap's rim.
    EXPECT_EQ(mixed, 100 + 11 * 100 + 10 * 100);
    // The gap ends at 105, inside the eleventh cell, so 11 by 11 cells are not fully covered:
    // 120000 less 12100 is 107900. Of these 121 cells the spot takes 1 and the rim 21, its corner
    // counted once; the other 99 are empty.
    EXPECT_EQ(hiding, 400 * 300 - 110 * 110);
}

TEST_F(MakeContentTest, FollowsItsSources) {
    Write("texts/hello.txt", "one");
    Write("texts/gone.txt", "two");
    Write("balance/_envelope.json", R"({ "variant": "default" })");
    Write("balance/vIP.json", R"([ { "b": 0.1, "a": 1 } ])");
    ASSERT_THAT(Make(), HasSubstr("done"));
    // The envelope's keys stand at the top level while the other section goes under its file name.
    // Keys keep the order of their source, "b" before "a", and 0.1 is written as it was.
    EXPECT_EQ(Read("texts/Configs/GameConfig.json"), R"({"variant":"default","vIP":[{"b":0.1,"a":1}]})");

    fs::remove(house / "content/texts/gone.txt");
    Write("texts/hello.txt", "uno");
    ASSERT_THAT(Make(), HasSubstr("done"));
    EXPECT_EQ(Read("texts/hello.txt"), "uno");
    EXPECT_FALSE(IsMade("texts/gone.txt"));
    // The removed file would be listed between these two, so this ending also proves that it has
    // left the list.
    EXPECT_THAT(Read("files"), testing::EndsWith("\ntexts/Configs/GameConfig.json\ntexts/hello.txt\n"));
    // The whole output is compared, so a single word of progress in an idle run would fail here.
    EXPECT_EQ(Make(), "done\n") << "nothing changed, nothing to make";
}

TEST_F(MakeContentTest, RefusesFaultsByNameAndLeavesTheRest) {
    Write("texts/hello.txt", "one");
    ASSERT_THAT(Make(), HasSubstr("done"));
    Write("texts/hello.txt", "two");

    const std::string sound = "loudness -40 -20\nBeep length .1 peak -9\n  body 0 0 synth .1 sine ";
    const struct {
        std::string file, text, complaint;
    } faults[] = {
        {"scenes/a.json", "{ \"a\": 1,\n \"b\": { \"a\": 2 },\n \"a\": 3 }",
         "scenes/a.json:3: the key \"a\""},
        {"scenes/a.json", "{ \"a\": 1,\n \"b\" }", "scenes/a.json:2: "},
        {"art/_folder.json", "{ \"pivots\": 1 }", "unknown key 'pivots'"},
        {"art/a.json", "{ \"parts\": { \"mast\": {} } }", "no group 'mast'"},
        {"art/b.svg", "<svg viewBox=\"0 0 9 9\"></svg>", "b: shows nothing"},
        {"sounds/a.sfx", sound + "440 fade /etc/passwd", "a.sfx:3: '/etc/passwd' is unknown"},
        {"sounds/a.sfx", sound + "440 fade l 0 .001 .001", "sound Beep: is as loud as"},
    };
    // This drawing has to be there for art/a.json to be refused for its group. It has no "mast",
    // and a plain name must exist where a pattern need not.
    Write("art/a.svg", flag);
    for (const auto& fault : faults) {
        Write(fault.file, fault.text);
        const std::string said = Make();
        EXPECT_THAT(said, HasSubstr(fault.complaint));
        EXPECT_THAT(said, testing::Not(HasSubstr("done")));
        // Taken away again so that the next run meets one fault, its own.
        fs::remove(house / "content" / fault.file);
    }
    // The new text was waiting in every one of these runs and is sound itself, yet none of it may
    // come through beside a fault.
    EXPECT_EQ(Read("texts/hello.txt"), "one") << "a failed run changes nothing";
}

TEST_F(MakeContentTest, DamagedIndexesAreRefused) {
    Write("art/a.svg", flag);
    ASSERT_THAT(Make(), HasSubstr("done"));
    const std::string atlas = Read("art/atlas"), fonts = Read("fonts/fonts");
    // The last glyph of the second face can be looked up, so the undamaged index is readable to
    // its end before it is cut.
    EXPECT_NE(ReadFonts(fonts).faces.at(1).Find(ReadFonts(fonts).faces[1].glyphs.back().index), nullptr);
    // Cut at every length from nothing to one byte short, the index must throw and not return half
    // an atlas.
    for (std::size_t size = 0; size < atlas.size(); ++size) {
        EXPECT_THROW(ReadAtlas(atlas.substr(0, size)), std::runtime_error);
    }
    // A wide step tries a sample of the lengths, 0, 997, 1994 and so on, in place of each one.
    for (std::size_t size = 0; size < fonts.size(); size += 997) {
        EXPECT_THROW(ReadFonts(fonts.substr(0, size)), std::runtime_error);
    }
}
