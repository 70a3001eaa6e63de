#pragma once

#include "engine/base/Vector.h"
#include "engine/objects/Component.h"

struct Pointer;

/// Lets the button on its object answer a finger only once it could be touched for a moment. It belongs on
/// whatever takes money: a hurried tap on what stood there before buys nothing.
class UnhurriedButton : public Component {
public:
    /// Whether it would answer a tap there now.
    bool Answers(Vector2 finger) const;
    /// Whether it answers this one. In vain, it may cost the finger a pause.
    bool Takes(const Pointer& tap);

    void OnEnable() override;
    void OnDisable() override { RefusedAt(0); }
    void OnFrame() override;

    static void Describe(auto& button) {
        button("m_moment", &UnhurriedButton::m_moment);
        button("m_outlastsTaps", &UnhurriedButton::m_outlastsTaps);
    }

private:
    /// Whether a finger reaches what is seen of the button.
    bool isOpen() const;
    void RefusedAt(double time);

    float m_moment = 0.7f;  // seconds; most fingers stop in that time once something else comes up
    /// A finger that taps on where it tapped before the button came up, or in vain, must pause first. Until
    /// then the button looks switched off.
    bool m_outlastsTaps = false;

    // In real time
    double m_openSince = 0;
    double m_refusedAt = 0;  // 0 once it answers that finger
    Vector2 m_refusedFinger;
};
