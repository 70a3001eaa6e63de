#pragma once

#include <span>

#include "engine/base/Matrix4.h"

class Sprite;

/// Where a sprite lies in its texture, also when it was turned or mirrored there.
class SpriteExtention {
public:
    /// The outermost of a sprite's corners. The top has the smallest y.
    struct CrossIndices {
        int top = 0;
        int bottom = 0;
        int left = 0;
        int right = 0;
    };

    static CrossIndices GetCrossIndices(std::span<const Vector2> vertices);
    static CrossIndices GetCrossIndices(const Sprite& sprite);

    static Matrix4 MatrixFromDelta(Vector2 deltaX, Vector2 deltaY);
    static Matrix4 MatrixFromCross(Vector2 top, Vector2 bottom, Vector2 left, Vector2 right);
    static Matrix4 MatrixFromCross(std::span<const Vector2> points, const CrossIndices& indices);
    static Vector2 TopLeft(std::span<const Vector2> points, const CrossIndices& indices);
    static Vector2 Size(std::span<const Vector2> points, const CrossIndices& indices);

    /// Carries a place in the sprite, as parts of its drawn box, to the texture.
    static Matrix4 GetTextureToSpriteMatrix(const Sprite& sprite);
};
