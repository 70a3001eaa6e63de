/*
 * Keeps the width of a margin on four sides and grows boxes by it. The setters and Validate raise
 * negative sides to zero, while the constructor and Describe take values as they are. Code that
 * loads a margin therefore calls Validate afterwards, as GameplayToUI::OnAuthored does.
 */
#pragma once

#include "engine/base/Vector.h"

/// A margin around a box.
class RectOffsetFloat {
public:
    RectOffsetFloat() = default;
    RectOffsetFloat(float left, float right, float top, float bottom)
        : m_left(left), m_right(right), m_top(top), m_bottom(bottom) {}

    float left() const { return m_left; }
    void left(float value) { m_left = std::max(value, 0.0f); }
    float right() const { return m_right; }
    void right(float value) { m_right = std::max(value, 0.0f); }
    float top() const { return m_top; }
    void top(float value) { m_top = std::max(value, 0.0f); }
    float bottom() const { return m_bottom; }
    void bottom(float value) { m_bottom = std::max(value, 0.0f); }

    float horizontal() const { return m_left + m_right; }
    float vertical() const { return m_top + m_bottom; }
    bool isEmpty() const { return m_left <= 0 && m_right <= 0 && m_top <= 0 && m_bottom <= 0; }

    void Validate() {
        // Goes over pointers, because a list of the values would only change copies.
        for (float* side : {&m_left, &m_right, &m_top, &m_bottom}) *side = std::max(*side, 0.0f);
    }
    /// `scale` is how many of the box's units make one of the margin's.
    Box Around(const Box& box, float scale = 1) const {
        // Left and bottom widen the min corner, right and top the max corner. For a box from 0 to
        // 100 across, a left of 1, a right of 2 and a scale of 25 give -25 to 150.
        return {box.min - Vector2{m_left, m_bottom} * scale, box.max + Vector2{m_right, m_top} * scale};
    }

    static void Describe(auto& margin) {
        margin("m_left", &RectOffsetFloat::m_left);
        margin("m_right", &RectOffsetFloat::m_right);
        margin("m_top", &RectOffsetFloat::m_top);
        margin("m_bottom", &RectOffsetFloat::m_bottom);
    }

private:
    float m_left = 0, m_right = 0, m_top = 0, m_bottom = 0;
};
