#pragma once

#include "engine/graphics/Bitmap.h"

class Camera;

/// Draws the frame: all cameras in their order, then the overlays. It hangs in the frame's picture stage at
/// `place`; layout comes before it, showing the picture after it.
class Renderer {
public:
    static constexpr int place = 100;

    /// Called when an OpenGL ES 3 context is current. Without that nothing is drawn and nothing is missed.
    static void Start();
    /// Called before the context ends. A later start makes everything anew.
    static void Stop();
    static bool isStarted();

    /// Draws what a camera sees into its target.
    static void Draw(const Camera& camera);
    /// Draws the present state into the context's own picture, whose size is the screen's.
    static void DrawFrame();
    /// What was drawn last, until the window shows it.
    static Bitmap ReadFrame();

    /// How many calls and corners the last frame took.
    struct Cost {
        int calls = 0;
        int corners = 0;
    };
    static Cost lastCost();
};
