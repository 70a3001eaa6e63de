#pragma once

#include "engine/objects/Component.h"
#include "game/core/Order.h"

/// Moves the physics world by the match clock, so that slow motion and pauses hold for everything in it.
class PhysicsController : public Component {
public:
    static constexpr int order = Order::worldStep;

    void OnFixedStep() override;
};
