/*
 * Answers spatial queries against the one shared world and forwards stepping and gravity to it.
 * Ray, circle and pair queries refresh the world before they look. Ray and circle queries let the
 * tree pick pieces by their boxes and then test the real shapes, while the grounds are asked
 * separately whether a point lies inside them.
 */
#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/physics/Gap.h"
#include "engine/physics/World.h"

namespace {

/// Hands each piece that may lie in an area to a function.
template <class F>
void ForPiecesIn(World& world, const b2AABB& area, F each) {
    // Box2D calls QueryCallback by this name, and returning true keeps the search going. A
    // collider made of several pieces may be handed over several times.
    struct Search {
        World& world;
        F& each;
        bool QueryCallback(int proxy) {
            each(*static_cast<b2FixtureProxy*>(world.tree().GetUserData(proxy)));
            return true;
        }
    } search{world, each};
    world.tree().Query(&search, area);
}

bool IsIn(const ColliderState& collider, uint32_t layers) {
    return layers >> (collider.layer & 31) & 1;
}

struct RaySearch {
    World& world;
    b2RayCastInput ray;
    uint32_t layers;
    RayHit hit;

    // The returned fraction tells the tree how to go on: input.maxFraction leaves the ray as it
    // is, a smaller one shortens it so that later hits can only be nearer, and 0 ends the search.
    // The hit's point stays empty until Ray fills it in.
    float RayCastCallback(const b2RayCastInput& input, int proxy) {
        auto& piece = *static_cast<b2FixtureProxy*>(world.tree().GetUserData(proxy));
        ColliderState& collider = ColliderState::Of(piece.fixture);
        if (!IsIn(collider, layers)) return input.maxFraction;
        b2RayCastOutput output;
        if (piece.fixture->RayCast(&output, input, piece.childIndex)) {
            hit = {&collider.collider, {}, FromBox(output.normal), output.fraction};
            return output.fraction;
        }
        // Rays that start inside a shape miss it.
        if (!piece.fixture->TestPoint(ray.p1)) return input.maxFraction;
        HitStart(collider);
        return 0;
    }

    void HitStart(ColliderState& collider) { hit = {&collider.collider, {}, FromBox(ray.p1 - ray.p2), 0}; }
};

}  // namespace

void Physics::Step(float seconds) {
    World::Shared().Step(seconds);
}

Vector2 Physics::gravity() {
    return World::Shared().gravity;
}

void Physics::gravity(Vector2 value) {
    World::Shared().gravity = value;
}

RayHit Physics::Ray(Vector2 start, Vector2 direction, float length, uint32_t layers) {
    World& world = World::Shared();
    world.Refresh();
    Vector2 way = direction.Normalized();
    // The form !(length >= 0) also turns away NaN, which length < 0 would let through. The sum of
    // the coordinates can't be finite if either of them is not.
    if (!world.isOpen() || way == Vector2{} || !(length >= 0) || !std::isfinite(start.x + start.y)) return {};
    // Fractions of a ray of length 1 are distances.
    constexpr float farthest = 1e5f;
    // The default length is infinite and is cut to 100000 here.
    RaySearch search{world, {ToBox(start), ToBox(start + way), std::min(length, farthest)}, layers, {}};
    for (ColliderState* collider : world.grounds())
        if (IsIn(*collider, layers) && collider->HasInside(ToBox(start))) {
            search.HitStart(*collider);
            break;
        }
    // A start inside a ground is already a hit at distance 0, and nothing can be nearer, so the
    // tree is left out.
    if (!search.hit) world.tree().RayCast(&search, search.ray);
    // After a miss the distance is 0, so the point is the start; callers must test the hit itself.
    search.hit.point = start + way * search.hit.distance;
    return search.hit;
}

RayHit Physics::Line(Vector2 from, Vector2 to, uint32_t layers) {
    return Ray(from, to - from, Distance(from, to), layers);
}

void Physics::InCircle(Vector2 center, float radius, uint32_t layers, std::vector<Collider*>& found) {
    found.clear();
    World& world = World::Shared();
    world.Refresh();
    if (!world.isOpen() || !(radius >= 0) || !std::isfinite(center.x + center.y)) return;
    b2CircleShape circle;
    circle.m_radius = radius;
    b2Transform place;
    place.Set(ToBox(center), 0);
    b2AABB area;
    circle.ComputeAABB(&area, place, 0);
    ForPiecesIn(world, area, [&](b2FixtureProxy& piece) {
        ColliderState& collider = ColliderState::Of(piece.fixture);
        if (!IsIn(collider, layers)) return;
        // Another piece of the same collider may have put it in already.
        if (std::find(found.begin(), found.end(), &collider.collider) != found.end()) return;
        GapMeter meter(&circle, 0, piece.fixture->GetShape(), piece.childIndex);
        // The tree compares boxes only, so a piece near a corner of the area may still miss the
        // circle. A gap of exactly 0 counts as reaching in.
        if (meter.At(place, collider.box->GetTransform()).distance <= 0) found.push_back(&collider.collider);
    });
    for (ColliderState* collider : world.grounds())
        if (IsIn(*collider, layers) && collider->HasInside(place.p) &&
            std::find(found.begin(), found.end(), &collider->collider) == found.end())
            found.push_back(&collider->collider);
    std::sort(found.begin(), found.end(),
              [](Collider* a, Collider* b) { return World::Of(*a).order < World::Of(*b).order; });
}

Contact Physics::Between(Collider& own, Collider& other) {
    World::Shared().Refresh();
    Contact contact;
    contact.own = &own;
    contact.other = &other;
    contact.distance = INFINITY;
    ColliderState& first = World::Of(own);
    ColliderState& second = World::Of(other);
    // Without a Box2D body there is nothing to measure, and the infinite distance tells the caller
    // so.
    if (!first.box || !second.box) return contact;
    // Each piece of one is measured against each piece of the other, and the smallest gap stands
    // for the pair.
    Gap nearest = {INFINITY, {}, {}};
    for (b2Fixture* a : first.fixtures)
        for (b2Fixture* b : second.fixtures)
            for (int i = 0; i < a->GetShape()->GetChildCount(); ++i)
                for (int j = 0; j < b->GetShape()->GetChildCount(); ++j) {
                    GapMeter meter(a->GetShape(), i, b->GetShape(), j);
                    Gap gap = meter.At(first.box->GetTransform(), second.box->GetTransform());
                    if (gap.distance < nearest.distance) nearest = gap;
                }
    // A body that lies wholly within an outline still measures a positive gap to its edge. Say
    // that gap is 2: the distance becomes -2, and the normal turns round.
    if (first.HasInside(second.box->GetPosition()) || second.HasInside(first.box->GetPosition())) {
        nearest.distance = -std::abs(nearest.distance);
        nearest.normal = -nearest.normal;
    }
    contact.distance = nearest.distance;
    contact.normal = nearest.normal;
    contact.AddPoint(nearest.point);
    return contact;
}

void Physics::ContactsOf(const Collider& collider, std::vector<Contact>& found, size_t most) {
    World::Shared().touches().ContactsOf(World::Of(collider), found, most);
}
