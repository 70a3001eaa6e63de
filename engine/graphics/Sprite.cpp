/*
 * Turns entries of the atlas index into pictures ready to draw. Loading a sprite by its path finds
 * the entry, gets the texture of the page it lies on and works out two sets of four corners:
 * places in world units around the pivot, and coordinates on the texture. The index is read at its
 * first use, and a page's texture is made at the first request and then shared by its sprites.
 */
#include "engine/graphics/Sprite.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/graphics/AtlasFormat.h"

namespace {

/// The index of all pictures, read once.
const Atlas& Index() {
    // An empty atlas from a failed read is kept as well, so the file is not tried again and every
    // later lookup finds nothing.
    static const Atlas atlas = [] {
        std::string bytes;
        if (!Content::ReadFile("art/atlas", bytes)) {
            Log::Error("art/atlas is missing, there will be no pictures");
            return Atlas();
        }
        return ReadAtlas(bytes);
    }();
    return atlas;
}

Texture* PageOf(int number) {
    auto& page = Index().pages[static_cast<size_t>(number)];
    // Sprites hold plain pointers to these textures, so the list is never destroyed, not even at
    // exit.
    static auto& known = *new std::vector<std::unique_ptr<Texture>>(Index().pages.size());  // to the very end
    auto& texture = known[static_cast<size_t>(number)];
    if (texture) return texture.get();
    texture = Texture::InFile("art/" + page.file, page.width, page.height, page.density);
    texture->repeats(page.repeats);
    texture->isStrip(page.isStrip);
    texture->filter(Texture::Filter::Trilinear);
    return texture.get();
}

// Indices 0 and 2 must stay opposite corners, since onTexture() rebuilds its box from them.
std::array<Vector2, 4> CornersOf(const Box& box) {
    return {box.min, Vector2{box.min.x, box.max.y}, box.max, Vector2{box.max.x, box.min.y}};
}

}  // namespace

Sprite::Sprite(const AtlasSprite& source, Texture& texture)
    : m_texture(&texture),
      m_size{source.width, source.height},
      m_pixelsPerUnit(source.pixelsPerUnit),
      m_pivot{source.pivotX, source.pivotY},
      m_border{{source.border.left, source.border.bottom}, {source.border.right, source.border.top}},
      m_drawn{{source.drawn.left, source.drawn.bottom}, {source.drawn.right, source.drawn.top}} {
    for (auto& [area, hides] : source.parts)
        m_parts.push_back({{{area.left, area.bottom}, {area.right, area.top}}, hides});
    // The index counts rows from the top.
    m_textureCorners = CornersOf(
        {{source.texture.left, 1 - source.texture.bottom}, {source.texture.right, 1 - source.texture.top}});
    PlaceCorners();
}

Sprite::Sprite(Texture& texture, float pixelsPerUnit)
    : m_texture(&texture),
      m_size(texture.size()),
      m_pixelsPerUnit(pixelsPerUnit),
      m_pivot{0.5f, 0.5f},
      m_border{{0, 0}, {0, 0}},
      m_drawn{{0, 0}, texture.size()},
      m_parts{{m_drawn, false}},
      m_textureCorners(CornersOf({{0, 0}, {1, 1}})) {
    PlaceCorners();
}

void Sprite::PlaceCorners() {
    // For a size of 200 by 100, a pivot in the middle and 100 units to a world unit, a drawn part
    // from (20, 10) to (180, 90) gives corners from (-0.8, -0.4) to (0.8, 0.4).
    Vector2 pivot = m_pivot * m_size;
    m_corners = CornersOf({(m_drawn.min - pivot) / m_pixelsPerUnit, (m_drawn.max - pivot) / m_pixelsPerUnit});
}

Vector2 Sprite::ToTexture(Vector2 point) const {
    Box texture = onTexture();
    // The share is taken of the drawn part, not of the whole size, because only that part lies on
    // the page.
    return texture.min + (point - m_drawn.min) / m_drawn.Size() * texture.Size();
}

std::vector<Texture*> Sprite::PagesOf(std::string_view group) {
    std::vector<Texture*> pages;
    for (int i = 0; i < std::ssize(Index().pages); ++i) {
        const std::string& own = Index().pages[static_cast<size_t>(i)].group;
        const bool fits =
            group.ends_with('*') ? own.starts_with(group.substr(0, group.size() - 1)) : own == group;
        if (fits) pages.push_back(PageOf(i));
    }
    return pages;
}

static const LoadedBy<Sprite> sprites([](const std::string& path) -> Asset* {
    const AtlasSprite* source = Index().Find(path);
    return source ? new Sprite(*source, *PageOf(source->page)) : nullptr;
});
