#pragma once

#include <functional>
#include <stdexcept>
#include <string>

#include "engine/time/Waiting.h"

/// Ends the running case as failed.
class CaseFailure : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The case that runs in the game right now.
struct TestContext {
    enum class Status { Passed, Failed, Skipped };

    std::string key;  // its property "TestCase"; "" for none
    Status status = Status::Passed;
    std::string message;
    double deadline = 1e300;  // real time

    static TestContext& current();
    /// Seconds on the wall, also when frames are driven faster than they would come.
    static double now();
};

namespace Assert {
void True(bool holds, const std::string& message = "Expected: True, but was: False");
}

/// How cases wait: at least one frame, and no longer than the case may take.
class CaseWait : public Waiting {
public:
    static CaseWait Frame();
    /// Of game time.
    static CaseWait Seconds(double seconds);
    explicit CaseWait(std::function<bool()> condition) : m_condition(std::move(condition)) {}

    bool isOver() override;

private:
    std::function<bool()> m_condition;
};
