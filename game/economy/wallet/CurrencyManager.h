#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/time/Task.h"
#include "game/core/EventManager.h"
#include "game/core/Service.h"
#include "game/economy/wallet/SinglePrice.h"

class CurrencyVisualSettings;

/// The player has more or less of something.
struct CurrencyChangeEvent : GameEvent {
    CurrencyChangeEvent(Currency currency, int delta, int value, std::string_view reason,
                        std::string_view rewardId)
        : currency(currency), delta(delta), value(value), reason(reason), rewardId(rewardId) {}
    Currency currency;
    int delta;
    int value;  // after the change
    std::string reason;
    std::string rewardId;  // or ""
};

/// The only one who writes the player's wallet and key slots. Each change has a reason and is told on the
/// bus. The component only holds popups and pictures.
class CurrencyManager : public Service<CurrencyManager> {
public:
    struct Reason {
        static constexpr const char* upgrade = "upgrade";
        static constexpr const char* evolution = "evolution";
        static constexpr const char* repair = "repair";
        static constexpr const char* backup = "backup";
        static constexpr const char* player_levelup = "player_levelup";
        static constexpr const char* league_promotion = "league_promotion";
        static constexpr const char* purchase = "store_purchase";
        static constexpr const char* intermediate_league_reward = "intermediate_league_reward";
        static constexpr const char* league_lose = "league_lose";
        static constexpr const char* conversion_from_shards = "conversion_from_shards";
        static constexpr const char* conversion_from_gems = "conversion_from_gems";
        static constexpr const char* openingGachaBox = "OpeningGachaBox";
        static constexpr const char* offer = "offer";
        static constexpr const char* fightFee = "entry_fee";
    };

    /// Reputation (`Xp`) is the sum of what the machines have, trophies likewise.
    static int GetCurrency(Currency currency);
    static bool HasCurrency(Currency currency, int value) { return GetCurrency(currency) >= value; }
    /// Stores an amount and tells nobody.
    static void SetCurrency(Currency currency, int value);
    /// Reputation goes to the selected machine.
    static void ChangeCurrencyValue(Currency currency, int value, std::string_view reason,
                                    std::string_view rewardId = "");
    /// No machine loses a rank by it.
    static void ChangeReputation(std::string_view carId, int value, std::string_view reason,
                                 std::string_view rewardId = "");
    /// Regular keys only as far as there are free slots for them.
    static void ChangeCurrencyValueWithCap(Currency currency, int value, std::string_view reason,
                                           std::string_view rewardId = "");
    static void AddXP(int value);

    // Paying
    /// Pays at once what the player has; for more it asks with the lack popup first. False: nothing was paid.
    static Task<bool> TrySpendCurrency(Currency currency, int value, std::string reason,
                                       std::string rewardId = "");
    /// Whether the player holds `value` afterwards.
    static Task<bool> TryOpenLackPopup(Currency currency, int value);
    /// In `from`, rounded up. None where there is no such exchange.
    static std::optional<int> ExchangePrice(Currency from, Currency to, int requestedCount);
    static bool Exchange(Currency from, Currency to, int requestedCount);
    /// Thanks the player for buying the ads off.
    static Task<> ShowNoAdsPopupResult();
    /// Says for how long the player is a VIP now.
    static Task<> ShowVipPopupResult(int64_t seconds);

    // Keys
    /// How many were added. With `force` all of them, and no slot is used.
    static int TryAddRegularKeys(int quantity, std::string_view reason, bool force = false);
    /// Free slots, which come back with time.
    static int GetRegularKeySlots();
    /// By how many they really changed.
    static int ChangeRegularKeySlots(int slots);
    /// What still fits in.
    static int GetCurrentRemainingCountToCap(Currency currency);

    // Names and icons; "" where a currency has none
    static CurrencyVisualSettings* visualSettings();
    static std::string GetCurrencyName(Currency currency);
    static int GetCurrencySortOrder(Currency currency);
    static std::string_view GetCurrencyIconName(Currency currency);
    /// What shows the icon inside a label's text.
    static std::string WrapIcon(std::string_view icon, bool withShadow);
    static std::string GetCurrencyIcon(Currency currency, bool withShadow) {
        return WrapIcon(GetCurrencyIconName(currency), withShadow);
    }

    static void Describe(auto& manager) {
        manager("m_visualSettings", &CurrencyManager::m_visualSettings);
        manager.Needed("m_lackPopup", &CurrencyManager::m_lackPopup);
        manager.Needed("m_instantLackPopup", &CurrencyManager::m_instantLackPopup);
        manager.Needed("m_noAdsResultPopup", &CurrencyManager::m_noAdsResultPopup);
        manager.Needed("m_vipResultPopup", &CurrencyManager::m_vipResultPopup);
    }

protected:
    void OnStart() override;

private:
    Ref<CurrencyVisualSettings> m_visualSettings;
    // Templates
    Ref<Object> m_lackPopup;
    Ref<Object> m_instantLackPopup;
    Ref<Object> m_noAdsResultPopup;
    Ref<Object> m_vipResultPopup;
};
