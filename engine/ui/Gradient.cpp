/*
 * Multiplies the colours of a mesh by a gradient along one axis. Colours run evenly between the
 * corners of a triangle, so Change first cuts the triangles at each stop inside the box and then
 * colours every corner by its place. The setters ask for a new shape only when the value differs.
 */
#include "engine/ui/Gradient.h"

#include <algorithm>

#include "engine/objects/Known.h"

namespace {

float Along(bool isUpright, Vector2 place) {
    return isUpright ? place.y : place.x;
}

/// Cuts triangles that cross a line, so that the colour can bend there.
void CutAt(Mesh& mesh, bool isUpright, float line) {
    std::vector<uint16_t> whole;
    std::swap(whole, mesh.triangles);
    auto side = [&](uint16_t corner) { return Along(isUpright, mesh.corners[corner].place) - line; };
    auto between = [&](uint16_t a, uint16_t b) {
        // Distances of 3 and -1 give 3 / 4, so the new corner lies three quarters of the way from
        // a to b. The two must lie on different sides, or the divisor could be 0.
        float t = side(a) / (side(a) - side(b));
        Corner from = mesh.corners[a], to = mesh.corners[b];
        mesh.corners.push_back({Lerp(from.place, to.place, t), Lerp(from.texture, to.texture, t),
                                Lerp(from.color, to.color, t), from.extra});
        return static_cast<uint16_t>(mesh.corners.size() - 1);
    };
    for (size_t i = 0; i + 2 < whole.size(); i += 3) {
        uint16_t a = whole[i], b = whole[i + 1], c = whole[i + 2];
        // Turn it until a alone is on its side.
        auto isAlone = [&](uint16_t x, uint16_t y, uint16_t z) {
            // A product below 0 means opposite sides. Distances 2, -1, -3 leave the first corner
            // alone; 0, 1, 2 leave none, as that triangle only touches the line.
            return side(x) * std::min(side(y), side(z)) < 0 && side(x) * std::max(side(y), side(z)) <= 0;
        };
        // Two turns are enough to try all three corners, and turning keeps the winding.
        for (int turn = 0; turn < 2 && !isAlone(a, b, c); ++turn) std::tie(a, b, c) = std::tuple(b, c, a);
        if (!isAlone(a, b, c)) {
            mesh.triangles.insert(mesh.triangles.end(), {a, b, c});
            continue;
        }
        // The tip at a becomes one triangle, and the four-sided rest is split into two.
        uint16_t ab = between(a, b), ac = between(a, c);
        mesh.triangles.insert(mesh.triangles.end(), {a, ab, ac, ab, b, c, c, ac, ab});
    }
}

}  // namespace

void Gradient::stops(std::vector<Stop> value) {
    // At least one stop has to remain, since first, second and At read the ends without asking.
    if (value.empty()) value = {{}};
    if (m_stops == value) return;
    m_stops = std::move(value);
    ShapeChanged();
}

void Gradient::first(Color value) {
    if (m_stops.front().color == value) return;
    m_stops.front().color = value;
    ShapeChanged();
}

void Gradient::second(Color value) {
    if (m_stops.back().color == value) return;
    m_stops.back().color = value;
    ShapeChanged();
}

void Gradient::isUpright(bool value) {
    if (m_isUpright == value) return;
    m_isUpright = value;
    ShapeChanged();
}

Color Gradient::At(float place) const {
    auto next =
        std::find_if(m_stops.begin(), m_stops.end(), [&](const Stop& stop) { return stop.at > place; });
    // Before the first stop and after the last the end colours hold. Between stops at 0.2 and 0.6,
    // a place of 0.3 is 0.1 / 0.4 = 0.25 of the way. The next stop lies beyond the place and the
    // one before does not, so the divisor is above 0.
    if (next == m_stops.begin()) return next->color;
    if (next == m_stops.end()) return m_stops.back().color;
    const Stop& before = *std::prev(next);
    return Lerp(before.color, next->color, (place - before.at) / (next->at - before.at));
}

void Gradient::Change(Mesh& mesh, const Box& box) {
    float start = Along(m_isUpright, box.min), length = Along(m_isUpright, box.Size());
    // A box without length would divide by zero below.
    if (length <= 0) return;
    for (const Stop& stop : m_stops)
        if (stop.at > 0 && stop.at < 1) CutAt(mesh, m_isUpright, start + stop.at * length);
    for (Corner& corner : mesh.corners)
        corner.color = corner.color * At((Along(m_isUpright, corner.place) - start) / length);
}

static const Known<Gradient> known("Gradient");
