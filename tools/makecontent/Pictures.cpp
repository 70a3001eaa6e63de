/*
 * Turns SVG files into texture pages and an atlas that says where each picture lies. Plan reads
 * the options and lists the pictures of a drawing, Draw has each rendered to a PNG, and MakePages
 * cuts, packs and writes those that share a page name. MakePictures runs these stages in turn and
 * joins the atlases into one. Tasks that run side by side write to their own elements or through
 * Output, which locks. Results are asked from the store by a recipe, so whatever changes a result
 * has to appear in it.
 */
#include "tools/makecontent/Pictures.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <set>
#include <stdexcept>

#include "engine/graphics/AtlasFormat.h"
#include "engine/graphics/Bitmap.h"
#include "engine/graphics/PackedBitmap.h"
#include "tools/makecontent/Drawing.h"
#include "tools/makecontent/Files.h"
#include "tools/makecontent/Json.h"
#include "tools/makecontent/Output.h"
#include "tools/makecontent/Packer.h"
#include "tools/makecontent/Store.h"
#include "tools/makecontent/Work.h"

namespace fs = std::filesystem;

namespace {

// A picture of 2040 pixels gets a box of BoxSize(2040) = 2044, which still fits on a page.
constexpr int pageLimit = 2048, pictureLimit = 2040;
/// From so many pixels to a unit on, small screens show a picture reduced.
constexpr double fineDensity = 1.5;

/// One picture to make. `svg` draws all of the drawing or one group of it.
struct Picture {
    std::string name, svg;
    Json options;
    double density = 2;  // pixels to a unit
    Drawing::Point size;
    Drawing::Point origin;  // in units from the drawing's upper left corner
    bool isPart = false;
    fs::path drawn;

    /// Where the game shows it largest.
    double shownDensity() const { return density / options.value("enlarged", 1.0); }
    /// What small screens show from pages of half the size shares none with what they need whole.
    std::string pages() const {
        // With two pixels to a unit a picture goes to the plain group; if it is also enlarged
        // twice, its shown density is 1 and it goes to the pages ending in "-enlarged". One drawn
        // at 1 goes to "-coarse" whatever its enlargement.
        const std::string group = options["group"];
        if (density < fineDensity) return group + "-coarse";
        return shownDensity() < fineDensity ? group + "-enlarged" : group;
    }
};

/// The part of a bitmap that shows anything.
struct Area {
    // Right and bottom lie one past the last pixel.
    int left, top, right, bottom;

