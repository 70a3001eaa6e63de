/*
 * Cuts craters into a spline outline by turning its segments into rows of height samples and
 * lowering those inside a blast. A cut runs over the curves, notes the outermost changed samples
 * and then walks outward from them to cut back steep slopes. The first change to a curve inserts
 * its samples into the spline, which renumbers later points, so the parent then has all curves
 * shift their indices. Linked curves share an end point, and both copies of that sample must keep
 * the same height. The collider waits until ApplyChanges finds a change.
 */
#include "game/arena/ground/DestroyableCurves.h"

#include <algorithm>
#include <cmath>

namespace {

Vector2 OnCurve(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t) {
    float s = 1 - t;
    return p0 * (s * s * s) + p1 * (3 * s * s * t) + p2 * (3 * s * t * t) + p3 * (t * t * t);
}

/// As many points as before between the ends, but evenly spread along x.
std::vector<Vector2> EvenInX(const std::vector<Vector2>& line, float pointsPerUnit) {
    float width = std::abs(line.back().x - line.front().x);
    // A width of 10 at 0.5 points per unit gives ceil(5) - 1 = 4 inner points, 2 apart. A density
    // of 0 leaves just the two ends.
    int between = std::max(0, static_cast<int>(std::ceil(width * pointsPerUnit)) - 1);
    std::vector<Vector2> even = {line.front()};
    float step = width / static_cast<float>(between + 1);
    float walked = 0;
    for (size_t i = 1; i < line.size(); ++i) {
        float length = std::abs(line[i].x - line[i - 1].x);
        while (static_cast<int>(even.size()) <= between) {
            float wanted = step * static_cast<float>(even.size());
            // The wanted point lies beyond this piece, so go on to the following one. The last
            // piece takes whatever is left, since rounding could otherwise lose a point.
            if (wanted > walked + length && i + 1 < line.size()) break;
            // An upright piece has no length in x and would divide by zero.
            float share = length > 0 ? Clamp01((wanted - walked) / length) : 0;
            Vector2 point = Lerp(line[i - 1], line[i], share);
            // Exactly even, since the rim of a crater is upright: a hair aside it is deep or not there.
            float x = line.front().x + (line.back().x - line.front().x) * static_cast<float>(even.size()) /
                                           static_cast<float>(between + 1);
            if (std::abs(point.x - x) < 0.001f) point.x = x;
            even.push_back(point);
        }
        walked += length;
    }
    even.push_back(line.back());
    return even;
}

}  // namespace

// One segment

DestroyableGround::DestroyableCurve::DestroyableCurve(DestroyableCurves& parent, int segment)
    : m_parent(parent),
      m_settings(parent.settings()),
      m_spline(parent.spline()),
      m_startIndex(segment),
      m_endIndex((segment + 1) % m_spline.pointCount()),
      m_points(Sample()),
      m_count(static_cast<int>(m_points.size())) {
    // The heights before any cut are kept, because maxDepth is measured from them: repeated blasts
    // in one place stop at the same floor.
    for (Vector2 point : m_points) m_initialHeight.push_back(point.y);
    UpdateBox();
}

// Tangents are offsets from their points, so adding them gives the inner control points of a cubic
// Bézier curve. Equal steps of t are not equal steps in x, which is why the line goes through
// EvenInX before it is kept.
std::vector<Vector2> DestroyableGround::DestroyableCurve::Sample() const {
    Vector2 p0 = m_spline.position(m_startIndex).flat(), p3 = m_spline.position(m_endIndex).flat();
    Vector2 p1 = p0 + m_spline.rightTangent(m_startIndex).flat(),
            p2 = p3 + m_spline.leftTangent(m_endIndex).flat();
    float density = m_settings.pointsPerUnit();
    int between = static_cast<int>(std::ceil(std::abs(p3.x - p0.x) * density));
    std::vector<Vector2> line = {p0};
    for (int k = 1; k <= between; ++k)
        line.push_back(OnCurve(p0, p1, p2, p3, static_cast<float>(k) / static_cast<float>(between + 1)));
    line.push_back(p3);
    return EvenInX(line, density);
}

