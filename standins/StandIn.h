#pragma once

#include <atomic>
#include <functional>
#include <thread>

#include "engine/base/Value.h"
#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

/// Base of what serves at home in place of an outside service: it notes each call in the journal and answers
/// later, as the real one would. Seconds are real ones; 0 is the next frame.
class StandIn : public Component {
public:
    void OnDestroy() override { AwaitOtherThread(); }

protected:
    /// With its name in the journal.
    explicit StandIn(const char* service) : m_service(service) {}

    void Note(const char* operation, ValueMap arguments = {}, ValueMap properties = {},
              ValueMap userProperties = {}) const;

    Routine After(double seconds, std::function<void()> answer);
    /// One answer at a time; the routine ends after it. While the clock is driven the frame waits for it.
    Routine OnOtherThread(double seconds, std::function<void()> answer);
    void AwaitOtherThread() { m_thread = {}; }

private:
    const char* m_service;
    std::atomic<bool> m_isAnswering = false;
    std::jthread m_thread;
};
