/*
 * Welds a body to the connected one at the place and angle they have to each other when the joint
 * is switched on.
 */
#include "engine/physics/FixedJoint.h"

#include "engine/objects/Known.h"
#include "engine/physics/BodyState.h"

static const Known<FixedJoint> known("FixedJoint");

void FixedJoint::OnEnable() {
    // Has to come before the base class goes on, so that the joint holds the present place.
    RememberPlace();
    Joint::OnEnable();
}

b2Joint* FixedJoint::Make(b2Body& own, b2Body& other, Vector2 place, float turn) {
    // With the bodies 370 degrees apart and a turn of 10, one whole turn is added; otherwise the
    // weld would spin the body back by 360.
    float angle = turn * toRadians;
    // Bodies count whole turns.
    angle += 2 * pi * std::round((own.GetAngle() - other.GetAngle() - angle) / (2 * pi));
    b2WeldJointDef definition;
    definition.bodyA = &other;
    definition.bodyB = &own;
    definition.localAnchorA = ToBox(place);
    definition.referenceAngle = angle;
    definition.collideConnected = bodiesCollide();
    return other.GetWorld()->CreateJoint(&definition);
}
