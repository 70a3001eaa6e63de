#pragma once

#include <optional>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/time/Task.h"

namespace SeparateResultScreen {

/// One step of a screen that can be launched, awaited and interrupted.
class BaseSequence : public Component {
public:
    /// Ends the running launch first. Completes when this one ends.
    Task<> Launch();
    void LaunchDetach() { Launch().Forget(); }
    void Interrupt();
    bool isLaunched() const { return m_task.has_value(); }
    Event<>& onFinished() { return m_onFinished; }

    void OnCreate() override { OnAwake(); }
    void OnFirstRun() override;

    static void Describe(auto& step) {
        step("m_onFinished", &BaseSequence::m_onFinished);
        step("m_launchOnStart", &BaseSequence::m_launchOnStart);
        step("LaunchDetach", &BaseSequence::LaunchDetach);
        step("Interrupt", &BaseSequence::Interrupt);
    }

protected:
    virtual void OnLaunch() {}
    virtual void OnInterrupt() {}
    virtual void OnFinish() {}
    virtual void OnAwake() {}
    void Finish();

private:
    void StopPrevious();

    Event<> m_onFinished;
    bool m_launchOnStart = false;
    std::optional<TaskSource<>> m_task;
};

}  // namespace SeparateResultScreen
