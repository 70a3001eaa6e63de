/*
 * Turns bitmaps into PNG and back with libpng, in memory; only `Save` touches a file. `ReadBytes`
 * and `WriteBytes` carry the bytes between libpng and a string, `OnError` turns its failures into
 * exceptions, and `Reading` and `Writing` free its structures however the function is left.
 */
#include "engine/graphics/Bitmap.h"

#include <png.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <memory>
#include <stdexcept>

namespace {

// libpng doesn't expect its error handler to return. Throwing takes the place of its usual long
// jump.
[[noreturn]] void OnError(png_structp, png_const_charp text) {
    throw std::runtime_error(std::string("damaged picture: ") + text);
}
void OnWarning(png_structp, png_const_charp) {}

void ReadBytes(png_structp png, png_bytep to, size_t count) {
    // This is the view that `FromPng` holds, shortened in place, so the next call goes on where
    // this one stopped.
    auto& rest = *static_cast<std::string_view*>(png_get_io_ptr(png));
    // `png_error` ends in `OnError` and doesn't come back, so the copy below is never reached with
    // too few bytes.
    if (count > rest.size()) png_error(png, "it ends too early");
    std::memcpy(to, rest.data(), count);
    rest.remove_prefix(count);
}

void WriteBytes(png_structp png, png_bytep from, size_t count) {
    static_cast<std::string*>(png_get_io_ptr(png))->append(reinterpret_cast<const char*>(from), count);
}

struct Reading {
    png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, OnError, OnWarning);
    // Has to stay below `png`, from which it is made: members are set up in the order they are
    // declared.
    png_infop info = png_create_info_struct(png);
    ~Reading() { png_destroy_read_struct(&png, &info, nullptr); }
};

struct Writing {
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, OnError, OnWarning);
    png_infop info = png_create_info_struct(png);
    ~Writing() { png_destroy_write_struct(&png, &info); }
};

}  // namespace

Bitmap::Bitmap(int width, int height, int channels) : width(width), height(height), channels(channels) {
    // Widened before multiplying, so that the product doesn't overflow an int. New pixels are 0.
    pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height) * static_cast<size_t>(channels));
}

void Bitmap::Turn() {
    auto length = static_cast<size_t>(width * channels);
    // Stops at the middle: of 5 rows, 0 swaps with 4 and 1 with 3, while 2 stays.
    for (int y = 0; y < height / 2; ++y) std::swap_ranges(At(0, y), At(0, y) + length, At(0, height - 1 - y));
}

Bitmap Bitmap::FromPng(std::string_view bytes) {
    Reading reading;
    png_structp png = reading.png;
    png_set_read_fn(png, &bytes, ReadBytes);
    // Wrong checksums are passed over silently, and the data is used as it is.
    png_set_crc_action(png, PNG_CRC_QUIET_USE, PNG_CRC_QUIET_USE);
    png_read_info(png, reading.info);
    int kind = png_get_color_type(png, reading.info);
    // Grey with alpha is another colour type, so it gets four channels.
    bool isGrey = kind == PNG_COLOR_TYPE_GRAY;
    png_set_expand(png);
    png_set_strip_16(png);
    if (!isGrey) {
        png_set_gray_to_rgb(png);
        png_set_add_alpha(png, 0xff, PNG_FILLER_AFTER);
    }
    int passes = png_set_interlace_handling(png);
    // Settles the row layout from the conversions asked for above, so they all have to come before
    // it.
    png_read_update_info(png, reading.info);
    Bitmap bitmap(static_cast<int>(png_get_image_width(png, reading.info)),
                  static_cast<int>(png_get_image_height(png, reading.info)), isGrey ? 1 : 4);
    // An interlaced picture comes in several passes, each filling in more pixels of the same rows;
    // others take one pass.
    for (int pass = 0; pass < passes; ++pass)
        for (int y = 0; y < bitmap.height; ++y) png_read_row(png, bitmap.At(0, y), nullptr);
    return bitmap;
}

std::string Bitmap::ToPng() const {
    Writing writing;
    std::string bytes;
    png_set_write_fn(writing.png, &bytes, WriteBytes, [](png_structp) {});
    png_set_compression_level(writing.png, 3);
    // libpng refuses a width or height of 0, so an empty bitmap throws here.
    png_set_IHDR(writing.png, writing.info, static_cast<png_uint_32>(width), static_cast<png_uint_32>(height),
                 8, channels == 1 ? PNG_COLOR_TYPE_GRAY : PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE,
                 PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_write_info(writing.png, writing.info);
    for (int y = 0; y < height; ++y) png_write_row(writing.png, At(0, y));
    png_write_end(writing.png, nullptr);
    return bytes;
}

bool Bitmap::Save(const std::string& file) const {
    // Encoded before the file is opened, so that an exception leaves an existing file alone.
    std::string bytes = ToPng();
    std::unique_ptr<FILE, int (*)(FILE*)> stream(std::fopen(file.c_str(), "wb"), std::fclose);
    return stream && std::fwrite(bytes.data(), 1, bytes.size(), stream.get()) == bytes.size();
}