void DestroyableGround::DestroyableCurve::LinkTo(DestroyableCurve& next) {
    m_next = &next;
    next.m_previous = this;
}

void DestroyableGround::DestroyableCurve::UpdateBox() {
    m_aabb = {};
    for (Vector2 point : m_points) m_aabb.Add(point);
}

float DestroyableGround::DestroyableCurve::minInitialHeight() const {
    return *std::min_element(m_initialHeight.begin(), m_initialHeight.end());
}

float DestroyableGround::DestroyableCurve::GetHeight(int index) const {
    // Adding m_count brings negative indices into range: with 6 samples, -1 becomes 5.
    return m_points[static_cast<size_t>((index % m_count + m_count) % m_count)].y;
}

// The top of the blast is not tested, because RemoveVolume also lowers ground that stands above
// it. The box is renewed in CollectChanges; until then it may be too high after a cut, which costs
// a needless pass but misses nothing.
bool DestroyableGround::DestroyableCurve::Overlaps(float volumeBottom, float volumeLeft,
                                                   float volumeRight) const {
    return volumeBottom <= m_aabb.max.y && volumeRight >= m_aabb.min.x && volumeLeft <= m_aabb.max.x;
}

void DestroyableGround::DestroyableCurve::RemoveVolume(Vector2 position, float radius, int& leftChangedPoint,
                                                       int& rightChangedPoint, float flatteringRatio) {
    leftChangedPoint = rightChangedPoint = -1;
    radius *= m_settings.exposionRangeRatio();
    float left = position.x - radius, right = position.x + radius, bottom = position.y - radius;
    if (!Overlaps(bottom, left, right)) return;
    // Either ratio at 1 leaves a flat cut at the height of the blast's centre.
    float depth = Clamp01(1 - m_settings.exposionFlatteningRangeRatio()) * Clamp01(1 - flatteringRatio);
    for (int i = 0; i < m_count; ++i) {
        Vector2 point = m_points[static_cast<size_t>(i)];
        if (point.x < left || point.x > right || point.y < bottom) continue;
        float across = point.x - position.x;
        float base = m_settings.useFlatBottom() ? m_parent.minInitialHeight()
                                                : m_initialHeight[static_cast<size_t>(i)];
        // The lower half of a circle, squeezed by `depth` and stopped at the floor. For a centre
        // at height 5, radius 2 and depth 1, the sample right below gets 3 and one 1.2 aside gets
        // 5 - 1.6 = 3.4.
        float height =
            std::max(position.y - depth * std::sqrt(std::max(0.0f, radius * radius - across * across)),
                     base - m_settings.maxDepth());
        // A blast never raises ground: a sample already below the crater keeps its height and
        // doesn't count as changed.
        if (height >= point.y) continue;
        if (leftChangedPoint < 0) leftChangedPoint = i;
        rightChangedPoint = i;
        // The split that this may cause leaves m_points alone, so `i` stays valid.
        SetHeight(i, height, true, true);
    }
}

void DestroyableGround::DestroyableCurve::SetHeight(int index, float height, bool changeSpline,
                                                    bool changeNeighbors) {
    int i = (index % m_count + m_count) % m_count;
    m_points[static_cast<size_t>(i)].y = height;
    if (changeSpline) {
        Split();
        // Only after the split does sample i lie i points behind m_startIndex. The remainder
        // matters for the segment that closes the outline: start 3, sample 5 and 8 points give
        // point 0.
        int point = (m_startIndex + i) % m_spline.pointCount();
        m_spline.position(point, Vector3(m_points[static_cast<size_t>(i)]));
        m_spline.leftTangent(point, {});
        m_spline.rightTangent(point, {});
        // What begins at the end of a chain was not cut: a ramp, or the hidden side of a seam.
        if (i < m_count - 1 || m_next) m_spline.spriteIndex(point, m_settings.burntSpriteIndex());
    }
    // The neighbour holds a copy of this end sample. The copy is set without changeSpline, as the
    // common point has already moved, and without changeNeighbors, which would send the call
    // straight back.
    if (changeNeighbors && i == 0 && m_previous) {
        // This split can renumber the outline, so the point index worked out above must not be
        // used after it.
        if (changeSpline) m_previous->Split();
        m_previous->SetHeight(m_previous->m_count - 1, height, false, false);
    } else if (changeNeighbors && i == m_count - 1 && m_next) {
        if (changeSpline) m_next->Split();
        m_next->SetHeight(0, height, false, false);
    }
    m_hasChanges = true;
}

