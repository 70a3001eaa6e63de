#pragma once

#include "engine/objects/Component.h"

/// Lets the button on its object answer a finger only once it could be touched for a moment. It belongs on
/// whatever takes money: a hurried tap on what stood there before buys nothing.
class UnhurriedButton : public Component {
public:
    /// As long as most fingers need to stop once something else comes up.
    static constexpr double moment = 0.7;  // seconds

    bool answers() const;

    void OnEnable() override;
    void OnFrame() override;

    static void Describe(auto&) {}

private:
    /// Whether a finger reaches what is seen of the button.
    bool isOpen() const;

    double m_openSince = 0;  // real time
};
