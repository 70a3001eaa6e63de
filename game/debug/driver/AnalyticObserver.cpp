/*
 * Records sent analytics events by name so that test cases can ask for them later. The single
 * instance starts listening when it is first used, so events sent before that aren't found.
 */
#include "game/debug/driver/AnalyticObserver.h"

AnalyticObserver::AnalyticObserver() {
    EventManager::AddListener(this, &AnalyticObserver::OnAnalyticEventSent);
}

AnalyticObserver& AnalyticObserver::Instance() {
    static AnalyticObserver _instance;
    return _instance;
}

void AnalyticObserver::OnAnalyticEventSent(const AnalyticsEventSent& evt) {
    AnalyticsEvent copy = evt.event;
    // The record is kept without its flags, whatever the event was sent with.
    copy.flags = AnalyticsFlag::None;
    sendedEvents[copy.name].emplace_back(copy);
    const std::string globals = "global_parameters";
    // Replaces the list instead of adding to it, so it holds one entry with the latest global
    // parameters as its given ones.
    sendedEvents[globals] = {AnalyticsEventSent({.name = globals, .givenParameters = copy.globalParameters})};
}

std::optional<AnalyticsEventSent> AnalyticObserver::GetAnalyticsEventSent(
    const std::string& eventName, const std::optional<std::vector<std::string>>& parameters) {
    auto entry = GetSendedEvents().find(eventName);
    if (entry == GetSendedEvents().end()) return {};
    std::optional<AnalyticsEventSent> chosen;
    // Runs to the end, so the last match wins. Only the first key is looked for; comparing the
    // others is left to the caller.
    for (const AnalyticsEventSent& candidate : entry->second)
        if (!parameters || (!parameters->empty() && candidate.event.parameters().Has(parameters->front())))
            chosen = candidate;
    if (!chosen) return {};
    entry->second.pop_back();
    // A name with no records left goes too, so the next search ends at `find`.
    if (entry->second.empty()) GetSendedEvents().erase(entry);
    return chosen;
}
