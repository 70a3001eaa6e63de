#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "game/core/ApplicationEvents.h"
#include "game/core/tracking/AnalyticsEvent.h"
#include "game/services/analytics/PendingEvents.h"
#include "game/terms/TrackingEndpoint.h"

class AnalyticsTracker;
struct CarUnlocked;
struct CarUpgraded;
struct CurrencyChangeEvent;
struct IAPPurchaseEvent;
struct MatchStarted;
struct PlayerLevelChanged;
struct ProfileReset;
struct RewardApplied;
struct ShardsApplied;
namespace GameEvents {
struct GachaOpened;
}
namespace Server {
struct OnProfile;
}

/// The player has come, or come back.
struct SessionStarted : ApplicationEvents::ApplicationEvent {};
/// The player has left, for a while or for good.
struct SessionCompleted : ApplicationEvents::ApplicationEvent {};

/// An event is on its way to the back end, perhaps not for the first time.
struct AnalyticsEventSent : ApplicationEvents::ApplicationEvent {
    explicit AnalyticsEventSent(AnalyticsEvent event) : event(std::move(event)) {}
    AnalyticsEvent event;

    /// None for a parameter that is missing, or neither a text nor a 32-bit number.
    Value GetParam(std::string_view key) const;
};

/// The one way in for all that analytics hear. It adds the player's state to each event, hands it to the
/// service of its endpoint, and keeps server events until the back end has answered them.
class AnalyticsController : public Component {
public:
    /// The first call makes it and starts the analytics module.
    static AnalyticsController& Instance();

    /// When all services run. Begins the session.
    void Init();

    /// A one-time event counts once for each player. What is logged before there is a hub waits for `Init`.
    static void LogEvent(AnalyticsFlag flags, std::string_view eventName, const ValueMap& parameters = {},
                         ETrackingEndpoint endpoint = ETrackingEndpoint::AMPLITUDE);
    /// Every event that counts, before it is sent anywhere.
    static inline Event<const AnalyticsEvent&> logged;

    /// The player's state, brought up to date. Always the same map.
    const ValueMap& GetGlobalProperties();

    /// Tells of players who have fought a lot in their first days.
    static void SendProgressionEventIfNecessary();
    /// Tells the back end where the player came from, and then all that has waited for that.
    void SendInstallParams();

    void OnEnable() override;

private:
    static bool CurrentDateIsUnderProgression();

    // To the back end and the services
    static bool CanSend();
    void Route(const AnalyticsEvent& event, ETrackingEndpoint endpoint);
    void Send(const AnalyticsEvent& event, bool isOffline);
    static void OnAnalytics(const Guid& answered);
    void ResendCachedAnalyticsData();
    /// False when the player has some already, or there is none yet.
    bool TakeConversionData();
    void OnAttributionReceived() { TakeConversionData(); }
    void OnProfile(const Server::OnProfile&);

    // The session
    void OnSessionResumed();
    void OnSessionStarted();
    void OnSessionSuspended();
    void OnApplicationQuit();

    // AnalyticsListeners.cpp
    void OnCurrencyChange(const CurrencyChangeEvent& change);
    void OnLevelUp(const PlayerLevelChanged& change);
    void OnCarUnlocked(const CarUnlocked&);
    void OnCarUpgraded(const CarUpgraded&) { UpdateCarsInfo(); }
    void OnRewardApplied(const RewardApplied&) { UpdateCarsInfo(); }
    void OnShardsApplied(const ShardsApplied&) { UpdateCarsInfo(); }
    void OnProfileReset(const ProfileReset&) { UpdateCarsInfo(); }
    void OnIAPPurchase(const IAPPurchaseEvent& purchase);
    void OnGachaOpened(const GameEvents::GachaOpened& opening);
    void OnMatchStarted(const MatchStarted&);
    static void UpdateRoomsInfo();

    // GlobalProperties.cpp
    void UpdateBoxesInfo();
    void UpdateCarsInfo();
    static ValueMap GetCarsInfo();
    static ValueMap GetUnlockedCarsByClass();
    void LogGlobalProperties() const;

    bool m_isInitialized = false;
    bool m_isSuspended = true;
    bool m_isSessionRunning = false;  // the first one of this run has begun
    int64_t m_sessionStartTime = 0;   // UTC milliseconds
    bool m_pushEnabled = true;
    std::set<std::string> m_sessionSingleCars;
    ValueMap globalProperties;
    bool m_isRouting = false;  // the properties have just been brought up to date
    std::optional<ValueMap> m_cachedCarsInfo;
    ValueMap m_unlockedCarsByClass;
    PendingEvents m_cachedEvents;
    Ref<AnalyticsTracker> m_tracker;

    static inline Ref<AnalyticsController> s_instance;
};
