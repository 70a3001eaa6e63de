/*
 * Keeps a transform of space in one flat array and builds, combines and applies such transforms.
 * Points count as columns to the right of the matrix, so the axes fill the first three columns and
 * the move stands in elements 12 to 14.
 */
#pragma once

#include <array>

#include "engine/base/Vector.h"

/// Sixteen numbers, column after column, as shaders take them.
struct Matrix4 {
    std::array<float, 16> m = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    constexpr Matrix4() = default;
    // The flat transform works on x and y, while z passes unchanged.
    constexpr Matrix4(const Matrix& flat)
        : m{flat.xAxis.x,  flat.xAxis.y,  0, 0, flat.yAxis.x, flat.yAxis.y, 0, 0, 0, 0, 1, 0,
            flat.origin.x, flat.origin.y, 0, 1} {}

    static constexpr Matrix4 Moved(Vector3 by) {
        Matrix4 matrix;
        matrix.m[12] = by.x;
        matrix.m[13] = by.y;
        matrix.m[14] = by.z;
        return matrix;
    }
    static constexpr Matrix4 Scaled(Vector3 by) {
        Matrix4 matrix;
        matrix.m[0] = by.x;
        matrix.m[5] = by.y;
        matrix.m[10] = by.z;
        return matrix;
    }

    constexpr float& At(int row, int column) { return m[static_cast<size_t>(column * 4 + row)]; }
    constexpr float At(int row, int column) const { return m[static_cast<size_t>(column * 4 + row)]; }

    // `inner` acts first: a move by 5 times a scale by 2 takes x from 1 to 7.
    constexpr Matrix4 operator*(const Matrix4& inner) const {
        Matrix4 product;
        for (int column = 0; column < 4; ++column)
            for (int row = 0; row < 4; ++row) {
                float sum = 0;
                for (int i = 0; i < 4; ++i) sum += At(row, i) * inner.At(i, column);
                product.At(row, column) = sum;
            }
        return product;
    }
    // Takes the fourth coordinate as 1 and leaves out the bottom row, so there is no division for
    // perspective.
    constexpr Vector3 Point(Vector3 point) const {
        return {m[0] * point.x + m[4] * point.y + m[8] * point.z + m[12],
                m[1] * point.x + m[5] * point.y + m[9] * point.z + m[13],
                m[2] * point.x + m[6] * point.y + m[10] * point.z + m[14]};
    }
    /// All zeros for one that has no inverse.
    Matrix4 Inverse() const;

    constexpr bool operator==(const Matrix4&) const = default;
};
