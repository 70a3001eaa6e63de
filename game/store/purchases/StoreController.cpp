/*
 * Joins the game's catalogue and screens to the store model. On start it hands the model a
 * StoreDelegate and has it read the catalogue; each configuration change has the catalogue read
 * anew and the table of lack offers rebuilt. The static methods ask the model directly, turn its
 * items into StoreItems, put prices into words, pick a currency pack of fitting size and start
 * purchases. OpenStore opens the shop scene and lets the model fill it, and the model's own
 * initialization event is passed on through the EventManager.
 */
#include "game/store/purchases/StoreController.h"

#include <algorithm>

#include "engine/base/Blank.h"
#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/StableSort.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/store/purchases/StoreDelegate.h"
#include "game/store/purchases/StoreEvents.h"
#include "game/store/purchases/StoreModel.h"
#include "game/store/screens/shop/StoreVisualDelegate.h"

static const Known<StoreController> known("StoreController");

void StoreController::OnStart() {
    m_model = &StoreModel::Instance();
    // The delegate must be in place before Initialize, because InitializePurchasing reads items
    // and products through it.
    m_model->storeDelegate = std::make_unique<StoreDelegate>();
    Initialize();
}

void StoreController::OnEnable() {
    Listen(this, &StoreController::OnConfigChanged);
    // Uses m_model unchecked, so OnStart has to have run before.
    m_model->StoreInitializedEvent.Add(this, &StoreController::OnStoreInitialized);
}

void StoreController::OnDisable() {
    if (m_model) m_model->StoreInitializedEvent.Remove(this, &StoreController::OnStoreInitialized);
}

void StoreController::Initialize() {
    m_model->InitializePurchasing();
    CacheLackOffers();
}

void StoreController::CacheLackOffers() {
    // Emptied first, so that a row which a new configuration drops, or whose lackOfferId has
    // become blank, leaves no old entry behind.
    m_lackOffers.clear();
    for (const auto& row : Config::storeItems())
        if (!IsBlank(row.lackOfferId)) m_lackOffers[row.id] = row.lackOfferId;
}

void StoreController::OnStoreInitialized() {
    EventManager::Raise(StoreInitialized());
}

void StoreController::Complain(const std::string& problem) {
    // The insertion succeeds only for a text that this instance hasn't met, so a price asked for
    // again and again logs its broken row once. Without an instance nothing is remembered, and
    // each call logs.
    if (!Instance() || Instance()->m_complaints.insert(problem).second) Log::In("configs").Error(problem);
}

// Items

bool StoreController::isInitialized() {
    return StoreModel::Instance().IsInitialized();
}

StoreItem StoreController::GetItemInfo(std::string_view storeItemId) {
    return StoreItemInfo::Of(StoreModel::Instance().GetItemInfo(storeItemId));
}

const Product* StoreController::GetProduct(std::string_view purchaseId) {
    return StoreModel::Instance().GetProduct(purchaseId);
}

std::string StoreController::GetLackOfferItemId(const std::string& storeItemId) {
    auto& offers = Instance()->m_lackOffers;
    return offers.contains(storeItemId) ? offers.at(storeItemId) : storeItemId;
}

Task<PurchaseStatus> StoreController::BuyStoreItem(std::string_view storeItemId) {
    // An unknown id gives a null item; the caller then gets a finished task with a failure instead
    // of an exception.
    if (StoreItem item = GetItemInfo(storeItemId)) return StoreModel::Instance().BuyStoreItem(item);
    Log::Error("Can't buy invalid product '{0}'", storeItemId);
    return Task<PurchaseStatus>::Done(PurchaseStatus::fail());
}

std::string StoreController::FormatPrice(Decimal price, std::string_view currencyCode) {
    // A price of 4.981 is rounded up to 4.99, never down to 4.98.
    return Format("{0} {1}", RoundUpPrice(price).PriceText(), currencyCode);
}

std::string StoreController::FormatPrice(const Product& product) {
    return FormatPrice(product.localizedPrice, product.isoCurrencyCode);
}

