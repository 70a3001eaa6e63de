#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Bitmap.h"

/// A bitmap as it lies in a ".pixels" file: about as small as a PNG, but unpacked twenty times as fast, and
/// strip by strip, so that a page on its way to the graphics driver never stands whole in memory.
class PackedBitmap {
public:
    /// Rows count from the bottom, as those of textures do.
    struct Strip {
        int firstRow;
        int rows;
        const uint8_t* pixels;
    };
    /// The bitmap at one size.
    struct Level {
        int width = 0;
        int height = 0;
        std::vector<std::string_view> strips;
    };

    /// With `addsHalf`, a second level of half the size follows, for pictures that are shown much reduced.
    static std::string Pack(const Bitmap& bitmap, bool addsHalf);

    /// The bytes must outlive it. This and unpacking throw std::runtime_error if they are damaged.
    explicit PackedBitmap(std::string_view bytes);

    int channels() const { return m_channels; }
    const std::vector<Level>& levels() const { return m_levels; }

    /// A strip's pixels hold until the next one comes.
    void Unpack(const Level& level, const std::function<void(const Strip&)>& take) const;
    /// All of the first level.
    Bitmap Unpack() const;

private:
    int m_channels = 0;
    std::vector<Level> m_levels;
};
