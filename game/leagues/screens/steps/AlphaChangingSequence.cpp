/*
 * Fades a canvas group along a curve from the start opacity to the finish one, reporting Finish at
 * a set time that may precede the end. An interrupt stops the fade and restores the start opacity.
 */
#include "game/leagues/screens/steps/AlphaChangingSequence.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/CanvasGroup.h"

namespace SeparateResultScreen {

static const Known<AlphaChangingSequence> known("AlphaChangingSequence");

void AlphaChangingSequence::OnAuthored() {
    m_duration = std::max(0.0f, m_duration);
    // The duration is corrected first because it is the upper bound here, and clamp needs a bound
    // not below 0.
    m_durationBeforeEvent = std::clamp(m_durationBeforeEvent, 0.0f, m_duration);
}

CanvasGroup& AlphaChangingSequence::canvasGroup() const {
    return *Get<CanvasGroup>();
}

void AlphaChangingSequence::OnLaunch() {
    m_courutine.Stop();
    m_courutine = Fade();
}

void AlphaChangingSequence::OnInterrupt() {
    m_courutine.Stop();
    SetOpacity(m_startOpacity);
}

Routine AlphaChangingSequence::Fade() {
    SetOpacity(m_startOpacity);
    co_await NextFrame();
    bool isTold = false;
    for (float time = 0;; time += Clock::frameTime()) {
        // A duration of 0 goes straight to the curve's end instead of dividing by zero.
        float blend = m_curve.At(m_duration > 0 ? time / m_duration : 1);
        SetOpacity(Lerp(m_startOpacity, m_finishOpacity, Clamp01(blend)));
        // The flag makes Finish run once, though the condition holds on later frames too.
        if (m_durationBeforeEvent <= time && !std::exchange(isTold, true)) Finish();
        if (blend >= 1) co_return;
        co_await NextFrame();
    }
}

void AlphaChangingSequence::SetOpacity(float opacity) {
    canvasGroup().alpha(opacity);
    if (m_disableInteraction) canvasGroup().interactable(opacity > 0);
}

}  // namespace SeparateResultScreen
