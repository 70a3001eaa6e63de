#pragma once

#include <string>
#include <string_view>

#include "engine/base/Vector.h"

class Object;

/// Where a finger must go to touch something that is known by its name, for recorded play and tests.
struct Reach {
    Vector2 place;        // screen pixels
    std::string problem;  // why a finger there would touch something else; "" when all is well

    /// The middle of what `FindObject` finds.
    static Reach For(std::string_view path);
    static Reach For(Object& object);

    explicit operator bool() const { return problem.empty(); }
};
