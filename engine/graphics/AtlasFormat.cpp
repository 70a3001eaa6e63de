/*
 * Turns an atlas into bytes and back. Both ways run through `Pass`, with a writer or a reader, so
 * the order of the fields can't differ between them.
 */
#include "engine/graphics/AtlasFormat.h"

#include <algorithm>

#include "engine/graphics/Bytes.h"

namespace {

void Pass(auto& bytes, auto& atlas) {
    // The bytes hold no field names, so any change to the fields or their order below needs
    // another mark, or older files would be misread.
    bytes.Mark("atlas 5");
    bytes.List(atlas.pages, [&](auto& page) {
        bytes(page.file);
        bytes(page.group);
        bytes(page.width);
        bytes(page.height);
        bytes(page.density);
        bytes(page.repeats);
        bytes(page.isStrip);
    });
    bytes.List(atlas.sprites, [&](auto& sprite) {
        bytes(sprite.name);
        bytes(sprite.page);
        bytes(sprite.width);
        bytes(sprite.height);
        bytes(sprite.pixelsPerUnit);
        bytes(sprite.pivotX);
        bytes(sprite.pivotY);
        bytes(sprite.border);
        bytes(sprite.drawn);
        bytes(sprite.texture);
        bytes.List(sprite.parts, [&](auto& part) {
            bytes(part.area);
            bytes(part.hides);
        });
    });
}

}  // namespace

const AtlasSprite* Atlas::Find(std::string_view name) const {
    // Needs the sprites sorted by name, which neither reading nor writing does. The search gives
    // the first name not below the wanted one: "b" among "a" and "c" lands on "c", hence the
    // comparison.
    const auto found = std::ranges::lower_bound(sprites, name, {}, &AtlasSprite::name);
    return found != sprites.end() && found->name == name ? &*found : nullptr;
}

std::string WriteAtlas(const Atlas& atlas) {
    ByteWriter writer;
    Pass(writer, atlas);
    return std::move(writer.bytes);
}

Atlas ReadAtlas(std::string_view bytes) {
    ByteReader reader(bytes);
    Atlas atlas;
    Pass(reader, atlas);
    for (const AtlasSprite& sprite : atlas.sprites) {
        if (sprite.page < 0 || sprite.page >= std::ssize(atlas.pages)) {
            throw std::runtime_error("'" + sprite.name + "' lies on no page");
        }
    }
    return atlas;
}
