#include "game/economy/wallet/CurrencyManager.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"
#include "engine/objects/EnumNames.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/network/ServerTime.h"
#include "game/player/Player.h"

namespace {

/// Adds reputation to the selected machine. True when there is something to tell.
bool ChangeReputation(int& value) {
    const std::string& car = Player::progress().campaignSelectedCar;
    if (value > 0 && CarsManager::IsMaxReputation(car)) return false;
    if (value < 0) {
        int reputation = CarsManager::GetCarReputation(car);
        value = std::max(CarsManager::GetBaseLevelReputation(reputation) - reputation, value);
    }
    if (value == 0) return false;
    CurrencyManager::AddXP(value);
    return true;
}

/// Time for one key. A rate of 0 gives none, ever.
int64_t SlotMilliseconds() {
    int64_t seconds = Config::Settings()->regularKeysRegenerationRate;
    return seconds > 0 ? seconds * 1000 : std::numeric_limits<int64_t>::max();
}

}  // namespace

int CurrencyManager::GetCurrency(Currency currency) {
    if (currency == Currency::Xp) return CarsManager::GetTotalCarReputation();
    if (currency == Currency::Trophies) return CarsManager::amountOfCarTrophies();
    auto& wallet = Player::progress().currencies;
    auto found = wallet.find(currency);
    return found == wallet.end() ? 0 : found->second;
}

void CurrencyManager::SetCurrency(Currency currency, int value) {
    if (currency == Currency::Xp) return Log::Error("use AddXP instead");
    Player::progress().currencies[currency] = value;
    Log::In("gameplay").Info("Currency {0} = {1}", EnumName(currency), value);
    Player::Save();
}

void CurrencyManager::ChangeCurrencyValue(Currency currency, int value, std::string_view reason,
                                          std::string_view rewardId) {
    if (value == 0) return;
    int changed = GetCurrency(currency) + value;
    if (currency == Currency::Xp) {
        int before = GetCurrency(currency);
        if (!ChangeReputation(value)) return;
        changed = before + value;
    } else {
        SetCurrency(currency, changed);
    }
    EventManager::Raise(CurrencyChangeEvent(currency, value, changed, reason, rewardId));
}

void CurrencyManager::ChangeCurrencyValueWithCap(Currency currency, int value, std::string_view reason,
                                                 std::string_view rewardId) {
    if (currency == Currency::Xp)
        Log::Error("Reputation should be stored in cars, not in currency manager");
    else if (currency == Currency::GachaRegularKey && value >= 0)
        TryAddRegularKeys(value, reason);
    else
        ChangeCurrencyValue(currency, value, reason, rewardId);
}

void CurrencyManager::AddXP(int value) {
    PlayerLevels::MigrateExperience();
    CarsManager::AddReputation(value);
    PlayerLevels::SynchronizeExperienceWithoutLevelUp();
}

// Keys

int CurrencyManager::TryAddRegularKeys(int quantity, std::string_view reason, bool force) {
    GetRegularKeySlots();
    if (!force) quantity = -ChangeRegularKeySlots(-quantity);
    ChangeCurrencyValue(Currency::GachaRegularKey, quantity, reason);
    return quantity;
}

int CurrencyManager::GetRegularKeySlots() {
    PlayerProgress& progress = Player::progress();
    int free = Config::Settings()->regularKeysCap - progress.regularKeysSlots;
    if (free > 0) {
        int64_t gained = (ServerTime::GetTimestamp() - progress.regularKeysTimestamp) / SlotMilliseconds();
        ChangeRegularKeySlots(static_cast<int>(std::clamp<int64_t>(gained, 0, free)));
    } else if (free < 0) {
        ChangeRegularKeySlots(free);
    }
    return progress.regularKeysSlots;
}

int CurrencyManager::ChangeRegularKeySlots(int slots) {
    PlayerProgress& progress = Player::progress();
    int cap = Config::Settings()->regularKeysCap;
    int before = progress.regularKeysSlots;
    int after = std::clamp(before + slots, 0, cap);
    if (after == before) return 0;
    // A slot that is on its way keeps the time that has passed for it.
    int64_t now = ServerTime::GetTimestamp();
    int64_t begun = slots < cap ? (now - progress.regularKeysTimestamp) % SlotMilliseconds() : 0;
    progress.regularKeysSlots = after;
    progress.regularKeysTimestamp = now - begun;
    Player::Save();
    return after - before;
}

int CurrencyManager::GetCurrentRemainingCountToCap(Currency currency) {
    return currency == Currency::GachaRegularKey ? GetRegularKeySlots() : std::numeric_limits<int>::max();
}
