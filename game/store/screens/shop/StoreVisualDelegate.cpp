/*
 * Fills the shop's single row with plates and keeps the tabs and the scroll position in step. Each
 * added item gets a plate copied from a template, and its press is wrapped so that OnItemClick
 * checks the wallet or the connection before the purchase begins. The lists m_items and
 * m_itemTransforms run in parallel, which lets TabAt turn a scrolled-to transform into a tab. A
 * tab chosen by the player moves the row, while a scrolled row selects the tab from code.
 */
#include "game/store/screens/shop/StoreVisualDelegate.h"

#include <algorithm>

#include "engine/ui/Rectangle.h"
#include "game/configuration/Config.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/player/Player.h"
#include "game/store/offers/OffersManager.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/screens/offers/ShopOffersPlateController.h"
#include "game/store/screens/shop/StoreItemVisualDelegate.h"
#include "game/ui/scrolling/ScrollController.h"

static const Known<StoreVisualDelegate> known("StoreVisualDelegate");

namespace {

const std::string offersTab = "Offers";

// A null offer is not running, and neither is a one-time offer, even while it is among the active
// ones.
bool IsRunning(const Offers::SharedOffer& offer) {
    auto& active = OffersManager::activeOffers();
    return offer && !offer->isOneTimeOffer() && std::ranges::find(active, offer) != active.end();
}

/// Within the plate, since the row holds nothing but plates.
void LeaveGap(const Object& plate, float gap) {
    // With a gap of 40, a plate 300 wide becomes 340, and the left edge of each child moves right
    // by 40 to keep the content clear of the gap.
    plate.rect()->width(plate.rect()->size().x + gap);
    for (Object* part : plate.children())
        part->rect()->offsetMin(part->rect()->offsetMin() + Vector2{gap, 0});
}

}  // namespace

void StoreVisualDelegate::OnCreate() {
    m_tabs->onSelect().Add(this, &StoreVisualDelegate::OnTabSelected);
}

void StoreVisualDelegate::OnFirstRun() {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::SHOP, context::Shop);
    InitTabs();
    // The tab selected in InitTabs does not scroll the row by itself, so the row is placed here,
    // unless a scroll is already under way.
    if (!m_scrollController->inTransition()) MoveToTabElement(m_tabs->selectedId(), true);
}

void StoreVisualDelegate::Close() {
    ScenesManager::CloseCurrent(*this);
}

// Plates

std::vector<StoreVisualDelegate::Item> StoreVisualDelegate::SortAndFilterItems(
    const std::vector<Item>& items) {
    std::vector<Item> shown, others;
    std::vector<std::pair<Offers::SharedOffer, Item>> offers;
    for (const Item& listed : items) {
        StoreItem item = StoreItemInfo::Of(listed);
        if (!item->showInStore()) continue;
        if (item->isSpecialOffer() && item->isGameInApp()) {
            StoreController::Complain(
                Format("store item '{0}' is an offer, but not sold for money", item->id()));
        } else if (item->isNoAds()) {
            // No-ads goes straight into the result, ahead of the offers, which are appended only
            // after the loop. It is tested before the offer branch, so it needs no running offer
            // to be listed.
            if (!Player::ads().noAdsPurchased) shown.push_back(item);
        } else if (!item->isSpecialOffer()) {
            others.push_back(item);
        } else if (auto offer = OffersManager::GetOfferFromStoreItems(item->id()); IsRunning(offer)) {
            offers.emplace_back(offer, item);
        }
    }
    // The comparison is reversed, so the offer that compares greatest comes first. The sort is not
    // stable: offers that compare equal may change places.
    std::ranges::sort(offers, [](auto& a, auto& b) { return a.first->CompareTo(*b.first) > 0; });
    for (auto& [offer, item] : offers) shown.push_back(item);
    shown.insert(shown.end(), others.begin(), others.end());
    return shown;
}

