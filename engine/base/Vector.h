/*
 * Plane geometry in floats: points, directions, upright boxes and affine maps. Angles are in
 * degrees wherever a function takes or returns them and become radians only for the maths library.
 * Counter-clockwise is positive, with x to the right and y up, and Angle, Left, Turned and Cross
 * agree on that. Matrix builds on the vector operators, while Box grows from an empty state by
 * adding points or other boxes.
 */
#pragma once

#include <algorithm>
#include <cmath>

constexpr float pi = 3.14159265358979f;
constexpr float toRadians = pi / 180;
constexpr float toDegrees = 180 / pi;

struct Vector2 {
    float x = 0;
    float y = 0;

    constexpr Vector2 operator+(Vector2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vector2 operator-(Vector2 other) const { return {x - other.x, y - other.y}; }
    // Works on each axis by itself; Dot gives the scalar product.
    constexpr Vector2 operator*(Vector2 other) const { return {x * other.x, y * other.y}; }
    constexpr Vector2 operator/(Vector2 other) const { return {x / other.x, y / other.y}; }
    constexpr Vector2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vector2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2& operator+=(Vector2 other) { return *this = *this + other; }
    constexpr Vector2& operator-=(Vector2 other) { return *this = *this - other; }
    constexpr Vector2& operator*=(float factor) { return *this = *this * factor; }
    constexpr bool operator==(const Vector2&) const = default;

    float Length() const { return std::hypot(x, y); }
    // Spares the root, which is enough for comparing lengths as long as the other side is squared
    // too.
    constexpr float SquaredLength() const { return x * x + y * y; }
    /// A zero vector stays zero.
    Vector2 Normalized() const {
        float length = Length();
        return length > 0 ? *this / length : Vector2{};
    }
    /// Degrees from the x axis, counter-clockwise, in (-180, 180].
    float Angle() const { return std::atan2(y, x) * toDegrees; }
    // A quarter turn counter-clockwise without sine or cosine: (1, 0) becomes (0, 1).
    constexpr Vector2 Left() const { return {-y, x}; }
    Vector2 Turned(float degrees) const {
        float c = std::cos(degrees * toRadians), s = std::sin(degrees * toRadians);
        return {x * c - y * s, x * s + y * c};
    }
    static Vector2 FromAngle(float degrees) {
        return {std::cos(degrees * toRadians), std::sin(degrees * toRadians)};
    }
};

constexpr Vector2 operator*(float factor, Vector2 vector) {
    return vector * factor;
}
constexpr float Dot(Vector2 a, Vector2 b) {
    return a.x * b.x + a.y * b.y;
}
// Above zero when b points counter-clockwise from a, zero when they are parallel: (1, 0) and (0,
// 1) give 1.
constexpr float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}
inline float Distance(Vector2 a, Vector2 b) {
    return (a - b).Length();
}

struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z) : x(x), y(y), z(z) {}
    constexpr explicit Vector3(Vector2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}

    constexpr Vector3 operator+(Vector3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    constexpr Vector3 operator-(Vector3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    constexpr Vector3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    constexpr bool operator==(const Vector3&) const = default;
    constexpr Vector2 flat() const { return {x, y}; }
};

/// An upright rectangle. Empty while nothing was added.
struct Box {
    // The bounds start the wrong way round, so the first point added becomes both min and max.
    Vector2 min = {INFINITY, INFINITY};
    Vector2 max = {-INFINITY, -INFINITY};

    constexpr bool operator==(const Box&) const = default;
    constexpr bool isEmpty() const { return min.x > max.x || min.y > max.y; }
    // Subtracting the bounds of an untouched box would give minus infinity, hence the zero size.
    constexpr Vector2 Size() const { return isEmpty() ? Vector2{} : max - min; }
    // Needs a box that isn't empty, since opposite infinities add up to no number.
    constexpr Vector2 Center() const { return (min + max) * 0.5f; }
    constexpr bool Contains(Vector2 point) const {
        return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
    }
    constexpr bool Overlaps(const Box& other) const {
        // Boxes that only share an edge overlap too. One to which nothing was added overlaps none.
        return min.x <= other.max.x && other.min.x <= max.x && min.y <= other.max.y && other.min.y <= max.y;
    }
    constexpr void Add(Vector2 point) {
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    constexpr void Add(const Box& other) {
        // The infinite corners of an empty box would otherwise stretch this one without end.
        if (other.isEmpty()) return;
        Add(other.min);
        Add(other.max);
    }
    // A point inside comes back unchanged. The box must not be empty, because clamp requires min
    // to be no greater than max.
    constexpr Vector2 Nearest(Vector2 point) const {
        return {std::clamp(point.x, min.x, max.x), std::clamp(point.y, min.y, max.y)};
    }
};

/// Carries points of one plane into another: x' = xAxis * x + yAxis * y + origin.
struct Matrix {
    Vector2 xAxis = {1, 0};
    Vector2 yAxis = {0, 1};
    Vector2 origin;

    constexpr Vector2 Point(Vector2 point) const { return xAxis * point.x + yAxis * point.y + origin; }
    // Leaves out the origin, as directions and distances don't move with it.
    constexpr Vector2 Vector(Vector2 vector) const { return xAxis * vector.x + yAxis * vector.y; }
    // The product applies inner first and then this one, so swapping the factors gives another map
    // in general.
    constexpr Matrix operator*(const Matrix& inner) const {
        return {Vector(inner.xAxis), Vector(inner.yAxis), Point(inner.origin)};
    }
    // The factor by which areas grow; below zero when the map mirrors.
    constexpr float Determinant() const { return Cross(xAxis, yAxis); }
    /// A flat matrix has no inverse and gives one that carries everything to its origin.
    constexpr Matrix Inverse() const {
        float determinant = Determinant();
        if (determinant == 0) return {{0, 0}, {0, 0}, {0, 0}};
        Matrix inverse = {{yAxis.y / determinant, -xAxis.y / determinant},
                          {-yAxis.x / determinant, xAxis.x / determinant}};
        // The origin has to be undone after the axes, so it goes through the inverted axes first.
        // With axes (2, 0) and (0, 4) and origin (6, 8), the inverse has axes (0.5, 0) and (0,
        // 0.25) and origin (-3, -2).
        inverse.origin = -inverse.Vector(origin);
        return inverse;
    }
    constexpr bool operator==(const Matrix&) const = default;
};

// t isn't held to 0 to 1: values outside go on along the same line.
constexpr float Lerp(float a, float b, float t) {
    return a + (b - a) * t;
}
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) {
    return a + (b - a) * t;
}
constexpr float Clamp01(float value) {
    return value < 0 ? 0 : value > 1 ? 1 : value;
}

/// The angle in [0, 360).
inline float Turn(float degrees) {
    // The remainder keeps the sign of its input: -90 stays -90 and becomes 270 in the next step.
    float turn = std::fmod(degrees, 360.0f);
    if (turn < 0) turn += 360;
    // A tiny negative remainder plus 360 can round to 360 itself, which must count as 0.
    return turn >= 360 ? 0 : turn;
}

/// The shortest way from one angle to another, in (-180, 180].
inline float AngleBetween(float from, float to) {
    // From 350 to 10, Turn(-340) gives 20. From 10 to 350 it gives 340, which is past the half
    // turn and becomes -20.
    float way = Turn(to - from);
    return way > 180 ? way - 360 : way;
}
