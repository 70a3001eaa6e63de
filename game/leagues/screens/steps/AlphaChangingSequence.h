#pragma once

#include "engine/animation/Curve.h"
#include "engine/time/Routine.h"
#include "game/leagues/screens/steps/BaseSequence.h"

class CanvasGroup;

namespace SeparateResultScreen {

/// A step that fades the group on its object. The next step may begin a little before the fade is over.
class AlphaChangingSequence : public BaseSequence {
public:
    CanvasGroup& canvasGroup() const;

    void OnAuthored() override;

    static void Describe(auto& step) {
        using Own = AlphaChangingSequence;
        BaseSequence::Describe(step);
        step("m_startOpacity", &Own::m_startOpacity);
        step("m_finishOpacity", &Own::m_finishOpacity);
        step("m_curve", &Own::m_curve);
        step("m_duration", &Own::m_duration);
        step("m_durationBeforeEvent", &Own::m_durationBeforeEvent);
        step("m_disableInteraction", &Own::m_disableInteraction);
    }

private:
    void OnAwake() override { SetOpacity(m_startOpacity); }
    void OnLaunch() override;
    void OnInterrupt() override;
    Routine Fade();
    void SetOpacity(float opacity);

    float m_startOpacity = 0;
    float m_finishOpacity = 1;
    Curve m_curve = Curve::Shape::Smooth;
    float m_duration = 0.3f;
    float m_durationBeforeEvent = 0.25f;
    bool m_disableInteraction = true;  // while nothing is seen
    Routine m_courutine;
};

}  // namespace SeparateResultScreen
