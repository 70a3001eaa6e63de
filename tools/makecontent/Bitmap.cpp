/*
 * Moves pixels between PNG files and Bitmap with libpng's simplified interface. Reading multiplies
 * the colours by alpha, while writing stores the bytes as they are, so a picture that is read and
 * written again stays multiplied. Failures throw with the file's name and libpng's message.
 */
#include "tools/makecontent/Bitmap.h"

#include <png.h>

#include <stdexcept>

Bitmap ReadPremultiplied(const std::filesystem::path& file) {
    png_image image{.version = PNG_IMAGE_VERSION};
    if (!png_image_begin_read_from_file(&image, file.c_str())) {
        throw std::runtime_error(file.string() + ": " + image.message);
    }
    image.format = PNG_FORMAT_RGBA;
    Bitmap bitmap(image.width, image.height, 4);
    if (!png_image_finish_read(&image, nullptr, bitmap.pixels.data(), 0, nullptr)) {
        throw std::runtime_error(file.string() + ": " + image.message);
    }
    // Adding 127 rounds to the nearest: 200 at alpha 128 becomes 25727 / 255, which is 100. Alpha
    // itself must stay, as it is the factor for all three.
    for (std::size_t i = 0; i < bitmap.pixels.size(); i += 4) {
        for (std::size_t c = i; c < i + 3; ++c)
            bitmap.pixels[c] = (bitmap.pixels[c] * bitmap.pixels[i + 3] + 127) / 255;
    }
    return bitmap;
}

void WritePng(const std::filesystem::path& file, const Bitmap& bitmap) {
    png_image image{.version = PNG_IMAGE_VERSION};
    image.width = bitmap.width;
    image.height = bitmap.height;
    image.format = bitmap.channels == 1 ? PNG_FORMAT_GRAY : PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;  // quick to read as well
    if (!png_image_write_to_file(&image, file.c_str(), 0, bitmap.pixels.data(), 0, nullptr)) {
        throw std::runtime_error(file.string() + ": " + image.message);
    }
}
