#pragma once

#include <map>
#include <optional>

#include "engine/time/Routine.h"
#include "game/core/EventManager.h"
#include "game/core/Singleton.h"
#include "game/terms/Subscription.h"

struct SubscriptionStatusChanged : GameEvent {
    SubscriptionStatusChanged(Subscription subscription, bool active)
        : subscription(subscription), active(active) {}
    Subscription subscription;
    bool active;
};

/// Knows how long the player's subscriptions last, by the device's clock, and tells when they end.
class SubscriptionsController : public Singleton<SubscriptionsController> {
public:
    /// In milliseconds, UTC; none when there never was one.
    static std::optional<int64_t> GetEndDate(Subscription subscription);
    static bool IsActive(Subscription subscription);
    static void AddTime(Subscription subscription, double seconds);
    static void SetTime(Subscription subscription, int64_t endDate);
    /// Whether crown and golden name are worn: a game without rooms shows no VIP.
    static bool isVipShown();

    void OnCreate() override;

private:
    void RestartExpiry(Subscription subscription);
    Routine ExpiryRoutine(Subscription subscription);

    std::map<Subscription, Routine> m_expiries;
};