void DestroyableGround::DestroyableCurve::Split() {
    if (m_splitted) return;
    m_splitted = true;
    m_hasChanges = true;
    int inner = m_count - 2;
    for (int i = 1; i <= inner; ++i)
        m_spline.InsertPoint(m_startIndex + i, Vector3(m_points[static_cast<size_t>(i)]));
    // Brings the stored indices up to date, this curve's own m_endIndex included, before the code
    // below uses it.
    m_parent.ShiftAfterSplit(m_startIndex, inner);

    // Smooth tangents keep the drawn line where it was.
    constexpr float reach = 0.33f;
    for (int i = 1; i <= inner; ++i) {
        Vector2 before = m_points[static_cast<size_t>(i) - 1], own = m_points[static_cast<size_t>(i)],
                after = m_points[static_cast<size_t>(i) + 1];
        // On a straight line the two directions add up to length 2, so a handle becomes 0.33 of
        // the distance to its neighbour: 0.66 for points 2 apart. At a bend the sum is shorter,
        // and so are the handles.
        Vector2 along = ((own - before).Normalized() + (after - own).Normalized()) * (0.5f * reach);
        int point = m_startIndex + i;
        m_spline.tangentMode(point, SplineShape::TangentMode::Continuous);
        m_spline.leftTangent(point, Vector3(-along * Distance(before, own)));
        m_spline.rightTangent(point, Vector3(along * Distance(own, after)));
    }
    // The end handles spanned the whole segment. They keep their direction but are cut to the gap
    // to the nearest sample.
    Vector2 first = m_spline.rightTangent(m_startIndex).flat().Normalized();
    Vector2 last = m_spline.leftTangent(m_endIndex).flat().Normalized();
    m_spline.tangentMode(m_startIndex, SplineShape::TangentMode::Continuous);
    m_spline.tangentMode(m_endIndex, SplineShape::TangentMode::Continuous);
    m_spline.rightTangent(m_startIndex, Vector3(first * (reach * Distance(m_points[0], m_points[1]))));
    m_spline.leftTangent(m_endIndex,
                         Vector3(last * (reach * Distance(m_points.back(), m_points[m_points.size() - 2]))));
}

// After a split at point 3 with 4 new points, a curve from 5 to 6 runs from 9 to 10, while the
// split one keeps its start and its end goes from 4 to 8. An end at point 0 stays there.
void DestroyableGround::DestroyableCurve::Shift(int firstPoint, int shiftCount) {
    if (m_startIndex > firstPoint) m_startIndex += shiftCount;
    if (m_endIndex > firstPoint) m_endIndex += shiftCount;
}

// Linked ends are one point, so crossing over skips an index: with 6 samples each, -1 is sample 4
// of the previous curve and 6 is sample 1 of the next. On failure `own` stays negative or too
// large, which tells GetContinuousPosition at which side the chain ended.
bool DestroyableGround::DestroyableCurve::Locate(int index, DestroyableCurve*& curve, int& own) {
    curve = this;
    own = index;
    while (own < 0) {
        if (!curve->m_previous) return false;
        curve = curve->m_previous;
        own += curve->m_count - 1;
    }
    while (own >= curve->m_count) {
        if (!curve->m_next) return false;
        own += 1 - curve->m_count;
        curve = curve->m_next;
    }
    return true;
}

Vector2 DestroyableGround::DestroyableCurve::GetContinuousPosition(int index) {
    DestroyableCurve* curve;
    int own;
    if (!Locate(index, curve, own)) return own < 0 ? curve->m_points.front() : curve->m_points.back();
    return curve->m_points[static_cast<size_t>(own)];
}

void DestroyableGround::DestroyableCurve::SetContinuousHeight(int index, float height) {
    DestroyableCurve* curve;
    int own;
    if (Locate(index, curve, own)) curve->SetHeight(own, height, true, true);
}

