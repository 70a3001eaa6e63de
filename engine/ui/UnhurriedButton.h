#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Pointers.h"

/// Lets the button on its object answer a finger only once it could be touched for a moment. It belongs on
/// whatever takes money: a hurried tap on what stood there before buys nothing.
class UnhurriedButton : public Component, public PointerClick {
public:
    bool answers() const;

    void OnEnable() override;
    void OnFrame() override;
    void OnPointerClick(const Pointer& pointer) override;

    static void Describe(auto& button) {
        button("m_moment", &UnhurriedButton::m_moment);
        button("m_outlastsTaps", &UnhurriedButton::m_outlastsTaps);
    }

private:
    /// Whether a finger reaches what is seen of the button.
    bool isOpen() const;

    float m_moment = 0.7f;  // seconds; most fingers stop in that time once something else comes up
    /// A finger that goes on tapping where it tapped before the button came up must stop for so long first.
    bool m_outlastsTaps = false;
    double m_openSince = 0;  // real time
};
