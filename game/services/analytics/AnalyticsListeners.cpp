/*
 * Turns game events into analytics events and keeps the player's running totals. OnEnable
 * subscribes the handlers, which update the saved data, refresh the box, car or room information,
 * and log through Tell as server events. The order within a handler matters: a value that
 * describes the time before the event, such as the last purchase, is read before it is
 * overwritten. The money helpers at the top split each currency change into a saved total and an
 * event.
 */
#include "game/arena/MatchEvents.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/boxes/BoxEvents.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/cars/CarsManager.h"
#include "game/leagues/RoomStakes.h"
#include "game/network/ServerEvents.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/services/analytics/UtcSeconds.h"
#include "game/store/offers/OffersManager.h"
#include "game/store/purchases/StoreEvents.h"

namespace {

void Tell(const std::string& name, const ValueMap& parameters) {
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, name, parameters);
}

int64_t SecondsSince(int64_t time) {
    // A time that lies ahead, as after a clock change, gives 0.
    return std::max<int64_t>(UtcSeconds() - time, 0);
}

int Size(const CurrencyChangeEvent& change) {
    // The smallest int has no positive counterpart, so -2147483648 is first raised to -2147483647
    // and gives 2147483647.
    return std::abs(std::max(change.delta, -INT_MAX));
}

/// The saved total that a change adds to, or none.
int* TotalOf(const CurrencyChangeEvent& change) {
    AnalyticsData& data = Player::analytics();
    bool isGain = change.delta > 0, isBought = change.reason == CurrencyManager::Reason::purchase;
    switch (change.currency) {
        case Currency::Gold:
            return isGain ? &data.total_soft_got : &data.total_soft_spent;
        case Currency::Gems:
            // Gems have three totals: spent, bought and got for free. Only the purchase reason
            // counts as bought here.
            return !isGain    ? &data.total_hard_spent
                   : isBought ? &data.total_paid_hard_got
                              : &data.total_free_hard_got;
        case Currency::GachaRegularKey:
            return isGain ? &data.total_regular_keys : &data.regular_keys_spent;
        case Currency::GachaSpecialKey:
            return isGain ? &data.total_special_keys : &data.special_keys_spent;
        default:
            return nullptr;
    }
}

void TellOfMoney(const CurrencyChangeEvent& change) {
    AnalyticsData& data = Player::analytics();
    bool areGems = change.currency == Currency::Gems,
         isBought = change.reason == CurrencyManager::Reason::purchase;
    ValueMap parameters = {{"value", Size(change)}, {"reason", change.reason}};
    if (!change.rewardId.empty()) parameters["reward_id"] = change.rewardId;
    // Gems or gold from an offer are told as paid, just like those from a purchase.
    parameters["type"] = isBought || change.reason == CurrencyManager::Reason::offer ? "paid" : "free";
    if (areGems && change.delta < 0) {
        // The exchange answers and clears the mark in one step. After a purchase of gems the first
        // spending tells true, and later ones false until gems are bought again.
        parameters["first_after_purchase"] = std::exchange(data.first_gems_spent_after_purchase, false);
        parameters["time_since_purchase"] = SecondsSince(data.last_gems_purchase_time);
    } else if (areGems && isBought) {
        data.first_gems_spent_after_purchase = true;
        data.last_gems_purchase_time = UtcSeconds();
    }
    Tell(Format("CURRENCY_{0}_{1}", areGems ? "HARD" : "SOFT", change.delta > 0 ? "GAINED" : "SPENT"),
         parameters);
}

}  // namespace

void AnalyticsController::OnEnable() {
    using Own = AnalyticsController;
    // Listen is given only the handler, whose parameter says which event it is for.
    Listen(this, &Own::OnCurrencyChange);
    Listen(this, &Own::OnLevelUp);
    Listen(this, &Own::OnCarUpgraded);
    Listen(this, &Own::OnCarUnlocked);
    Listen(this, &Own::OnIAPPurchase);
    Listen(this, &Own::OnRewardApplied);
    Listen(this, &Own::OnShardsApplied);
    Listen(this, &Own::OnProfileReset);
    Listen(this, &Own::OnGachaOpened);
    Listen(this, &Own::OnMatchStarted);
    Listen(this, &Own::OnProfile);
}

void AnalyticsController::OnCurrencyChange(const CurrencyChangeEvent& change) {
    // A change of nothing would otherwise be counted as spending, since every test here takes what
    // is not above 0 for a loss.
    if (change.delta == 0) return;
    if (int* total = TotalOf(change)) *total = Amounts::Sum(*total, Size(change));
    Player::Save();
    switch (change.currency) {
        case Currency::Gold:
        case Currency::Gems:
            return TellOfMoney(change);
        case Currency::GachaRegularKey:
        case Currency::GachaSpecialKey:
            return UpdateBoxesInfo();
        case Currency::Xp:
        case Currency::Trophies:
        case Currency::PartsLack:
            return UpdateCarsInfo();
        default:
            return;
    }
}

