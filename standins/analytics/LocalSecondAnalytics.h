#pragma once

#include "engine/outside/SecondAnalytics.h"
#include "standins/StandIn.h"

/// Is available and writes events into the journal.
class LocalSecondAnalytics : public StandIn, public SecondAnalytics {
public:
    struct Switches {
        double checkSeconds = 0;
        bool checkFails = false;
    };
    /// For tests. They outlast a run.
    static Switches switches;

    LocalSecondAnalytics() : StandIn("second analytics") {}

    void CheckDependencies(std::function<void(const std::string& status)> reply) override;
    void LogEvent(const std::string& name, const ValueMap& parameters) override;
};
