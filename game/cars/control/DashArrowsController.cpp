/*
 * Remembers when each arrow went down, at most two times per arrow, and turns two close ones into
 * a dash direction.
 */
#include "game/cars/control/DashArrowsController.h"

#include "engine/time/Clock.h"

void DashArrowsController::Press(bool press, bool forward) {
    (forward ? m_forwardController : m_backController).Press(press);
}

int DashArrowsController::TakeDashDirection(float duration) {
    // Both are asked before choosing, so a pair on the other arrow is used up too; back wins.
    bool back = m_backController.TakeClicksInLastTime(duration);
    bool forward = m_forwardController.TakeClicksInLastTime(duration);
    return back ? -1 : forward ? 1 : 0;
}

void DashArrowsController::DirectionController::Press(bool press) {
    // A held arrow that is reported again is no new tap.
    if (press && !m_isPressed) StartClick();
    m_isPressed = press;
}

void DashArrowsController::DirectionController::StartClick() {
    if (m_clickStartTimestamps.size() == m_maxClicks)
        m_clickStartTimestamps.erase(m_clickStartTimestamps.begin());
    m_clickStartTimestamps.push_back(Clock::realTime());
}

bool DashArrowsController::DirectionController::TakeClicksInLastTime(float duration) {
    if (m_clickStartTimestamps.size() < m_maxClicks ||
        Clock::realTime() - m_clickStartTimestamps.front() > static_cast<double>(duration))
        return false;
    // Taps at 1.0 and 1.2 with a duration of 0.3 count if asked by 1.3; forgetting them keeps a
    // third tap from dashing again.
    m_clickStartTimestamps.clear();
    return true;
}
