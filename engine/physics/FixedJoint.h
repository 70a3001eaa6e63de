#pragma once

#include "engine/physics/Joint.h"

/// Holds its body where it stands on the connected one.
class FixedJoint : public Joint {
public:
    static void Describe(auto& joint) { Joint::Describe(joint); }
};