void AnalyticsController::OnLevelUp(const PlayerLevelChanged& change) {
    AnalyticsData& data = Player::analytics();
    // Logs one event for each level gained. Going from 3 to 5 runs with index 3 and 4 and tells
    // levels 5 and 6; if the level has not risen, nothing is logged.
    for (int index = change.oldLevel; index < change.newLevel; ++index) {
        Tell("REPUTATION_LEVELUP_GAINED",
             {{"level", index + 2},
              {"cars_used", static_cast<int>(data.carsUsedSinceLastReputation.size())},
              {"cars_upgraded", static_cast<int>(data.carsUpgradedSinceLastReputation.size())},
              {"reputation", CarsManager::GetTotalCarReputation()}});
        // Comes after the event, which reads the sets of cars gathered since the last level.
        data.OnReputationLevelUp();
    }
}

void AnalyticsController::OnCarUnlocked(const CarUnlocked&) {
    UpdateCarsInfo();
    UpdateRoomsInfo();
}

void AnalyticsController::OnIAPPurchase(const IAPPurchaseEvent& purchase) {
    AnalyticsData& data = Player::analytics();
    const StoreItemInfo& item = *purchase.info;
    auto price = static_cast<float>(item.analyticsPrice());
    // Logged before the purchase is added to the saved data. Otherwise the time since the last
    // purchase would be about 0, and the -1 that marks a first purchase would never appear.
    Tell("SHOP_PURCHASE_ADDED",
         {{"purchase_id", item.analyticsId()},
          {"price", price},
          {"type", OffersManager::GetOfferFromStoreItems(item.id()) ? "offer" : "gems"},
          {"time_since_last_purchase",
           data.last_purchase_time > 0 ? SecondsSince(data.last_purchase_time) : -1},
          {"reason", ScenesManager::activeSceneName() == k::Scenes::SHOP ? "shop" : "popup"}});
    data.money_spent += price;
    ++data.real_purchases_number;
    data.last_purchase_time = UtcSeconds();
}

void AnalyticsController::OnGachaOpened(const GameEvents::GachaOpened& opening) {
    const Gacha::GachaBox& box = opening.gacha;
    // The box is counted first, so that UpdateBoxesInfo works with the new count.
    Player::analytics().BoxOpened(box.id());
    UpdateBoxesInfo();
    Value adsWatched, method;
    // Only the free box can be opened by ads. Reading the two values also resets them for the next
    // free box; for other boxes both parameters stay empty.
    if (box.id() == "free_box") {
        adsWatched = std::exchange(Player::ads().ads_free_box, 0);
        method = std::exchange(Player::ads().ad_opened_free_box, false) ? "ads_to_open" : "timer_finished";
    }
    Tell("BOX_BOX_OPENED", {{"type", box.analyticsType()},
                            {"reason", box.analyticsReason()},
                            {"paid_reopen", opening.gemsReopenAttempt},
                            {"free_reopen", opening.keysReopenAttempt},
                            {"keys", box.progress().currencyValue},
                            {"ads_watched", adsWatched},
                            {"method", method}});
}

void AnalyticsController::OnMatchStarted(const MatchStarted&) {
    const auto* car = GameModeManager::Instance() ? GameModeManager::Instance()->GetPlayerCar(1) : nullptr;
    if (!car) return;
    // A set, so playing cars A, B and A again gives 2. Init empties it.
    m_sessionSingleCars.insert(car->carId);
    globalProperties["cars_played_session"] = static_cast<int>(m_sessionSingleCars.size());
}

void AnalyticsController::UpdateRoomsInfo() {
    std::vector<int> available = RoomStakes::openRooms();
    // The new list replaces the saved one before anything is told, and the old one serves for
    // comparison.
    std::vector<int> told = std::exchange(Player::analytics().available_rooms, available);
    for (int id : available) {
        // Room ids start at 1 and the index at 0. If 1 and 2 were told and 3 is now open, only 3
        // is logged, looked up at index 2. An id without a configured room is passed over.
        const auto* room = Config::Instance()->GetCompetitiveRoomByIndex(id - 1);
        if (room && std::ranges::count(told, id) == 0)
            Tell("ROOM_ROOM_UNLOCKED", {{"room_id", room->roomId}, {"reputation", room->unlockReputation}});
    }
}
