#pragma once

#include <string>
#include <string_view>
#include <vector>

struct AtlasRectangle {
    float left = 0, bottom = 0, right = 0, top = 0;
};

/// A piece of a picture.
struct AtlasPart {
    AtlasRectangle area;
    bool hides = false;  // nothing shines through
};

/// A texture that many pictures lie on, its colours premultiplied by alpha.
struct AtlasPage {
    std::string file;           // packed bitmap beside the index
    std::string group;          // pages of one group are needed together: "menu", "fight", a background
    int width = 0, height = 0;  // pixels
    float density = 0;          // pixels to a unit where any of its pictures is shown largest
    bool repeats = false;       // holds one picture up to all four edges, which may be tiled
    bool isStrip = false;       // but only sideways
};

/// Where one picture lies, and everything that is known of it without drawing. Lengths are picture units,
/// whatever density it was drawn at, and count from its lower left corner.
struct AtlasSprite {
    std::string name;  // "hud/jump"
    int page = 0;
    float width = 0, height = 0;
    float pixelsPerUnit = 100;         // picture units to one world unit
    float pivotX = 0.5, pivotY = 0.5;  // fractions of width and height; may lie outside 0 to 1
    AtlasRectangle border;             // widths of the parts that a sliced picture keeps
    AtlasRectangle drawn;              // what is left without the empty rim
    AtlasRectangle texture;  // `drawn` on the page, 0 to 1, counted from the file's first row: bottom > top
    std::vector<AtlasPart> parts;  // large pictures have many, none of them empty
};

struct Atlas {
    std::vector<AtlasPage> pages;
    std::vector<AtlasSprite> sprites;  // by name

    const AtlasSprite* Find(std::string_view name) const;
};

/// The index as it is written to and read from "art/atlas". Reading throws std::runtime_error if it is
/// damaged.
std::string WriteAtlas(const Atlas& atlas);
Atlas ReadAtlas(std::string_view bytes);
