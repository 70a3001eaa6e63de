#pragma once

#include "engine/outside/AttributionService.h"
#include "standins/StandIn.h"

/// Says after each start that the player came from "Local", until the game has stored that.
class LocalAttribution : public StandIn, public AttributionService {
public:
    struct Switches {
        double seconds = 1;
        bool comesNever = false;
        bool comesTwice = false;
        bool hasCost = false;
    };
    /// For tests. They outlast a run.
    static Switches switches;

    LocalAttribution() : StandIn("attribution") {}

    void Start(Options options) override;
    void TrackEvent(const std::string& token, const std::optional<Revenue>& revenue,
                    const ValueMap& callbackParameters) override;
};
