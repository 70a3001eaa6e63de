#pragma once

#include "game/store/purchases/StoreItemInfo.h"
#include "game/store/screens/Buying.h"
#include "game/store/screens/lack/LackPopup.h"

class StoreItemVisualDelegate;

/// Offers three packs to who is short of gems: the one that is just enough, a bargain, and the next larger.
class InstantLackPopup : public UnmanagedPopup<LackContent, LackResult> {
public:
    enum class AnalyticEventType { Shown = 0, Pressed = 1 };

    /// Buys the pack that fits, without a choice.
    Task<> TryToBuy();
    void Close() override;

    static void Describe(auto& popup) {
        UnmanagedPopup::Describe(popup);
        popup.Needed("m_storeItems", &InstantLackPopup::m_storeItems);
        popup("TryToBuy", &InstantLackPopup::TryToBuy);
    }

protected:
    void InitVisual(const Content* content) override;
    Result result() const override;

private:
    /// None where no pack holds the currency.
    std::vector<StoreItem> ChoosePacks() const;
    Task<> BuyItem(std::string itemId);
    void LogEvent(AnalyticEventType type, const std::string& itemId) const;

    std::vector<Ref<StoreItemVisualDelegate>> m_storeItems;
    Currency m_currency = Currency::Gems;
    int m_fullNecessaryCount = 0;
    int m_currencyToBuy = 0;  // what is missing
    Buying m_buying;
    bool m_isClosing = false;
    std::string m_minGemsId;
};
