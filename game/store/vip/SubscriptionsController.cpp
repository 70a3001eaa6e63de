#include "game/store/vip/SubscriptionsController.h"

#include "engine/time/Clock.h"
#include "game/player/Player.h"

static const Known<SubscriptionsController> known("SubscriptionsController");

std::optional<int64_t> SubscriptionsController::GetEndDate(Subscription subscription) {
    auto& all = Player::profile().subscriptions;
    auto found = all.find(subscription);
    return found == all.end() ? std::nullopt : std::optional(found->second);
}

bool SubscriptionsController::IsActive(Subscription subscription) {
    return GetEndDate(subscription) > Clock::UtcMilliseconds();
}

void SubscriptionsController::AddTime(Subscription subscription, double seconds) {
    int64_t from = IsActive(subscription) ? *GetEndDate(subscription) : Clock::UtcMilliseconds();
    SetTime(subscription, from + static_cast<int64_t>(seconds * 1000));
    EventManager::Raise(SubscriptionStatusChanged(subscription, IsActive(subscription)));
}

void SubscriptionsController::SetTime(Subscription subscription, int64_t endDate) {
    Player::profile().subscriptions[subscription] = endDate;
    Player::Save();
}
