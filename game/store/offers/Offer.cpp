/*
 * Turns a row of the catalogue into an offer that can be priced, timed, bought and reported. The
 * store item and its product are looked up on first use and then kept, and price, reward and
 * validity all rest on them. The end isn't in the row: it arrives through serverData, and the time
 * left and the order of offers follow from it.
 */
#include "game/store/offers/Offer.h"

#include "game/configuration/document/StoreSections.h"
#include "game/core/localization/Localization.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/network/ServerEvents.h"
#include "game/network/ServerTime.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/store/offers/OffersManager.h"
#include "game/store/purchases/StoreController.h"

namespace Offers {

Offer::Visual::Visual(const Row& row) : m_backgroundImageId(row.backgroundImageId), m_style(row.style) {}

const OfferStyle& Offer::Visual::style() const {
    return OffersManager::GetOfferStyle(m_style);
}

OffersBackgroundImage* Offer::Visual::backgroundImage() const {
    return OffersManager::GetBackgroundImage(m_backgroundImageId);
}

// The texts and numbers are copied, but m_config stays a reference, so config() may be used only
// as long as the row lives.
Offer::Offer(const Row& row)
    : m_config(row),
      m_id(row.id),
      m_storeItemId(row.storeItemId),
      m_titleId(row.titleId),
      m_descriptionId(row.descriptionId),
      m_discount(row.discount),
      m_valueMultiplier(row.valueMultiplier),
      m_visual(row) {}

// What is sold

StoreItem Offer::storeItem() const {
    // A lookup that finds nothing isn't remembered, so an offer made before the store is ready
    // still gets its item later.
    if (!m_storeItemCache) m_storeItemCache = StoreController::GetItemInfo(m_storeItemId);
    return m_storeItemCache;
}

const Product* Offer::product() const {
    if (!m_productCache && storeItem())
        m_productCache = StoreController::GetProduct(storeItem()->purchaseId());
    return m_productCache;
}

std::optional<Rewards::Reward> Offer::reward() const {
    return storeItem() ? RewardsManager::GetReward(storeItem()->reward()) : std::nullopt;
}

bool Offer::isValid() const {
    return StoreController::isInitialized() && product();
}

Task<PurchaseStatus> Offer::Buy() const {
    return StoreController::BuyStoreItem(m_storeItemId);
}

// Prices

std::string Offer::GetFormattedPrice(Decimal price) const {
    return StoreController::FormatPrice(price, product() ? product()->isoCurrencyCode : "");
}

std::string Offer::price() const {
    return GetFormattedPrice(product() ? product()->localizedPrice : Decimal());
}

std::optional<std::string> Offer::oldPrice() const {
    // The price is what remains after the discount: 7.50 at 25 percent was 7.50 * 100 / 75 = 10.
    // From 100 percent on, the divisor would be zero or negative.
    if (!hasDiscount() || m_discount >= 100 || !product()) return std::nullopt;
    return GetFormattedPrice(product()->localizedPrice.Times(100, 100 - m_discount));
}

std::string Offer::Badge(const LocalizationKey& discount, const LocalizationKey& multiplier) const {
    // A discount goes before a multiplier when the row has both. A multiplier of 150 stands for
    // 1.5.
    if (hasDiscount()) return Format(Localization::GetText(discount), m_discount);
    if (!hasValueMultiplier()) return "";
    return Format(Localization::GetText(multiplier), Decimal::FromHundredths(m_valueMultiplier).Text());
}

std::string Offer::badgeRichText() const {
    return Badge(LocalizationAlias::OFFER_DISCOUNT, LocalizationAlias::OFFER_VALUE_MULTIPLIER);
}

std::string Offer::badgeText() const {
    return Badge(LocalizationAlias::OFFER_DISCOUNT_UNSCALE,
                 LocalizationAlias::OFFER_VALUE_MULTIPLIER_UNSCALE);
}

// Time

double Offer::timeToEnd() const {
    if (isOneTimeOffer()) return 0;
    // Whole division rounds down: 1999 ms left give 1, and 999 ms give 0, which already counts as
    // expired.
    return static_cast<double>(
        std::max<int64_t>((m_expirationTimestamp - ServerTime::GetTimestamp()) / 1000, 0));
}

Server::Offer Offer::serverData() const {
    return {m_id, m_expirationTimestamp};
}

// Takes over only the end. The caller has to match the id first.
void Offer::serverData(const Server::Offer& value) {
    m_expirationTimestamp = value.expireTimestampMilliseconds;
}

int Offer::CompareTo(const Offer& other) const {
    // The later end comes first, so an offer without an end, at 0, comes after those that have
    // one.
    if (m_expirationTimestamp == other.m_expirationTimestamp) return m_id.compare(other.m_id);
    return m_expirationTimestamp > other.m_expirationTimestamp ? -1 : 1;
}

// Analytics

ValueMap Offer::GetOfferAnalyticsParams(std::string_view reason) const {
    // An offer that has left the catalogue has a duration of -1 and counts as instant, too.
    return {{"type", OffersManager::GetMaxDuration(m_id) <= 0 ? "instant" : "time_limited"},
            {"id", m_id},
            {"reason", reason},
            {"number", Player::analytics().GetTimesOfferSeen(m_id)}};
}

void Offer::OnSeenByUser(std::string_view reason) const {
    // Recorded first, since the event reads the number of times seen.
    Player::analytics().OfferSeen(m_id);
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "OFFER_POPUP_SHOWN",
                                  GetOfferAnalyticsParams(reason));
}

void Offer::OnPurchaseClicked(std::string_view reason) const {
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "OFFER_POPUP_PRESSED",
                                  GetOfferAnalyticsParams(reason));
}

void Offer::TestIfIsNew() const {
    if (Player::analytics().IsNewOffer(m_id)) Player::analytics().OnOffer(m_id);
}

}  // namespace Offers
