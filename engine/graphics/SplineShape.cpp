/*
 * Turns a closed line of curves into a filling, strips along its edge and an outline for a
 * collider. Samples breaks the curves into straight pieces, on which all the rest builds. Changes
 * to points only mark the meshes as stale; bounds and Draw build them when they are needed. The
 * collider is apart from this and follows when RebuildCollider is called.
 */
#include "engine/graphics/SplineShape.h"

#include <algorithm>
#include <clipper.hpp>
#include <cmath>

#include "engine/graphics/Filling.h"
#include "engine/objects/Known.h"
#include "engine/physics/PolygonCollider.h"

static const Known<SplineShape> known("SplineShape");

namespace {

// How far straight pieces may lie from the curve: less than half a pixel where it is seen.
constexpr float tolerance = 0.005f;
// Points of a collider stand at least so far apart.
constexpr float leastStep = 0.02f;

/// How many straight pieces follow a cubic curve closely enough.
int PiecesOf(Vector2 a, Vector2 b, Vector2 c, Vector2 d) {
    Vector2 along = (d - a).Normalized();
    // Only bending across the chord moves the curve away from it; along it, points merely shift.
    // If both ends coincide there is no chord and all of it counts.
    auto bend = [&](Vector2 second) {
        return along == Vector2{} ? second.Length() : std::abs(Cross(along, second));
    };
    float most = std::max(bend(a - b * 2 + c), bend(b - c * 2 + d));
    // A cubic cut into n pieces strays at most 0.75 * most / n² from them. For `most` 0.6 that is
    // √90, rounded up to 10 pieces.
    return std::clamp(static_cast<int>(std::ceil(std::sqrt(0.75f * most / tolerance))), 1, 100);
}

Vector2 OnCurve(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) {
    float s = 1 - t;
    return a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t);
}

// Positive for loops that run counterclockwise: the unit square from (0, 0) over (1, 0) gives 1.
float AreaOf(const auto& loop) {
    float twice = 0;
    for (size_t i = 0; i < loop.size(); ++i) twice += Cross(loop[i].place, loop[(i + 1) % loop.size()].place);
    return twice / 2;
}

/// Which side of a closed line is outside: 1 is the left.
float SideOut(const auto& loop) {
    return AreaOf(loop) > 0 ? -1.0f : 1.0f;
}

/// For each point of a closed line the way to a parallel line one unit outwards. Sharp corners are cut short.
std::vector<Vector2> WaysOut(const auto& loop) {
    std::vector<Vector2> ways(loop.size());
    float side = SideOut(loop);
    for (size_t i = 0; i < loop.size(); ++i) {
        // The size is added first because the index has no sign and 0 - 1 would wrap around.
        Vector2 before = loop[(i + loop.size() - 1) % loop.size()].place;
        Vector2 after = loop[(i + 1) % loop.size()].place;
        Vector2 in = (loop[i].place - before).Normalized(), out = (after - loop[i].place).Normalized();
        Vector2 middle = (in + out).Normalized();
        // The cosine of half the turn. Dividing by it keeps the parallel line at its distance:
        // 1.41 long at a right angle. The limit of 0.6 stops it at 1.67, for turns beyond some 106
        // degrees.
        float shortening = std::max(Dot(middle, out), 0.6f);
        ways[i] = middle.Left() * (side / shortening);
    }
    return ways;
}

// Clipper counts in whole numbers, so places are rounded to thousandths of a unit.
constexpr double clipperUnit = 1000;

