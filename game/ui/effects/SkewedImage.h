#pragma once

#include "engine/ui/Image.h"

/// A picture that leans: `skewX` moves its upper edge sideways, `skewY` lifts its right edge. In degrees.
class SkewedImage : public Image {
public:
    float skewX() const { return m_skew.x; }
    void skewX(float value);
    float skewY() const { return m_skew.y; }
    void skewY(float value);

    static void Describe(auto& image) {
        Image::Describe(image);
        image("skewX", &SkewedImage::skewX, &SkewedImage::skewX);
        image("skewY", &SkewedImage::skewY, &SkewedImage::skewY);
    }

protected:
    void Build(Mesh& mesh) override;

private:
    Vector2 m_skew;
};
