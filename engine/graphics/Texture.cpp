/*
 * Keeps a texture's size, settings and the source of its pixels, while the Gpu functions are told
 * of changes and of its end. A texture from a file starts with no more than the file's name; its
 * bitmap is unpacked here only when a part is to be written.
 */
#include "engine/graphics/Texture.h"

#include <algorithm>
#include <cstring>

#include "engine/graphics/Gpu.h"
#include "engine/graphics/PackedBitmap.h"
#include "engine/graphics/TexturePixels.h"

Texture::Texture(int width, int height)
    : m_pixels(std::make_unique<TexturePixels>()),
      m_width(std::max(width, 1)),
      m_height(std::max(height, 1)) {}

Texture::Texture(Bitmap bitmap) : Texture(bitmap.width, bitmap.height) {
    m_pixels->bitmap = std::move(bitmap);
}

// The pixel record still exists while this body runs; members are destroyed after it.
Texture::~Texture() {
    Gpu::Forget(*this);
}

void Texture::filter(Filter value) {
    if (m_filter == value) return;
    m_filter = value;
    Gpu::FilterChanged(*this);
}

void Texture::repeats(bool value) {
    if (m_repeats == value) return;
    m_repeats = value;
    Gpu::FilterChanged(*this);
}

void Texture::isStrip(bool value) {
    if (m_isStrip == value) return;
    m_isStrip = value;
    Gpu::FilterChanged(*this);
}

void Texture::Write(int x, int y, const Bitmap& part) {
    TexturePixels& own = *m_pixels;
    // The first write to a texture from a file unpacks the whole picture, so that everything
    // around the part survives. Without a readable file it starts from a new bitmap with the
    // part's channels.
    if (own.bitmap.pixels.empty()) {
        std::string bytes;
        own.bitmap = !own.file.empty() && Content::ReadFile(own.file, bytes)
                         ? PackedBitmap(bytes).Unpack()
                         : Bitmap(m_width, m_height, part.channels);
    }
    // Rows are copied as bytes, so the part must have as many channels as the bitmap and lie
    // within it.
    size_t length = static_cast<size_t>(part.width * part.channels);
    for (int row = 0; row < part.height; ++row)
        std::memcpy(own.bitmap.At(x, y + row), part.At(0, row), length);
    own.isStale = true;
}

static const LoadedBy<Texture> textures([](const std::string& path) -> Asset* {
    std::string bytes;
    if (!Content::ReadFile(path, bytes)) return nullptr;
    const PackedBitmap packed(bytes);
    // The file is opened here just for the size of its first level; the pixels wait.
    return Texture::InFile(path, packed.levels().front().width, packed.levels().front().height).release();
});

std::unique_ptr<Texture> Texture::InFile(const std::string& file, int width, int height, float density) {
    auto texture = std::make_unique<Texture>(width, height);
    texture->m_pixels->file = file;
    texture->m_pixels->density = density;
    return texture;
}

Texture& Texture::white() {
    // Never deleted, so the reference holds until the program ends.
    static auto* texture = [] {
        Bitmap bitmap(1, 1);
        bitmap.pixels.assign(4, 255);
        return new Texture(std::move(bitmap));
    }();
    return *texture;
}
