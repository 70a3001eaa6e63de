/*
 * Measures the gap between two pieces of shapes and finds when they first touch on their ways.
 * `At` measures between bare cores and takes circle radii off by hand; when the cores meet there
 * is no direction left, and `Overlap` asks Box2D's impact functions instead. `FirstTouch` calls
 * `At` again and again at later times. Normals point from the second piece to the first.
 */
#include "engine/physics/Gap.h"

#include "engine/physics/BodyState.h"

namespace {

/// Box2D gives corners a small radius of their own, which does not count here.
float RadiusOf(const b2Shape& shape) {
    return shape.GetType() == b2Shape::e_circle ? shape.m_radius : 0;
}

/// How far a piece reaches from the point about which it turns.
float Reach(const b2DistanceProxy& piece, b2Vec2 center) {
    float reach = 0;
    // Vertices and centre are both in the piece's own coordinates. A circle counts by its centre
    // alone, since turning doesn't move its rim outwards.
    for (int i = 0; i < piece.m_count; ++i) reach = std::max(reach, b2Distance(piece.m_vertices[i], center));
    return reach;
}

/// Chains are hollow and have one side for Box2D; here an edge of theirs is an edge.
const b2Shape& WithoutChain(const b2Shape& shape, int child, b2EdgeShape& edge) {
    if (shape.GetType() != b2Shape::e_chain) return shape;
    auto& chain = static_cast<const b2ChainShape&>(shape);
    // The result may refer to `edge`, so the caller has to keep that alive as long as it uses the
    // shape.
    edge.SetTwoSided(chain.m_vertices[child], chain.m_vertices[child + 1]);
    return edge;
}

/// The impact of two pieces, if Box2D knows one for their kinds in this order. Its normal points to the
/// second piece.
bool Collide(b2Manifold& manifold, const b2Shape& first, const b2Transform& firstPlace, const b2Shape& second,
             const b2Transform& secondPlace) {
    // Box2D takes each mixed pair in one order only, so the caller tries again with the two
    // swapped. Two edges match nothing in either order.
    auto kinds = [&](b2Shape::Type a, b2Shape::Type b) {
        return first.GetType() == a && second.GetType() == b;
    };
    if (kinds(b2Shape::e_circle, b2Shape::e_circle))
        b2CollideCircles(&manifold, static_cast<const b2CircleShape*>(&first), firstPlace,
                         static_cast<const b2CircleShape*>(&second), secondPlace);
    else if (kinds(b2Shape::e_polygon, b2Shape::e_circle))
        b2CollidePolygonAndCircle(&manifold, static_cast<const b2PolygonShape*>(&first), firstPlace,
                                  static_cast<const b2CircleShape*>(&second), secondPlace);
    else if (kinds(b2Shape::e_polygon, b2Shape::e_polygon))
        b2CollidePolygons(&manifold, static_cast<const b2PolygonShape*>(&first), firstPlace,
                          static_cast<const b2PolygonShape*>(&second), secondPlace);
    else if (kinds(b2Shape::e_edge, b2Shape::e_circle))
        b2CollideEdgeAndCircle(&manifold, static_cast<const b2EdgeShape*>(&first), firstPlace,
                               static_cast<const b2CircleShape*>(&second), secondPlace);
    else if (kinds(b2Shape::e_edge, b2Shape::e_polygon))
        b2CollideEdgeAndPolygon(&manifold, static_cast<const b2EdgeShape*>(&first), firstPlace,
                                static_cast<const b2PolygonShape*>(&second), secondPlace);
    // Without a matching pair this reads what the caller has put there, which is why `Overlap`
    // sets the count to 0 first.
    return manifold.pointCount > 0;
}

}  // namespace

// Keeps pointers to both shapes, which therefore have to outlive it.
GapMeter::GapMeter(const b2Shape* first, int firstChild, const b2Shape* second, int secondChild)
    : m_first(first),
      m_second(second),
      m_firstChild(firstChild),
      m_secondChild(secondChild),
      m_firstRadius(RadiusOf(*first)),
      m_secondRadius(RadiusOf(*second)) {
    m_input.proxyA.Set(first, firstChild);
    m_input.proxyB.Set(second, secondChild);
    // Box2D would otherwise include the radius it gives to polygon corners.
    m_input.useRadii = false;
    // An empty cache is needed for the first call of `b2Distance`; later calls start from the
    // result of the one before.
    m_cache.count = 0;
}

