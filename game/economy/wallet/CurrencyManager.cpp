/*
 * Reads and changes what the player owns: reputation and trophies come from the cars, the other
 * amounts from the saved progress. Payments and exchanges end in ChangeCurrencyValue, which saves
 * the new amount before it raises the event. A payment that falls short waits for a popup first.
 * Regular keys also take up slots, and these are refilled from the server time whenever somebody
 * asks for them, so no timer runs here.
 */
#include "game/economy/wallet/CurrencyManager.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/core/TimeFormatter.h"
#include "game/core/localization/Localization.h"
#include "game/economy/rewards/RewardOpening.h"
#include "game/economy/wallet/CurrencyVisualSettings.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/network/ServerTime.h"
#include "game/player/Player.h"
#include "game/store/screens/lack/LackPopup.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<CurrencyManager> known("CurrencyManager");

namespace {

// Keeps the two PlayerLevels calls around the change in one place, for both ways of adding
// reputation.
void AddReputation(std::string_view carId, int value) {
    PlayerLevels::MigrateExperience();
    CarsManager::AddReputation(carId, value);
    PlayerLevels::SynchronizeExperienceWithoutLevelUp();
}

/// Time for one key. A rate of 0 gives none, ever.
int64_t SlotMilliseconds() {
    int64_t seconds = Config::Settings()->regularKeysRegenerationRate;
    // The largest number serves as "never": dividing any elapsed time by it gives 0 slots, and
    // there is no division by zero.
    return seconds > 0 ? seconds * 1000 : std::numeric_limits<int64_t>::max();
}

}  // namespace

void CurrencyManager::OnStart() {
    if (!m_visualSettings) m_visualSettings = Load<CurrencyVisualSettings>("CurrencyVisualSettings");
    if (m_visualSettings) return;
    Log::Error(
        "Can't find CurrencyVisualSettings - place CurrencyVisualSettings asset to root of Resources folder!");
}

int CurrencyManager::GetCurrency(Currency currency) {
    if (currency == Currency::Xp) return CarsManager::GetTotalCarReputation();
    if (currency == Currency::Trophies) return CarsManager::amountOfCarTrophies();
    auto& wallet = Player::progress().currencies;
    auto found = wallet.find(currency);
    return found == wallet.end() ? 0 : found->second;
}

void CurrencyManager::SetCurrency(Currency currency, int value) {
    // Reputation is read from the cars, so an amount stored in the wallet would never be seen.
    if (currency == Currency::Xp) return Log::Error("use AddXP instead");
    Player::progress().currencies[currency] = value;
    Log::In("gameplay").Info("Currency {0} = {1}", EnumName(currency), value);
    Player::Save();
}

void CurrencyManager::ChangeCurrencyValue(Currency currency, int value, std::string_view reason,
                                          std::string_view rewardId) {
    if (value == 0) return;
    if (currency == Currency::Xp)
        return ChangeReputation(Player::progress().campaignSelectedCar, value, reason, rewardId);
    // The difference in the event is taken from the two amounts and not from `value`, so it
    // matches what was stored. Listeners that ask the wallet already find the new amount.
    const int before = GetCurrency(currency);
    const int changed = Amounts::Sum(before, value);
    SetCurrency(currency, changed);
    EventManager::Raise(CurrencyChangeEvent(currency, changed - before, changed, reason, rewardId));
}

void CurrencyManager::ChangeReputation(std::string_view carId, int value, std::string_view reason,
                                       std::string_view rewardId) {
    if (value > 0 && CarsManager::IsMaxReputation(carId)) return;
    if (value < 0) {
        int reputation = CarsManager::GetCarReputation(carId);
        // A loss stops at the start of the present level: with 130 in a level that begins at 100,
        // a change of -50 becomes -30. At the start itself it becomes 0, and nothing is raised.
        value = std::max(CarsManager::GetBaseLevelReputation(reputation) - reputation, value);
    }
    if (value == 0) return;
    // The event carries the total of all cars, not the reputation of this one.
    const int before = GetCurrency(Currency::Xp);
    const int changed = Amounts::Sum(before, value);
    AddReputation(carId, value);
    EventManager::Raise(CurrencyChangeEvent(Currency::Xp, changed - before, changed, reason, rewardId));
}

void CurrencyManager::ChangeCurrencyValueWithCap(Currency currency, int value, std::string_view reason,
                                                 std::string_view rewardId) {
    // Only keys that are added need slots. Taking them away is an ordinary change and gives no
    // slot back.
    if (currency == Currency::Xp)
        Log::Error("Reputation should be stored in cars, not in currency manager");
    else if (currency == Currency::GachaRegularKey && value >= 0)
        TryAddRegularKeys(value, reason);
    else
        ChangeCurrencyValue(currency, value, reason, rewardId);
}

