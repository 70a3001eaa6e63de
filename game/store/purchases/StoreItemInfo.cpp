/*
 * Copies a configuration row into an item that no longer depends on the row, and turns the
 * purchasing layer's general items back into this game's own kind.
 */
#include "game/store/purchases/StoreItemInfo.h"

#include "game/configuration/document/StoreSections.h"
#include "game/economy/rewards/RewardsManager.h"

StoreItemInfo::StoreItemInfo(const VModules::GameConfiguration::ConfigLoader::StoreItems& row)
    : m_id(row.id),
      m_purchaseId(row.purchaseId),
      m_isSpecialOffer(row.isSpecialOffer),
      m_isGameInApp(row.isGameInApp),
      m_showInStore(row.showInStore),
      m_ingamePriceReward(row.inGamePrice),
      m_reward(row.rewardId),
      m_analyticsPrice(row.analyticsPrice),
      m_analyticsSpendReason(row.analyticsSpendReason),
      m_analyticsId(row.analyticsId) {
    m_visualInfo.isBestValue = row.isBestValue;
    m_visualInfo.isTopChoise = row.isTopChoise;
    m_visualInfo.imageId = row.imageId;
    m_visualInfo.tabId = row.tabId;
    // Stays unset for an empty id, so callers can tell a missing name from a key.
    if (!row.ingameNameId.empty()) m_ingameNameId = LocalizationKey(row.ingameNameId);
}

StoreItem StoreItemInfo::Of(const VInAppPurchasing::Item& item) {
    auto own = std::dynamic_pointer_cast<const StoreItemInfo>(item);
    // The cast gives null both for no item and for a foreign one; only the foreign one is an
    // error.
    if (item && !own) throw std::invalid_argument("'" + item->id() + "' is no item of this game");
    return own;
}

bool StoreItemInfo::isGacha() const {
    // An unknown reward counts as having no box.
    auto content = RewardsManager::GetReward(m_reward);
    return content && content->HasGacha();
}

bool StoreItemInfo::isNoAds() const {
    auto content = RewardsManager::GetReward(m_reward);
    return content && content->HasNoAds();
}
