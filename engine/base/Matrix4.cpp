/*
 * Inverts a matrix by turning a copy into the identity and doing every step to a second matrix
 * too, which starts as the identity and ends as the inverse.
 */
#include "engine/base/Matrix4.h"

#include <cmath>
#include <utility>

Matrix4 Matrix4::Inverse() const {
    // Gauss and Jordan, with the largest pivot of each column.
    Matrix4 from = *this, inverse;
    for (int column = 0; column < 4; ++column) {
        int pivot = column;
        for (int row = column + 1; row < 4; ++row)
            if (std::abs(from.At(row, column)) > std::abs(from.At(pivot, column))) pivot = row;
        float divisor = from.At(pivot, column);
        // Even the largest entry is zero, so no row can fill this column and there is no inverse.
        if (divisor == 0) {
            inverse.m.fill(0);
            return inverse;
        }
        for (int i = 0; i < 4; ++i) {
            std::swap(from.At(pivot, i), from.At(column, i));
            std::swap(inverse.At(pivot, i), inverse.At(column, i));
            from.At(column, i) /= divisor;
            inverse.At(column, i) /= divisor;
        }
        for (int row = 0; row < 4; ++row) {
            // Kept apart, since the loop below overwrites this very entry when i reaches `column`.
            float factor = from.At(row, column);
            if (row == column || factor == 0) continue;
            for (int i = 0; i < 4; ++i) {
                from.At(row, i) -= factor * from.At(column, i);
                inverse.At(row, i) -= factor * inverse.At(column, i);
            }
        }
    }
    return inverse;
}
