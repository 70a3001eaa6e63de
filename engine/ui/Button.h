#pragma once

#include "engine/objects/Event.h"
#include "engine/ui/Control.h"

/// Something to press, or to hold.
class Button : public Control, public PointerClick {
public:
    /// Code may raise it at any time, also when the button isn't ready.
    Event<> click;
    /// For what lasts as long as any finger holds the button. Each `down` has its `up`, also when the button
    /// vanishes under the finger.
    Event<> down;
    Event<> up;

    /// Holds it without a `down`. False when it was held already or isn't ready.
    bool Hold(const Pointer& pointer);

    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnPointerClick(const Pointer& pointer) override;
    void OnDisable() override;

    static void Describe(auto& button) {
        Control::Describe(button);
        button("click", &Button::click);
        button("down", &Button::down);
        button("up", &Button::up);
    }

private:
    void LetGo();

    bool m_isHeld = false;
};
