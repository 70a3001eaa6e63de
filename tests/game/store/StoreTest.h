#pragma once

#include <gmock/gmock.h>

#include "game/economy/wallet/CurrencyManager.h"
#include "standins/store/LocalStore.h"
#include "tests/HeardLog.h"
#include "tests/game/HeardEvents.h"
#include "tests/game/ScreenTest.h"

/// The game with gem packs of 100, 600 and 1200, 1000 gold for 90 gems, ten gold for a gem, and an empty
/// wallet.
class StoreTest : public ScreenTest {
protected:
    StoreTest() { LocalStore::switches = {}; }
    ~StoreTest() override;

    /// With further changes to the rows.
    void StartWith(const std::string& rows = "{}", bool isOnline = true);
    void OpenShop();
    /// Brings a plate of the shop to the screen and taps a button on it.
    void TapPlate(const std::string& item, const std::string& button = "Buttons/FreePriceButton");
    void Accept();
    /// Taps through what is being shown until nothing of it is left.
    void SeeRewards();
    void PushOffers(const std::vector<std::pair<std::string, double>>& idsAndSeconds);

    static int Gems() { return CurrencyManager::GetCurrency(Currency::Gems); }
    static int Gold() { return CurrencyManager::GetCurrency(Currency::Gold); }
    static std::string PriceOn(const std::string& plate);
    static std::vector<std::string> ChildrenOf(std::string_view name);
    /// By the store's file.
    static int Unconfirmed();
    static int HiddenCanvases();
};
