/*
 * Steps a timer label down from the time before a skip to the time after it. PlayAnimation sets
 * the range and starts the clip, and the routine begins only when StartUpdatingValue is called.
 */
#include "game/economy/screens/boxes/GachaTimerSkipAnimation.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Label.h"
#include "game/core/TimeFormatter.h"

static const Known<GachaTimerSkipAnimation> known("GachaTimerSkipAnimation");

void GachaTimerSkipAnimation::PlayAnimation(double initialTime, double currentTime) {
    Get<ClipPlayer>()->Play();
    // From 3600 to 1800 seconds over 60 frames, with a step each 10 frames, this is -1800 / 60 *
    // 10 = -300.
    m_delta = (currentTime - initialTime) / m_animationFrames * m_animationFramesInterval;
    m_currentTime = currentTime;
    m_timeToDisplay = initialTime;
    m_initialFrame = Clock::frame();
    m_isPlaying = true;
}

void GachaTimerSkipAnimation::StartUpdatingValue() {
    m_updateRoutine.Stop();
    m_updateRoutine = UpdateRoutine();
}

Routine GachaTimerSkipAnimation::UpdateRoutine() {
    for (co_await EndOfFrame(); m_timeToDisplay > m_currentTime; co_await EndOfFrame()) {
        // The wait is in the loop's header, so continue still lets a frame pass.
        if ((Clock::frame() - m_initialFrame) % m_animationFramesInterval != 0) continue;
        // The step is negative, and the maximum keeps the last one from going below the final
        // time.
        m_timeToDisplay = std::max(m_currentTime, m_timeToDisplay + m_delta);
        Get<Label>()->text(
            Format("<sprite name=Timer> {0}", TimeFormatter::ShortFormat(m_timeToDisplay).value));
    }
    m_isPlaying = false;
}
