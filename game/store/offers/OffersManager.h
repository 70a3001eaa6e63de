#pragma once

#include "engine/time/Routine.h"
#include "game/core/Service.h"
#include "game/store/offers/ActiveOffersDiff.h"
#include "game/store/offers/OffersAvailableContent.h"

class OffersVisualSettings;
struct ConfigChanged;
struct IAPPurchaseEvent;
struct ProfileReset;
struct StoreInitialized;
namespace Server {
struct OnOffers;
struct OnProfile;
}  // namespace Server

/// Knows all offers, and which of them the back end has given the player just now. It exists from the first
/// login on; before, every question is answered with none.
class OffersManager : public Service<OffersManager> {
public:
    static Offers::SharedOffer GetOffer(std::string_view offerId);
    static Offers::SharedOffer GetOfferFromStoreItems(std::string_view storeItemId);
    static const std::vector<Offers::SharedOffer>& activeOffers();
    static std::vector<std::string> activeOfferIds();
    static const IOffersAvailableContent* availableContent();
    /// Seconds; -1 for an unknown offer.
    static int GetMaxDuration(std::string_view offerId);
    static OffersBackgroundImage* GetBackgroundImage(std::string_view backgroundImageId);
    static const OfferStyle& GetOfferStyle(std::string_view style);
    static bool isOffersAvailable();
    static bool hasDebugFunctions() { return false; }

    /// Opens the offer's own screen and ends when that has closed.
    static Task<> ShowOffer(std::string offerId, std::string analyticsReason);
    /// Tells the back end how far the player is and asks what it has for them.
    static void RequestOffers();

    /// Reads the catalogue anew; active offers keep their ends.
    void UpdateOffersList();
    void UpdateCache() { UpdateOffersList(); }
    void UpdateActiveOffers(const std::vector<Server::Offer>& offers);
    /// Whether there were any.
    bool RemoveExpiredOffers();
    void RemoveFromActiveOffer(const std::string& offerId);
    void RestartExpirationTimer();
    void RaiseActiveOffersDiff(const ActiveOffersDiff& diff) const;

    void OnEnable() override;

protected:
    void OnStart() override;

private:
    using Catalogue = std::map<std::string, Offers::SharedOffer, std::less<>>;

    static Offers::SharedOffer Find(Catalogue OffersManager::* catalogue, std::string_view key);
    void Retire(size_t index, ActiveOffersDiff& diff);
    Routine ExpirationRoutine();

    void OnConfigChanged(const ConfigChanged&) { UpdateOffersList(); }
    void OnProfileReset(const ProfileReset&);
    void OnProfile(const Server::OnProfile&);
    void OnOffers(const Server::OnOffers& record);
    void OnIAPPurchase(const IAPPurchaseEvent& purchase);
    void OnStoreInitialized(const StoreInitialized&);

    Catalogue m_offers;
    Catalogue m_storeItemOffers;
    Ref<OffersVisualSettings> m_visualSettings;
    std::vector<Offers::SharedOffer> m_activeOffers;
    Routine m_expirationRoutine;
    OffersAvailableContent m_availableContent;
};
