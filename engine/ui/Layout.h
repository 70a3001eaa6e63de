#pragma once

#include "engine/base/Vector.h"

class Object;

/// Gives rectangles the sizes that their contents ask for, once before each picture and only where something
/// changed.
class Layout {
public:
    /// Whatever surrounds the object is laid out anew before the next picture. A change made during layout
    /// waits for the next one.
    static void Changed(Object& object);
    /// At once, also from inside a running layout.
    static void Rebuild(Object& object);
    /// All that is marked.
    static void Update();

    // What an object asks for, over all its components. Zero without any opinion.
    static Vector2 MinSize(const Object& object);
    static Vector2 PreferredSize(const Object& object);
    static Vector2 FlexibleSize(const Object& object);
};
