#pragma once

#include "engine/graphics/Bitmap.h"
#include "engine/graphics/Texture.h"

class Material;

/// A texture that cameras draw into.
class Picture : public Texture {
public:
    Picture(int width, int height);

    /// Draws a texture over the whole picture, through a material if there is one.
    void Draw(const Texture& texture, const Material* material = nullptr);
    /// Copies all pixels into a texture of the same size, without a way through memory.
    void CopyTo(Texture& texture) const;

    Bitmap Read() const;
};
