/*
 * Brings a horizontal row to rest on one of its items. Scroll events work out the selected item
 * and, after a drag has begun, also the one to snap to; OnLateFrame then pulls the content there.
 * Drags, the wheel and SetSnapXElement meet in m_snappingItem, while the flags tell whether the
 * finger, the glide or the snapping moves the row. The container and the items must be set before
 * anything is measured.
 */
#include "game/ui/scrolling/SnapScroll.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/scrolling/ScrollController.h"

static const Known<SnapScroll> known("SnapScroll");

namespace {

// Anything slower is a trembling finger and has no direction.
constexpr float slowestDrag = 10;
// Blending alone would only come nearer and nearer, so within this distance the content is put
// right on its target.
constexpr float closeEnough = 0.1f;

}  // namespace

void SnapScroll::OnCreate() {
    if (!m_scrollRect) m_scrollRect = Get<ScrollView>();
    m_scrollRect->changed.Add(this, &SnapScroll::OnScrollChanged);
}

void SnapScroll::Init(Object& container) {
    m_inited = true;
    m_container = &container;
}

void SnapScroll::SetElements(std::vector<Ref<Object>> items) {
    m_items = std::move(items);
    // The old index may mean another item in the new row, or none.
    m_snappingItem.reset();
}

void SnapScroll::SetSnapXElement(int itemId, bool forced) {
    // Asked for first, so that a wrong index throws before anything has changed.
    float x = m_container ? GetItemScrollX(itemId) : 0;
    m_snappingItem = itemId;
    // Keeps the scroll events of the coming movement from choosing another item.
    m_needToUpdateSnap = false;
    if (forced && m_container)
        MoveTo(x);
    else
        m_forcedScroll = true;
}

float SnapScroll::GetItemScrollX(int itemNum) const {
    const Rectangle& item = *m_items.at(static_cast<size_t>(itemNum))->rect();
    float halfWidth = object().rect()->size().x / 2;
    // With a content 1000 wide, a window of 300 and an item 100 wide at 400, this is 500 - 400 +
    // 150 - 50 = 200. The content then begins at -300 and the item covers 100 to 200, the middle
    // of the window.
    return m_container->rect()->size().x / 2 - item.anchoredPosition().x + halfWidth - item.size().x / 2;
}

float SnapScroll::DistanceTo(int itemId) const {
    return std::abs(m_container->rect()->anchoredPosition().x - RestingX(itemId));
}

float SnapScroll::ReachedItem() const {
    float x = m_container->rect()->anchoredPosition().x;
    // Later items rest further left. With places 0, -100 and -200 and the content at -150, the
    // loop stops at item 1 and the result is 1.5.
    int item = 0;
    while (item + 1 < ItemsCount() && x < RestingX(item + 1)) ++item;
    if (item + 1 == ItemsCount()) return static_cast<float>(item);
    float here = RestingX(item), next = RestingX(item + 1);
    // Items that rest at the same edge have no way between them, which would divide by zero.
    return static_cast<float>(item) + (here > next ? Clamp01((here - x) / (here - next)) : 0);
}

void SnapScroll::OnScrollChanged(Vector2) {
    if (!m_inited || m_items.empty()) return;
    // The added half makes the cut below round to the nearest item: 1.3 becomes 1.8 and item 1,
    // 1.6 becomes 2.1 and item 2.
    float place = 0.5f + ReachedItem();
    int item = static_cast<int>(place);
    float speed = m_scrollRect->velocity().x;
    if (std::abs(speed) > slowestDrag) m_lastXSpeed = speed;
    bool followsFinger = !m_forcedScroll && m_needToUpdateSnap;
    if (followsFinger && m_snapForward) {
        float fraction = place - static_cast<float>(item);
        // The content moves left to go forward, hence the negative speed. At 1.3 the fraction is
        // 0.8, and moving forward leads to item 2 instead of 1; at 1.6 it is 0.1, and moving back
        // leads to 1 instead of 2.
        bool isForward = m_lastXSpeed <= 0;
        if (fraction < 0.5f && !isForward) --item;
        if (fraction > 0.5f && isForward) ++item;
    }
    m_selectedItemId = std::clamp(item, 0, ItemsCount() - 1);
    if (followsFinger) m_snappingItem = m_selectedItemId;
}

