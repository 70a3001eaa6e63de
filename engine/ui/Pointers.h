#pragma once

#include "engine/base/Vector.h"
#include "engine/objects/Object.h"

/// A finger or the mouse, as handlers see it. Places are screen pixels, y points up.
struct Pointer {
    int finger = 0;  // of the mouse: 0 the left button
    Vector2 position;
    Vector2 start;   // where it went down
    Vector2 change;  // since the last event
    Vector2 wheel;   // turns, up and right are positive
    bool isDragging = false;
    /// The object that was hit, which may lie below the one that handles the event.
    Ref<Object> target;
};

// What components may handle: `class Tile : public Component, public PointerClick`. An event goes to the
// nearest object upwards from the one that was hit that handles it, there to all components that do.

class PointerDown {
public:
    virtual ~PointerDown() = default;
    virtual void OnPointerDown(const Pointer& pointer) = 0;
};

/// Ends a press that began on the object, wherever the finger is by then. Comes early when the press turns
/// into a drag of something around it.
class PointerUp {
public:
    virtual ~PointerUp() = default;
    virtual void OnPointerUp(const Pointer& pointer) = 0;
};

/// Down and up on the same object, without a drag between.
class PointerClick {
public:
    virtual ~PointerClick() = default;
    virtual void OnPointerClick(const Pointer& pointer) = 0;
};

/// Reaches every object upwards from the one under the pointer.
class PointerHover {
public:
    virtual ~PointerHover() = default;
    virtual void OnPointerEnter(const Pointer& pointer) = 0;
    virtual void OnPointerLeave(const Pointer& pointer) = 0;
};

/// One finger drags a thing at a time. Another that pulls at it as well takes over when that one is lifted.
class PointerDrag {
public:
    virtual ~PointerDrag() = default;
    /// A finger went down that may drag.
    virtual void OnInitializePotentialDrag(const Pointer& pointer) {}
    virtual void OnBeginDrag(const Pointer& pointer) {}
    virtual void OnDrag(const Pointer& pointer) {}
    virtual void OnEndDrag(const Pointer& pointer) {}
};

/// Takes over a press that slides here from a neighbour that handles this too, or from where nothing is
/// pressed. The neighbour hears `OnPointerUp` first, and in the end this one does.
class PointerSlide {
public:
    virtual ~PointerSlide() = default;
    virtual void OnPointerSlide(const Pointer& pointer) = 0;
};

class PointerWheel {
public:
    virtual ~PointerWheel() = default;
    virtual void OnScroll(const Pointer& pointer) = 0;
};

/// The one door for fingers and mouse, from window, recorded play and tests. Events are handled inside the
/// call.
class Pointers {
public:
    /// Fingers have any number of their own; the mouse is `mouse`.
    static constexpr int mouse = -1;

    /// Outside the picture it hits nothing.
    static void Down(int finger, Vector2 position);
    /// After 10 units of a screen 720 units high, a press becomes a drag if anything there can be dragged.
    static void Move(int finger, Vector2 position);
    static void Up(int finger, Vector2 position);
    /// Ends all presses without a click and forgets the earlier ones, for example when the window is left.
    static void CancelAll();
    static void Wheel(Vector2 position, Vector2 turns);
    /// Fingers that lie still slide onto what has come up under them, if they may.
    static void SlideOnto(Object& object);

    /// Without it only the first of several fingers counts.
    static bool multiTouch();
    static void multiTouch(bool value);

    /// Since when, in real time, fingers tap on and on near a place without a pause of two seconds. Now when
    /// none does; drags are no taps.
    static double TapsSince(Vector2 near);

    /// The pointer that moved or pressed last.
    static Vector2 position();
    static bool isDown();

    /// The object that a pointer there would reach, or none.
    static Object* At(Vector2 position);
};

/// Sends an event to an object itself, whatever lies over it, or hands one on: `Send(tile, pointer,
/// &PointerClick::OnPointerClick)`. False when nothing there handles it.
template <class H>
bool Send(Object& object, const Pointer& pointer, void (H::*event)(const Pointer&)) {
    Ref<Object> alive = &object;
    bool isHandled = false;
    for (size_t i = 0; alive && i < object.components().size(); ++i) {
        Component* component = object.components()[i].get();
        auto* handler = component->isOn() ? dynamic_cast<H*>(component) : nullptr;
        if (!handler) continue;
        (handler->*event)(pointer);
        isHandled = true;
    }
    return isHandled;
}
