#pragma once

#include <cstdint>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"

/// A smooth way through four points, of which it covers the part from the second to the third.
namespace MathUtilities {

constexpr Vector3 CatmullRom(Vector3 previous, Vector3 start, Vector3 end, Vector3 next, float t) {
    float t2 = t * t, t3 = t2 * t;
    return previous * (t2 - t3 / 2 - t / 2) + start * (1.5f * t3 - 2.5f * t2 + 1) +
           end * (t / 2 + 2 * t2 - 1.5f * t3) + next * (t3 / 2 - t2 / 2);
}

/// Direction and speed on that way.
constexpr Vector3 CatmullRomDerivative(Vector3 previous, Vector3 start, Vector3 end, Vector3 next, float t) {
    float t2 = t * t;
    return previous * (2 * t - 1.5f * t2 - 0.5f) + start * (4.5f * t2 - 5 * t) +
           end * (4 * t - 4.5f * t2 + 0.5f) + next * (1.5f * t2 - t);
}

}  // namespace MathUtilities

namespace Vector2Extensions {
/// Counter-clockwise.
inline Vector2 Rotate(Vector2 vector, float degrees) {
    return vector.Turned(degrees);
}
}  // namespace Vector2Extensions

namespace UintExtension {
/// From 0xRRGGBBAA.
constexpr Color ToColor(uint32_t hex) {
    auto part = [hex](int shift) { return static_cast<float>(hex >> shift & 0xff) / 255; };
    return {part(24), part(16), part(8), part(0)};
}
}  // namespace UintExtension
