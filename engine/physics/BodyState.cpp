/*
 * Carries places, velocities and mass between an object and its double in Box2D. `TakePlace`
 * brings to the double what code has written, and `FollowBox` brings back what a step has done;
 * the place version and `m_seen` tell one from the other. A step runs between `BeginStep` and
 * `EndStep`, after which `Halt` and `GoOn` can put a body back on its way for a while.
 * `StandBetween` shows the object between two steps, and `StandExact` has to undo that before its
 * place counts again.
 */
#include "engine/physics/BodyState.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/physics/Body.h"
#include "engine/physics/ColliderState.h"

bool Pose::isFinite() const {
    return std::isfinite(position.x) && std::isfinite(position.y) && std::isfinite(angle);
}

Pose Pose::Of(const Object& object) {
    return {object.position().flat(), object.angle()};
}

// In the world

b2BodyType BodyState::kind() const {
    return body.kind() == Body::Kind::Dynamic     ? b2_dynamicBody
           : body.kind() == Body::Kind::Kinematic ? b2_kinematicBody
                                                  : b2_staticBody;
}

b2BodyDef BodyState::Definition() const {
    Pose pose = Pose::Of(body.object());
    b2BodyDef definition;
    definition.type = kind();
    definition.position = ToBox(pose.position);
    definition.angle = pose.angle * toRadians;
    // While `box` is null, these getters give the values stored in the body, so a velocity set
    // outside the world comes along.
    definition.linearVelocity = ToBox(body.velocity());
    definition.angularVelocity = body.angularVelocity() * toRadians;
    definition.linearDamping = body.drag();
    definition.angularDamping = body.angularDrag();
    definition.gravityScale = body.gravityScale();
    definition.fixedRotation = body.fixedRotation();
    definition.bullet = body.detection() == Body::Detection::Continuous;
    return definition;
}

void BodyState::Enter(b2Body* created) {
    box = created;
    scale = body.object().scale();
    m_version = 0;
    m_seen = Pose::Of(body.object());
    m_boxPosition = box->GetPosition();
    m_boxAngle = box->GetAngle();
    // Taken from the object and not from the box, so that no rounding through radians creeps in.
    // It has to be set before `Remember`, which reads it through `exact`.
    m_angle = m_seen.angle;
    m_isBetween = false;
    m_startVelocity = {0, 0};
    m_startSpin = 0;
    m_target.reset();
    Remember();
    Weigh();
}

// Sums up the shapes at density 1, where mass equals area, and scales the result to the body's
// mass. Two unit squares centred at x = 0 and x = 2 have area 2, centre 1 and inertia 4.33 about
// the origin, thus 2.33 about their centre; a mass of 4 doubles that to 4.67.
void BodyState::Weigh() {
    isMassStale = false;
    // Triggers weigh nothing, unless there is nothing else.
    float area = 0;
    b2Vec2 center = {0, 0};
    float inertia = 0;
    // The second round, over the triggers, is reached only if the solid shapes have no area.
    for (bool triggers : {false, true}) {
        for (b2Fixture* fixture = box->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
            if (ColliderState::Of(fixture).isTrigger != triggers) continue;
            b2MassData data;
            fixture->GetShape()->ComputeMass(&data, 1);
            area += data.mass;
            center += data.mass * data.center;
            inertia += data.I;
        }
        hasOnlyTriggers = triggers && area > 0;
        if (area > 0) break;
    }
    // Comes after `hasOnlyTriggers` is known, because `Halt` needs that for bodies of other kinds
    // too.
    if (body.kind() != Body::Kind::Dynamic) return;

    float mass = std::max(body.mass(), 0.001f);  // a mass of 0 would nail it down
    float ownInertia = mass / 2;                 // a disc of radius 1
    if (area > 0) {
        center *= 1 / area;
        ownInertia = mass / area * (inertia - area * b2Dot(center, center));
    }
    // A centre set by code replaces the computed one, but the inertia about the centre stays that
    // of the shapes.
    if (body.m_centerOfMass) center = ToBox(*body.m_centerOfMass * scale);
    // Box2D wants the inertia about the body's origin and takes the shift off again.
    float shift = mass * b2Dot(center, center);
    b2MassData data;
    data.mass = mass;
    data.center = center;
    // The floor keeps something above zero once Box2D has taken the shift off. It grows with the
    // shift, since a tiny inertia would be lost in the rounding of a large sum.
    data.I = std::max(ownInertia, 1e-5f * (mass + shift)) + shift;
    // `SetMassData` changes the velocity of a spinning body when its centre moves, so the old one
    // is put back.
    b2Vec2 velocity = box->GetLinearVelocity();
    box->SetMassData(&data);
    box->SetLinearVelocity(velocity);
}

