#pragma once

#include "engine/base/Random.h"
#include "engine/base/Vector.h"

/// Pairs of a smallest and a largest value, used as tunable fields. Interpolations clamp t to [0, 1].
namespace Ranges {

/// What all but the plain pair can do.
template <class R>
concept IRange = requires(const R& range) {
    range.randomValue();
    range.delta();
    range.Lerp(0.5f);
};

/// Just the two.
template <class T>
struct Range {
    T min = T();
    T max = T();

    static void Describe(auto& range) {
        range("min", &Range::min);
        range("max", &Range::max);
    }
};

struct RangeFloat {
    float min = 0;
    float max = 0;

    /// Both ends included.
    float randomValue() const { return Random::Game().Range(min, max); }
    float delta() const { return max - min; }
    float Lerp(float t) const { return min + (max - min) * Clamp01(t); }

    static void Describe(auto& range) {
        range("min", &RangeFloat::min);
        range("max", &RangeFloat::max);
    }
};

struct RangeInt {
    int min = 0;
    int max = 0;

    /// max excluded; min when max is not above it.
    int randomValue() const { return Random::Game().Range(min, max); }
    int delta() const { return max - min; }
    int Lerp(float t) const {
        return static_cast<int>(static_cast<float>(min) + static_cast<float>(max - min) * Clamp01(t));
    }
    explicit operator RangeFloat() const { return {static_cast<float>(min), static_cast<float>(max)}; }

    static void Describe(auto& range) {
        range("min", &RangeInt::min);
        range("max", &RangeInt::max);
    }
};

struct RangeVector3;

struct RangeVector2 {
    Vector2 min;
    Vector2 max;

    /// On the straight line from min to max.
    Vector2 randomValue() const { return Lerp(Random::Game().Value()); }
    Vector2 delta() const { return max - min; }
    Vector2 Lerp(float t) const { return min + (max - min) * Clamp01(t); }
    explicit operator RangeVector3() const;

    static void Describe(auto& range) {
        range("min", &RangeVector2::min);
        range("max", &RangeVector2::max);
    }
};

struct RangeVector3 {
    Vector3 min;
    Vector3 max;

    Vector3 randomValue() const { return Lerp(Random::Game().Value()); }
    Vector3 delta() const { return max - min; }
    Vector3 Lerp(float t) const { return min + (max - min) * Clamp01(t); }
    explicit operator RangeVector2() const { return {min.flat(), max.flat()}; }

    static void Describe(auto& range) {
        range("min", &RangeVector3::min);
        range("max", &RangeVector3::max);
    }
};

inline RangeVector2::operator RangeVector3() const {
    return {Vector3(min), Vector3(max)};
}

static_assert(IRange<RangeFloat> && IRange<RangeInt> && IRange<RangeVector2> && IRange<RangeVector3>);

}  // namespace Ranges
