/*
 * Holds the offers of the configuration and the list of those that are active now, as the server
 * tells it. Two maps, by offer id and by store item id, share their offers with the active list.
 * Changes to that list are gathered in a diff and raised as one event. An expired or bought offer
 * is taken out at once, and then the server is asked for a new list. While there is no instance,
 * the static questions give empty answers.
 */
#include "game/store/offers/OffersManager.h"

#include <algorithm>

#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/ApplicationEvents.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/Reward.h"
#include "game/network/ServerEvents.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/purchases/StoreEvents.h"
#include "game/store/screens/offers/OffersPlateController.h"
#include "game/store/screens/offers/OffersVisualSettings.h"

static const Known<OffersManager> known("OffersManager");

using Offers::SharedOffer;

void OffersManager::OnStart() {
    m_visualSettings = Load<OffersVisualSettings>("OffersVisualSettings");
    // The game goes on without the settings: backgrounds are then null and styles
    // OfferStyle::none.
    if (!m_visualSettings)
        Log::Error(
            "Can't find OffersVisualSettings - place OffersVisualSettings asset to root of Resources folder!");
    UpdateOffersList();
}

void OffersManager::OnEnable() {
    Listen(this, &OffersManager::OnConfigChanged);
    Listen(this, &OffersManager::OnProfileReset);
    Listen(this, &OffersManager::OnProfile);
    Listen(this, &OffersManager::OnOffers);
    Listen(this, &OffersManager::OnIAPPurchase);
    Listen(this, &OffersManager::OnStoreInitialized);
}

// Questions

SharedOffer OffersManager::Find(Catalogue OffersManager::* catalogue, std::string_view key) {
    // The pointer to member chooses which of the two maps is searched. An unknown key gives null,
    // just as a missing instance does.
    if (!Instance()) return nullptr;
    const Catalogue& offers = Instance()->*catalogue;
    auto found = offers.find(key);
    return found == offers.end() ? nullptr : found->second;
}

SharedOffer OffersManager::GetOffer(std::string_view offerId) {
    return Find(&OffersManager::m_offers, offerId);
}

SharedOffer OffersManager::GetOfferFromStoreItems(std::string_view storeItemId) {
    return Find(&OffersManager::m_storeItemOffers, storeItemId);
}

const std::vector<SharedOffer>& OffersManager::activeOffers() {
    // Static, because the caller gets a reference that must outlast this call.
    static const std::vector<SharedOffer> none;
    return Instance() ? Instance()->m_activeOffers : none;
}

std::vector<std::string> OffersManager::activeOfferIds() {
    std::vector<std::string> ids;
    for (auto& offer : activeOffers()) ids.push_back(offer->id());
    return ids;
}

const IOffersAvailableContent* OffersManager::availableContent() {
    return Instance() ? &Instance()->m_availableContent : nullptr;
}

int OffersManager::GetMaxDuration(std::string_view offerId) {
    SharedOffer offer = GetOffer(offerId);
    return offer ? offer->config().duration : -1;
}

OffersBackgroundImage* OffersManager::GetBackgroundImage(std::string_view backgroundImageId) {
    if (!Instance() || !Instance()->m_visualSettings) return nullptr;
    return Instance()->m_visualSettings->GetBackgroundImage(backgroundImageId);
}

const OfferStyle& OffersManager::GetOfferStyle(std::string_view style) {
    if (!Instance() || !Instance()->m_visualSettings) return OfferStyle::none;
    return Instance()->m_visualSettings->GetStyle(style);
}

bool OffersManager::isOffersAvailable() {
    return StoreController::isInitialized();
}

Task<> OffersManager::ShowOffer(std::string offerId, std::string analyticsReason) {
    // A plate that is already open isn't opened a second time; the caller gets a finished task.
    if (!GetOffer(offerId) || ScenesManager::IsOpen(k::Scenes::OFFERS_PLATE)) return Task<>::Done();
    return ScenesManager::Visit<OffersPlateController>(
        k::Scenes::OFFERS_PLATE,
        [offerId, analyticsReason](OffersPlateController* plate) {
            // Looked up again by id, since the catalogue may have been rebuilt while the scene was
            // opening.
            if (plate) plate->Init(GetOffer(offerId), analyticsReason);
        },
        false, ScenesManager::ActionWithBackgroundCanvases::None);
}

void OffersManager::RequestOffers() {
    ClientMessages::SyncPlayerProgress();
    ClientMessages::GetOffers();
}

// Which ones are active

void OffersManager::UpdateOffersList() {
    // Ids and ends are noted before the rebuild, because new offers start without an end.
    // UpdateActiveOffers then finds the new objects by id and gives them their ends back.
    std::vector<Server::Offer> active;
    for (auto& offer : m_activeOffers) active.push_back(offer->serverData());
    m_offers.clear();
    m_storeItemOffers.clear();
    m_availableContent.Clear();
    for (const auto& row : Config::rawOffers()) {
        auto offer = std::make_shared<Offers::Offer>(row);
        // Both maps share one object. If two rows name the same store item, the later one is found
        // by it.
        m_offers[row.id] = m_storeItemOffers[row.storeItemId] = offer;
        // The whole catalogue counts here, not only the active offers.
        m_availableContent.Add(offer->reward());
    }
    UpdateActiveOffers(active);
}

