/*
 * Puts an offer among the shop's plates through the same delegate interface that other goods in
 * the shop use. The item supplies the tab, and the offer is told when the user has seen it. A new
 * profile and a lost connection both lead to the same availability check, and neither handler
 * reads what its event carries, so the check has to work from the current state alone.
 */
#pragma once

#include "engine/objects/Component.h"
#include "game/store/offers/Offer.h"
#include "game/store/screens/Buying.h"
#include "game/store/screens/shop/IProjectStoreItemVisualDelegate.h"

class Button;
class Gradient;
class Label;
class OffersRewardContainer;
namespace ApplicationEvents {
struct DisconnectedFromServer;
}
namespace Server {
struct OnProfile;
}
namespace VLocalizationSystem {
class LocalizeGUIText;
}

/// An offer in the shop. It leaves when it is bought or its time is up.
class ShopOffersPlateController : public Component, public IProjectStoreItemVisualDelegate {
public:
    bool isIngamePurchase() const override { return false; }
    // Reads through m_item, so the plate must have been given its item before the tab is asked
    // for.
    const std::string& tabId() const override { return m_item->visualInfo().tabId; }
    Object& cachedTransform() const override { return object(); }
    bool isVisible() const override { return isOn(); }
    // Answers no for any currency and count, so a search for a plate that sells gold or gems
    // passes over offers, whatever their rewards hold.
    bool ContainCurrency(Currency, int) const override { return false; }
    void Init(TabContainer* tabs) override;
    void OnSeenByUser() override { m_offer->OnSeenByUser("shop"); }
    // Handed out by reference, so callers subscribe to the plate's own event and not to a copy.
    Event<>& onRemoved() override { return m_onRemoved; }
    /// Throws: offers are sold for money.
    void InitInGameItem(Item item, Click click) override;
    void InitStoreItem(Item item, const Product* product, Click click) override;

    Task<> OnPressBuyButton();
    void Close();

    void OnEnable() override;

    static void Describe(auto& plate) {
        using Own = ShopOffersPlateController;
        plate.Needed("m_verticalGradient", &Own::m_verticalGradient);
        plate.Needed("m_badge", &Own::m_badge);
        plate.Needed("m_badgeText", &Own::m_badgeText);
        plate.Needed("m_buyButton", &Own::m_buyButton);
        plate.Needed("m_rewards", &Own::m_rewards);
        plate.Needed("m_title", &Own::m_title);
        plate.Needed("m_subscription", &Own::m_subscription);
        plate.Needed("m_price", &Own::m_price);
        plate("OnPressBuyButton", &Own::OnPressBuyButton);
    }

private:
    void InitOffer();
    void CheckAvailability();
    void OnProfile(const Server::OnProfile&) { CheckAvailability(); }
    void OnDisconnected(const ApplicationEvents::DisconnectedFromServer&) { CheckAvailability(); }

    Ref<Gradient> m_verticalGradient;
    Ref<Object> m_badge;
    Ref<Label> m_badgeText;
    Ref<Button> m_buyButton;
    Ref<OffersRewardContainer> m_rewards;
    Ref<VLocalizationSystem::LocalizeGUIText> m_title;
    Ref<Label> m_subscription;
    Ref<Label> m_price;
    Event<> m_onRemoved;

    Offers::SharedOffer m_offer;
    StoreItem m_item;
    Ref<TabContainer> m_tabs;
    bool m_closing = false;
    Buying m_buying;
};
