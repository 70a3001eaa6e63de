/*
 * Polls a clock that it doesn't own, so rewinding that clock lengthens the countdown.
 */
#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

class Label;
class TimeController;

/// Counts match time down to the end of a deathmatch.
class TimerCountdown : public Component {
public:
    Event<> OnTimerFinished;  // once
    int timeInSeconds = 20;

    void OnCreate() override;
    void OnFrame() override;

    static void Describe(auto& timer) {
        timer("m_timeController", &TimerCountdown::m_timeController);
        timer("OnTimerFinished", &TimerCountdown::OnTimerFinished);
        timer("timeInSeconds", &TimerCountdown::timeInSeconds);
    }

private:
    Ref<TimeController> m_timeController;
    Ref<Label> m_text;
    // Not cleared again in this class: after a rewind the text counts once more, but the event
    // isn't raised a second time.
    bool m_triggered = false;
};
