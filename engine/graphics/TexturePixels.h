#pragma once

#include <string>

#include "engine/graphics/Bitmap.h"

/// Where a texture's pixels are: in a file, in memory or with the graphics driver.
struct TexturePixels {
    std::string file;  // empty for textures made at run time, whose bitmap stays here
    Bitmap bitmap;
    float density = 0;  // pixels to a unit, 0 where no size is too large

    // Kept by the graphics driver's side.
    unsigned name = 0;
    unsigned framebuffer = 0;
    unsigned depth = 0;  // what the framebuffer knows of distances
    int context = 0;     // number of the context in which the names hold
    bool isStale = false;
    bool hasLevels = false;
    bool isHalf = false;   // only the smaller level was read
    int64_t lastUsed = 0;  // frame
    size_t bytes = 0;      // with its smaller level
};
