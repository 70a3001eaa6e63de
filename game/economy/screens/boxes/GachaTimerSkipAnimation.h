#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

/// Counts the label of a box's timer down by what a video took off. Its object has the label and a clip that
/// calls `StartUpdatingValue`, as in the template "economy/box-timer".
class GachaTimerSkipAnimation : public Component {
public:
    /// Seconds left before and after.
    void PlayAnimation(double initialTime, double currentTime);
    void StartUpdatingValue();
    bool IsPlaying() const { return m_isPlaying; }

    void OnDisable() override { m_isPlaying = false; }

    static void Describe(auto& timer) {
        timer("m_animationFrames", &GachaTimerSkipAnimation::m_animationFrames);
        timer("m_animationFramesInterval", &GachaTimerSkipAnimation::m_animationFramesInterval);
        timer("StartUpdatingValue", &GachaTimerSkipAnimation::StartUpdatingValue);
    }

private:
    Routine UpdateRoutine();

    int m_animationFrames = 60;
    int m_animationFramesInterval = 10;  // between two steps
    double m_delta = 0;
    double m_currentTime = 0;
    double m_timeToDisplay = 0;
    Routine m_updateRoutine;
    int64_t m_initialFrame = 0;
    bool m_isPlaying = false;
};
