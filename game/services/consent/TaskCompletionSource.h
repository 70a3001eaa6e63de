#pragma once

#include "engine/time/Task.h"

namespace VModules::UserConsent {

/// A wait that the platform ends.
class TaskCompletionSource {
public:
    Task<bool> task() const { return m_taskCompletion.task(); }
    void SetCompleted() const { m_taskCompletion.Complete(true); }

private:
    TaskSource<bool> m_taskCompletion;
};

}  // namespace VModules::UserConsent
