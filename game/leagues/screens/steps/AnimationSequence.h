#pragma once

#include <string>

#include "game/leagues/screens/steps/BaseSequence.h"

class Animator;

namespace SeparateResultScreen {

/// A step that sets "Launched" in the machine on its object and lasts until a clip says that it is over.
class AnimationSequence : public BaseSequence {
public:
    using CustomAnimationEvent = Event<const std::string&>;

    Animator& animator() const;
    CustomAnimationEvent& onCustomAnimationEvent() { return m_onCustomAnimationEvent; }

    // Called by clips
    void OnAnimationFinished() { Finish(); }
    void OnCustomAnimationEvent(const std::string& text) { m_onCustomAnimationEvent(text); }

    static void Describe(auto& step) {
        BaseSequence::Describe(step);
        step("m_onCustomAnimationEvent", &AnimationSequence::m_onCustomAnimationEvent);
        step("OnAnimationFinished", &AnimationSequence::OnAnimationFinished);
        step("OnCustomAnimationEvent", &AnimationSequence::OnCustomAnimationEvent);
    }

private:
    void OnLaunch() override;
    void OnInterrupt() override;

    CustomAnimationEvent m_onCustomAnimationEvent;
};

}  // namespace SeparateResultScreen
