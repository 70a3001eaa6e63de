/*
 * Draws into, copies from and reads a texture by making it the target of Gpu first. The target is
 * not set back afterwards. While Gpu is off, drawing and copying do nothing and Read gives a
 * bitmap of the right size.
 */
#include "engine/graphics/Picture.h"

#include <array>

#include "engine/graphics/Gpu.h"

Picture::Picture(int width, int height) : Texture(width, height) {}

void Picture::Draw(const Texture& texture, const Material* material) {
    if (!Gpu::isOn()) return;
    constexpr uint32_t white = 0xffffffff;
    // From -1 to 1 is the whole target, whatever its size.
    const std::array<Gpu::Vertex, 4> corners = {{{{-1, -1}, {0, 0}, white, {}},
                                                 {{-1, 1}, {0, 1}, white, {}},
                                                 {{1, 1}, {1, 1}, white, {}},
                                                 {{1, -1}, {1, 0}, white, {}}}};
    constexpr std::array<uint32_t, 6> triangles = {0, 1, 2, 2, 3, 0};
    const std::array<Gpu::Batch, 1> batches = {{{&texture, material, false, 0, 6}}};
    Gpu::Target(this, width(), height());
    // Otherwise old pixels could show through clear parts of the texture.
    Gpu::Clear({0, 0, 0, 0});
    Gpu::Draw(corners, triangles, batches);
}

void Picture::CopyTo(Texture& texture) const {
    if (!Gpu::isOn()) return;
    Gpu::Target(this, width(), height());
    Gpu::CopyTo(texture);
}

Bitmap Picture::Read() const {
    if (!Gpu::isOn()) return Bitmap(width(), height());
    Gpu::Target(this, width(), height());
    return Gpu::Read(width(), height());
}
