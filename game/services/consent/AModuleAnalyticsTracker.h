#pragma once

#include "game/core/tracking/AScriptableTracker.h"

namespace VModules::UserConsent {

// What the consent module's tracker and record derive from. A build without the analytics module takes the
// fake pair instead.

class AModuleAnalyticsUserData : public AUserData {};

/// Keeps its record under the module's name.
template <class T>
class AModuleAnalyticsTracker : public AScriptableTracker<T> {
public:
    std::string playerPrefsKey() const override { return moduleName(); }
    virtual std::string moduleName() const { return this->assetName(); }
};

/// Is never saved.
class AFakeAnalyticsUserData {
public:
    virtual ~AFakeAnalyticsUserData() = default;

    virtual void InitializeUserData() {}
    virtual bool IsValid() const { return true; }
    virtual void Populate(ValueMap& properties) const {}
    void Save() const {}
};

/// Tells nobody, and remembers nothing.
template <class T>
class AFakeAnalyticsTracker : public Asset {
public:
    virtual int executionOrder() const { return 0; }
    virtual std::string moduleName() const { return assetName(); }
    virtual void Initialize() {}
    T GetUserData() const { return {}; }
    void UpdateAttribution(const AUserData&) {}

protected:
    static void TrackEvent(std::string, ValueMap = {}, ETrackingEndpoint = ETrackingEndpoint::AMPLITUDE) {}
    static void TrackRevenue(std::string, int, double) {}
};

}  // namespace VModules::UserConsent