// Skips the limits and the event of ChangeReputation.
void CurrencyManager::AddXP(int value) {
    AddReputation(Player::progress().campaignSelectedCar, value);
}

// Paying

Task<bool> CurrencyManager::TrySpendCurrency(Currency currency, int value, std::string reason,
                                             std::string rewardId) {
    if (value < 0) {
        Log::Error("Spending currency can't be negative!");
        co_return false;
    }
    // The amount is checked again after each popup, as it can change during the wait. Nothing is
    // awaited between the last check and the payment. A price of 0 opens no popup and counts as
    // paid.
    while (value > 0 && !HasCurrency(currency, value))
        if (!co_await TryOpenLackPopup(currency, value)) co_return false;
    // The coroutine holds both strings by value, so they are still valid after a long wait.
    ChangeCurrencyValue(currency, -value, reason, rewardId);
    co_return true;
}

Task<bool> CurrencyManager::TryOpenLackPopup(Currency currency, int value) {
    // Answered with false before the amount is looked at, so it says nothing about how much the
    // player has.
    if (currency == Currency::Xp || currency == Currency::Trophies) co_return false;
    if (HasCurrency(currency, value)) co_return true;
    // The popup templates belong to the instance.
    if (!Instance()) co_return false;
    Object& popup = currency == Currency::Gems ? *Instance()->m_instantLackPopup : *Instance()->m_lackPopup;
    // Remembered so that the wait below is only for an opening that began while the popup was up,
    // not for one that was already running.
    bool isInOpening = RewardOpening::isRunning();
    auto answer = co_await PopupsManager::Show(*popup.Get<UnmanagedPopup<LackContent, LackResult>>(),
                                               LackContent(currency, value));
    // What was bought is seen first; the payment would go on behind it.
    if (!isInOpening && RewardOpening::isRunning())
        co_await Until([] { return !RewardOpening::isRunning(); });
    // The popup's answer alone is not enough; the amount must really be there as well.
    co_return answer.enoughСurrency&& HasCurrency(currency, value);
}

std::optional<int> CurrencyManager::ExchangePrice(Currency from, Currency to, int requestedCount) {
    if (requestedCount <= 0) {
        Log::Error("Requested currency can't be negative!");
        return std::nullopt;
    }
    // The first matching row with a usable rate counts. The price is rounded up without adding to
    // the requested count, which could overflow: 250 at a rate of 100 gives 249 / 100 + 1 = 3, and
    // 200 gives 2.
    for (const auto& row : Config::currencyConversions())
        if (row.conversionRate > 0 && row.fromCurrency() == from && row.toCurrency() == to)
            return (requestedCount - 1) / row.conversionRate + 1;
    return std::nullopt;
}

bool CurrencyManager::Exchange(Currency from, Currency to, int requestedCount) {
    auto price = ExchangePrice(from, to, requestedCount);
    if (!price || !HasCurrency(from, *price)) return false;
    // Listeners hear of two changes, the payment first. What rounding up costs is not given back:
    // in the example of 3 for 250, exactly 250 are credited.
    ChangeCurrencyValue(from, -*price, Reason::conversion_from_gems);
    ChangeCurrencyValue(to, requestedCount, Reason::conversion_from_gems);
    return true;
}

Task<> CurrencyManager::ShowNoAdsPopupResult() {
    if (Instance()) co_await PopupsManager::Show(*Instance()->m_noAdsResultPopup->Get<UnmanagedPopup<>>());
}

Task<> CurrencyManager::ShowVipPopupResult(int64_t seconds) {
    constexpr int64_t day = 86400;
    if (!Instance()) co_return;
    TextPopupContent thanks;
    thanks.titleId(LocalizationAlias::VIP);
    // From one day on, only whole days are named: 129600 seconds read as 1 day.
    thanks.text(seconds < day
                    ? TimeFormatter::ShortFormat(static_cast<double>(seconds)).value
                    : Format("{0} {1}", seconds / day, Localization::GetText(LocalizationAlias::VIP_DAYS)));
    thanks.singleButtonId(LocalizationAlias::NO_ADS_RESULT_POPUP_BUTTON);
    co_await PopupsManager::Show(*Instance()->m_vipResultPopup->Get<TextPopup>(), thanks);
}

// Keys

