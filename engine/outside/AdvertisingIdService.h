#pragma once

#include <functional>
#include <string>

#include "engine/outside/Outside.h"

/// Tells the number by which advertisers know the device.
class AdvertisingIdService : public Outside<AdvertisingIdService> {
public:
    using Reply =
        std::function<void(const std::string& id, bool isTrackingEnabled, const std::string& error)>;

    /// The reply comes on any thread. False when the platform can't answer: then none comes.
    virtual bool Request(Reply reply) = 0;
};
