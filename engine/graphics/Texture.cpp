#include "engine/graphics/Texture.h"

#include <algorithm>
#include <cstring>
#include <fstream>

#include "engine/graphics/Gpu.h"
#include "engine/graphics/TexturePixels.h"

namespace {

/// Half the size, each pixel the mean of four. Colours are premultiplied, so rims keep theirs.
Bitmap Halved(const Bitmap& from) {
    Bitmap half(std::max(from.width / 2, 1), std::max(from.height / 2, 1), from.channels);
    const int right = from.width > 1 ? from.channels : 0;
    for (int y = 0; y < half.height; ++y) {
        const uint8_t* upper = from.At(0, std::min(y * 2, from.height - 1));
        const uint8_t* lower = from.At(0, std::min(y * 2 + 1, from.height - 1));
        uint8_t* to = half.At(0, y);
        for (int x = 0; x < half.width; ++x)
            for (int channel = 0; channel < from.channels; ++channel) {
                int at = x * 2 * from.channels + channel;
                to[x * from.channels + channel] = static_cast<uint8_t>(
                    (upper[at] + upper[at + right] + lower[at] + lower[at + right] + 2) / 4);
            }
    }
    return half;
}

/// Width and height stand at a fixed place of every PNG.
bool ReadSize(const std::string& file, int& width, int& height) {
    std::ifstream stream(Content::folder() + "/" + file, std::ios::binary);
    uint8_t start[24];
    if (!stream.read(reinterpret_cast<char*>(start), sizeof start)) return false;
    auto number = [&](size_t at) {
        return start[at] << 24 | start[at + 1] << 16 | start[at + 2] << 8 | start[at + 3];
    };
    width = number(16);
    height = number(20);
    return true;
}

}  // namespace

void TexturePixels::Reading::Finish() {
    std::call_once(once, [this] {
        std::string bytes;
        Content::ReadFile(file, bytes);
        Bitmap bitmap = Bitmap::FromPng(bytes);
        bitmap.Turn();
        levels.push_back(std::move(bitmap));
        // Pictures stand only a few pixels apart on their page: a third level would mix them.
        if (hasLevels) levels.push_back(Halved(levels.back()));
    });
}

Texture::Texture(int width, int height)
    : m_pixels(std::make_unique<TexturePixels>()),
      m_width(std::max(width, 1)),
      m_height(std::max(height, 1)) {}

Texture::Texture(Bitmap bitmap) : Texture(bitmap.width, bitmap.height) {
    m_pixels->bitmap = std::move(bitmap);
}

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

void Texture::Write(int x, int y, const Bitmap& part) {
    TexturePixels& own = *m_pixels;
    if (own.bitmap.pixels.empty()) {
        if (own.file.empty()) {
            own.bitmap = Bitmap(m_width, m_height, part.channels);
        } else {
            if (!own.reading)
                own.reading =
                    std::make_shared<TexturePixels::Reading>(own.file, m_filter == Filter::Trilinear);
            own.reading->Finish();
            own.bitmap = own.reading->levels.front();
            own.bitmap.Turn();
            own.reading = nullptr;
        }
    }
    size_t length = static_cast<size_t>(part.width * part.channels);
    for (int row = 0; row < part.height; ++row)
        std::memcpy(own.bitmap.At(x, y + row), part.At(0, row), length);
    own.isStale = true;
}

Task<> Texture::Prepare() {
    TexturePixels& own = *m_pixels;
    if (own.file.empty() || own.reading || Gpu::Has(*this)) return Task<>::Done();
    own.reading = std::make_shared<TexturePixels::Reading>(own.file, m_filter == Filter::Trilinear);
    return Workers::Run([reading = own.reading] { reading->Finish(); });
}

static const LoadedBy<Texture> textures([](const std::string& path) -> Asset* {
    int width = 0, height = 0;
    if (!ReadSize(path, width, height)) return nullptr;
    return Texture::InFile(path, width, height).release();
});

std::unique_ptr<Texture> Texture::InFile(const std::string& file, int width, int height) {
    auto texture = std::make_unique<Texture>(width, height);
    texture->m_pixels->file = file;
    return texture;
}

Texture& Texture::white() {
    static auto* texture = [] {
        Bitmap bitmap(1, 1);
        bitmap.pixels.assign(4, 255);
        return new Texture(std::move(bitmap));
    }();
    return *texture;
}
