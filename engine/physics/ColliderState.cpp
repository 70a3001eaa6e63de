/*
 * Builds a collider's fixtures on the box of its home body, or on a box of its own when it is
 * scenery. `TakePlace` compares place versions and either moves that own box or marks the shapes
 * stale; `Build` then makes them anew from the matrix of `ToBody`. That matrix and the version are
 * remembered as the measure for the next comparison.
 */
#include "engine/physics/ColliderState.h"

#include "engine/base/Outline.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Shapes.h"

namespace {

bool IsNear(const Matrix& a, const Matrix& b) {
    constexpr float tolerance = 1e-4f;
    auto isNear = [](Vector2 a, Vector2 b) {
        return std::abs(a.x - b.x) <= tolerance && std::abs(a.y - b.y) <= tolerance;
    };
    return isNear(a.xAxis, b.xAxis) && isNear(a.yAxis, b.yAxis) && isNear(a.origin, b.origin);
}

}  // namespace

Matrix ColliderState::ToBody() const {
    Object& object = collider.object();
    Object& frame = home ? home->body.object() : object;
    Vector2 scale = object.scale();
    // On its own object, place and angle are already in the box, which leaves the scale for the
    // shapes.
    if (&frame == &object) return {{scale.x, 0}, {0, scale.y}, {0, 0}};
    // Bodies have a place and an angle, but no scale.
    Matrix rigid = {frame.right(), frame.up(), frame.position().flat()};
    return rigid.Inverse() * object.toWorld();
}

void ColliderState::TakePlace() {
    Object& object = collider.object();
    if (!box || isStale || m_version == object.placeVersion()) return;
    if (home && &home->body.object() == &object) return;  // the body has looked after it
    Matrix toBody = ToBody();
    m_version = object.placeVersion();
    // The shapes are fixed to the box, so a collider that has shifted against its body needs new
    // ones. Moving together with the body leaves the matrix as it was, up to rounding.
    isStale = !IsNear(toBody, m_toBody);
    Pose pose = Pose::Of(object);
    if (home || pose == m_seen || !pose.isFinite()) return;
    m_seen = pose;
    box->SetTransform(ToBox(pose.position), pose.angle * toRadians);
}

void ColliderState::RemoveShapes() {
    // Box2D weighs the body anew each time and corrects its velocity by that.
    b2Vec2 velocity = box->GetLinearVelocity();
    // Each fixture is destroyed on its own while the list is still whole; the pointers are dropped
    // after that.
    for (b2Fixture* fixture : fixtures) box->DestroyFixture(fixture);
    box->SetLinearVelocity(velocity);
    fixtures.clear();
    outline.clear();
    outlineBounds = {};
    if (home) home->isMassStale = true;
}

void ColliderState::Build() {
    RemoveShapes();
    isStale = false;
    isTrigger = collider.isTrigger();
    layer = collider.object().layer();
    if (!home) {
        m_seen = Pose::Of(collider.object());
        box->SetTransform(ToBox(m_seen.position), m_seen.angle * toRadians);
    }
    m_toBody = ToBody();
    m_version = collider.object().placeVersion();
    // The flag is true for whatever rests: scenery and the colliders of static bodies.
    Shapes shapes(*this, !home || home->body.kind() == Body::Kind::Static);
    collider.Shape(m_toBody, shapes);
}

b2Sweep ColliderState::way() const {
    if (home) return home->way();
    b2Sweep way;
    way.alpha0 = 0;
    way.localCenter = {0, 0};
    // Scenery has no way: start and end are the same, so it stands still at any time asked for.
    way.c0 = way.c = box->GetPosition();
    way.a0 = way.a = box->GetAngle();
    return way;
}

bool ColliderState::HasInside(b2Vec2 point) const {
    // The outline is kept in the box's coordinates, so the point is carried there first. The
    // bounds spare most distant points the longer test.
    Vector2 own = FromBox(b2MulT(box->GetTransform(), point));
    return outlineBounds.Contains(own) && Outline::Contains(outline, own);
}
