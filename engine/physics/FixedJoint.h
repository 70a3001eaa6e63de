#pragma once

#include "engine/physics/Joint.h"

/// Holds its body where it stands on the connected one.
class FixedJoint : public Joint {
public:
    /// Holds on where the two stand now.
    void OnEnable() override;

    static void Describe(auto& joint) { Joint::Describe(joint); }

private:
    b2Joint* Make(b2Body& own, b2Body& other, Vector2 place, float turn) override;
    bool isRigid() const override { return true; }
};
