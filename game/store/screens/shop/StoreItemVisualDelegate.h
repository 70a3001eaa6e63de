#pragma once

#include "engine/time/Routine.h"
#include "game/services/ads/IAdDelegate.h"
#include "game/store/purchases/StoreItemInfo.h"
#include "game/store/screens/Buying.h"
#include "game/store/screens/shop/IProjectStoreItemVisualDelegate.h"

class StoreItemVisual;
class StoreVisualSettings;
struct FreeGachaClaimed;
namespace ApplicationEvents {
struct DisconnectedFromServer;
}
namespace Gacha {
class GachaBox;
}
namespace Server {
struct OnProfile;
}

/// The plate of a pack, a box or no-ads: knows its price, counts a free box down and runs what its buttons
/// begin.
class StoreItemVisualDelegate : public Component, public IProjectStoreItemVisualDelegate, public IAdDelegate {
public:
    bool isIngamePurchase() const override { return m_isIngamePurchase; }
    const std::string& tabId() const override { return m_item->visualInfo().tabId; }
    Object& cachedTransform() const override { return object(); }
    bool isVisible() const override { return isOn(); }
    bool ContainCurrency(Currency currency, int count) const override;
    void Init(TabContainer* tabs) override;
    void OnSeenByUser() override {}
    /// After each press that has been dealt with.
    Event<>& onRemoved() override { return m_onRemoved; }
    void InitInGameItem(Item item, Click click) override;
    void InitStoreItem(Item item, const Product* product, Click click) override;

    Task<> OnPressBuyButton();
    /// A video opens the box, or shortens the wait for it.
    void OnPressSkipButton();
    void AdStateChanged(AdState state, const AdReward& reward) override;
    AdPrize LatePrize() const override;

    void OnEnable() override;
    void OnDisable() override { m_countdown.Stop(); }

    static void Describe(auto& plate) {
        plate.Needed("m_settings", &StoreItemVisualDelegate::m_settings);
        plate.Needed("m_visual", &StoreItemVisualDelegate::m_visual);
        plate("OnPressBuyButton", &StoreItemVisualDelegate::OnPressBuyButton);
        plate("OnPressSkipButton", &StoreItemVisualDelegate::OnPressSkipButton);
    }

private:
    void InitItem(const Item& item, const Product* product, Click click, bool isIngamePurchase);
    void InitVisual();
    void InitBadge();
    /// False when it has none.
    bool InitPrice();
    void InitInfoList();
    void CheckAvailability();

    void StartCountdown();
    Routine CountdownRoutine();
    void UseMark(bool value);
    void SkipTime();

    void OnProfile(const Server::OnProfile&) { CheckAvailability(); }
    void OnDisconnected(const ApplicationEvents::DisconnectedFromServer&) { CheckAvailability(); }
    void OnFreeGachaClaimed(const FreeGachaClaimed&);

    Ref<StoreVisualSettings> m_settings;
    Ref<StoreItemVisual> m_visual;
    Event<> m_onRemoved;

    Click m_buyCallback;
    StoreItem m_item;
    const Product* m_product = nullptr;
    bool m_isIngamePurchase = false;
    bool m_hasPrice = false;
    Buying m_buying;
    std::shared_ptr<Gacha::GachaBox> m_gacha;  // the first one that it holds
    bool m_hasFreeBox = false;
    Routine m_countdown;
    Ref<TabContainer> m_tabs;
    bool m_useMark = false;  // it counts on its tab's badge
    bool m_startedWatchingAdToSkipTime = false;
};