void DestroyableGround::DestroyableCurve::SmoothEdge(int pointIndex, float maxOffset) {
    // Past the end of a chain the end's own height is read back, so nothing there counts as too
    // steep.
    float height = GetContinuousPosition(pointIndex).y;
    for (int neighbour : {pointIndex - 1, pointIndex + 1})
        if (height < GetContinuousPosition(neighbour).y - maxOffset)
            SetContinuousHeight(neighbour, height + maxOffset);
}

bool DestroyableGround::DestroyableCurve::CollectChanges() {
    if (!m_hasChanges) return false;
    m_hasChanges = false;
    UpdateBox();
    return true;
}

// All segments

DestroyableGround::DestroyableCurves::DestroyableCurves(SplineShape& controller,
                                                        const DestroyableGroundSettings& settings,
                                                        const std::vector<bool>& destroyableSegments)
    : m_controller(controller), m_spline(controller), m_settings(settings) {
    // With -2, segment 0 doesn't seem to follow a segment -1.
    int previousSegment = -2;
    for (int i = 0; i < static_cast<int>(destroyableSegments.size()); ++i) {
        if (!destroyableSegments[static_cast<size_t>(i)]) continue;
        auto& curve = m_curves.emplace_back(std::make_unique<DestroyableCurve>(*this, i));
        if (previousSegment == i - 1) m_curves[m_curves.size() - 2]->LinkTo(*curve);
        previousSegment = i;
    }
    // The last segment ends where the first begins, so linking them lets a cut run on over the
    // seam.
    if (destroyableSegments.size() > 1 && destroyableSegments.front() && destroyableSegments.back())
        m_curves.back()->LinkTo(*m_curves.front());
    // The first curve sets the value, as the initial 0 would otherwise win over heights above
    // zero.
    for (auto& curve : m_curves)
        m_minInitialHeight = curve == m_curves.front()
                                 ? curve->minInitialHeight()
                                 : std::min(m_minInitialHeight, curve->minInitialHeight());
}

bool DestroyableGround::DestroyableCurves::RemoveVolume(Vector2 position, float radius,
                                                        float flatteringRatio) {
    m_edges.clear();
    for (int i = 0; i < std::ssize(m_curves); ++i) {
        int left, right;
        m_curves[static_cast<size_t>(i)]->RemoveVolume(position, radius, left, right, flatteringRatio);
        if (left >= 0) m_edges.push_back({i, left});
        if (right >= 0 && right != left) m_edges.push_back({i, right});
    }
    if (m_edges.empty()) return false;
    if (m_settings.maxElevationAngle() >= 90) return true;

    // No longer way than this is cut back, however deep the crater.
    constexpr int farthest = 299;
    // Samples lie about 1 / pointsPerUnit apart, so at 45 degrees and 2 points per unit a
    // neighbour may be 0.5 higher.
    float maxOffset = std::tan(m_settings.maxElevationAngle() * toRadians) / m_settings.pointsPerUnit();
    for (auto [curveIndex, point] : m_edges) {
        DestroyableCurve& curve = *m_curves[static_cast<size_t>(curveIndex)];
        curve.SmoothEdge(point, maxOffset);
        // This goes outward because each step measures against a sample that the step before may
        // have lowered. The walk passes into linked curves and splits those it lowers.
        for (int way = 1; way <= farthest; ++way) {
            curve.SmoothEdge(point - way, maxOffset);
            curve.SmoothEdge(point + way, maxOffset);
        }
    }
    return true;
}

bool DestroyableGround::DestroyableCurves::ApplyChanges() {
    // With |= the call is made for each curve even after one has reported a change. It must be, as
    // it also clears the curve's flag and renews its box.
    for (auto& curve : m_curves) m_hasChanges |= curve->CollectChanges();
    if (!m_hasChanges) return false;
    m_hasChanges = false;
    m_controller.RebuildCollider();
    return true;
}

void DestroyableGround::DestroyableCurves::ShiftAfterSplit(int firstPoint, int shiftCount) {
    for (auto& curve : m_curves) curve->Shift(firstPoint, shiftCount);
}
