/*
 * Packs bitmaps and unpacks them strip by strip, in full and in half size, and checks that damaged
 * bytes are refused instead of read.
 */
#include "engine/graphics/PackedBitmap.h"

#include <gtest/gtest.h>

namespace {

/// Higher than two strips, and no row is like another.
Bitmap Pattern(int channels) {
    Bitmap bitmap(10, 70, channels);
    // 251 has no factor in common with rows of 10 or 40 bytes, so each row begins with another
    // value.
    for (size_t i = 0; i < bitmap.pixels.size(); ++i) bitmap.pixels[i] = static_cast<uint8_t>(i % 251);
    return bitmap;
}

TEST(PackedBitmapTest, ComesBackAsItWasAndItsHalfBeginsAtTheBottom) {
    for (int channels : {1, 4}) {
        Bitmap bitmap = Pattern(channels);
        *bitmap.At(0, 68) = *bitmap.At(1, 68) = 100;
        *bitmap.At(0, 69) = *bitmap.At(1, 69) = 200;
        // The four pixels at the bottom left are 100, 100, 200 and 200 by now, and their average
        // is the 150 expected of the half.
        const std::string bytes = PackedBitmap::Pack(bitmap, true);
        const PackedBitmap packed(bytes);
        EXPECT_EQ(packed.Unpack().pixels, bitmap.pixels);
        int rows = 0;
        // Strips have to come in order and without gaps, up to half of the 70 rows.
        packed.Unpack(packed.levels().at(1), [&](const PackedBitmap::Strip& strip) {
            if (rows == 0) EXPECT_EQ(strip.pixels[0], 150);
            EXPECT_EQ(strip.firstRow, rows);
            rows += strip.rows;
        });
        EXPECT_EQ(rows, 35);
    }
}

TEST(PackedBitmapTest, WhatIsCutShortOrOfAnotherSizeIsRefused) {
    const std::string bytes = PackedBitmap::Pack(Pattern(4), false);
    EXPECT_THROW(PackedBitmap(bytes.substr(0, bytes.size() - 1)), std::runtime_error);
    constexpr size_t channels = 0, width = 8, height = 12;
    for (size_t place : {channels, width, height})
        for (int change : {-1, 1, 100}) {
            std::string damaged = bytes;
            damaged[place] = static_cast<char>(damaged[place] + change);
            // Whether the constructor or Unpack() notices the damage is left open.
            EXPECT_THROW(PackedBitmap(damaged).Unpack(), std::runtime_error) << place << " " << change;
        }
}

}  // namespace