void OffersManager::UpdateActiveOffers(const std::vector<Server::Offer>& offers) {
    ActiveOffersDiff diff;
    // All old offers are removed and all new ones added, and what stays cancels out. With a and b
    // active and b and c told, removed ends as {a} and added as {c}.
    diff.Remove(m_activeOffers);
    m_activeOffers.clear();
    for (const Server::Offer& told : offers) {
        SharedOffer offer = GetOffer(told.id);
        if (!offer) {
            Log::In("offers").Error("Not found server offer '{0}' in the config", told.id);
            continue;
        }
        // Done before the check for doubles, so of two ends for the same id the last one holds.
        offer->serverData(told);
        // One that is named twice would come back from a purchase.
        if (std::ranges::find(m_activeOffers, offer) == m_activeOffers.end()) m_activeOffers.push_back(offer);
        offer->TestIfIsNew();
    }
    diff.Add(m_activeOffers);
    RaiseActiveOffersDiff(diff);
    RestartExpirationTimer();
}

void OffersManager::RaiseActiveOffersDiff(const ActiveOffersDiff& diff) const {
    // An unchanged list is still announced while it holds offers, since their ends may have moved.
    // Before the store is ready nothing is raised; OnStoreInitialized makes up for it.
    if (!diff.hasChanges() && m_activeOffers.empty()) return;
    if (StoreController::isInitialized()) EventManager::Raise(ActiveOffersChanged(diff));
}

void OffersManager::Retire(size_t index, ActiveOffersDiff& diff) {
    // A reference into the offer, so it has to be used before the erase, which may free the offer.
    const std::string& id = m_activeOffers[index]->id();
    Player::analytics().OfferExprired(id);
    diff.Remove(id);
    m_activeOffers.erase(m_activeOffers.begin() + static_cast<ptrdiff_t>(index));
}

bool OffersManager::RemoveExpiredOffers() {
    ActiveOffersDiff diff;
    // Runs from the back, so that an erase doesn't shift the places still to be visited. An empty
    // list never enters the loop.
    for (size_t i = m_activeOffers.size(); i-- > 0;)
        if (m_activeOffers[i]->isExpired()) Retire(i, diff);
    if (diff.hasChanges()) RaiseActiveOffersDiff(diff);
    return diff.hasChanges();
}

void OffersManager::RemoveFromActiveOffer(const std::string& offerId) {
    ActiveOffersDiff diff;
    // Stops at the first match, which is enough because UpdateActiveOffers keeps doubles out.
    for (size_t i = m_activeOffers.size(); i-- > 0 && !diff.hasChanges();)
        if (m_activeOffers[i]->id() == offerId) Retire(i, diff);
    if (diff.hasChanges()) RaiseActiveOffersDiff(diff);
    // Otherwise the running routine goes on watching the offers that are left.
    if (m_activeOffers.empty()) RestartExpirationTimer();
}

void OffersManager::RestartExpirationTimer() {
    // The old routine is stopped first, so that two never watch the same list.
    m_expirationRoutine.Stop();
    m_expirationRoutine = m_activeOffers.empty() ? Routine() : ExpirationRoutine();
}

/// Watches the ends and not a span of time, since the device may sleep meanwhile.
Routine OffersManager::ExpirationRoutine() {
    while (true) {
        co_await Until([this] {
            return std::ranges::any_of(m_activeOffers, [](auto& offer) { return offer->isExpired(); });
        });
        // RemoveExpiredOffers doesn't restart the timer, so this routine isn't stopped from
        // within. With an empty list the wait above simply goes on.
        if (RemoveExpiredOffers()) RequestOffers();
    }
}

// What is heard

void OffersManager::OnProfileReset(const ProfileReset&) {
    UpdateOffersList();
    RequestOffers();
}

/// The store and the menu may both have been ready before there was anybody to ask.
void OffersManager::OnProfile(const Server::OnProfile&) {
    if (isOffersAvailable()) RequestOffers();
}

void OffersManager::OnOffers(const Server::OnOffers& record) {
    UpdateActiveOffers(record.offers);
}

void OffersManager::OnIAPPurchase(const IAPPurchaseEvent& purchase) {
    // A purchase that belongs to no offer is ignored. Holding the offer here keeps its id valid
    // while RemoveFromActiveOffer takes it out of the list.
    SharedOffer offer = GetOfferFromStoreItems(purchase.info->id());
    if (!offer) return;
    RemoveFromActiveOffer(offer->id());
    RequestOffers();
}

void OffersManager::OnStoreInitialized(const StoreInitialized&) {
    ActiveOffersDiff diff;
    // Lists that came before the store was ready were not announced, so all active offers are
    // reported as added now.
    diff.Add(m_activeOffers);
    RaiseActiveOffersDiff(diff);
    RequestOffers();
}
