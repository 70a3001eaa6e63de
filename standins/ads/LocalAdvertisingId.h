#pragma once

#include "engine/outside/AdvertisingIdService.h"
#include "standins/StandIn.h"

/// Makes up one advertising identifier for the run.
class LocalAdvertisingId : public StandIn, public AdvertisingIdService {
public:
    struct Switches {
        bool isTrackingOff = false;
        std::string error;
        bool cannotAnswer = false;
    };
    /// For tests. They outlast a run.
    static Switches switches;

    static const std::string& id();

    LocalAdvertisingId() : StandIn("advertising id") {}

    bool Request(Reply reply) override;
};
