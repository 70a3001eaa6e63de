/*
 * Packs a bitmap into one or two levels, each cut into strips of rows that LZ4 compresses
 * separately. Reading goes in two steps: the constructor checks the layout and keeps only views
 * into the caller's bytes, then unpacking decompresses one strip after another into a single
 * buffer. Writer and constructor must keep the same order of fields.
 */
#include "engine/graphics/PackedBitmap.h"

#include <lz4.h>
#include <lz4hc.h>

#include <algorithm>

#include "engine/graphics/Bytes.h"

namespace {

/// So few that a strip of the widest page stays in the processor's cache.
constexpr int stripRows = 32;
// Bounds the sizes computed in int: a strip takes at most 32 * 8192 * 4 = 1048576 bytes.
constexpr int largestSide = 8192;

void Expect(bool isRight) {
    if (!isRight) throw std::runtime_error("damaged picture");
}

/// Half the size, each pixel the mean of four. Colours are premultiplied, so rims keep theirs.
Bitmap Halved(const Bitmap& from) {
    // An odd last row or column is dropped, so 5 becomes 2, but a side of 1 stays 1.
    Bitmap half(std::max(from.width / 2, 1), std::max(from.height / 2, 1), from.channels);
    // Offset to the neighbour on the right; at width 1 it is 0, so the pixel is counted twice
    // instead of reading past the row.
    const int right = from.width > 1 ? from.channels : 0;
    for (int y = 0; y < half.height; ++y) {
        const uint8_t* upper = from.At(0, std::min(y * 2, from.height - 1));
        const uint8_t* lower = from.At(0, std::min(y * 2 + 1, from.height - 1));
        uint8_t* to = half.At(0, y);
        for (int x = 0; x < half.width; ++x)
            for (int channel = 0; channel < from.channels; ++channel) {
                int at = x * 2 * from.channels + channel;
                // Adding 2 rounds to the nearest: 10, 11, 11, 11 give 45 / 4 = 11, where 43 / 4
                // would give 10.
                to[x * from.channels + channel] = static_cast<uint8_t>(
                    (upper[at] + upper[at + right] + lower[at] + lower[at + right] + 2) / 4);
            }
    }
    return half;
}

void WriteLevel(ByteWriter& write, const Bitmap& bitmap) {
    std::vector<std::string> strips;
    // The last strip takes the rows left over: 70 rows make strips of 32, 32 and 6.
    for (int row = 0; row < bitmap.height; row += stripRows) {
        const int size = std::min(stripRows, bitmap.height - row) * bitmap.width * bitmap.channels;
        const int most = LZ4_compressBound(size);
        std::string& strip = strips.emplace_back(static_cast<size_t>(most), '\0');
        // The buffer has room for the worst case; the call returns the length really used, and the
        // rest is cut off.
        strip.resize(static_cast<size_t>(LZ4_compress_HC(reinterpret_cast<const char*>(bitmap.At(0, row)),
                                                         strip.data(), size, most, LZ4HC_CLEVEL_MIN)));
        strip.shrink_to_fit();
    }
    write(bitmap.width);
    write(bitmap.height);
    write.List(strips, [&](const std::string& strip) { write(strip); });
}

}  // namespace

std::string PackedBitmap::Pack(const Bitmap& bitmap, bool addsHalf) {
    std::vector<Bitmap> levels = {bitmap};
    levels[0].Turn();
    // Pictures stand only a few pixels apart on their page: a third level would mix them.
    if (addsHalf) levels.push_back(Halved(levels[0]));
    ByteWriter write;
    write(bitmap.channels);
    write.List(levels, [&](const Bitmap& level) { WriteLevel(write, level); });
    return std::move(write.bytes);
}

PackedBitmap::PackedBitmap(std::string_view bytes) {
    ByteReader read(bytes);
    read(m_channels);
    Expect(m_channels == 1 || m_channels == 4);
    read.List(m_levels, [&](Level& level) {
        read(level.width);
        read(level.height);
        read.List(level.strips, [&](std::string_view& strip) { read(strip); });
        Expect(std::min(level.width, level.height) > 0 && std::max(level.width, level.height) <= largestSide);
        // Rounds up, so 70 rows need exactly 3 strips. Unpacking relies on this to fill each row
        // and never run past the height.
        Expect(std::ssize(level.strips) == (level.height + stripRows - 1) / stripRows);
    });
    Expect(!m_levels.empty());
}

void PackedBitmap::Unpack(const Level& level, const std::function<void(const Strip&)>& take) const {
    std::vector<uint8_t> pixels(static_cast<size_t>(stripRows * level.width * m_channels));
    int row = 0;
    for (std::string_view strip : level.strips) {
        const int rows = std::min(stripRows, level.height - row), size = rows * level.width * m_channels;
        // The result is the number of bytes written, or negative on an error, so a strip that
        // comes out too short throws as well. Strips before it have already been passed on by
        // then.
        Expect(LZ4_decompress_safe(strip.data(), reinterpret_cast<char*>(pixels.data()),
                                   static_cast<int>(strip.size()), size) == size);
        take({row, rows, pixels.data()});
        row += rows;
    }
}

Bitmap PackedBitmap::Unpack() const {
    const Level& level = m_levels.front();
    Bitmap bitmap(level.width, level.height, m_channels);
    Unpack(level, [&](const Strip& strip) {
        std::copy_n(strip.pixels, strip.rows * level.width * m_channels, bitmap.At(0, strip.firstRow));
    });
    // Undoes the turn made when packing.
    bitmap.Turn();
    return bitmap;
}
