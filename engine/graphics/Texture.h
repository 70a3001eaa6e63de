#pragma once

#include <memory>

#include "engine/objects/Asset.h"

struct Bitmap;
struct TexturePixels;

/// Pixels that can be drawn with. The size is known without a graphics context; the pixels of a file are read
/// when they are first needed. `Load<Texture>("fonts/glyphs.pixels")` names a file of made content. Texture
/// coordinates go from 0 to 1, from the lower left corner.
class Texture : public Asset {
public:
    enum class Filter {
        Point,
        Bilinear,
        Trilinear,  ///< From a smaller copy, if its file has one, where it is shown much reduced.
    };

    Texture(int width, int height);
    explicit Texture(Bitmap bitmap);
    /// A packed bitmap among the made content, whose size the caller knows already. If it has so many pixels
    /// to a unit that a small screen needs only its smaller copy, that is all it reads there.
    static std::unique_ptr<Texture> InFile(const std::string& file, int width, int height, float density = 0);
    ~Texture() override;

    int width() const { return m_width; }
    int height() const { return m_height; }
    Vector2 size() const { return {static_cast<float>(m_width), static_cast<float>(m_height)}; }

    Filter filter() const { return m_filter; }
    void filter(Filter value);
    /// Coordinates beyond 0 to 1 show the texture again instead of its edge.
    bool repeats() const { return m_repeats; }
    void repeats(bool value);
    /// Repeats only sideways: its upper edge shows nothing of the lower one.
    bool isStrip() const { return m_isStrip; }
    void isStrip(bool value);

    /// Replaces a part; x and y count from the upper left, as in the bitmap.
    void Write(int x, int y, const Bitmap& part);

    /// A single white pixel.
    static Texture& white();

    /// For the engine's own drawing.
    TexturePixels& pixels() const { return *m_pixels; }

private:
    std::unique_ptr<TexturePixels> m_pixels;
    int m_width;
    int m_height;
    Filter m_filter = Filter::Bilinear;
    bool m_repeats = false;
    bool m_isStrip = false;
};
