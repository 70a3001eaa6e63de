#pragma once

#include "engine/objects/Event.h"
#include "engine/ui/Control.h"

/// Something to press.
class Button : public Control, public PointerClick {
public:
    /// Code may raise it at any time, also when the button isn't ready.
    Event<> click;

    void OnPointerClick(const Pointer& pointer) override;

    static void Describe(auto& button) {
        Control::Describe(button);
        button("click", &Button::click);
    }
};
