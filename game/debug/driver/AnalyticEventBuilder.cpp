/*
 * Lets a test case describe one expected analytics event and then look for it among those the
 * observer has kept. `GetEvent` opens the expectation, `AddParam` fills it, and `Check` polls,
 * compares and closes it. There is one static expectation at a time, so a case that stops before
 * `Check` leaves it open for the next caller.
 */
#include "game/debug/driver/AnalyticEventBuilder.h"

#include "game/debug/driver/AnalyticObserver.h"
#include "game/debug/driver/Session.h"

std::optional<AnalyticEventBuilder> AnalyticEventBuilder::instance;

AnalyticEventBuilder& AnalyticEventBuilder::GetEvent(std::string name) {
    // The name counts only when nothing is open: after `GetEvent("A")`, a call with "B" still
    // gives the expectation for "A".
    if (!instance) {
        instance = AnalyticEventBuilder();
        instance->eventName = std::move(name);
    }
    return *instance;
}

AnalyticEventBuilder& AnalyticEventBuilder::AddParam(const std::string& key, Value value) {
    if (parameters.Has(key)) throw std::invalid_argument(key + " was added twice");
    parameters[key] = std::move(value);
    return *this;
}

// Looks only at the expected keys; further parameters of the event are no difference.
static void Compare(const AnalyticsEventSent& sent, const ValueMap& expected) {
    for (auto& [key, wanted] : expected) {
        Value actual = sent.GetParam(key);
        if (actual.type() == Value::Type::None)
            Log::Error("No parameter with name {0}", key);
        else if (actual != wanted)
            Log::Error("Expected: {0} key: {1} value: {2} but found {0} key: {1} value:{3}",
                       "ApplicationEvents.AnalyticsEventSent", key, wanted.Text(), actual.Text());
    }
}

Task<> AnalyticEventBuilder::Check() {
    // Without expected parameters this stays none, which accepts any event of the name. An empty
    // list would match nothing.
    std::optional<std::vector<std::string>> keys;
    if (parameters.size() > 0) keys.emplace();
    for (auto& [key, value] : parameters) keys->push_back(key);
    auto sent = AnalyticObserver::GetAnalyticsEventSent(eventName, keys);
    // Looks once before waiting and again after each second. With a TIMEOUT of 5 the waits start
    // at 0 to 5, so there are up to six of them and seven looks.
    for (float elapsed = 0; !sent && elapsed <= TIMEOUT;) {
        Session::Log("Looking for: " + eventName);
        co_await CaseWait::Seconds(1);
        Session::Log(Format("Waiting {0} sec.", ++elapsed));
        sent = AnalyticObserver::GetAnalyticsEventSent(eventName, keys);
    }
    if (sent)
        Compare(*sent, parameters);
    else
        Log::Error("<AUTOTEST> Event with name {0} not found", eventName);
    // Destroys the expectation that `GetEvent` gave out, which is the object this coroutine runs
    // on. No member may be used after this.
    Close();
    co_await CaseWait::Frame();
}
