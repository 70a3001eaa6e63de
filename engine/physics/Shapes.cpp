/*
 * Builds the Box2D fixtures of one collider and lists them in its state. Circles, convex pieces
 * and chains are checked first, and what is too small or too flat is dropped silently, so a
 * collider may end up without a fixture. What remains goes through Add, which needs the collider's
 * Box2D body to exist.
 */
#include "engine/physics/Shapes.h"

#include <algorithm>

#include "engine/base/Outline.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ColliderState.h"

namespace {

// Box2D aborts on corners closer than half a hundredth and on pieces without an area.
constexpr float closest = 0.01f;
constexpr float leastArea = 1e-4f;

}  // namespace

bool Shapes::wantsChain() const {
    return m_isResting && !m_collider.isTrigger;
}

void Shapes::Add(const b2Shape& shape) {
    b2FixtureDef fixture;
    // CreateFixture clones the shape, so callers may pass one that lives on their stack.
    fixture.shape = &shape;
    fixture.friction = m_collider.collider.friction();
    fixture.restitution = m_collider.collider.bounce();
    fixture.isSensor = m_collider.isTrigger;
    // This is the way back from a fixture to its collider, so the ColliderState must stay at its
    // address as long as the fixture lives.
    fixture.userData.pointer = reinterpret_cast<uintptr_t>(&m_collider);
    m_collider.fixtures.push_back(m_collider.box->CreateFixture(&fixture));
}

void Shapes::AddCircle(Vector2 center, float radius) {
    if (!(radius > 0)) return;
    b2CircleShape circle;
    circle.m_p = ToBox(center);
    circle.m_radius = radius;
    Add(circle);
}

void Shapes::AddConvex(std::span<const Vector2> points) {
    std::array<b2Vec2, b2_maxPolygonVertices> corners;
    std::array<Vector2, b2_maxPolygonVertices> kept;
    size_t count = 0;
    for (Vector2 point : points) {
        // Each point is compared with all kept ones, not just the last: of x = 0, 0.006 and 0.012
        // on one line, the first and third stay.
        bool isNew = std::none_of(kept.begin(), kept.begin() + count,
                                  [&](Vector2 other) { return Distance(point, other) < closest; });
        if (isNew && count < corners.size()) {
            corners[count] = ToBox(point);
            kept[count++] = point;
        }
    }
    if (count < 3 || !(std::abs(Outline::Area({kept.data(), count})) > leastArea)) return;
    b2PolygonShape polygon;
    polygon.Set(corners.data(), static_cast<int>(count));
    Add(polygon);
}

void Shapes::AddChain(std::span<const Vector2> points) {
    auto& outline = m_collider.outline;
    outline = Outline::Thinned(points, closest);
    float area = Outline::Area(outline);
    if (outline.size() < 3 || !(std::abs(area) > leastArea)) {
        // Without a chain to go with it, no outline may stay behind in the collider's state.
        outline.clear();
        return;
    }
    // A clockwise chain collides with nothing.
    if (area < 0) std::reverse(outline.begin(), outline.end());
    std::vector<b2Vec2> corners;
    for (Vector2 point : outline) {
        corners.push_back(ToBox(point));
        m_collider.outlineBounds.Add(point);
    }
    b2ChainShape chain;
    chain.CreateLoop(corners.data(), static_cast<int>(corners.size()));
    Add(chain);
}
