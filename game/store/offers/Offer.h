#pragma once

#include "engine/base/Value.h"
#include "game/store/purchases/StoreItemInfo.h"

class OffersBackgroundImage;
struct OfferStyle;
namespace Rewards {
class Reward;
}
namespace Server {
struct Offer;
}
namespace VModules::GameConfiguration::ConfigLoader {
struct Offers;
}

namespace Offers {

/// A store item that is sold for a while at a special price.
class Offer {
public:
    using Row = VModules::GameConfiguration::ConfigLoader::Offers;

    class Visual {
    public:
        explicit Visual(const Row& row);
        const OfferStyle& style() const;
        /// A template, or none.
        OffersBackgroundImage* backgroundImage() const;

    private:
        std::string m_backgroundImageId;
        std::string m_style;
    };

    explicit Offer(const Row& row);

    const Row& config() const { return m_config; }
    const std::string& id() const { return m_id; }
    const LocalizationKey& titleId() const { return m_titleId; }
    const LocalizationKey& descriptionId() const { return m_descriptionId; }
    const Visual& visual() const { return m_visual; }

    // None for an item that the catalogue doesn't hold
    StoreItem storeItem() const;
    const Product* product() const;
    /// Rolled anew each time.
    std::optional<Rewards::Reward> reward() const;
    bool isValid() const;

    std::string price() const;
    /// None without a discount that makes sense.
    std::optional<std::string> oldPrice() const;
    std::string GetFormattedPrice(Decimal price) const;
    bool hasDiscount() const { return m_discount > 0; }
    bool hasValueMultiplier() const { return m_valueMultiplier > 0; }
    bool hasBadge() const { return hasDiscount() || hasValueMultiplier(); }
    /// "" without a badge.
    std::string badgeRichText() const;
    std::string badgeText() const;

    /// It has no end.
    bool isOneTimeOffer() const { return m_expirationTimestamp <= 0; }
    /// Whole seconds by the back end's clock.
    double timeToEnd() const;
    bool isExpired() const { return !isOneTimeOffer() && timeToEnd() <= 0; }
    Server::Offer serverData() const;
    void serverData(const Server::Offer& value);
    /// Below 0 when this one ends later; ids decide between equal ends.
    int CompareTo(const Offer& other) const;

    Task<PurchaseStatus> Buy() const;

    // For analytics; the reason says where it was seen
    ValueMap GetOfferAnalyticsParams(std::string_view reason) const;
    void OnSeenByUser(std::string_view reason) const;
    void OnPurchaseClicked(std::string_view reason) const;
    void TestIfIsNew() const;

private:
    std::string Badge(const LocalizationKey& discount, const LocalizationKey& multiplier) const;

    const Row& m_config;
    std::string m_id;
    std::string m_storeItemId;
    LocalizationKey m_titleId;
    LocalizationKey m_descriptionId;
    int m_discount;         // percent
    int m_valueMultiplier;  // hundredths
    Visual m_visual;
    int64_t m_expirationTimestamp = 0;  // milliseconds of server time
    mutable StoreItem m_storeItemCache;
    mutable const Product* m_productCache = nullptr;
};

/// A new catalogue may come while a screen still shows the old offer.
using SharedOffer = std::shared_ptr<Offer>;

}  // namespace Offers
