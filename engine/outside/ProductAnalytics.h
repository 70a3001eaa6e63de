/*
 * Player properties and events go one way, from the game to whichever service is plugged in, and
 * no call returns a result.
 */
#pragma once

#include <string>

#include "engine/base/Value.h"
#include "engine/outside/Outside.h"

/// Collects events together with the properties of the player who caused them.
class ProductAnalytics : public Outside<ProductAnalytics> {
public:
    virtual void SetLogging(bool isOn) = 0;
    virtual void Initialize(const std::string& apiKey) = 0;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetTrackingOptions(const ValueMap& options) = 0;

    virtual void ClearUserProperties() = 0;
    virtual void SetUserProperties(ValueMap properties) = 0;
    virtual void LogEvent(const std::string& name, const ValueMap& properties) = 0;
    // No currency is passed along, so an amount in anything but US dollars has to be converted
    // first.
    virtual void LogRevenue(const std::string& itemId, int quantity, double priceInUSD) = 0;
    virtual void UploadEvents() = 0;
};
