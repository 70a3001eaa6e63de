#pragma once

#include "game/core/tracking/AScriptableTracker.h"

/// Keeps nothing itself: it gives the services the hub's global properties.
class AnalyticsGlobalData : public AUserData {
public:
    void Populate(ValueMap& properties) const override;

protected:
    const ValueType& ownType() const override;
};

/// The way from the hub into the analytics module: "Analytics/AnalyticsTracker".
class AnalyticsTracker : public AScriptableTracker<AnalyticsGlobalData> {
public:
    /// Does nothing until the module has started.
    void LogEvent(const std::string& eventName, ValueMap parameters, ETrackingEndpoint endpoint);

    std::string playerPrefsKey() const override { return "analytics_global_data"; }
    /// Late, so that the game's values replace those of the modules.
    int executionOrder() const override { return 10; }
    void PopulateExtraEventData(const std::string& eventName, ValueMap& data) override;
};
