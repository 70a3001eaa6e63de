#pragma once

#include "game/core/scenes/LoadingManager.h"
#include "game/store/purchases/StoreItemInfo.h"
#include "game/store/screens/shop/IProjectStoreItemVisualDelegate.h"
#include "game/ui/tabs/TabContainer.h"

class ScrollController;
class ShopOffersPlateController;
class StoreItemVisualDelegate;

/// The shop: one row of plates, under tabs that follow it.
class StoreVisualDelegate : public Component, public VInAppPurchasing::IStoreVisualDelegate {
public:
    using Plate = IProjectStoreItemVisualDelegate;
    using Item = Plate::Item;
    using Click = Plate::Click;

    float loadingTimeBeforeShowLoadingIndicator() const override { return 0.2f; }
    /// No-ads, then running offers by their ends, then all else as in the catalogue.
    std::vector<Item> SortAndFilterItems(const std::vector<Item>& items) override;
    void AddCommonItem(Item item, const Product* product, Click click) override;
    void AddGameCommonItem(Item item, Click click) override;
    void EnableLoadingIndicator() override { m_visualLoadingToken = LoadingManager::ShowLoading(true); }
    void DisableLoadingIndicator() override { m_visualLoadingToken = nullptr; }
    void DisableInput() override { m_inputLoadingToken = LoadingManager::ShowLoading(false); }
    void EnableInput() override { m_inputLoadingToken = nullptr; }

    /// To the first pack that holds so much, or else any of it.
    void MoveToPurchaseWithCurrency(Currency currency, int count);
    void MoveToTabElement(const std::string& tabId, bool atOnce);
    void InitTabs();
    void Remove(Plate& plate, bool isOffer);

    void OnTabSelected(const TabContainer::Selection& selection);
    void OnScrollChanged();
    void Close();

    void OnCreate() override;
    void OnFirstRun() override;

    static void Describe(auto& shop) {
        using Own = StoreVisualDelegate;
        shop.Needed("m_currencyTemplate", &Own::m_currencyTemplate);
        shop.Needed("m_gachaTemplate", &Own::m_gachaTemplate);
        shop.Needed("m_shortOfferTemplate", &Own::m_shortOfferTemplate);
        shop.Needed("m_wideOfferTemplate", &Own::m_wideOfferTemplate);
        shop.Needed("m_noAdsTemplate", &Own::m_noAdsTemplate);
        shop.Needed("m_itemsPlace", &Own::m_itemsPlace);
        shop.Needed("m_tabs", &Own::m_tabs);
        shop.Needed("m_scrollController", &Own::m_scrollController);
        shop("m_tabIcons", &Own::m_tabIcons);
        shop("m_gapBetweenTabs", &Own::m_gapBetweenTabs);
        shop("OnScrollChanged", &Own::OnScrollChanged);
        shop("Close", &Own::Close);
    }

private:
    Plate& AddPlate(const StoreItemInfo& item);
    Plate& CreatePlate(const StoreItemInfo& item);
    Click Checked(Click buy);
    Task<> OnItemClick(Item item, Click buy);
    /// Moves to the packs of what is missing.
    bool CanAfford(const StoreItemInfo& item);
    std::string TabAt(float place) const;

    Ref<StoreItemVisualDelegate> m_currencyTemplate;
    Ref<StoreItemVisualDelegate> m_gachaTemplate;
    Ref<ShopOffersPlateController> m_shortOfferTemplate;
    Ref<ShopOffersPlateController> m_wideOfferTemplate;
    Ref<StoreItemVisualDelegate> m_noAdsTemplate;
    Ref<Object> m_itemsPlace;
    Ref<TabContainer> m_tabs;
    Ref<ScrollController> m_scrollController;
    std::map<std::string, std::string> m_tabIcons;  // what stands before a title, by tab id
    float m_gapBetweenTabs = 0;                     // a tab's first plate is wider by it, to the left

    std::vector<Ref<Plate>> m_items;  // from left to right
    std::vector<Ref<Object>> m_itemTransforms;
    bool m_tabsInitialized = false;
    std::shared_ptr<LoadingManager::Token> m_inputLoadingToken;
    std::shared_ptr<LoadingManager::Token> m_visualLoadingToken;
    int m_offersCount = 0;
};
