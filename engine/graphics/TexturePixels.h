#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/graphics/Bitmap.h"

/// Where a texture's pixels are: in a file, on their way, in memory or with the graphics driver.
struct TexturePixels {
    /// A file that is read once, by a worker thread or by whoever can't wait any longer.
    struct Reading {
        Reading(const std::string& file, bool hasLevels) : file(file), hasLevels(hasLevels) {}
        void Finish();

        std::string file;
        bool hasLevels;
        std::once_flag once;
        std::vector<Bitmap> levels;  // each half as large as the one before, all from the bottom upwards
    };

    std::string file;  // empty for textures made at run time, whose bitmap stays here
    std::shared_ptr<Reading> reading;
    Bitmap bitmap;

    // Kept by the graphics driver's side.
    unsigned name = 0;
    unsigned framebuffer = 0;
    unsigned depth = 0;  // what the framebuffer knows of distances
    int context = 0;     // number of the context in which the names hold
    bool isStale = false;
    int64_t lastUsed = 0;  // frame
    size_t bytes = 0;      // of a file, with its smaller levels
};