/// The largest simple outline that is left when the loops of a crossing line are taken away.
std::vector<Vector2> WithoutCrossings(const std::vector<Vector2>& line) {
    ClipperLib::Path path;
    for (Vector2 point : line)
        path.emplace_back(std::llround(static_cast<double>(point.x) * clipperUnit),
                          std::llround(static_cast<double>(point.y) * clipperUnit));
    // The union below keeps what is wound counterclockwise. A clockwise line would leave nothing,
    // while loops that an offset has turned over are meant to vanish.
    if (!ClipperLib::Orientation(path)) ClipperLib::ReversePath(path);
    ClipperLib::Paths simple;
    ClipperLib::Clipper clipper;
    clipper.AddPath(path, ClipperLib::ptSubject, true);
    clipper.Execute(ClipperLib::ctUnion, simple, ClipperLib::pftPositive, ClipperLib::pftPositive);
    // Holes have a negative area and so never win over an outline.
    auto largest = std::ranges::max_element(
        simple, {}, [](const ClipperLib::Path& one) { return ClipperLib::Area(one); });
    std::vector<Vector2> outline;
    // A line without any area leaves nothing, and the outline is empty.
    if (largest == simple.end()) return outline;
    for (auto& point : *largest) {
        Vector2 place = {static_cast<float>(static_cast<double>(point.X) / clipperUnit),
                         static_cast<float>(static_cast<double>(point.Y) / clipperUnit)};
        if (outline.empty() || Distance(outline.back(), place) >= leastStep) outline.push_back(place);
    }
    while (outline.size() > 1 && Distance(outline.front(), outline.back()) < leastStep) outline.pop_back();
    // Clockwise again, as the points run.
    std::ranges::reverse(outline);
    return outline;
}

}  // namespace

// The setters for single points go through here, so none can forget to mark the meshes. An index
// out of range throws.
SplineShape::Point& SplineShape::Change(int index) {
    m_isStale = true;
    return m_points.at(static_cast<size_t>(index));
}

void SplineShape::position(int index, Vector3 value) {
    Change(index).position = value;
}

void SplineShape::leftTangent(int index, Vector3 value) {
    Change(index).left = value;
}

void SplineShape::rightTangent(int index, Vector3 value) {
    Change(index).right = value;
}

void SplineShape::tangentMode(int index, TangentMode value) {
    Change(index).mode = value;
}

void SplineShape::spriteIndex(int index, int value) {
    Change(index).sprite = value;
}

void SplineShape::InsertPoint(int index, Vector3 position) {
    // Below 0 it goes to the front, beyond the count to the end.
    m_points.insert(m_points.begin() + std::clamp(index, 0, pointCount()), Point{position});
    m_isStale = true;
}

// The first edge speaks for all; without it the height is 0 and offsets have no effect.
float SplineShape::EdgeHeight() const {
    return m_edges.empty() || !m_edges.front() ? 0 : m_edges.front()->worldSize().y;
}

bool SplineShape::WearsEdge(const Sample& sample) const {
    // A negative number becomes a huge one here and so means no edge.
    auto edge = static_cast<size_t>(sample.sprite);
    return edge < m_edges.size() && m_edges[edge];
}

std::vector<SplineShape::Sample> SplineShape::Samples() const {
    std::vector<Sample> samples;
    for (size_t i = 0; i < m_points.size(); ++i) {
        const Point& from = m_points[i];
        // The last point leads back to the first, which closes the line.
        const Point& to = m_points[(i + 1) % m_points.size()];
        Vector2 a = from.position.flat(), d = to.position.flat();
        Vector2 b = a + from.right.flat(), c = d + to.left.flat();
        // Without tangents on either side the curve is straight, and one piece is enough.
        int pieces = from.right == Vector3() && to.left == Vector3() ? 1 : PiecesOf(a, b, c, d);
        for (int piece = 0; piece < pieces; ++piece) {
            // The end of a curve is left out, since the next one starts with it.
            Vector2 place = OnCurve(a, b, c, d, static_cast<float>(piece) / static_cast<float>(pieces));
            // Equal neighbours are skipped, as no direction could be found between them. Each
            // sample takes the sprite of the point where its curve begins.
            if (samples.empty() || samples.back().place != place) samples.push_back({place, from.sprite});
        }
    }
    return samples;
}

std::vector<Vector2> SplineShape::Outline(float offset) const {
    std::vector<Sample> samples = Samples();
    std::vector<Vector2> ways = WaysOut(samples);
    for (size_t i = 0; i < ways.size(); ++i) ways[i] = samples[i].place + ways[i] * (offset * EdgeHeight());
    return WithoutCrossings(ways);
}

void SplineShape::RebuildCollider() {
    if (auto* collider = Get<PolygonCollider>()) collider->points(Outline(m_colliderOffset));
}

