#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Pixels in memory, row after row from the top. Colours are multiplied by their alpha.
struct Bitmap {
    int width = 0;
    int height = 0;
    int channels = 4;  ///< 4 for colours, 1 for masks and distance fields.
    std::vector<uint8_t> pixels;

    Bitmap() = default;
    Bitmap(int width, int height, int channels = 4);

    uint8_t* At(int x, int y) {
        return &pixels[(static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)) *
                       static_cast<size_t>(channels)];
    }
    const uint8_t* At(int x, int y) const { return const_cast<Bitmap*>(this)->At(x, y); }

    /// Upside down.
    void Turn();

    /// From the bytes of a PNG, taking colours as they stand. Throws std::runtime_error if it is damaged.
    static Bitmap FromPng(std::string_view bytes);
    std::string ToPng() const;
    /// False when the file can't be written.
    bool Save(const std::string& file) const;
};
