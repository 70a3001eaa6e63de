/*
 * Carries out for the store model what depends on this game. It turns configuration rows into
 * products and items, takes gems and gold or claims free boxes, applies the rewards and announces
 * the purchase. For real money it first asks the back end, with a PreCheck making sure that the
 * model gets a single answer. The model asks CanProvideContent before either way of paying, and
 * the code for free items counts on that.
 */
#include "game/store/purchases/StoreDelegate.h"

#include "engine/base/Log.h"
#include "game/configuration/Config.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/network/ServerEvents.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/purchases/StoreEvents.h"
#include "protocol_meta.pb.h"

using VInAppPurchasing::PurchaseInfo;

namespace {

/// One question to the back end, which a lost connection answers with no.
class PreCheck {
public:
    explicit PreCheck(StoreDelegate::Answer answer) : m_answer(std::move(answer)) {
        EventManager::AddListener(this, &PreCheck::OnDisconnected);
    }
    ~PreCheck() { EventManager::RemoveListener(this, &PreCheck::OnDisconnected); }

    /// Only the first one counts.
    void Answer(bool goesOn) {
        // The callback is taken out before it is called, so a reply that comes after a
        // disconnection, or a second call from within the first, finds nothing left to answer.
        if (auto answer = std::exchange(m_answer, nullptr)) answer(goesOn);
    }

private:
    void OnDisconnected(const ApplicationEvents::DisconnectedFromServer&) { Answer(false); }

    StoreDelegate::Answer m_answer;
};

std::optional<PlatformStore::ProductType> TypeNamed(std::string_view type) {
    using enum PlatformStore::ProductType;
    // Without a type the model leaves the product out of what it registers with the platform
    // store. Other unknown names count as consumable.
    if (type == "InGame") return std::nullopt;
    return type == "NonConsumable" ? NonConsumable : Consumable;
}

/// The price of what is free is the wait for it, which begins with the claim and not only with the opening.
bool TryClaim(const StoreItemInfo& item) {
    // The reward is used unchecked, as CanProvideContent has already found it.
    auto boxes = RewardsManager::GetReward(item.reward())->gachas();
    // All boxes are looked at before one timer is restarted, so a refused claim changes nothing.
    for (auto& box : boxes)
        if (box->timeToOpenInSeconds() > 0) return false;
    for (auto& box : boxes) box->RestartTimer();
    return true;
}

bool TryPay(const StoreItemInfo& item) {
    auto price = StoreController::IngamePriceOf(item);
    if (!price) return false;
    // Both currencies are checked before either is charged. At a price of 50 gems and 200 gold, a
    // player with 60 gems and 100 gold is refused and keeps all of it.
    for (Currency currency : {Currency::Gems, Currency::Gold})
        if (!CurrencyManager::HasCurrency(currency, price->GetCurrency(currency))) return false;
    for (Currency currency : {Currency::Gems, Currency::Gold})
        CurrencyManager::ChangeCurrencyValue(currency, -price->GetCurrency(currency),
                                             item.analyticsSpendReason(), item.ingamePriceReward());
    return true;
}

}  // namespace

std::vector<PurchaseInfo> StoreDelegate::GetPurchasesInfo() {
    std::vector<PurchaseInfo> purchases;
    for (const auto& row : Config::storePurchases())
        purchases.emplace_back(row.id, TypeNamed(row.type), row.googlePlayId, row.appleStoreId);
    return purchases;
}

std::vector<StoreDelegate::Item> StoreDelegate::GetStoreItemsInfo() {
    std::vector<Item> items;
    for (const auto& row : Config::storeItems()) items.push_back(std::make_shared<StoreItemInfo>(row));
    return items;
}

bool StoreDelegate::CanProvideContent(const Item& item) {
    const std::string& reward = StoreItemInfo::Of(item)->reward();
    if (RewardsManager::GetReward(reward)) return true;
    Log::In("configs").Error("store item '{0}' holds the unknown reward '{1}'", item->id(), reward);
    return false;
}

void StoreDelegate::ProvideContent(const Item& item, const Product* product) {
    StoreItem info = StoreItemInfo::Of(item);
    using Reason = CurrencyManager::Reason;
    RewardsManager::ApplyAndShowReward(
        info->reward(), info->isSpecialOffer() ? Reason::offer : Reason::purchase, false, true);
    // A missing product means that gold, gems or nothing was paid, so the mark for real purchases
    // below stays untouched.
    if (!product) return EventManager::Raise(IngamePurchaseEvent(info));
    // Set before the event, so that its listeners already see it.
    Player::ads().iapPurchaseMade = true;
    EventManager::Raise(IAPPurchaseEvent(info, product));
}

void StoreDelegate::TryPayForGameInApp(const Item& item, Answer answer) {
    StoreItem info = StoreItemInfo::Of(item);
    answer(info->isFree() ? TryClaim(*info) : TryPay(*info));
}

void StoreDelegate::TryBuyInApp(const Item& item, const Product&, Answer answer) {
    if (!ServerAccessor::connected()) return answer(false);
    // Shared with the request's callback, which thus keeps the check listening for a disconnection
    // until the callback itself is dropped.
    auto check = std::make_shared<PreCheck>(std::move(answer));
    ClientMessages::TryPurchase(item->purchaseId(), item->id(), [check](const Server::Response* response) {
        check->Answer(!response || !response->has_error());
    });
}
