#pragma once

#include "engine/objects/Event.h"
#include "engine/ui/Pointers.h"

/// Lets a finger slide onto the button on its object, from another one that has this as well, and hold it. A
/// button that comes up under a finger is held too.
class SlideButton : public Component, public PointerSlide {
public:
    /// In place of the button's `down`; its `up` follows.
    Event<> reached;

    void OnLateFrame() override;
    void OnPointerSlide(const Pointer& pointer) override;

    static void Describe(auto& slide) { slide("reached", &SlideButton::reached); }
};
