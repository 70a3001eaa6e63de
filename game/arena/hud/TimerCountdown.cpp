/*
 * Shows what the match clock leaves of a time limit and raises an event when nothing is left.
 */
#include "game/arena/hud/TimerCountdown.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Label.h"
#include "game/core/TimeController.h"

static const Known<TimerCountdown> known("TimerCountdown");

void TimerCountdown::OnCreate() {
    m_text = Get<Label>();
}

void TimerCountdown::OnFrame() {
    constexpr int framesBetween = 20;
    // The end may be noticed up to 19 frames late.
    if (Clock::frame() % framesBetween != 0) return;
    float left = static_cast<float>(timeInSeconds) - m_timeController->Time();
    if (left > 0) {
        int seconds = static_cast<int>(left);
        // 125.9 seconds show as 02:05.
        m_text->text(Format("{0:D2}:{1:D2}", std::min(99, seconds / 60), seconds % 60));
    } else if (!m_triggered) {
        m_triggered = true;
        OnTimerFinished();
    }
}
