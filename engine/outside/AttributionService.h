/*
 * Events go out through calls that return nothing, and attribution comes back only through the
 * callback inside `Options`, so that callback has to be set before the options are handed to
 * `Start`.
 */
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/base/Value.h"
#include "engine/outside/Outside.h"

/// Finds out which advert brought the player, and counts what he is worth.
class AttributionService : public Outside<AttributionService> {
public:
    struct Attribution {
        std::string deviceId;
        std::string network;
        std::string adGroup;
        std::string campaign;
        std::string creative;
        std::string clickLabel;
        std::string trackerName;
        std::string trackerToken;
        // Optional, so that a cost nobody reported stays distinct from a cost of 0.
        std::optional<double> costAmount;
        std::string costType;
        std::string costCurrency;
    };
    struct Options {
        std::string appToken;
        std::string environment;
        std::string logLevel;
        bool sendsInBackground = false;
        bool buffersEvents = false;
        std::string urlStrategy;
        bool needsCost = false;
        /// On any thread, and more than once.
        std::function<void(const Attribution&)> attributionChanged;
    };
    struct Revenue {
        double amount = 0;
        std::string currency;
        std::string transactionId;
    };

    // Taken by value, so an implementation can move the callback out and keep it after the call.
    virtual void Start(Options options) = 0;
    virtual void TrackEvent(const std::string& token, const std::optional<Revenue>& revenue,
                            const ValueMap& callbackParameters) = 0;
};