    int Size() const { return (right - left) * (bottom - top); }
};

const std::set<std::string> knownKeys = {"pivot", "border",  "pixelsPerUnit", "group",
                                         "whole", "repeat",  "strip",         "recolour",
                                         "parts", "density", "icon",          "enlarged"};

// A texture repeats only as a whole, so these pictures get a page to themselves and are not
// trimmed.
bool MayBeTiled(const Json& options) {
    return options.value("repeat", false) || options.value("strip", false);
}

// Defaults come first, then the _folder.json files from the art folder downwards, then the file
// beside the SVG; later ones win. For world/trees/oak.svg these are the ones in art, world and
// trees, then oak.json. Objects such as "parts" are merged key by key, not replaced.
Json Options(const fs::path& art, const fs::path& svg) {
    Json options = {{"pixelsPerUnit", 100}};
    const fs::path inside = svg.lexically_relative(art);
    if (*inside.begin() == "world") options["pixelsPerUnit"] = 32;
    options["group"] = inside.has_parent_path() ? inside.begin()->string() : "art";

    std::vector<fs::path> files;
    fs::path folder = art;
    for (const fs::path& step : inside) {
        files.push_back(folder / "_folder.json");
        folder /= step;
    }
    files.push_back(fs::path(svg).replace_extension(".json"));
    for (const fs::path& file : files) {
        if (!fs::exists(file)) continue;
        const Json given = ReadJson(file);
        for (const auto& [key, value] : given.items()) {
            if (!knownKeys.contains(key))
                throw std::runtime_error(file.string() + ": unknown key '" + key + "'");
        }
        options.merge_patch(given);
    }
    std::string group = options["group"];
    // For oak.svg a group of "trees-*" becomes "trees-oak", so one folder's options can give each
    // drawing pages of its own.
    if (const std::size_t star = group.find('*'); star != std::string::npos)
        options["group"] = group.replace(star, 1, svg.stem().string());
    return options;
}

/// All pictures that come from one SVG: its parts or itself, in each colour.
std::vector<Picture> Plan(const fs::path& art, const fs::path& svg) {
    const Json options = Options(art, svg);
    const std::string name = fs::path(svg.lexically_relative(art)).replace_extension().generic_string();
    const Drawing drawing(ReadFile(svg));

    std::vector<std::pair<std::string, Drawing>> colours = {{"", drawing}};
    const Json others = options.value("recolour", Json::object());
    for (const auto& [suffix, colour] : others.items()) {
        colours.emplace_back("-" + suffix,
                             drawing.Recoloured(colour.get<std::map<std::string, std::string>>()));
    }
    std::vector<Picture> pictures;
    const auto add = [&](const std::string& group, const Json& own) {
        Json all = options;
        all.merge_patch(own);
        // A drawing 1200 units wide gets one pixel to a unit, one of 800 by 800 gets two, unless
        // the options give a density.
        const bool isLarge = std::max(drawing.size.x, drawing.size.y) > 1000;
        const double density = all.value("density", isLarge ? 1.0 : 2.0);
        // Origin answers in the drawing's coordinates, which need not start at 0,0; taking off the
        // corner below makes it count from the upper left.
        const Drawing::Point zero = group.empty() ? Drawing::Point{} : drawing.Origin(group);
        for (const auto& [suffix, coloured] : colours) {
            pictures.push_back({
                .name = name + (group.empty() ? "" : "/" + group) + suffix,
                .svg = coloured.Text(density, group),
                .options = all,
                .density = density,
                .size = drawing.size,
                .origin = {zero.x - drawing.corner.x, zero.y - drawing.corner.y},
                .isPart = !group.empty(),
            });
        }
    };
    const Json parts = options.value("parts", Json::object());
    for (const auto& [pattern, own] : parts.items()) {
        const std::vector<std::string> groups = drawing.Groups(pattern);
        // A name without a star must exist, which catches spelling mistakes. A pattern may match
        // nothing, so one in a folder's options can serve drawings that lack such groups.
        if (groups.empty() && pattern.find('*') == std::string::npos) {
            throw std::runtime_error(svg.string() + ": has no group '" + pattern + "'");
        }
        for (const std::string& group : groups) add(group, own);
    }
    // A drawing with parts gives only these, not the whole as well.
    if (parts.empty()) add("", Json::object());
    return pictures;
}

void Draw(Picture& picture, const Store& store) {
    // The SVG text was already made for its density, group and colours, so the recipe needs
    // nothing else to tell pictures apart.
    picture.drawn = store.Take("rsvg-convert\n" + picture.svg, [&](const fs::path& fresh) {
        const fs::path source = fresh.string() + ".svg";
        WriteFile(source, picture.svg);
        // Any words that come back count as a failure, even if there is a PNG. The source is
        // removed before they are looked at, so it does not stay behind when this throws.
        const std::string words = Run({"rsvg-convert", "-o", fresh, source});
        fs::remove(source);
        if (!words.empty()) throw std::runtime_error(picture.name + ": " + words);
    });
}

std::optional<Area> Shown(const Bitmap& bitmap) {
    // Begins inside out, so the first visible pixel sets all four sides, and a picture without any
    // keeps its left at or beyond its right.
    Area area{bitmap.width, bitmap.height, 0, 0};
    for (int y = 0; y < bitmap.height; ++y) {
        for (int x = 0; x < bitmap.width; ++x) {
            if (bitmap.At(x, y)[3] == 0) continue;
            area = {std::min(area.left, x), std::min(area.top, y), std::max(area.right, x + 1), y + 1};
        }
    }
    if (area.left >= area.right) return {};
    return area;
}

AtlasRectangle Border(const Json& border) {
    // The sides are left, bottom, right, top. A single number serves all four; [10, 4] means 10 at
    // the left and right, 4 at the bottom and top.
    if (border.is_number()) return {border, border, border, border};
    if (border.size() == 2) return {border[0], border[1], border[0], border[1]};
    return {border.at(0), border.at(1), border.at(2), border.at(3)};
}

/// Fills in what follows from the drawn pixels and says which of them go on the page.
Area Measure(const Picture& picture, const Bitmap& bitmap, AtlasSprite& sprite) {
    const std::optional<Area> shown = Shown(bitmap);
    if (!shown) throw std::runtime_error(picture.name + ": shows nothing");
    const double density = picture.density;
    const Json& options = picture.options;
    const bool isWhole = options.value("whole", false) || MayBeTiled(options);

    // The picture itself in units, y downwards from the drawing's corner.
    double left = 0, top = 0, right = picture.size.x, bottom = picture.size.y;
    // A part is as large as what it shows, rounded outwards to whole units. At two pixels to a
    // unit, shown->left = 21 and shown->right = 60 give left = 10 and right = 30.
    if (picture.isPart && !isWhole) {
        left = std::floor(shown->left / density), right = std::ceil(shown->right / density);
        top = std::floor(shown->top / density), bottom = std::ceil(shown->bottom / density);
    }
    // Stretching counts from the outer edges, so with a border they stay. Otherwise one empty pixel is left
    // on each side, or the edge would look cut.
    Area kept{int(left * density), int(top * density), int(std::ceil(right * density)),
              int(std::ceil(bottom * density))};
    if (!isWhole && !options.contains("border")) {
        kept = {shown->left - 1, shown->top - 1, shown->right + 1, shown->bottom + 1};
    }
    kept = {std::max(kept.left, 0), std::max(kept.top, 0), std::min(kept.right, bitmap.width),
            std::min(kept.bottom, bitmap.height)};

    const double width = right - left, height = bottom - top;
    sprite.name = picture.name;
    sprite.width = width;
    sprite.height = height;
    sprite.pixelsPerUnit = options["pixelsPerUnit"];
    // Turns pixels with y downwards into units with y upwards from the picture's lower left
    // corner. In the example above kept runs from 20 to 61 if there is no border, so drawn goes
    // from 20 / 2 - 10 = 0 to 61 / 2 - 10 = 20.5, slightly past the width of 20.
    sprite.drawn = {float(kept.left / density - left), float(bottom - kept.bottom / density),
                    float(kept.right / density - left), float(bottom - kept.top / density)};
    // Parts have their pivot at the origin of their group by default, while a whole picture keeps
    // the one that AtlasSprite starts with. As a fraction of the size the origin may lie below 0
    // or above 1.
    const Json pivot = options.value("pivot", Json(picture.isPart ? "origin" : ""));
    if (pivot.is_array()) {
        sprite.pivotX = pivot.at(0);
        sprite.pivotY = pivot.at(1);
    } else if (pivot == "origin") {
        sprite.pivotX = (picture.origin.x - left) / width;
        sprite.pivotY = (bottom - picture.origin.y) / height;
    }
    if (options.contains("border")) sprite.border = Border(options["border"]);
    return kept;
}

Bitmap ReadPremultiplied(const fs::path& png) {
    Bitmap bitmap = Bitmap::FromPng(ReadFile(png));
    // Colour times alpha lets neighbouring pixels be mixed without the colour of invisible ones
    // showing at the edges. Adding 127 rounds to the nearest: 101 at alpha 128 gives (12928 + 127)
    // / 255 = 51, where plain division would give 50.
    for (auto pixel = bitmap.pixels.begin(); pixel != bitmap.pixels.end(); pixel += 4) {
        for (int c = 0; c < 3; ++c) pixel[c] = (pixel[c] * pixel[3] + 127) / 255;
    }
    return bitmap;
}

// The area must lie inside the bitmap; Measure sees to that by clamping.
Bitmap Cut(const Bitmap& from, const Area& area) {
    Bitmap cut(area.right - area.left, area.bottom - area.top, from.channels);
    for (int y = 0; y < cut.height; ++y) {
        std::copy_n(from.At(area.left, area.top + y), cut.width * cut.channels, cut.At(0, y));
    }
    return cut;
}

enum class Cell { Empty, Hides, Mixed };

/// What a square of a picture is. Its neighbours' nearest pixels count too, since drawing mixes them in, more
/// of them the smaller the picture is shown.
Cell CellAt(const Bitmap& picture, int left, int top, int size) {
    constexpr int reach = 4;
    bool isEmpty = true, hides = true;
    for (int y = std::max(top - reach, 0); y < std::min(top + size + reach, picture.height); ++y)
        for (int x = std::max(left - reach, 0); x < std::min(left + size + reach, picture.width); ++x) {
            const auto alpha = picture.At(x, y)[3];
            isEmpty &= alpha == 0;
            hides &= alpha == 255;
        }
    return isEmpty ? Cell::Empty : hides ? Cell::Hides : Cell::Mixed;
}

/// Cuts large pictures into upright parts, so that drawing it costs little where it is empty or hides what
/// lies behind.
void NoteParts(const Bitmap& picture, AtlasSprite& sprite) {
    // Small pictures are turned and bent: they stay whole.
    const bool isLarge = std::max(picture.width, picture.height) > 600;
    // A small picture becomes a single cell and so at most one part.
    const int size = isLarge ? 20 : std::max(picture.width, picture.height);
    // Rounded up: 650 pixels make 33 columns, the last only 10 pixels wide.
    const int columns = (picture.width + size - 1) / size, rows = (picture.height + size - 1) / size;
    std::vector<Cell> cells;
    for (int i = 0; i < columns * rows; ++i)
        cells.push_back(CellAt(picture, i % columns * size, i / columns * size, size));
    const float unit = (sprite.drawn.right - sprite.drawn.left) / picture.width;
    for (int i = 0; i < columns * rows; ++i) {
        const Cell kind = cells[i];
        if (kind == Cell::Empty) continue;
        // As far to the right as possible, then as far down.
        const auto first = cells.begin() + i, endOfRow = first + (columns - i % columns);
        const auto isOther = [kind](Cell cell) { return cell != kind; };
        const int width = std::find_if(first, endOfRow, isOther) - first;
        int height = 0;
        // Rows are added while all cells below the run are of its kind. Those taken are marked
        // Empty, so the outer loop passes over them and no two parts overlap.
        for (auto row = first; std::none_of(row, row + width, isOther); row += columns) {
            std::fill_n(row, width, Cell::Empty);
            ++height;
            if (i / columns + height == rows) break;
        }
        const int left = i % columns * size, top = i / columns * size;
        const int right = std::min(left + width * size, picture.width);
        const int bottom = std::min(top + height * size, picture.height);
        sprite.parts.push_back({{sprite.drawn.left + left * unit, sprite.drawn.top - bottom * unit,
                                 sprite.drawn.left + right * unit, sprite.drawn.top - top * unit},
                                kind == Cell::Hides});
    }
}

/// Two repeated pixels on each side, and all boxes begin at multiples of four: so a page can be drawn from at
/// a quarter of its size without a trace of the neighbours.
constexpr int rim = 2;
// A picture 10 pixels wide gets (10 + 4 + 3) / 4 * 4 = 16. Since Pack places boxes at the page's
// corner or at the edges of others, sizes in multiples of four are enough to keep the places so
// too.
int BoxSize(int pixels) {
    return (pixels + 2 * rim + 3) / 4 * 4;
}

/// Copies a picture into its box and repeats its edge pixels up to the box's borders.
void Place(const Bitmap& picture, Bitmap& page, const PackedBox& box) {
    for (int y = 0; y < box.height; ++y) {
        // Rows 0 and 1 of the box repeat the picture's first row, which itself lands on row 2;
        // what lies past the last row repeats that one, including the surplus from rounding up.
        const int row = std::clamp(y - rim, 0, picture.height - 1);
        for (int x = 0; x < box.width; ++x) {
            const int column = std::clamp(x - rim, 0, picture.width - 1);
            std::copy_n(picture.At(column, row), 4, page.At(box.x + x, box.y + y));
        }
    }
}

// There must be at least one picture: group and fineness are taken from the first. The density
// noted for the pages is the lowest at which a member is shown.
void MakePages(const std::string& name, const std::vector<const Picture*>& pictures, const fs::path& folder) {
    const std::string group = pictures.front()->options["group"];
    const bool isFine = pictures.front()->density >= fineDensity;
    float density = pictures.front()->shownDensity();
    for (const Picture* picture : pictures) density = std::min<float>(density, picture->shownDensity());
    const int count = static_cast<int>(pictures.size());
    std::vector<Bitmap> bitmaps(count);
    Atlas atlas;
    atlas.sprites.resize(count);
    ForEach(count, [&](int i) {
        const Bitmap drawn = ReadPremultiplied(pictures[i]->drawn);
        bitmaps[i] = Cut(drawn, Measure(*pictures[i], drawn, atlas.sprites[i]));
        NoteParts(bitmaps[i], atlas.sprites[i]);
        if (std::max(bitmaps[i].width, bitmaps[i].height) > pictureLimit) {
            throw std::runtime_error(pictures[i]->name + ": is larger than 2040 pixels");
        }
    });

    // What looks alike, like the glass of a red and of a cyan machine, shares one box.
    std::vector<PackedBox> boxes;
    // A box index of -1 marks a picture that gets its own page; pictureOf names the one picture
    // whose pixels fill a box.
    std::vector<int> boxOf(count, -1), pictureOf;
    std::map<std::pair<int, std::vector<std::uint8_t>>, int> known;
    for (int i = 0; i < count; ++i) {
        if (MayBeTiled(pictures[i]->options)) continue;
        // The width is part of the key because equal pixels could be 2 x 6 as well as 3 x 4; the
        // height then follows from their number.
        const auto [box, isNew] = known.try_emplace({bitmaps[i].width, bitmaps[i].pixels}, boxes.size());
        boxOf[i] = box->second;
        if (!isNew) continue;
        boxes.push_back({BoxSize(bitmaps[i].width), BoxSize(bitmaps[i].height)});
        pictureOf.push_back(i);
    }

    std::vector<Bitmap> pages;
    // Shared pages come first, so box.page is at once the index into pages and atlas.pages; pages
    // for single pictures follow below.
    for (const PackedPage& page : Pack(boxes, pageLimit)) {
        atlas.pages.push_back(
            {name + "-" + std::to_string(pages.size()) + ".pixels", group, page.width, page.height, density});
        pages.emplace_back(page.width, page.height);
    }
    for (std::size_t i = 0; i < boxes.size(); ++i)
        Place(bitmaps[pictureOf[i]], pages[boxes[i].page], boxes[i]);

    for (int i = 0; i < count; ++i) {
        AtlasSprite& sprite = atlas.sprites[i];
        const float width = bitmaps[i].width, height = bitmaps[i].height;
        if (boxOf[i] < 0) {
            sprite.page = static_cast<int>(pages.size());
            sprite.texture = {0, 1, 1, 0};
            atlas.pages.push_back({sprite.name + ".pixels", group, bitmaps[i].width, bitmaps[i].height,
                                   density, true, pictures[i]->options.value("strip", false)});
            pages.push_back(std::move(bitmaps[i]));
        } else {
            const PackedBox& box = boxes[boxOf[i]];
            const AtlasPage& page = atlas.pages[box.page];
            // Leaves the rim out: with a box at 16 on a page 256 wide, a picture of 100 pixels
            // reaches from 18 / 256 to 118 / 256.
            const float left = box.x + rim, top = box.y + rim;
            sprite.page = box.page;
            sprite.texture = {left / page.width, (top + height) / page.height, (left + width) / page.width,
                              top / page.height};
        }
    }
    ForEach(static_cast<int>(pages.size()), [&](int i) {
        fs::create_directories((folder / atlas.pages[i].file).parent_path());
        WriteFile(folder / atlas.pages[i].file, PackedBitmap::Pack(pages[i], isFine));
    });
    WriteFile(folder / "index", WriteAtlas(atlas));
}

/// The middle of the whole drawing, as wide as high.
fs::path MakeIcon(const fs::path& svg, const Store& store) {
    constexpr double side = 128;
    const Drawing drawing(ReadFile(svg));
    // The shorter side gets 128 pixels: 512 x 256 units are drawn at 0.5 as 256 x 128, and the cut
    // then begins at column (256 - 128) / 2 = 64.
    Picture whole{.name = svg, .svg = drawing.Text(side / std::min(drawing.size.x, drawing.size.y))};
    Draw(whole, store);
    return store.Take("icon " + store.ownWork() + whole.drawn.string(), [&](const fs::path& file) {
        // Read without premultiplying, as a PNG stores plain colours.
        const Bitmap drawn = Bitmap::FromPng(ReadFile(whole.drawn));
        const int width = std::min(drawn.width, drawn.height);
        const int left = (drawn.width - width) / 2, top = (drawn.height - width) / 2;
        WriteFile(file, Cut(drawn, {left, top, left + width, top + width}).ToPng());
    });
}

}  // namespace