// Places

bool BodyState::isWritten() const {
    return m_version != body.object().placeVersion();
}

bool BodyState::TakePlace() {
    // Between two steps the object stands at a place made for show, which must not reach the
    // double.
    if (m_isBetween || !isWritten()) return true;
    Object& object = body.object();
    Pose pose = Pose::Of(object);
    m_version = object.placeVersion();
    if (!pose.isFinite()) {
        Log::Error("{0} was put nowhere and stays where it was", object.path());
        WriteObject();
        return true;
    }
    std::optional<Vector2> position;
    std::optional<float> angle;
    // Compared one by one, so that code which writes only the position leaves the double's angle
    // and its whole turns alone. A new version without a new place, as after a change of scale,
    // moves nothing.
    if (pose.position != m_seen.position) position = pose.position;
    if (pose.angle != m_seen.angle) angle = pose.angle;
    m_seen = pose;
    if (position || angle) SetPlace(position, angle);
    return scale == object.scale();
}

void BodyState::SetPlace(std::optional<Vector2> position, std::optional<float> angle) {
    // `m_before` moves along, so the object jumps to the new place instead of gliding there from
    // the old one.
    if (position) {
        m_boxPosition = ToBox(*position);
        m_before.position = *position;
    }
    // Picks the turn nearest to the present angle: at 725 degrees, a written 10 becomes 730,
    // because 715 / 360 rounds to 2.
    if (angle) {
        // Joints count whole turns.
        m_angle = *angle + 360 * std::round((m_angle - *angle) / 360);
        m_boxAngle = m_angle * toRadians;
        m_before.angle = m_angle;
    }
    box->SetTransform(m_boxPosition, m_boxAngle);
}

void BodyState::FollowBox() {
    b2Vec2 position = box->GetPosition();
    float angle = box->GetAngle();
    // A body at rest leaves its object untouched, and with it the place version.
    if (position == m_boxPosition && angle == m_boxAngle && !isWritten()) return;
    // Converted only after a real turn; otherwise the degrees stay exactly as they were written.
    if (angle != m_boxAngle) m_angle = angle * toDegrees;
    m_boxPosition = position;
    m_boxAngle = angle;
    WriteObject();
}

void BodyState::WriteObject() {
    Object& object = body.object();
    object.Place(FromBox(m_boxPosition), m_angle);
    // Read back rather than copied, because the object may give a slightly different number than
    // it was given, and `TakePlace` would take the difference for a write by code.
    m_seen = Pose::Of(object);
    m_version = object.placeVersion();
}

void BodyState::StandExact() {
    if (!m_isBetween) return;
    m_isBetween = false;
    // What code has written meanwhile stays.
    Object& object = body.object();
    // Compared in the parent's coordinates, so that a parent which has moved doesn't look like a
    // write. Position and angle are judged apart: code may have changed just one of them.
    if (object.localPosition().flat() == m_shownLocal.position) object.localPosition(m_exactLocal.position);
    if (object.localAngle() == m_shownLocal.angle) object.localAngle(m_exactLocal.angle);
}

void BodyState::StandBetween(float share) {
    Pose now = exact();
    if (m_before == now && !isWritten()) return;
    Object& object = body.object();
    // The exact local place is kept before the object is moved to the shown one, for `StandExact`
    // to restore. With a share of 0.25, a way from 0 to 4 is shown at 1.
    m_exactLocal = {object.localPosition().flat(), object.localAngle()};
    object.Place(Lerp(m_before.position, now.position, share), Lerp(m_before.angle, now.angle, share));
    m_shownLocal = {object.localPosition().flat(), object.localAngle()};
    m_isBetween = true;
    object.toWorld();  // a place that nobody has read can't tell of changes
    m_version = object.placeVersion();
}