std::string StoreController::PriceOf(const StoreItemInfo& item) {
    const Product* product = GetProduct(item.purchaseId());
    if (product && product->isAvailable) return FormatPrice(*product);
    // While the store isn't awake no product is known, which says nothing about the catalogue, so
    // the empty text comes without a complaint.
    if (isInitialized())
        Complain(Format("store item '{0}' has no product '{1}' for sale", item.id(), item.purchaseId()));
    return "";
}

std::optional<Rewards::Reward> StoreController::IngamePriceOf(const StoreItemInfo& item) {
    auto price = RewardsManager::GetReward(item.ingamePriceReward());
    if (!price)
        Complain(Format("store item '{0}' has the unknown price '{1}'", item.id(), item.ingamePriceReward()));
    return price;
}

// Packs

/// The smallest first; equal ones as in the catalogue.
std::vector<StoreController::Pack> StoreController::Packs(Currency currency) {
    std::vector<Pack> packs;
    for (const auto& listed : StoreModel::Instance().items()) {
        StoreItem item = StoreItemInfo::Of(listed);
        // Only what costs real money and stands openly in the shop counts as a pack.
        if (item->isGameInApp() || item->isSpecialOffer() || !item->showInStore()) continue;
        auto content = RewardsManager::GetReward(item->reward());
        if (!content)
            Complain(Format("store item '{0}' holds the unknown reward '{1}'", item->id(), item->reward()));
        else if (int amount = content->GetCurrency(currency); amount > 0)
            packs.push_back({item, amount});
    }
    // GetSuitableItem does a binary search by amount and relies on this order.
    StableSort(packs, &Pack::amount);
    return packs;
}

StoreController::Pack StoreController::GetMinSuitableItem(Currency currency, int needed) {
    Pack pack = GetSuitableItem(currency, needed);
    // GetSuitableItem falls back to the largest pack, which may be too small, so the amount is
    // checked again here.
    return pack.amount >= needed ? pack : Pack();
}

StoreController::Pack StoreController::GetSuitableItem(Currency currency, int needed) {
    auto packs = Packs(currency);
    if (packs.empty()) return {};
    // The search value is capped at the largest amount, so lower_bound can't return the end. With
    // packs of 100, 500 and 1200, a need of 300 finds 500, and a need of 5000 is capped to 1200
    // and finds the last.
    return *std::ranges::lower_bound(packs, std::min(needed, packs.back().amount), {}, &Pack::amount);
}

Task<> StoreController::BuySuitableItem(Currency currency, int needed) {
    if (StoreItem item = GetSuitableItem(currency, needed).item)
        co_await StoreModel::Instance().BuyStoreItem(item);
}

// The shop

bool StoreController::AllowShowStore() {
    return !ScenesManager::IsOpen(k::Scenes::SHOP) && !ScenesManager::IsOpen(k::Scenes::REWARD_OPENING);
}

Task<> StoreController::OpenStore(std::string reason, std::optional<Currency> currency, int amount) {
    if (ScenesManager::IsOpen(k::Scenes::SHOP)) return Task<>::Done();
    Ref<StoreModel> model = &StoreModel::Instance();
    Task<> visit = ScenesManager::Visit<StoreVisualDelegate>(
        k::Scenes::SHOP,
        [model, currency, amount](StoreVisualDelegate* shop) {
            // Two presses within one frame both get here.
            if (!shop || model->storeVisualDelegate == shop) return;
            // The model must know the screen before InitializeStoreVisual, which gives up without
            // one, and the plates are added before the shop is told to move to one of them.
            model->storeVisualDelegate = shop;
            model->InitializeStoreVisual();
            if (currency) shop->MoveToPurchaseWithCurrency(*currency, amount);
        },
        false, ScenesManager::ActionWithBackgroundCanvases::DisableCanvas);
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "SHOP_SCREEN_SHOWN", {{"reason", reason}});
    return visit;
}