void SplineShape::BuildMeshes() const {
    m_isStale = false;
    // The filling's texture places depend on the matrix, so Draw compares it with this one.
    m_builtAt = object().toWorld();
    m_box = {};
    m_fillingMesh.Clear();
    m_edgeMeshes.resize(m_edges.size());
    for (Mesh& mesh : m_edgeMeshes) mesh.Clear();
    std::vector<Sample> samples = Samples();
    // Comes after the clearing, so that a shape reduced to two points shows nothing of its former
    // self.
    if (samples.size() < 3) return;

    std::vector<Vector2> places;
    for (auto& sample : samples) places.push_back(sample.place);
    FillOutline(m_fillingMesh, places, m_color);
    // The filling hangs in the world, so that two grounds side by side show no seam.
    Vector2 tile = m_filling ? m_filling->worldSize() : Vector2{1, 1};
    for (Corner& corner : m_fillingMesh.corners) corner.texture = m_builtAt.Point(corner.place) / tile;

    std::vector<Vector2> ways = WaysOut(samples);
    float outwards = SideOut(samples);
    float way = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        size_t next = (i + 1) % samples.size();
        float wayBefore = way;
        // Grows over bare pieces too, so the picture along the edge depends only on the distance
        // from the first point.
        way += Distance(places[i], places[next]);
        auto edge = static_cast<size_t>(samples[i].sprite);
        // Strips reach half their height to each side, so a whole one leaves room for edges like
        // the first. Bare pieces count as well.
        m_box.Add(places[i] + ways[i] * EdgeHeight());
        m_box.Add(places[i] - ways[i] * EdgeHeight());
        if (!WearsEdge(samples[i])) continue;
        const Sprite& sprite = *m_edges[edge];
        Vector2 size = sprite.worldSize();
        Mesh& mesh = m_edgeMeshes[edge];
        auto add = [&](Vector2 place, Vector2 out, float along, float side) {
            // Lengths are measured in pictures: 3 units along a sprite 2 wide is 1.5. The
            // picture's top lies outside.
            mesh.corners.push_back(
                {place + out * (side * size.y / 2), {along / size.x, side > 0 ? 1.0f : 0.0f}, m_color, {}});
        };
        // Where nothing is drawn around the corner, the strip is cut off squarely.
        Vector2 square = (places[next] - places[i]).Normalized().Left() * outwards;
        // Two pieces with edges use the same way at their common point, so their strips meet
        // without a gap.
        Vector2 outHere = WearsEdge(samples[(i + samples.size() - 1) % samples.size()]) ? ways[i] : square;
        Vector2 outThere = WearsEdge(samples[next]) ? ways[next] : square;
        // Around the quad: inside and outside here, then outside and inside there.
        add(places[i], outHere, wayBefore, -1);
        add(places[i], outHere, wayBefore, 1);
        add(places[next], outThere, way, 1);
        add(places[next], outThere, way, -1);
        mesh.CloseQuad();
    }
}

Box SplineShape::bounds() const {
    // Moving the object needs no new build here, as `m_box` is in the shape's own axes.
    if (m_isStale) BuildMeshes();
    Box box;
    if (m_box.isEmpty()) return box;
    // All four corners are needed once the object is turned: at 45 degrees, the least and greatest
    // corner of a square lie above each other and would give a box without width.
    for (Vector2 corner :
         {m_box.min, Vector2{m_box.min.x, m_box.max.y}, m_box.max, Vector2{m_box.max.x, m_box.min.y}})
        box.Add(object().toWorld().Point(corner));
    return box;
}

void SplineShape::Draw(Painter& painter) {
    // Unlike bounds, this also builds anew when the object has moved, because the filling hangs in
    // the world.
    if (m_isStale || m_builtAt != object().toWorld()) BuildMeshes();
    if (m_filling) {
        Paint paint = PaintWith(&m_filling->texture());
        // Only an opaque colour on a solid sprite surely covers what lies behind, and a material
        // could change that.
        paint.hides = m_color.a >= 1 && !material() && m_filling->isSolid();
        painter.Draw(m_fillingMesh, paint, object().toWorld());
    }
    // After the filling, so that the edges lie on top of it.
    for (size_t i = 0; i < m_edgeMeshes.size(); ++i)
        if (m_edges[i]) painter.Draw(m_edgeMeshes[i], PaintWith(&m_edges[i]->texture()), object().toWorld());
}
