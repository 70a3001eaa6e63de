#pragma once

#include <vector>

#include "engine/objects/Description.h"

/// A value over time, held before its first key and after its last. In content it is a list of keys
/// [time, value], [time, value, "overshoot"] or [time, value, slopeBefore, slopeAfter]; a shape alone, such
/// as "smooth", goes from (0, 0) to (1, 1).
class Curve {
public:
    /// How a value travels from the key before to its own.
    enum class Shape {
        Linear,
        Step,        ///< Stays and jumps at the end.
        Smooth,      ///< Starts and ends slowly.
        EaseIn,      ///< Starts slowly.
        EaseOut,     ///< Ends slowly.
        Overshoot,   ///< Goes a tenth too far and comes back.
        Anticipate,  ///< Draws back first.
        Bounce,      ///< Falls and bounces.
        Elastic,     ///< Swings around the end.
        Slopes,      ///< Follows the slopes of both keys.
    };

    struct Key {
        float time = 0;
        float value = 0;
        Shape shape = Shape::Linear;
        float slopeBefore = 0;
        float slopeAfter = 0;

        bool operator==(const Key&) const = default;
    };

    /// From (0, 0) to (1, 1).
    Curve(Shape shape = Shape::Linear) : m_keys({{0, 0}, {1, 1, shape}}) {}
    /// Keys are put in the order of their times.
    explicit Curve(const std::vector<Key>& keys);

    float At(float time) const;
    const std::vector<Key>& keys() const { return m_keys; }
    /// Time of the last key.
    float end() const { return m_keys.empty() ? 0 : m_keys.back().time; }

    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> m_keys;
};

template <>
const ValueType& TypeOf<Curve>();
