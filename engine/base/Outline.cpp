/*
 * Measures outlines and cuts them into triangles or convex pieces. ConvexPieces has Clipper
 * resolve an outline that crosses itself; AddPieces then cuts each outline into triangles and
 * joins neighbours while they stay convex and within the allowed corners. Triangles and pieces are
 * lists of indices into the points, ordered so that their area is positive, and the tests for ears
 * and convexity rely on that order.
 */
#include "engine/base/Outline.h"

#include <algorithm>
#include <clipper.hpp>

namespace {

// Points on an edge count as inside. The corners must run in the direction of positive area.
bool IsInside(Vector2 a, Vector2 b, Vector2 c, Vector2 point) {
    return Cross(b - a, point - a) >= 0 && Cross(c - b, point - b) >= 0 && Cross(a - c, point - c) >= 0;
}

/// An ear is a corner that can be cut off without touching the rest.
bool IsEar(std::span<const Vector2> points, const std::vector<int>& left, size_t at) {
    size_t count = left.size();
    auto point = [&](size_t index) { return points[static_cast<size_t>(left[index % count])]; };
    Vector2 a = point(at + count - 1), b = point(at), c = point(at + 1);
    // A straight or inward corner can't be an ear.
    if (Cross(b - a, c - b) <= 0) return false;
    for (size_t i = at + 2; i < at + count - 1; ++i) {
        Vector2 other = point(i);
        // An outline that touches itself has several points in one place; those on the ear's own
        // corners must not block it.
        if (other != a && other != b && other != c && IsInside(a, b, c, other)) return false;
    }
    return true;
}

bool AreCrossing(Vector2 a, Vector2 b, Vector2 c, Vector2 d) {
    // Each edge must have the other's ends on opposite sides. A product of 0 means that they only
    // touch, which doesn't count.
    return Cross(b - a, c - a) * Cross(b - a, d - a) < 0 && Cross(d - c, a - c) * Cross(d - c, b - c) < 0;
}

// Compares edges that share no corner: j starts two further on, and the first check leaves out the
// last edge beside the first one. The inner loop is empty for the last i, so points[i + 1] stays
// in range.
bool CrossesItself(std::span<const Vector2> points) {
    size_t count = points.size();
    for (size_t i = 0; i < count; ++i)
        for (size_t j = i + 2; j < count; ++j)
            if ((j + 1) % count != i &&
                AreCrossing(points[i], points[i + 1], points[j], points[(j + 1) % count]))
                return true;
    return false;
}

std::vector<std::vector<Vector2>> WithoutCrossings(std::span<const Vector2> points) {
    constexpr double grain = 10000;  // the library counts in whole numbers
    ClipperLib::Path path;
    for (Vector2 point : points)
        path.emplace_back(std::llround(static_cast<double>(point.x) * grain),
                          std::llround(static_cast<double>(point.y) * grain));
    ClipperLib::Paths simple;
    // With non-zero filling both halves of a figure eight stay, although they run opposite ways
    // round.
    ClipperLib::SimplifyPolygon(path, simple, ClipperLib::pftNonZero);
    std::vector<std::vector<Vector2>> outlines;
    for (auto& one : simple) {
        auto& outline = outlines.emplace_back();
        for (auto& point : one)
            outline.push_back({static_cast<float>(static_cast<double>(point.X) / grain),
                               static_cast<float>(static_cast<double>(point.Y) / grain)});
    }
    return outlines;
}

bool IsConvex(std::span<const Vector2> points, const std::vector<int>& piece) {
    size_t count = piece.size();
    auto point = [&](size_t index) { return points[static_cast<size_t>(piece[index % count])]; };
    for (size_t i = 0; i < count; ++i)
        if (Cross(point(i + 1) - point(i), point(i + 2) - point(i + 1)) < 0) return false;
    return true;
}

/// Joins `other` to `piece` if they share an edge and stay convex together.
bool Join(std::span<const Vector2> points, std::vector<int>& piece, const std::vector<int>& other,
          size_t corners) {
    size_t a = piece.size(), b = other.size();
    // The two ends of the shared edge are counted twice, so two triangles make 3 + 3 - 2 = 4
    // corners.
    if (a + b - 2 > corners) return false;
    for (size_t i = 0; i < a; ++i)
        for (size_t j = 0; j < b; ++j) {
            // Both pieces run the same way round, so they pass their shared edge in opposite
            // directions.
            if (piece[i] != other[(j + 1) % b] || piece[(i + 1) % a] != other[j]) continue;
            std::vector<int> joined;
            // Goes once round `piece` from the end of the edge to its start, then adds the corners
            // of `other` that are not on the edge: {0, 1, 2} and {0, 2, 3} give {0, 1, 2, 3}.
            for (size_t k = 1; k <= a; ++k) joined.push_back(piece[(i + k) % a]);
            for (size_t k = 2; k < b; ++k) joined.push_back(other[(j + k) % b]);
            if (!IsConvex(points, joined)) return false;
            piece = std::move(joined);
            return true;
        }
    return false;
}

void AddPieces(std::vector<std::vector<Vector2>>& pieces, std::span<const Vector2> points, size_t corners) {
    std::vector<int> triangles = Outline::Triangles(points);
    std::vector<std::vector<int>> joined;
    for (size_t i = 0; i < triangles.size(); i += 3)
        joined.push_back({triangles[i], triangles[i + 1], triangles[i + 2]});
    for (size_t i = 0; i < joined.size(); ++i)
        for (size_t j = i + 1; j < joined.size(); ++j)
            if (Join(points, joined[i], joined[j], corners)) {
                joined.erase(joined.begin() + static_cast<ptrdiff_t>(j));
                // The grown piece may now fit one that it refused before, so all those behind it
                // are tried again.
                j = i;
            }
    for (auto& piece : joined) {
        auto& outline = pieces.emplace_back();
        for (int index : piece) outline.push_back(points[static_cast<size_t>(index)]);
    }
}

}  // namespace

