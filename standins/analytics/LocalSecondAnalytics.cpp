/*
 * Notes the calls, and answers the dependency check after a delay that tests can set.
 */
#include "standins/analytics/LocalSecondAnalytics.h"

#include "engine/objects/Known.h"

static const Known<LocalSecondAnalytics> known("LocalSecondAnalytics");

LocalSecondAnalytics::Switches LocalSecondAnalytics::switches;

void LocalSecondAnalytics::CheckDependencies(std::function<void(const std::string& status)> reply) {
    Note("CheckDependencies");
    // checkFails is read when the reply runs, so it can still change during the wait.
    After(switches.checkSeconds, [reply] { reply(switches.checkFails ? "Unavailable" : available); });
}

void LocalSecondAnalytics::LogEvent(const std::string& name, const ValueMap& parameters) {
    Note("LogEvent", {{"name", name}}, parameters);
}