int CurrencyManager::TryAddRegularKeys(int quantity, std::string_view reason, bool force) {
    // Called for its effect: slots that have come due are credited before the new keys use them
    // up.
    GetRegularKeySlots();
    // Taking slots returns a negative number, hence the two signs. For 5 keys with 3 slots free
    // the change is -3, so 3 keys are added.
    if (!force) quantity = -ChangeRegularKeySlots(-quantity);
    ChangeCurrencyValue(Currency::GachaRegularKey, quantity, reason);
    return quantity;
}

int CurrencyManager::GetRegularKeySlots() {
    PlayerProgress& progress = Player::progress();
    // The clock may have been ahead once.
    progress.regularKeysTimestamp = std::min(progress.regularKeysTimestamp, ServerTime::GetTimestamp());
    // How many slots are missing up to the cap. It is negative if the cap was lowered below the
    // stored number, and then the surplus is cut off.
    int free = Amounts::Sum(Config::Settings()->regularKeysCap, -int64_t{progress.regularKeysSlots});
    if (free > 0) {
        // At 600 seconds a slot, 1500 seconds give 2 slots, and the other 300 go on counting
        // towards the next.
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
    // `std::clamp` needs an upper bound that is not below the lower one, so a negative cap is
    // treated as 0.
    int after = std::clamp(Amounts::Sum(before, slots), 0, std::max(0, cap));
    // Without a change the timestamp stays and nothing is saved, so this can be asked often at
    // little cost.
    if (after == before) return 0;
    // A slot that is on its way keeps the time that has passed for it.
    int64_t now = ServerTime::GetTimestamp();
    int64_t begun = slots < cap ? (now - progress.regularKeysTimestamp) % SlotMilliseconds() : 0;
    progress.regularKeysSlots = after;
    // Set back by the time already waited, so the next division starts from there.
    progress.regularKeysTimestamp = now - begun;
    Player::Save();
    return after - before;
}

// The largest int stands for "no limit".
int CurrencyManager::GetCurrentRemainingCountToCap(Currency currency) {
    return currency == Currency::GachaRegularKey ? GetRegularKeySlots() : std::numeric_limits<int>::max();
}

// Names and icons

namespace {

// What the getters below need for a currency, kept together so that a new one is added in a single
// place. `name` is a reference, so the key must outlive it.
struct Look {
    const LocalizationKey& name;
    std::string_view icon;
    int sortOrder;
};

std::optional<Look> LookOf(Currency currency) {
    switch (currency) {
        case Currency::Gold:
            return Look{LocalizationAlias::CURRENCY_GOLD, "Coin", 0};
        case Currency::Gems:
            return Look{LocalizationAlias::CURRENCY_GEMS, "Gem", 1};
        case Currency::Trophies:
            return Look{LocalizationAlias::CURRENCY_TROPHIES, "Trophy", 2};
        case Currency::GachaRegularKey:
            return Look{LocalizationAlias::CURRENCY_GACHA_REGULAR_KEY, "NormalKey", 3};
        case Currency::GachaSpecialKey:
            return Look{LocalizationAlias::CURRENCY_GACHA_SPECIAL_KEY, "EpicKey", 4};
        case Currency::Xp:
            return Look{LocalizationAlias::CURRENCY_XP, "RP", 5};
        default:
            return std::nullopt;
    }
}

}  // namespace

// Works before the service exists too, by loading the asset directly.
CurrencyVisualSettings* CurrencyManager::visualSettings() {
    return Instance() ? Instance()->m_visualSettings : Load<CurrencyVisualSettings>("CurrencyVisualSettings");
}

std::string CurrencyManager::GetCurrencyName(Currency currency) {
    auto look = LookOf(currency);
    return look ? Localization::GetText(look->name) : "";
}

// An unknown currency is logged and sorts level with gold, at 0.
int CurrencyManager::GetCurrencySortOrder(Currency currency) {
    auto look = LookOf(currency);
    if (!look) Log::Error("unknown currency for sorting");
    return look ? look->sortOrder : 0;
}

// The views point to string literals, so callers may keep them.
std::string_view CurrencyManager::GetCurrencyIconName(Currency currency) {
    auto look = LookOf(currency);
    return look ? look->icon : "";
}

// No icon gives an empty text, so a label doesn't end up with a tag that names nothing.
std::string CurrencyManager::WrapIcon(std::string_view icon, bool withShadow) {
    return icon.empty() ? "" : Format("<sprite name=\"{0}\"{1}>", icon, withShadow ? " tint=1" : "");
}