Gap GapMeter::At(const b2Transform& first, const b2Transform& second) {
    m_input.transformA = first;
    m_input.transformB = second;
    b2DistanceOutput output;
    b2Distance(&output, &m_cache, &m_input);
    // The normal is divided by the distance, so it has to be well above zero here.
    if (output.distance < 1e-5f) return Overlap();
    Vector2 normal = FromBox(output.pointA - output.pointB) / output.distance;
    // Two circles of radius 0.5 with centres 3 apart have a gap of 2. Cores may be apart while the
    // circles overlap, which gives a distance below zero. The point lies on the outline of the
    // second piece.
    return {output.distance - m_firstRadius - m_secondRadius, normal,
            FromBox(output.pointB) + normal * m_secondRadius};
}

Gap GapMeter::Overlap() const {
    b2EdgeShape firstEdge;
    b2EdgeShape secondEdge;
    const b2Shape& first = WithoutChain(*m_first, m_firstChild, firstEdge);
    const b2Shape& second = WithoutChain(*m_second, m_secondChild, secondEdge);
    b2Manifold manifold;
    manifold.pointCount = 0;
    b2WorldManifold result;
    bool isInOrder = Collide(manifold, first, m_input.transformA, second, m_input.transformB);
    if (isInOrder)
        result.Initialize(&manifold, m_input.transformA, m_firstRadius, m_input.transformB, m_secondRadius);
    else if (Collide(manifold, second, m_input.transformB, first, m_input.transformA))
        result.Initialize(&manifold, m_input.transformB, m_secondRadius, m_input.transformA, m_firstRadius);
    else
        return {0, {}, FromBox(b2Mul(m_input.transformB, m_input.proxyB.m_vertices[0]))};
    // Box2D's normal leads from the piece passed first to the other, so it is turned round just
    // when the order was kept.
    Gap gap = {0, FromBox(isInOrder ? -result.normal : result.normal), FromBox(result.points[0])};
    for (int i = 0; i < manifold.pointCount; ++i)
        if (result.separations[i] < gap.distance) {
            // Starting from 0, the deepest point wins; if none lies below zero, the first point
            // stays.
            gap.distance = result.separations[i];
            gap.point = FromBox(result.points[i]);
        }
    // At a distance of -0.2 the point moves 0.1 towards the first piece, onto the outline of the
    // second.
    gap.point += gap.normal * (-gap.distance / 2);  // Box2D's points lie half-way into both
    return gap;
}

// Goes forward in time by steps too short to jump over a touch: the gap divided by the fastest
// possible approach. With a gap of 2 and an approach of 4 in the whole step, the next look is half
// a step later.
std::optional<Meeting> GapMeter::FirstTouch(const b2Sweep& first, const b2Sweep& second) {
    Vector2 way = FromBox((second.c - second.c0) - (first.c - first.c0));
    // The most that turning can bring the pieces closer, whatever the direction: angle in radians
    // times reach.
    float swing = 0;
    if (first.a != first.a0) swing += std::abs(first.a - first.a0) * Reach(m_input.proxyA, first.localCenter);
    if (second.a != second.a0)
        swing += std::abs(second.a - second.a0) * Reach(m_input.proxyB, second.localCenter);

    Meeting meeting;
    Vector2 normal;
    for (int i = 0; i < 30; ++i) {
        b2Transform firstPlace;
        b2Transform secondPlace;
        first.GetTransform(&firstPlace, meeting.time);
        second.GetTransform(&secondPlace, meeting.time);
        meeting.gap = At(firstPlace, secondPlace);
        if (meeting.gap.distance <= touching) {
            // The last look before the impact knows the better side.
            if (i > 0) meeting.gap.normal = normal;
            return meeting;
        }
        normal = meeting.gap.normal;
        // `way` is the second piece's motion as seen from the first, so its part along the normal
        // is positive when they approach.
        float closing = Dot(way, normal) + swing;
        // Even with the full swing they don't come closer, so no later look could find a touch.
        if (closing <= 0) return std::nullopt;
        meeting.time += meeting.gap.distance / closing;
        if (meeting.time > 1) return std::nullopt;
    }
    // Slow approaches can use up the looks; a gap that is nearly closed by then still counts as a
    // touch.
    return meeting.gap.distance < 10 * touching ? std::optional(meeting) : std::nullopt;
}
