/*
 * Moves a scroll view until an element stands at a wished place in its window, at once or over
 * several frames. WishfulNormalizedPosition finds the goal from world rectangles; ShowElement
 * keeps it together with the present position, and OnFrame blends between the two. The goal is not
 * worked out again on the way.
 */
#include "game/ui/scrolling/ScrollController.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/live/Corners.h"

static const Known<ScrollController> known("ScrollController");

ScrollView& ScrollController::scroll() {
    if (!m_scroll) {
        m_scroll = Get<ScrollView>();
        m_scroll->position({m_initialHorisontalPosition, m_initialVerticalPosition});
    }
    return *m_scroll;
}

void ScrollController::ShowElement(const Object& target, Vector2 normalizedPositionOnScreen) {
    m_endTransition = WishfulNormalizedPosition(target, normalizedPositionOnScreen);
    m_startTransition = scroll().position();
    m_timeTransition = 0;
    m_inTransition = true;
}

void ScrollController::ShowElementImmediately(const Object& target, Vector2 normalizedPositionOnScreen) {
    scroll().position(WishfulNormalizedPosition(target, normalizedPositionOnScreen));
    // A running transition would overwrite the new position in the next frame.
    InterruptTransition();
}

void ScrollController::OnFrame() {
    if (!m_inTransition) return;
    m_timeTransition += Clock::frameTime();
    // A duration of zero or less goes straight to the end, without a division by zero.
    float progress =
        m_transitionDurarion > 0 ? m_transitionCurve.At(Clamp01(m_timeTransition / m_transitionDurarion)) : 1;
    // Clamped once more, as a curve may overshoot.
    Vector2 position = Lerp(m_startTransition, m_endTransition, Clamp01(progress));
    scroll().position({Clamp01(position.x), Clamp01(position.y)});
    m_inTransition = m_timeTransition < m_transitionDurarion;
}

Vector2 ScrollController::WishfulNormalizedPosition(const Object& target,
                                                    Vector2 normalizedPositionOnScreen) {
    // The target is often new, and has no place yet.
    Layout::Update();
    Box window = GetWorldRect(scroll().viewport()), content = GetWorldRect(*scroll().content());
    Box element = GetWorldRect(*target.rect());
    Vector2 room = target.toWorld().Vector(margin);
    Vector2 way = content.Size() - window.Size();
    Vector2 atStart = element.min - room - content.min;
    Vector2 atEnd = element.max + room - content.min - window.Size();
    // With a content of 0 to 1000, a window 200 wide, an element from 300 to 400 and no margin,
    // atStart is 300 and atEnd 200. Place 0.5 gives 250, and 250 of the 800 that the content can
    // move is 0.3125.
    Vector2 gone = atStart + (atEnd - atStart) * normalizedPositionOnScreen;
    // A content no larger than the window cannot move along that axis and gets the middle.
    return {way.x > 0 ? Clamp01(gone.x / way.x) : 0.5f, way.y > 0 ? Clamp01(gone.y / way.y) : 0.5f};
}

int ScrollController::FindSuitableElement(const std::vector<Ref<Object>>& elements,
                                          Vector2 normalizedPositionOnScreen) {
    Box window = GetWorldRect(scroll().viewport());
    Vector2 probe = window.min + window.Size() * normalizedPositionOnScreen;
    auto nearest = std::ranges::min_element(elements, {}, [&](const Ref<Object>& element) {
        // An empty reference is infinitely far and loses to any live element; if all are empty,
        // the result is 0, not -1.
        return element ? (GetWorldRect(*element->rect()).Center() - probe).SquaredLength() : INFINITY;
    });
    return elements.empty() ? -1 : static_cast<int>(nearest - elements.begin());
}

Box ScrollController::GetWorldRect(const Rectangle& rectangle) {
    // The corners are transformed and boxed again, so a turned rectangle gives the upright box
    // around it.
    return Corners(rectangle.box()).Transform(rectangle.object().toWorld()).aabb();
}