void StoreVisualDelegate::AddCommonItem(Item item, const Product* product, Click click) {
    AddPlate(*StoreItemInfo::Of(item)).InitStoreItem(item, product, Checked(std::move(click)));
}

void StoreVisualDelegate::AddGameCommonItem(Item item, Click click) {
    AddPlate(*StoreItemInfo::Of(item)).InitInGameItem(item, Checked(std::move(click)));
}

StoreVisualDelegate::Plate& StoreVisualDelegate::AddPlate(const StoreItemInfo& item) {
    // Plates may be added before OnFirstRun, and they need filled tabs for their Init; the call
    // does nothing the second time.
    InitTabs();
    Plate& plate = CreatePlate(item);
    Object& object = plate.cachedTransform();
    object.name(item.id());
    // Compares with the last plate in the row, so it must run before this one is pushed.
    if (!m_items.empty() && m_items.back()->tabId() != item.visualInfo().tabId)
        LeaveGap(object, m_gapBetweenTabs);
    plate.Init(m_tabs);
    m_items.push_back(&plate);
    m_itemTransforms.push_back(&object);
    return plate;
}

StoreVisualDelegate::Plate& StoreVisualDelegate::CreatePlate(const StoreItemInfo& item) {
    // No-ads is listed whether or not it has an offer, and an offer's plate needs one.
    if (item.isSpecialOffer() && IsRunning(OffersManager::GetOfferFromStoreItems(item.id()))) {
        auto reward = RewardsManager::GetReward(item.reward());
        // Three or more parts after the split take the wide template, two or fewer the short one.
        bool isWide = reward && reward->countAfterSplit() > 2;
        auto& plate = Copy(isWide ? *m_wideOfferTemplate : *m_shortOfferTemplate, m_itemsPlace);
        plate.onRemoved().Add(Handler<>(this, [this, &plate] { Remove(plate, true); }));
        ++m_offersCount;
        return plate;
    }
    if (!item.isNoAds()) return Copy(item.isGacha() ? *m_gachaTemplate : *m_currencyTemplate, m_itemsPlace);
    auto& plate = Copy(*m_noAdsTemplate, m_itemsPlace);
    plate.onRemoved().Add(Handler<>(this, [this, &plate] {
        // The event follows each press that was dealt with, also one that bought nothing, so the
        // plate stays until no-ads is really owned.
        if (!Player::ads().noAdsPurchased) return;
        // Must precede Destroy, because Remove still asks the plate for its transform.
        Remove(plate, false);
        Destroy(&plate.object());
    }));
    return plate;
}

// Both lists lose the plate together, or the indices in TabAt would no longer match. The offers
// tab goes only when no offer plate is left and no-ads is owned, the same condition under which
// InitTabs leaves it out.
void StoreVisualDelegate::Remove(Plate& plate, bool isOffer) {
    std::erase(m_items, &plate);
    std::erase(m_itemTransforms, &plate.cachedTransform());
    if (isOffer) --m_offersCount;
    if (m_offersCount > 0) return;
    if (isOffer) m_tabs->ResetMark(plate.tabId());
    if (Player::ads().noAdsPurchased) m_tabs->Remove(offersTab);
}

// Presses

StoreVisualDelegate::Click StoreVisualDelegate::Checked(Click buy) {
    return [this, buy = std::move(buy)](Item item) { return OnItemClick(std::move(item), buy); };
}

Task<> StoreVisualDelegate::OnItemClick(Item item, Click buy) {
    // A price in game currency is checked against the wallet alone; the connection check below is
    // for purchases with money.
    if (item->isGameInApp()) {
        if (CanAfford(*StoreItemInfo::Of(item))) co_await buy(item);
        co_return;
    }
    Ref<StoreVisualDelegate> self = this;
    EnableLoadingIndicator();
    DisableInput();
    bool answers = co_await ServerAccessor::CheckConnection();
    // The screen may be destroyed during the wait, and then neither its tokens nor the purchase
    // may be touched.
    if (!self) co_return;
    DisableLoadingIndicator();
    EnableInput();
    if (answers) co_await buy(item);
}

