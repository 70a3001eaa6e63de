/*
 * Notes calls in the journal and delivers answers after a delay, on the main thread or another.
 */
#include "standins/StandIn.h"

#include "standins/Journal.h"

void StandIn::Note(const char* operation, ValueMap arguments, ValueMap properties,
                   ValueMap userProperties) const {
    Journal::Add(
        {m_service, operation, std::move(arguments), std::move(properties), std::move(userProperties)});
}

Routine StandIn::After(double seconds, std::function<void()> answer) {
    co_await RealSeconds(seconds);
    answer();
}

Routine StandIn::OnOtherThread(double seconds, std::function<void()> answer) {
    co_await RealSeconds(seconds);
    // Joins the previous answer's thread before the flag is raised for this one.
    AwaitOtherThread();
    m_isAnswering = true;
    m_thread = std::jthread([this, answer = std::move(answer)] {
        answer();
        m_isAnswering = false;
    });
    // Joining here puts the answer within the same frame of a driven clock.
    if (Clock::isDriven()) AwaitOtherThread();
    co_await Until([this] { return !m_isAnswering; });
}
