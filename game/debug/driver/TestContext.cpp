/*
 * Holds the state of the one running case and the checks and waits that end it; waits go by game
 * time, the deadline by the stopwatch.
 */
#include "game/debug/driver/TestContext.h"

#include "engine/time/Clock.h"

TestContext& TestContext::current() {
    static TestContext context;
    return context;
}

void Assert::True(bool holds, const std::string& message) {
    if (!holds) throw CaseFailure(message);
}

CaseWait CaseWait::Frame() {
    return CaseWait([] { return true; });
}

CaseWait CaseWait::Seconds(double seconds) {
    return CaseWait([end = Clock::time() + seconds] { return Clock::time() >= end; });
}

bool CaseWait::isOver() {
    // Asked before the condition, so a wait past the deadline fails even if its condition holds by
    // then.
    Assert::True(TestContext::now() <= TestContext::current().deadline, "The case ran past its time-out");
    return m_condition();
}

double TestContext::now() {
    return Clock::Stopwatch();
}