// Adds up triangles that fan out from the first point; the sign tells which way round the outline
// runs. Measuring from that point keeps the numbers small for outlines far from zero, where floats
// are coarse.
float Outline::Area(std::span<const Vector2> points) {
    float twice = 0;
    for (size_t i = 0, last = points.size() - 1; i < points.size(); last = i++)
        twice += Cross(points[last] - points[0], points[i] - points[0]);
    return twice / 2;
}

bool Outline::Contains(std::span<const Vector2> points, Vector2 point) {
    bool isInside = false;
    for (size_t i = 0, last = points.size() - 1; i < points.size(); last = i++) {
        Vector2 a = points[last], b = points[i];
        // Counts the edges that a ray toward greater x meets; an odd number means inside. The
        // first check also rules out level edges, so the division is never by zero.
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
            isInside = !isInside;
    }
    return isInside;
}

// Measures from the last kept point, so small steps add up: with `least` 1, points at 0, 0.6 and
// 1.2 leave 0 and 1.2. The end is then trimmed where it comes too close to the start.
std::vector<Vector2> Outline::Thinned(std::span<const Vector2> points, float least) {
    std::vector<Vector2> kept;
    for (Vector2 point : points)
        if (kept.empty() || Distance(kept.back(), point) >= least) kept.push_back(point);
    while (kept.size() > 1 && Distance(kept.back(), kept.front()) < least) kept.pop_back();
    return kept;
}

// Cuts off one ear after another and returns three indices for each triangle; fewer than three
// points give none.
std::vector<int> Outline::Triangles(std::span<const Vector2> points) {
    std::vector<int> triangles;
    std::vector<int> left;
    for (size_t i = 0; i < points.size(); ++i) left.push_back(static_cast<int>(i));
    if (Area(points) < 0) std::reverse(left.begin(), left.end());
    size_t at = 0;
    // Counts corners refused in a row. Once it reaches the number left, all have been tried, and
    // the next one goes anyway, so the loop ends.
    size_t failures = 0;
    while (left.size() >= 3) {
        at %= left.size();
        // Outlines that touch themselves may run out of ears: then any corner goes.
        if (left.size() > 3 && failures < left.size() && !IsEar(points, left, at)) {
            ++at;
            ++failures;
            continue;
        }
        size_t count = left.size();
        int a = left[(at + count - 1) % count], b = left[at], c = left[(at + 1) % count];
        auto point = [&](int index) { return points[static_cast<size_t>(index)]; };
        // A flat or inward corner is dropped without a triangle.
        if (Cross(point(b) - point(a), point(c) - point(b)) > 0) triangles.insert(triangles.end(), {a, b, c});
        left.erase(left.begin() + static_cast<ptrdiff_t>(at));
        failures = 0;
        ++at;  // skipping a corner makes fatter triangles
    }
    return triangles;
}

std::vector<std::vector<Vector2>> Outline::ConvexPieces(std::span<const Vector2> points, size_t corners) {
    std::vector<std::vector<Vector2>> pieces;
    // Only crossing outlines go through Clipper, which rounds to its grid; the others keep their
    // exact points.
    if (CrossesItself(points))
        for (auto& outline : WithoutCrossings(points)) AddPieces(pieces, outline, corners);
    else
        AddPieces(pieces, points, corners);
    return pieces;
}
