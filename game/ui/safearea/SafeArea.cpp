/*
 * Measures how far the safe area stays from each screen edge, in pixels or in an object's own
 * units.
 */
#include "game/ui/safearea/SafeArea.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"

namespace VSafeAreaHelper {

SafeAreaOffsets Utils::GetSafeAreaOffsets() {
    Box safe = Screen::safeArea();
    // On a screen 1000 wide with a safe area from 40 to 980, left is 40 and right is 20; an area
    // reaching past the screen gives 0.
    return {std::max(safe.min.x, 0.0f), std::max(safe.min.y, 0.0f),
            std::max(Screen::size().x - safe.max.x, 0.0f), std::max(Screen::size().y - safe.max.y, 0.0f)};
}

SafeAreaOffsets Utils::GetScaledSafeAreaOffsets(const Object& object, const Canvas& rootCanvas) {
    SafeAreaOffsets pixels = GetSafeAreaOffsets();
    Vector2 scale = object.scale() / rootCanvas.object().scale() * rootCanvas.scaleFactor();
    // A scale of 0 would divide by zero, so such an axis gets no margin.
    auto scaled = [](float length, float scale) { return scale == 0 ? 0 : length / scale; };
    return {scaled(pixels.left, scale.x), scaled(pixels.bottom, scale.y), scaled(pixels.right, scale.x),
            scaled(pixels.top, scale.y)};
}

}  // namespace VSafeAreaHelper
