/*
 * Works out how a sprite's drawn box maps to its place in the texture. The outermost corners are
 * found once in the drawn shape, and the same indices then read the texture corners, so turning or
 * mirroring shows up as different directions between matching points.
 */
#include "game/core/SpriteExtention.h"

#include "engine/graphics/Sprite.h"

SpriteExtention::CrossIndices SpriteExtention::GetCrossIndices(std::span<const Vector2> vertices) {
    CrossIndices found;
    auto at = [&](int index) { return vertices[static_cast<size_t>(index)]; };
    for (int i = 0; i < std::ssize(vertices); ++i) {
        // Strict comparisons keep the earlier corner on a tie. Indices start at 0, so the list
        // must not be empty.
        if (at(i).y < at(found.top).y) found.top = i;
        if (at(i).y > at(found.bottom).y) found.bottom = i;
        if (at(i).x < at(found.left).x) found.left = i;
        if (at(i).x > at(found.right).x) found.right = i;
    }
    return found;
}

SpriteExtention::CrossIndices SpriteExtention::GetCrossIndices(const Sprite& sprite) {
    return GetCrossIndices(sprite.corners());
}

Matrix4 SpriteExtention::MatrixFromDelta(Vector2 deltaX, Vector2 deltaY) {
    return Matrix4(Matrix{deltaX, deltaY, {}});
}

Matrix4 SpriteExtention::MatrixFromCross(Vector2 top, Vector2 bottom, Vector2 left, Vector2 right) {
    // The two spans across the shape, left to right and top to bottom, serve as the axes.
    return MatrixFromDelta(right - left, bottom - top);
}

Matrix4 SpriteExtention::MatrixFromCross(std::span<const Vector2> points, const CrossIndices& indices) {
    auto at = [&](int index) { return points[static_cast<size_t>(index)]; };
    return MatrixFromCross(at(indices.top), at(indices.bottom), at(indices.left), at(indices.right));
}

// Joins x and y of two different corners, so the result need not be a corner itself.
Vector2 SpriteExtention::TopLeft(std::span<const Vector2> points, const CrossIndices& indices) {
    return {points[static_cast<size_t>(indices.left)].x, points[static_cast<size_t>(indices.top)].y};
}

Vector2 SpriteExtention::Size(std::span<const Vector2> points, const CrossIndices& indices) {
    return Vector2{points[static_cast<size_t>(indices.right)].x,
                   points[static_cast<size_t>(indices.bottom)].y} -
           TopLeft(points, indices);
}

Matrix4 SpriteExtention::GetTextureToSpriteMatrix(const Sprite& sprite) {
    CrossIndices indices = GetCrossIndices(sprite);
    // Read from the right: parts of the box become sprite lengths, then shares of the sprite's two
    // spans, then the same shares of the texture's spans, moved to the texture's top left.
    Matrix4 matrix = Matrix4::Moved(Vector3(TopLeft(sprite.textureCorners(), indices))) *
                     MatrixFromCross(sprite.textureCorners(), indices) *
                     MatrixFromCross(sprite.corners(), indices).Inverse() *
                     Matrix4::Scaled(Vector3(Size(sprite.corners(), indices)));
    matrix.At(2, 2) = 1;
    return matrix;
}
