#pragma once

#include "engine/base/Vector.h"
#include "engine/objects/Event.h"

/// The picture that the player sees, in pixels, y points up. Tests may set everything.
class Screen {
public:
    static Vector2 size();
    static void size(Vector2 value);
    static int width() { return static_cast<int>(size().x); }
    static int height() { return static_cast<int>(size().y); }

    /// Takes as much of a window as a phone's or tablet's shape can fill. The rest stays black.
    static void FitInto(Vector2 window);
    /// That rest, on each side and above and below.
    static Vector2 margin();

    /// 0 when unknown.
    static float dotsPerInch();
    static void dotsPerInch(float value);

    /// The part that no notch, rounded corner or gesture bar covers; all of it unless told otherwise.
    static Box safeArea();
    static void safeArea(const Box& value);
    /// For pictures: a notch on the left and a gesture bar below.
    static void ActAsIfNotched();

    /// Size or safe area changed.
    static Event<> changed;
};
