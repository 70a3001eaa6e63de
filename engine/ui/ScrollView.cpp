/*
 * Moves a content object behind a window by drag, wheel or `position`. Measuring is done in the
 * window's own coordinates; `Gap` says how far content is from where it may rest, and `Move`
 * shifts it. A drag places the content directly, while `OnLateFrame` measures its speed, lets it
 * run on after release, pulls it back to the edges and reports a changed position.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

namespace {

// After one second of running on, 13.5% of the speed is left.
constexpr float speedKeptInSecond = 0.135f;
constexpr float elasticTime = 0.1f;
constexpr float wheelStep = 60;
constexpr float slowest = 1;

/// The further it is pulled, the less it gives way.
float Stretched(float pull, float window) {
    // In a window of 400, a pull of 100 gives 1 - 1 / 1.1375, about 0.12, and so moves 48. However
    // long the pull, the result stays below the window's size.
    float give = 1 - 1 / (std::abs(pull) * 0.55f / std::max(window, 1.0f) + 1);
    return std::copysign(give * window, pull);
}

}  // namespace

Rectangle* ScrollView::content() const {
    return m_content ? m_content->rect() : nullptr;
}

Rectangle& ScrollView::viewport() const {
    return m_viewport && m_viewport->rect() ? *m_viewport->rect() : object().MakeRect();
}

Box ScrollView::WindowBox() const {
    return viewport().box();
}

Box ScrollView::ContentBox() const {
    // All four corners are taken over, so a scaled or turned content is measured by the upright
    // box around it.
    Vector2 corners[4];
    content()->Corners(corners);
    Matrix toWindow = viewport().object().toWorld().Inverse();
    Box box;
    for (Vector2 corner : corners) box.Add(toWindow.Point(corner));
    return box;
}

// How far content must move to leave no empty room, 0 if it needn't. In a window from 0 to 100,
// content from 10 to 300 gives -10. A direction that isn't scrolled gives 0.
Vector2 ScrollView::Gap(const Box& content) const {
    Box window = WindowBox();
    auto along = [](float low, float high, float windowLow, float windowHigh, bool sticksHigh) {
        // What fits stays at its beginning: the left or the upper edge.
        if (high - low <= windowHigh - windowLow) return sticksHigh ? windowHigh - high : windowLow - low;
        if (low > windowLow) return windowLow - low;
        return high < windowHigh ? windowHigh - high : 0;
    };
    return {m_horizontal ? along(content.min.x, content.max.x, window.min.x, window.max.x, false) : 0,
            m_vertical ? along(content.min.y, content.max.y, window.min.y, window.max.y, true) : 0};
}

// `by` is in the window's units and is turned into world units here. Callers make sure that there
// is content.
void ScrollView::Move(Vector2 by) {
    if (!m_horizontal) by.x = 0;
    if (!m_vertical) by.y = 0;
    if (by == Vector2()) return;
    Object& moved = *m_content;
    moved.position(moved.position().flat() + viewport().object().toWorld().Vector(by));
}

// From 0 at the left or bottom to 1 at the right or top, and beyond while content is stretched
// past an edge. What fits counts as left and top.
Vector2 ScrollView::position() const {
    if (!content()) return {};
    Box window = WindowBox(), inner = ContentBox();
    Vector2 way = inner.Size() - window.Size(), gone = window.min - inner.min;
    return {way.x > 0 ? gone.x / way.x : 0, way.y > 0 ? gone.y / way.y : 1};
}

void ScrollView::position(Vector2 value) {
    if (!content()) return;
    // The box measured below depends on sizes that a layout may still have to set.
    Layout::Update();
    Box window = WindowBox(), inner = ContentBox();
    Vector2 way = inner.Size() - window.Size();
    Vector2 wanted = window.min - way * value;
    // Otherwise the old speed would carry content away from the place just set.
    m_velocity = {};
    Move({way.x > 0 ? wanted.x - inner.min.x : 0, way.y > 0 ? wanted.y - inner.min.y : 0});
}

Vector2 ScrollView::InWindow(Vector2 screen) const {
    auto* canvas = object().GetAbove<Canvas>();
    return viewport().object().toWorld().Inverse().Point(canvas ? canvas->ToWorld(screen) : screen);
}

void ScrollView::OnInitializePotentialDrag(const Pointer&) {
    m_velocity = {};
}

void ScrollView::OnBeginDrag(const Pointer& pointer) {
    if (!content()) return;
    m_isDragged = true;
    m_grip = InWindow(pointer.position);
    m_start = ContentBox().min;
}

void ScrollView::OnDrag(const Pointer& pointer) {
    if (!m_isDragged || !content()) return;
    Box inner = ContentBox();
    // Reckoned from where the drag began, not from the last event, so content returns under the
    // finger after a stretch.
    Vector2 by = m_start + InWindow(pointer.position) - m_grip - inner.min;
    Vector2 gap = Gap({inner.min + by, inner.max + by});
    by += gap;
    // The gap, now closed, is opened again by its stretched share: pulled 100 too far in a window
    // of 400, content ends 48 beyond the edge.
    if (m_isElastic) {
        Vector2 window = WindowBox().Size();
        by = by - Vector2{Stretched(gap.x, window.x), Stretched(gap.y, window.y)};
    }
    Move(by);
}

void ScrollView::OnEndDrag(const Pointer&) {
    m_isDragged = false;
}

void ScrollView::OnDisable() {
    m_isDragged = false;
}

void ScrollView::OnScroll(const Pointer& pointer) {
    if (!content()) return;
    // A wheel turns only one way; where nothing goes up or down it moves sideways.
    Vector2 turns = m_vertical ? pointer.wheel : Vector2{pointer.wheel.x - pointer.wheel.y, 0};
    Box inner = ContentBox();
    // Turning up moves content down by 60 units a turn, which shows what is above it.
    Vector2 by = turns * -wheelStep;
    m_velocity = {};
    // The wheel stops at the edges, elastic or not.
    Move(by + Gap({inner.min + by, inner.max + by}));
}

void ScrollView::OnLateFrame() {
    float seconds = Clock::realFrameTime();
    if (!content() || seconds <= 0) return;
    Box inner = ContentBox();
    if (m_isDragged) {
        Vector2 speed = (inner.min - m_last.min) / seconds;
        // Smoothed, so one uneven frame doesn't decide the throw: at 60 frames a second a quarter
        // of the new speed comes in. The first frame has nothing to compare with.
        if (!m_last.isEmpty()) m_velocity = Lerp(m_velocity, speed, std::min(seconds * 15, 1.0f));
    } else {
        Vector2 gap = Gap(inner), by;
        auto along = [&](float gap, float& speed) {
            if (std::abs(gap) > 0.01f) {
                // Beyond an edge the throw ends and only the pull back counts.
                speed = 0;
                // At 60 frames a second, about 39% of the gap closes in each.
                return m_isElastic ? gap * std::min(1 - std::exp(-seconds * 3 / elasticTime), 1.0f) : gap;
            }
            // The power of the frame's length makes the slowing independent of the frame rate.
            speed = m_inertia ? speed * std::pow(speedKeptInSecond, seconds) : 0;
            if (std::abs(speed) < slowest) speed = 0;
            return speed * seconds + gap;
        };
        by.x = along(gap.x, m_velocity.x);
        by.y = along(gap.y, m_velocity.y);
        // Cuts a throw off at the edge, where an elastic view would overshoot.
        if (!m_isElastic) by += Gap({inner.min + by, inner.max + by});
        if (by != Vector2()) {
            Move(by);
            inner = ContentBox();
        }
    }
    // Compares the box first, then the value, so listeners hear only of a changed position. Both
    // are stored before the call.
    if (inner == m_last) return;
    m_last = inner;
    Vector2 value = position();
    if (value == m_lastValue) return;
    m_lastValue = value;
    changed(value);
}

static const Known<ScrollView> known("ScrollView");
