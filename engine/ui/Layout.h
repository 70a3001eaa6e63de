#pragma once

#include "engine/base/Vector.h"

class Object;

/// Gives rectangles the sizes that their contents ask for, before each picture and only where something
/// changed: widths from the inside out, then from the outside in, and heights likewise.
class Layout {
public:
    /// Whatever the object's size or wishes matter to is laid out anew before the next picture. A change made
    /// during layout waits for the next one.
    static void Changed(Object& object);
    /// At once, also from inside a running layout.
    static void Rebuild(Object& object);
    /// All that is marked.
    static void Update();
    /// Whoever is placed now need not ask for it.
    static bool isRunning();

    // What an object asks for, over all its components; negative without any opinion.
    static Vector2 MinSize(const Object& object);
    static Vector2 PreferredSize(const Object& object);
    static Vector2 FlexibleSize(const Object& object);
};
