#pragma once

#include "engine/ui/Sides.h"

class Canvas;
class Object;

/// Keeps the interface clear of notches, rounded corners and gesture bars.
namespace VSafeAreaHelper {

using SafeAreaOffsets = Sides;

struct Utils {
    /// What the device covers at each edge, in pixels.
    static SafeAreaOffsets GetSafeAreaOffsets();
    /// The same in the units of an object on a canvas.
    static SafeAreaOffsets GetScaledSafeAreaOffsets(const Object& object, const Canvas& rootCanvas);
};

}  // namespace VSafeAreaHelper