void MakePictures(const std::vector<fs::path>& sources, const Store& store, Output& output) {
    std::vector<std::pair<fs::path, fs::path>> drawings;
    for (const fs::path& source : sources) {
        for (const fs::path& file : FilesBelow(source / "art")) {
            if (file.extension() == ".svg") drawings.emplace_back(source / "art", file);
        }
    }
    std::vector<std::vector<Picture>> plans(drawings.size());
    ForEach(static_cast<int>(drawings.size()), [&](int i) {
        try {
            plans[i] = Plan(drawings[i].first, drawings[i].second);
            // Put refuses a second icon.png, so only one drawing may be the icon.
            if (!plans[i].empty() && plans[i].front().options.value("icon", false))
                output.Put("icon.png", MakeIcon(drawings[i].second, store));
        } catch (const std::runtime_error& error) {
            throw std::runtime_error(drawings[i].second.string() + ": " + error.what());
        }
    });

    // The pointers reach into plans, which may not change from here on.
    std::vector<Picture*> pictures;
    for (std::vector<Picture>& plan : plans) {
        for (Picture& picture : plan) pictures.push_back(&picture);
    }
    // All pictures must be drawn before the recipes below, which name the drawn files.
    ForEach(static_cast<int>(pictures.size()), [&](int i) { Draw(*pictures[i], store); });

    std::map<std::string, std::vector<const Picture*>> pages;
    for (const Picture* picture : pictures) pages[picture->pages()].push_back(picture);

    Atlas all;
    for (const auto& [name, members] : pages) {
        std::string recipe = "pictures " + store.ownWork() + name;
        for (const Picture* picture : members) {
            recipe += "\n" + picture->name + " " + picture->drawn.string() + " " + picture->options.dump();
        }
        const fs::path made =
            store.Take(recipe, [&](const fs::path& folder) { MakePages(name, members, folder); });
        Atlas atlas = ReadAtlas(ReadFile(made / "index"));
        for (AtlasSprite& sprite : atlas.sprites) {
            // Page numbers count within one atlas. If all.pages holds 3 pages so far, page 1
            // becomes 4; so this has to run before the new pages are added.
            sprite.page += static_cast<int>(all.pages.size());
            all.sprites.push_back(std::move(sprite));
        }
        for (AtlasPage& page : atlas.pages) {
            output.Put("art/" + page.file, made / page.file);
            all.pages.push_back(std::move(page));
        }
    }
    // Sorting puts equal names side by side, where adjacent_find sees them. They arise, for
    // instance, when a group matches two patterns of "parts".
    std::ranges::sort(all.sprites, {}, &AtlasSprite::name);
    const auto twin = std::ranges::adjacent_find(all.sprites, {}, &AtlasSprite::name);
    if (twin != all.sprites.end()) throw std::runtime_error("two pictures are called '" + twin->name + "'");

    const std::string index = WriteAtlas(all);
    output.Put("art/atlas", store.Take(index, [&](const fs::path& file) { WriteFile(file, index); }));
}