// Steps

void BodyState::BeginStep(float seconds) {
    // The target becomes the velocity that covers the way in this one step: from 1 to 3 in 0.02
    // seconds makes 100 units a second. `EndStep` gives the former velocity back. `seconds` must
    // not be 0.
    if (m_target) {
        m_velocityAfterMove = box->GetLinearVelocity();
        box->SetLinearVelocity((1 / seconds) * (ToBox(*m_target) - box->GetPosition()));
    }
    // Recorded after the target has set the velocity, so `way` and `VelocityBefore` include such a
    // move.
    m_startCenter = box->GetWorldCenter();
    m_startAngle = box->GetAngle();
    m_startVelocity = box->GetLinearVelocity();
    m_startSpin = box->GetAngularVelocity();
    m_isDiverted = false;

    // Shared by all bodies: the warning comes once in a run, for the first that is too fast.
    static bool hasWarned = false;
    float way = m_startVelocity.Length() * seconds;
    // A hard blow leaves a body at the limit itself, and a blast may push it a little further.
    if (hasWarned || way <= b2_maxTranslation * 1.1f) return;
    hasWarned = true;
    Log::Warning("{0} is faster than physics allows: {1} units in a step instead of {2}",
                 body.object().path(), b2_maxTranslation, way);
}

void BodyState::EndStep(float seconds) {
    if (m_target) {
        m_target.reset();
        box->SetLinearVelocity(m_velocityAfterMove);
    }
    // Box2D limits a blow in the middle of a step only by what is left of that step.
    float excess = box->GetLinearVelocity().Length() * seconds / b2_maxTranslation;
    // An excess of 1.5 divides the velocity by 1.5, which brings the way of a step back to the
    // limit. The small margin spares velocities that are over it by mere rounding.
    if (excess > 1.01f) box->SetLinearVelocity((1 / excess) * box->GetLinearVelocity());
    FollowBox();
}

// Time 0 is the start of the step and 1 the present place, so it has to be asked before anything
// else moves the box.
b2Sweep BodyState::way() const {
    b2Sweep way;
    way.alpha0 = 0;
    way.localCenter = box->GetLocalCenter();
    way.c0 = m_startCenter;
    way.c = box->GetWorldCenter();
    way.a0 = m_startAngle;
    way.a = box->GetAngle();
    return way;
}

b2Vec2 BodyState::VelocityBefore(b2Vec2 point) const {
    // The speed of a point is that of the centre plus what the spin adds at its distance, both
    // from the start of the step.
    return m_startVelocity + b2Cross(m_startSpin, point - m_startCenter);
}

// Puts the box back to a moment of the last step, from 0 to 1, and keeps its end for `GoOn`.
// Bodies with solid shapes, or whose centre hasn't moved, stay where they are.
void BodyState::Halt(float time) {
    if (!box || !hasOnlyTriggers || time >= 1) return;
    b2Sweep way = this->way();
    if (way.c0 == way.c) return;
    m_isHalted = true;
    m_isTied = false;
    m_endPosition = box->GetPosition();
    m_endAngle = way.a;
    m_endVelocity = box->GetLinearVelocity();
    b2Transform place;
    way.GetTransform(&place, time);
    box->SetTransform(place.p, Lerp(way.a0, way.a, time));
    // Also brings the place version up to date, so that `isWritten` in `GoOn` tells of writes made
    // during the halt.
    FollowBox();
}

bool BodyState::GoOn() {
    if (!m_isHalted) return true;
    m_isHalted = false;
    // Leaving the world, a new place, a tie or another velocity each cancel the rest of the way;
    // the body then remains where it was halted.
    m_isDiverted = !box || isWritten() || m_isTied || !(box->GetLinearVelocity() == m_endVelocity);
    if (m_isDiverted) return false;
    box->SetTransform(m_endPosition, m_endAngle);
    FollowBox();
    return true;
}