void SnapScroll::OnBeginDrag(const Pointer&) {
    m_isAutoScrolling = m_forcedScroll = false;
    m_isDragged = m_needToUpdateSnap = true;
    // UpdateScroll switches inertia off; the row needs it again to glide on when released.
    m_scrollRect->inertia(true);
}

void SnapScroll::OnEndDrag(const Pointer&) {
    m_isDragged = false;
}

void SnapScroll::OnDisable() {
    // The end of a drag may not be reported once the component is off, and a flag left set would
    // block UpdateScroll.
    m_isDragged = false;
}

/// One item for each turn.
void SnapScroll::OnScroll(const Pointer& pointer) {
    if (!m_inited || m_items.empty() || m_isDragged) return;
    const int steps = m_wheel.Take(pointer);
    if (steps == 0) return;
    // Counted from the goal, not from where the row is now, so that quick turns add up.
    int from = m_snappingItem.value_or(std::max(m_selectedItemId, 0));
    int to = std::clamp(from + steps, 0, ItemsCount() - 1);
    // Several may rest at one edge; a turn that moves nothing is none.
    int step = steps < 0 ? -1 : 1;
    while (to + step >= 0 && to + step < ItemsCount() && RestingX(to) == RestingX(from)) to += step;
    SetSnapXElement(to, false);
}

void SnapScroll::OnLateFrame() {
    if (m_snappingItem && m_items.at(static_cast<size_t>(*m_snappingItem))) UpdateScroll();
}

void SnapScroll::UpdateScroll() {
    if (m_isDragged || !m_container) return;
    bool isGliding = std::abs(m_scrollRect->velocity().x) >= m_thresholdSpeed;
    // A row flung by the finger glides until it is slow enough; a wheel turn or a call takes over
    // at once.
    if (isGliding && !m_isAutoScrolling && !m_forcedScroll) return;
    m_scrollRect->inertia(false);
    // Read before m_isAutoScrolling is renewed below, so that onScrollStopped comes only in the
    // frame in which a movement ends.
    bool hasMoved = std::exchange(m_needToUpdateSnap, false) || m_isAutoScrolling;
    float x = m_container->rect()->anchoredPosition().x;
    float target = Reachable(GetItemScrollX(*m_snappingItem));
    float distance = std::abs(target - x);
    // It counts as stopped a little early, but creeps on to the very middle.
    m_isAutoScrolling = distance > m_quickSnapDistance;
    // At speed 10 a frame of 0.02 seconds covers a fifth of the remaining way; the clamp keeps a
    // long frame from overshooting.
    MoveTo(distance < closeEnough ? target : Lerp(x, target, Clamp01(Clock::frameTime() * m_snapSpeed)));
    if (hasMoved && !m_isAutoScrolling) onScrollStopped();
}

float SnapScroll::Reachable(float x) const {
    Box window = ScrollController::GetWorldRect(m_scrollRect->viewport());
    Box content = ScrollController::GetWorldRect(*m_container->rect());
    float scale = m_container->parent()->scale().x, now = m_container->rect()->anchoredPosition().x;
    if (scale <= 0) return now;
    // The boxes are in world units and the position in the parent's, hence the scale. With a
    // window from 0 to 300 and a content from -300 to 700 standing at 200, the limits are 500 and
    // -200.
    float rightmost = now + (window.min.x - content.min.x) / scale;
    float leftmost = now + (window.max.x - content.max.x) / scale;
    // The right limit is applied last: a content narrower than the window has its limits reversed
    // and stays at the left edge.
    return std::min(std::max(x, leftmost), rightmost);
}

void SnapScroll::MoveTo(float x) {
    Rectangle& content = *m_container->rect();
    content.anchoredPosition({x, content.anchoredPosition().y});
}
