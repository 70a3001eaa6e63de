#pragma once

#include "engine/base/Vector.h"

/// What the player looks at. It has a size without a window too.
class Screen {
public:
    /// In pixels.
    static int width();
    static int height();
    static Vector2 size() { return {static_cast<float>(width()), static_cast<float>(height())}; }
    /// The part that no notch or rounded corner hides, in pixels from the lower left.
    static Box safeArea();

    /// Called by whoever owns the window. Without a safe area all of it is safe.
    static void Resize(int width, int height, const Box& safeArea = {});
};