bool StoreVisualDelegate::CanAfford(const StoreItemInfo& item) {
    auto price = RewardsManager::GetReward(item.ingamePriceReward());
    for (Currency currency : {Currency::Gold, Currency::Gems}) {
        // An item without a price counts as affordable. Gold is checked before gems, so when both
        // fall short the row moves to the gold packs.
        if (!price || CurrencyManager::HasCurrency(currency, price->GetCurrency(currency))) continue;
        MoveToPurchaseWithCurrency(currency, price->GetCurrency(currency));
        return false;
    }
    return true;
}

// Tabs and scrolling

void StoreVisualDelegate::InitTabs() {
    if (std::exchange(m_tabsInitialized, true)) return;
    bool hasOffers = !Player::ads().noAdsPurchased || !OffersManager::activeOffers().empty();
    std::vector<TabContainer::Tab> tabs;
    std::string selected;
    for (const auto& row : Config::storeTabs()) {
        if (row.id == offersTab && !hasOffers) continue;
        // Indexing the map adds an empty icon for a tab that has none, so the title then stands
        // alone.
        tabs.emplace_back(row.id, m_tabIcons[row.id] + Localization::GetText(LocalizationKey(row.titleId)));
        if (row.isActiveByDefault && selected.empty()) selected = row.id;
    }
    m_tabs->Clear();
    m_tabs->Add(tabs);
    m_tabs->selectedId(selected);
}

void StoreVisualDelegate::MoveToPurchaseWithCurrency(Currency currency, int count) {
    // The first pass wants the whole amount, the second any at all. For 500 gold with packs of 100
    // and 300, the first pass finds nothing and the second stops at whichever comes first in the
    // row.
    for (int enough : {std::max(count, 1), 1})
        for (auto& plate : m_items) {
            // Plates that are themselves paid for in game currency are passed over.
            if (plate->isIngamePurchase() || !plate->ContainCurrency(currency, enough)) continue;
            m_tabs->selectedId(plate->tabId());
            return m_scrollController->ShowElement(plate->cachedTransform(), {0.5f, 0.5f});
        }
}

void StoreVisualDelegate::MoveToTabElement(const std::string& tabId, bool atOnce) {
    auto isOfTab = [&](const Ref<Plate>& plate) { return plate->isVisible() && plate->tabId() == tabId; };
    auto first = std::ranges::find_if(m_items, isOfTab);
    if (first == m_items.end()) return;
    if (atOnce)
        m_scrollController->ShowElementImmediately((*first)->cachedTransform(), {0, 0});
    else
        m_scrollController->ShowElement((*first)->cachedTransform(), {0, 0});
    // Only a move to the offers tab marks plates as seen, and it marks every visible one in that
    // tab, not just the first.
    if (tabId != offersTab) return;
    for (auto& plate : m_items)
        if (isOfTab(plate)) plate->OnSeenByUser();
}

void StoreVisualDelegate::OnTabSelected(const TabContainer::Selection& selection) {
    // OnScrollChanged selects tabs from code while the row moves; answering that with another move
    // would pull the row back to the start of the tab.
    if (!selection.fromCode) MoveToTabElement(selection.id, false);
}

std::string StoreVisualDelegate::TabAt(float place) const {
    int index = m_scrollController->FindSuitableElement(m_itemTransforms, {place, place});
    return index < 0 ? "" : m_items[static_cast<size_t>(index)]->tabId();
}

void StoreVisualDelegate::OnScrollChanged() {
    // The ends are probed before the middle, since the plates of a short first or last tab may
    // never reach the middle of the view. If both ends would match, the first tab wins.
    std::string tab = TabAt(0.1f);
    if (tab != m_tabs->firstTabId()) {
        tab = TabAt(0.9f);
        if (tab != m_tabs->lastTabId()) tab = TabAt(0.5f);
    }
    if (!tab.empty() && tab != m_tabs->selectedId()) m_tabs->selectedId(tab);
}
