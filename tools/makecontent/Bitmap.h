#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

/// Pixels of 1 or 4 bytes, the uppermost row first.
struct Bitmap {
    Bitmap(int width, int height, int channels)
        : width(width), height(height), channels(channels), pixels(std::size_t(width) * height * channels) {}

    int width, height, channels;
    std::vector<std::uint8_t> pixels;

    std::uint8_t* At(int x, int y) { return pixels.data() + (std::size_t(y) * width + x) * channels; }
    const std::uint8_t* At(int x, int y) const { return const_cast<Bitmap*>(this)->At(x, y); }
};

/// Reads any PNG as four channels, colours multiplied by alpha.
Bitmap ReadPremultiplied(const std::filesystem::path& file);
void WritePng(const std::filesystem::path& file, const Bitmap& bitmap);
