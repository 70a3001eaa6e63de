/*
 * Runs one launch at a time: Launch stores a task source, and Finish and Interrupt call their hook
 * before StopPrevious ends it.
 */
#include "game/leagues/screens/steps/BaseSequence.h"

namespace SeparateResultScreen {

void BaseSequence::OnFirstRun() {
    if (m_launchOnStart) LaunchDetach();
}

Task<> BaseSequence::Launch() {
    StopPrevious();
    Task<> launch = m_task.emplace().task();
    OnLaunch();
    return launch;
}

void BaseSequence::Interrupt() {
    OnInterrupt();
    StopPrevious();
}

void BaseSequence::Finish() {
    OnFinish();
    StopPrevious();
}

void BaseSequence::StopPrevious() {
    // Emptied before the event, so a listener may launch again without losing its new task.
    auto running = std::exchange(m_task, std::nullopt);
    if (!running) return;
    m_onFinished();
    running->Complete();
}

}  // namespace SeparateResultScreen
