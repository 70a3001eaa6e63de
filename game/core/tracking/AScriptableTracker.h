#pragma once

#include <optional>
#include <string>

#include "engine/objects/Asset.h"
#include "game/core/tracking/AUserData.h"
#include "game/terms/TrackingEndpoint.h"

namespace VModules::Analytics {

struct TrackedEvent {
    std::string eventName;
    ValueMap eventData;
    ETrackingEndpoint endPoint;
};

struct TrackedRevenue {
    std::string itemId;
    int quantity;
    double priceInUSD;
};

/// While it is active, leaving the game and coming back are a part of the session.
struct SessionInterruptionToken {
    bool isActive = false;
};

template <class T = void>
class AScriptableTracker;

/// A settings asset that tells the analytics module of events, and adds to those of others.
template <>
class AScriptableTracker<> : public Asset {
public:
    static inline Event<const TrackedEvent&> onEventTracked;
    static inline Event<const TrackedRevenue&> onRevenueTracked;

    SessionInterruptionToken interruptionToken;

    /// Lower ones are asked first.
    virtual int executionOrder() const { return 0; }
    virtual AUserData& GetUserData() = 0;
    /// When the module has started.
    virtual void Initialize() {}
    virtual void OnBeforeTrackEvent(const std::string& eventName) {}
    virtual void PopulateExtraEventData(const std::string& eventName, ValueMap& data) {}
    virtual void OnApplicationPause(bool isPaused) {}
    /// When the module ends. Assets stay, but nothing of this run does.
    virtual void Forget() { interruptionToken = {}; }

    static void Describe(auto&) {}

protected:
    static void TrackEvent(std::string eventName, ValueMap data = {},
                           ETrackingEndpoint endpoint = ETrackingEndpoint::AMPLITUDE) {
        onEventTracked({std::move(eventName), std::move(data), endpoint});
    }
    static void TrackRevenue(std::string itemId, int quantity, double priceInUSD) {
        onRevenueTracked({std::move(itemId), quantity, priceInUSD});
    }
};

/// A tracker with its record, which is loaded on first use.
template <class T>
class AScriptableTracker : public AScriptableTracker<> {
public:
    T& GetUserData() override {
        if (!m_userData) m_userData = UserDataLoader::Load<T>(playerPrefsKey());
        return *m_userData;
    }
    virtual std::string playerPrefsKey() const = 0;
    void Forget() override {
        AScriptableTracker<>::Forget();
        m_userData.reset();
    }

private:
    std::optional<T> m_userData;
};

class NoUserDataScriptableTracker : public AScriptableTracker<EmptyUserData> {
public:
    std::string playerPrefsKey() const override { return "NO_USER_DATA"; }
};

}  // namespace VModules::Analytics

using VModules::Analytics::AScriptableTracker;
