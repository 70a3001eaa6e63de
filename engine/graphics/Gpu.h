#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"
#include "engine/graphics/Bitmap.h"

class Material;
class Texture;

/// All talk with the graphics driver. Only painters, textures and pictures use it.
class Gpu {
public:
    /// A corner as it goes out: its place from -1 to 1 across the picture, its colour premultiplied.
    struct Vertex {
        Vector2 place;
        Vector2 texture;
        uint32_t color;
        Vector2 extra;
    };
    /// Triangles that go out in one call.
    struct Batch {
        const Texture* texture;
        const Material* material;
        bool hides;
        uint32_t first;
        uint32_t count;
    };

    static void Start();
    static void Stop();
    static bool isOn();
    /// Makes one more shader that nothing has needed yet, so that none is left for the middle of a fight.
    static void WarmUp();

    /// What follows goes into this picture; null is the context's own.
    static void Target(const Texture* picture, int width, int height);
    /// What follows goes into a sheet with several samples a pixel, until `Resolve` puts their means into a
    /// picture of that size.
    static void TargetSamples(int width, int height);
    static void Resolve(const Texture& picture);
    static void Clear(const Color& color);
    static void Draw(std::span<const Vertex> vertices, std::span<const uint32_t> triangles,
                     std::span<const Batch> batches);
    /// The pixels of the present target.
    static Bitmap Read(int width, int height);
    /// Copies the present target into a texture of its size.
    static void CopyTo(Texture& texture);

    /// Takes a file's pixels ahead of the frames that will draw them.
    static void Take(const Texture& texture);
    /// It counts as drawn in this frame.
    static void Keep(const Texture& texture);
    /// The files that the last frame drew or kept.
    static std::vector<Texture*> SeenLately();
    /// When it holds too much, lets go of the files that were seen least lately: in a fight, the garage.
    static void MakeRoom();

    static bool Has(const Texture& texture);
    /// It can be drawn without being read first.
    static bool IsReady(const Texture& texture);
    static void Forget(Texture& texture);
    static void FilterChanged(Texture& texture);
};
