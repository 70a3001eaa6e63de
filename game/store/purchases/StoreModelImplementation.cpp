/*
 * Runs purchases between the game's delegate and the platform store. BuyStoreItem queues a task
 * under the item's purchase id and starts the payment. Items for the game's own money are paid and
 * handed over through the delegate alone; the others pass the delegate's pre-check, go to the
 * platform store and come back through ProcessPurchase or OnPurchaseFailed. Every outcome ends in
 * FinishTask, which completes the oldest task of that product. The store may report a purchase
 * that nobody here is waiting for, so handing over depends on the report and the saved transaction
 * ids, not on the queue.
 */
#include "game/store/purchases/StoreModelImplementation.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Guid.h"
#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"

namespace VInAppPurchasing {

static const Known<StoreModelImplementation> known("StoreModelImplementation");

namespace {

constexpr int ownShareInTenths = 7;  // the store keeps the rest

// Takes the first row that sells the product, though several items may share it.
double GetProductValue(const Product& product) {
    for (const auto& row : Config::storeItems())
        if (row.purchaseId == product.id) return row.analyticsPrice;
    return -1;
}

ValueMap GetEventPriceData_Amplitude(const Product& product) {
    return {{"Price", GetProductValue(product) * (ownShareInTenths / 10.0)}};
}

ValueMap GetEventPriceData_Adjust(const PlatformStore::Report& report) {
    ValueMap data = GetEventPriceData_Amplitude(report.product);
    // Computed in decimals from the localized price: 4.99 gives 3.493. The key "Price" beside it
    // comes from the configured analytics price instead.
    data["price"] = report.product.localizedPrice.Times(ownShareInTenths, 10).ToDouble();
    data["currency"] = report.product.isoCurrencyCode;
    data["transactionId"] = report.transactionId;
    return data;
}

void CountPurchase(const PlatformStore::Report& report) {
    using enum ETrackingEndpoint;
    constexpr auto flag = AnalyticsFlag::ServerEvent;
    // Counted up before the comparison, so the extra event goes out for the first purchase only.
    if (++Player::analytics().total_purchases == 1)
        for (auto endpoint : {AMPLITUDE, ADJUST, FIREBASE})
            AnalyticsController::LogEvent(flag, "UNIQUE_FIRST_IAP", {}, endpoint);
    AnalyticsController::LogEvent(flag, "IAP_PURCHASE_ADDED", GetEventPriceData_Amplitude(report.product),
                                  AMPLITUDE);
    AnalyticsController::LogEvent(flag, "IAP_PURCHASE_ADDED", GetEventPriceData_Adjust(report), ADJUST);
}

}  // namespace

std::string StoreModelImplementation::Payload::Text() const {
    Json json = {{"guid", guid}, {"itemId", itemId}, {"customPayload", customPayload}};
    // Bytes that aren't valid UTF-8 are replaced, where dump would otherwise throw in the middle
    // of a purchase.
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::string StoreModelImplementation::Payload::ItemIdOf(std::string_view text) {
    Json json = ParseJson(text);
    // find also gives end() for JSON that is no object, so a payload of another shape yields an
    // empty id and no exception.
    auto itemId = json.find("itemId");
    return itemId != json.end() && itemId->is_string() ? itemId->get<std::string>() : "";
}

// The catalogue

void StoreModelImplementation::InitializePurchasing() {
    m_inAppItems.clear();
    for (Item& item : storeDelegate->GetStoreItemsInfo()) {
        // A repeated id replaces the earlier item but keeps its place: rows a, b, a leave the
        // second a followed by b. Ids therefore stay unique for GetItemInfo.
        auto earlier = std::ranges::find(m_inAppItems, item->id(), &IStoreItemInfo::id);
        (earlier == m_inAppItems.end() ? m_inAppItems.emplace_back() : *earlier) = std::move(item);
    }
    // Once the store is awake, a new configuration renews the items only; the product definitions
    // aren't sent again.
    if (IsInitialized()) return;
    std::vector<PlatformStore::Definition> products;
    for (const PurchaseInfo& info : storeDelegate->GetPurchasesInfo())
        if (info.productType) products.push_back({info.ID, *info.productType, info.storeIDs});
    if (PlatformStore::isPlugged()) PlatformStore::Own().Initialize(std::move(products), this);
}

void StoreModelImplementation::OnInitialized(PlatformStore& store) {
    Log::Info("IAP OnInitialized");
    // Set before the event, since its listeners may ask for prices at once and GetProduct goes
    // through this pointer.
    m_storeController = &store;
    StoreInitializedEvent();
}

void StoreModelImplementation::OnInitializeFailed(PlatformStore::InitializationFailure reason) {
    RetryRoutine();
    Log::Error("IAP Failed {0}", EnumName(reason));
    StoreInitializationErrorEvent(reason);
}

// Goes through InitializePurchasing as a whole, so the catalogue is read anew too. A further
// failure leads back here, with no limit on the attempts.
Routine StoreModelImplementation::RetryRoutine() {
    co_await Seconds(5);
    InitializePurchasing();
}

Item StoreModelImplementation::GetItemInfo(std::string_view itemId) const {
    auto found = std::ranges::find(m_inAppItems, itemId, &IStoreItemInfo::id);
    return found == m_inAppItems.end() ? nullptr : *found;
}

const Product* StoreModelImplementation::GetProduct(const IStoreItemInfo& item) const {
    return GetProduct(item.purchaseId());
}

const Product* StoreModelImplementation::GetProduct(std::string_view purchaseId) const {
    return IsInitialized() ? m_storeController->FindProduct(purchaseId) : nullptr;
}

// Buying

Task<PurchaseStatus> StoreModelImplementation::AddTask(const IStoreItemInfo& item) {
    // Keyed by product and not by item, because the platform store's reports name only the product
    // for certain. Two purchases of one product wait in line.
    return m_tasks[item.purchaseId()].emplace_back().task();
}

void StoreModelImplementation::FinishTask(const std::string& purchaseId, bool success) {
    auto& queue = m_tasks[purchaseId];
    // Normal for a purchase that is reported without a buyer waiting, such as one left over from
    // an earlier run.
    if (queue.empty()) return;
    auto oldest = std::move(queue.front());
    // Removed before it is completed, so that a caller who is woken and buys again finds the queue
    // in order.
    queue.pop_front();
    oldest.Complete(PurchaseStatus{success});
}

void StoreModelImplementation::OnDestroy() {
    // The map is emptied first, then everyone still waiting gets a failure instead of waiting for
    // ever.
    for (auto& [purchaseId, queue] : std::exchange(m_tasks, {}))
        for (auto& task : queue) task.Complete(PurchaseStatus::fail());
}

Task<PurchaseStatus> StoreModelImplementation::BuyStoreItem(Item item) {
    // Queued before the payment starts, because a payment in gold or gems can finish within
    // InitiatePurchase, and FinishTask must find the task by then.
    auto task = AddTask(*item);
    try {
        InitiatePurchase(item);
    } catch (...) {
        FinishTask(item->purchaseId(), false);
        std::throw_with_nested(std::runtime_error("InitiatePurchase: FAIL. Exception during purchase. "));
    }
    co_return co_await task;
}

void StoreModelImplementation::InitiatePurchase(const Item& item) {
    if (!IsInitialized()) {
        FinishTask(item->purchaseId(), false);
        return Log::Error("InitiatePurchase FAIL. Not initialized.");
    }
    Ref<StoreModelImplementation> self = this;
    if (item->isGameInApp()) {
        // Asked before the wallet is touched, so nobody pays for a reward that doesn't exist.
        if (!storeDelegate->CanProvideContent(item)) return OnGamePayment(item, false);
        return storeDelegate->TryPayForGameInApp(item, [self, item](bool isPaid) {
            // The answer may come late, so the model is checked for still being there.
            if (self) self->OnGamePayment(item, isPaid);
        });
    }
    const Product* product = GetProduct(*item);
    if (!product || !product->isAvailable) {
        FinishTask(item->purchaseId(), false);
        return Log::Error(
            "InitiatePurchase: FAIL. Not purchasing product, either is not found or is not available for "
            "purchase");
    }
    if (!storeDelegate->CanProvideContent(item)) return FinishTask(item->purchaseId(), false);
    storeDelegate->TryBuyInApp(item, *product, [self, item, product](bool goesOn) {
        if (self) self->OnPreCheck(item, *product, goesOn);
    });
}

void StoreModelImplementation::OnGamePayment(const Item& item, bool isPaid) {
    if (isPaid) {
        // The goods come first, then the event, then the task, so whoever awaited the purchase
        // finds the reward applied.
        storeDelegate->ProvideContent(item, nullptr);
        OnGamePurchaseSuccess(item);
    } else {
        OnGamePurchaseError(item);
    }
    FinishTask(item->purchaseId(), isPaid);
}

void StoreModelImplementation::OnPreCheck(const Item& item, const Product& product, bool goesOn) {
    if (!goesOn || !IsInitialized()) return FinishTask(item->purchaseId(), false);
    // The item id travels with the purchase, since the product alone can't tell which of several
    // items sharing it was bought.
    std::string payload = Payload{Guid::New().Text(), item->id(), item->payload().value_or("")}.Text();
    Log::Info("Purchasing product asychronously: '{0}', payload: '{1}'", product.id, payload);
    // The task stays open here; the store's report ends it later.
    m_storeController->Purchase(product, std::move(payload));
}

void StoreModelImplementation::RestorePurchases() {
    if (!IsInitialized()) return Log::Error("RestorePurchases FAIL. Not initialized.");
    if (!m_storeController->canRestore())
        return Log::Error("RestorePurchases FAIL. Not supported on this platform. Current = {0}",
                          m_storeController->platformName());
    Log::Info("RestorePurchases started ...");
    m_storeController->Restore([](bool result) {
        Log::Info(
            "RestorePurchases continuing: {0}. If no further messages, no purchases available to restore.",
            result);
    });
}

// What the platform store reports

void StoreModelImplementation::OnPurchaseFailed(const Product& product,
                                                PlatformStore::PurchaseFailure reason) {
    Log::Error("IAP Purchase Failed {0}", EnumName(reason));
    PurchaseErrorEvent(reason);
    // Works only because the product's id is the same text as the item's purchaseId under which
    // the task was queued.
    FinishTask(product.id, false);
}

/// The transaction's id and its goods reach the file together, and only then may the store forget it.
void StoreModelImplementation::ProcessPurchase(const PlatformStore::Report& report) {
    if (storeVisualDelegate) storeVisualDelegate->DisableInput();
    StopAndCloseLoadingVisual();
    if (storeVisualDelegate) storeVisualDelegate->EnableInput();

    auto& granted = Player::progress().grantedTransactionIds;
    // If the process stops after saving but before Confirm, the store reports the transaction
    // again. Its id is then found here, the goods aren't given twice, and only saving and
    // confirming are repeated.
    if (std::ranges::find(granted, report.transactionId) == granted.end()) {
        Item item = ItemOf(report);
        if (!item) Log::Error("Not found itemId for product {0}", report.product.id);
        // Returns without Confirm, so the store keeps the transaction open and it can still be
        // handed over once the catalogue knows the item.
        if (!item || !storeDelegate->CanProvideContent(item)) return FinishTask(report.product.id, false);
        granted.push_back(report.transactionId);
        ProvideContent(report, item);
    }
    // If saving fails, the transaction stays unconfirmed. A repeated report in the same run finds
    // the id in memory and tries only the saving again.
    if (Player::Save(true)) m_storeController->Confirm(report.transactionId);
}

Item StoreModelImplementation::ItemOf(const PlatformStore::Report& report) const {
    if (Item named = GetItemInfo(Payload::ItemIdOf(report.payload))) return named;
    // Without a usable payload the first real-money item with this product is taken. If two items
    // share the product, the earlier in the catalogue wins.
    for (const Item& item : m_inAppItems)
        if (!item->isGameInApp() && item->purchaseId() == report.product.id) return item;
    return nullptr;
}

void StoreModelImplementation::ProvideContent(const PlatformStore::Report& report, const Item& item) {
    try {
        storeDelegate->ProvideContent(item, &report.product);
        OnPurchaseSuccess(report);
    } catch (const std::exception& problem) {
        // One of those who were told has failed; the buyer must not wait for ever because of it.
        Log::Error("handing over '{0}' was disturbed: {1}", item->id(), problem.what());
    }
    // Reached after a caught exception as well: the money is spent and the transaction id is
    // noted, so the purchase counts as done.
    FinishTask(report.product.id, true);
    CountPurchase(report);
}

// The shop

void StoreModelImplementation::InitializeStoreVisual() {
    // The shop has to be set as storeVisualDelegate before this call, as OpenStore does.
    if (!IsInitialized() || !storeVisualDelegate)
        return Log::Error("InitializeStoreVisual FAIL. Not initialized.");
    auto click = [this](Item item) { return OnCommonItemClick(std::move(item)); };
    for (const Item& item : storeVisualDelegate->SortAndFilterItems(m_inAppItems)) {
        // Items for the game's own money have no product to show. For the others it may be null,
        // if the store doesn't know it.
        if (item->isGameInApp())
            storeVisualDelegate->AddGameCommonItem(item, click);
        else
            storeVisualDelegate->AddCommonItem(item, GetProduct(*item), click);
    }
}

Task<> StoreModelImplementation::OnCommonItemClick(Item item) {
    OnCommonItemClickEvent(item);
    co_await BuyStoreItem(item);
}

void StoreModelImplementation::StartLoadingVisualTimeOut() {
    // Ends an earlier wait first, so that only the newest one can bring up the indicator.
    StopAndCloseLoadingVisual();
    m_loadingRoutine = LoadingRoutine();
}

Routine StoreModelImplementation::LoadingRoutine() {
    co_await Seconds(storeVisualDelegate ? storeVisualDelegate->loadingTimeBeforeShowLoadingIndicator() : 5);
    // Checked again after the wait, as the shop may have closed meanwhile.
    if (storeVisualDelegate) storeVisualDelegate->EnableLoadingIndicator();
}

void StoreModelImplementation::StopAndCloseLoadingVisual() {
    // Stopped before the indicator is hidden, or a wait still running could show it again.
    m_loadingRoutine.Stop();
    if (storeVisualDelegate) storeVisualDelegate->DisableLoadingIndicator();
}

}  // namespace VInAppPurchasing
