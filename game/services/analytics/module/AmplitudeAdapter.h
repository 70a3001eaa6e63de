#pragma once

#include <optional>
#include <string>

#include "engine/base/Value.h"

namespace VModules::Analytics {

class AnalyticsModuleSettings;

/// Speaks to the product analytics.
class AmplitudeAdapter {
public:
    void Initialize(const AnalyticsModuleSettings& settings, const std::optional<std::string>& customUserId);
    /// The user properties are those of this event, and no others.
    void TrackEvent(const std::string& name, const ValueMap& eventData, ValueMap userData);
    void TrackRevenue(const std::string& itemId, int quantity, double priceInUSD);
    void UploadEvents();
};

}  // namespace VModules::Analytics
