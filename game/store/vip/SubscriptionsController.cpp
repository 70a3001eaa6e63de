/*
 * Keeps end dates in the player's profile and raises an event when time is added or a watched
 * subscription runs out. Activity is computed from the date on each call, never stored.
 */
#include "game/store/vip/SubscriptionsController.h"

#include "engine/time/Clock.h"
#include "game/configuration/Config.h"
#include "game/player/Player.h"

static const Known<SubscriptionsController> known("SubscriptionsController");

std::optional<int64_t> SubscriptionsController::GetEndDate(Subscription subscription) {
    auto& all = Player::profile().subscriptions;
    auto found = all.find(subscription);
    return found == all.end() ? std::nullopt : std::optional(found->second);
}

bool SubscriptionsController::IsActive(Subscription subscription) {
    // An empty optional compares less than any value, so a subscription without a date is
    // inactive.
    return GetEndDate(subscription) > Clock::UtcMilliseconds();
}

void SubscriptionsController::AddTime(Subscription subscription, double seconds) {
    // Time adds up while active: 3 days left plus 7 make 10, but after expiry the 7 count from
    // now.
    int64_t from = IsActive(subscription) ? *GetEndDate(subscription) : Clock::UtcMilliseconds();
    SetTime(subscription, from + static_cast<int64_t>(seconds * 1000));
    EventManager::Raise(SubscriptionStatusChanged(subscription, IsActive(subscription)));
    Instance().RestartExpiry(subscription);
}

// Raises no event and starts no watcher; a running ExpiryRoutine reads the new date by itself.
void SubscriptionsController::SetTime(Subscription subscription, int64_t endDate) {
    Player::profile().subscriptions[subscription] = endDate;
    Player::Save();
}

bool SubscriptionsController::isVipShown() {
    return IsActive(Subscription::VipStatus) && !Config::Settings()->hideRooms;
}

void SubscriptionsController::OnCreate() {
    RestartExpiry(Subscription::VipStatus);
}

void SubscriptionsController::RestartExpiry(Subscription subscription) {
    // Stopping the old watcher first keeps the end from being announced twice.
    m_expiries[subscription].Stop();
    m_expiries[subscription] = ExpiryRoutine(subscription);
}

/// Watches the date and not a span of time, so that whoever hears of the end finds it over, also after the
/// device has slept.
Routine SubscriptionsController::ExpiryRoutine(Subscription subscription) {
    if (!GetEndDate(subscription)) co_return;
    co_await Until([subscription] { return !IsActive(subscription); });
    EventManager::Raise(SubscriptionStatusChanged(subscription, false));
}
