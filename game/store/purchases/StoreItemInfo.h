#pragma once

#include "game/core/localization/LocalizationKey.h"
#include "game/store/purchases/StoreDelegates.h"

namespace VModules::GameConfiguration::ConfigLoader {
struct StoreItems;
}

/// Where and how the shop shows an item.
struct StoreItemVisialInfo : VInAppPurchasing::IStoreItemVisualInfo {
    bool isBestValue = false;
    bool isTopChoise = false;
    std::string imageId;
    std::string tabId;
};

/// Something that the game sells.
class StoreItemInfo : public VInAppPurchasing::IStoreItemInfo {
public:
    explicit StoreItemInfo(const VModules::GameConfiguration::ConfigLoader::StoreItems& row);
    /// What the purchasing layer hands back; none stays none. Throws for an item of another kind.
    static std::shared_ptr<const StoreItemInfo> Of(const VInAppPurchasing::Item& item);

    const std::string& id() const override { return m_id; }
    const std::string& purchaseId() const override { return m_purchaseId; }
    bool isGameInApp() const override { return m_isGameInApp; }
    const StoreItemVisialInfo& visualInfo() const override { return m_visualInfo; }
    std::optional<std::string> payload() const override { return std::nullopt; }

    bool isSpecialOffer() const { return m_isSpecialOffer; }
    bool showInStore() const { return m_showInStore; }
    const std::optional<LocalizationKey>& ingameNameId() const { return m_ingameNameId; }
    // Ids of rewards
    const std::string& ingamePriceReward() const { return m_ingamePriceReward; }
    const std::string& reward() const { return m_reward; }

    double analyticsPrice() const { return m_analyticsPrice; }
    const std::string& analyticsSpendReason() const { return m_analyticsSpendReason; }
    const std::string& analyticsId() const { return m_analyticsId; }

    bool isFree() const { return m_isGameInApp && m_ingamePriceReward.empty(); }
    // Worked out when asked: the rewards are read after the catalogue.
    bool isGacha() const;
    bool isNoAds() const;

private:
    std::string m_id;
    std::string m_purchaseId;
    bool m_isSpecialOffer;
    bool m_isGameInApp;
    bool m_showInStore;
    StoreItemVisialInfo m_visualInfo;
    std::optional<LocalizationKey> m_ingameNameId;
    std::string m_ingamePriceReward;
    std::string m_reward;
    double m_analyticsPrice;
    std::string m_analyticsSpendReason;
    std::string m_analyticsId;
};

using StoreItem = std::shared_ptr<const StoreItemInfo>;
