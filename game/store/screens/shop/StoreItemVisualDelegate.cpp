/*
 * Runs a plate for shop goods: it shows the item, counts down to the free box and carries out
 * presses. Both initialisers end in InitVisual, which draws the plate from m_item and runs again
 * after a purchase or a claimed free box. It also derives m_gacha, m_hasFreeBox and m_hasPrice, on
 * which the countdown, the ad handling and CheckAvailability rely. The buy button goes through the
 * shop's callback, while the skip button shows an ad whose reward arrives in AdStateChanged or is
 * given by the function from LatePrize.
 */
#include "game/store/screens/shop/StoreItemVisualDelegate.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/core/TimeFormatter.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/economy/rewards/RewardOpening.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/network/ServerEvents.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/screens/shop/StoreItemVisual.h"
#include "game/store/screens/shop/StoreVisualSettings.h"
#include "game/ui/tabs/TabContainer.h"

static const Known<StoreItemVisualDelegate> known("StoreItemVisualDelegate");

namespace {

void CountFreeBoxAd() {
    ++Player::ads().freeBoxAdCount;
    Player::Save();
}

void SkipTimeOf(Gacha::GachaBox& box) {
    box.AddSkippedTime(Config::AdSettings()->freeBoxSkipDuration.secondsValue);
    // True if the skip used up the whole wait: with 600 seconds left a skip of 900 opens the box,
    // with 1200 left it does not.
    Player::ads().ad_opened_free_box = box.timeToOpenInSeconds() <= 0;
}

}  // namespace

void StoreItemVisualDelegate::OnEnable() {
    Listen(this, &StoreItemVisualDelegate::OnProfile);
    Listen(this, &StoreItemVisualDelegate::OnDisconnected);
    Listen(this, &StoreItemVisualDelegate::OnFreeGachaClaimed);
    // StartCountdown does nothing while the plate is off, so a plate that was filled in that state
    // gets its countdown here.
    StartCountdown();
}

bool StoreItemVisualDelegate::ContainCurrency(Currency currency, int count) const {
    auto reward = RewardsManager::GetReward(m_item->reward());
    // An item whose reward cannot be found contains nothing, even for a count of zero.
    return reward && reward->GetCurrency(currency) >= count;
}

// What it shows

void StoreItemVisualDelegate::Init(TabContainer* tabs) {
    m_tabs = tabs;
}

void StoreItemVisualDelegate::InitInGameItem(Item item, Click click) {
    InitItem(item, nullptr, std::move(click), true);
}

void StoreItemVisualDelegate::InitStoreItem(Item item, const Product* product, Click click) {
    InitItem(item, product, std::move(click), false);
}

void StoreItemVisualDelegate::InitItem(const Item& item, const Product* product, Click click,
                                       bool isIngamePurchase) {
    m_item = StoreItemInfo::Of(item);
    m_product = product;
    m_buyCallback = std::move(click);
    m_isIngamePurchase = isIngamePurchase;
    InitVisual();
}

void StoreItemVisualDelegate::InitVisual() {
    // Must come before InitPrice, which puts the Free badge over this one when the item is free.
    InitBadge();
    auto* settings = m_settings->GetSettings(m_item->visualInfo().imageId);
    // An unknown reward is treated as an empty one, so the plate is still drawn, without goods.
    auto reward = RewardsManager::GetReward(m_item->reward()).value_or(Rewards::Reward());
    m_gacha = reward.HasGacha() ? reward.gachas().front() : nullptr;
    m_hasFreeBox = reward.hasFreeGacha();
    m_hasPrice = InitPrice();
    m_visual->title(m_item->ingameNameId());
    // Colours from the settings win over those of the box. With neither, the plate keeps the
    // colours it has.
    if (settings || m_gacha) {
        m_visual->titleColor(settings ? settings->titleColor : m_gacha->visual().color);
        m_visual->plateColor(settings ? settings->plateColor : m_gacha->visual().color);
    }
    m_visual->SetReward(reward, settings ? settings->picture.get() : nullptr);
    InitInfoList();
    CheckAvailability();
    // InitPrice shows a free box as ready to claim; the countdown corrects this if the box still
    // has time to run.
    StartCountdown();
}

void StoreItemVisualDelegate::InitBadge() {
    using enum StoreItemBadges::Badge;
    // Best value wins if both flags are set. With neither, the badge is left as it is.
    if (m_item->visualInfo().isBestValue)
        m_visual->badge(BestValue);
    else if (m_item->visualInfo().isTopChoise)
        m_visual->badge(TopChoise);
}

// Draws the price and returns whether the item can be bought. Free items always can, goods for
// real money need an available product, and in-game goods need a known price.
bool StoreItemVisualDelegate::InitPrice() {
    if (m_item->isFree()) {
        m_visual->SetFreePrice(false);
        return true;
    }
    if (!m_isIngamePurchase) {
        // The price is shown even when the product is missing or unavailable; the result then
        // blocks the button.
        m_visual->UpdatePriceType(StoreItemVisual::PriceType::RealPrice, StoreController::PriceOf(*m_item));
        return m_product && m_product->isAvailable;
    }
    auto price = StoreController::IngamePriceOf(*m_item);
    if (price)
        m_visual->SetIngamePrice(*price);
    else
        m_visual->UpdatePriceType(StoreItemVisual::PriceType::IngamePrice, "");
    return price.has_value();
}

void StoreItemVisualDelegate::InitInfoList() {
    if (!m_gacha || m_gacha->GetInfoReward().empty()) return;
    // A box can name an info reward that is not found. That is logged, and the plate goes without
    // a list.
    if (auto range = RewardsManager::GetRewardRange(m_gacha->GetInfoReward()))
        m_visual->SetInfoList(*range, m_gacha->GetInfoChances(), m_item->analyticsSpendReason());
    else
        Log::Error("info item not present for {0}", m_item->id());
}

void StoreItemVisualDelegate::CheckAvailability() {
    // Goods from InitStoreItem, free ones included, also need a connection to the server; those
    // from InitInGameItem need just their price.
    m_visual->interactable(m_hasPrice && (m_isIngamePurchase || ServerAccessor::connected()));
}

// The free box

void StoreItemVisualDelegate::OnFreeGachaClaimed(const FreeGachaClaimed&) {
    // The event does not say here which box was claimed, so any plate with a free box redraws and
    // starts its countdown afresh.
    if (m_hasFreeBox) InitVisual();
}

void StoreItemVisualDelegate::StartCountdown() {
    // The old routine is stopped first, so that two never write to the same timer.
    m_countdown.Stop();
    // The box is tested before the item, so a plate that has neither yet gets through without
    // reading m_item.
    if (m_gacha && m_item->isFree() && isOn()) m_countdown = CountdownRoutine();
}

Routine StoreItemVisualDelegate::CountdownRoutine() {
    // Each round first lets a skip animation finish, so that price and timer do not change
    // underneath it.
    while (true) {
        while (m_visual->IsTimerSkipAnimationPlaying()) co_await EndOfFrame();
        double left = m_gacha->timeToOpenInSeconds();
        UseMark(left <= 0);
        m_visual->SetFreePrice(left > 0);
        if (left <= 0) break;
        auto time = TimeFormatter::ShortFormat(left);
        m_visual->timer(time.value);
        // By the box's own clock, which goes on during an ad and while the device sleeps.
        double next = std::max(left - time.timeToChangingInSeconds, 0.0);
        // Sleeps until the text is due to change: with 130 seconds left and a change in 10, it
        // wakes at 120. Since next is never below zero, the last wait ends when the box is ready.
        co_await Until([&] { return m_gacha->timeToOpenInSeconds() <= next; });
    }
    // The box is ready, so the timer is hidden and the routine ends. StartCountdown begins a new
    // one for the next wait.
    m_visual->timer(std::nullopt);
}

void StoreItemVisualDelegate::UseMark(bool value) {
    // The exchange stores the new value and returns the old one, so the tab's mark moves on a
    // change alone: true, true, false makes one increment and one decrement.
    if (std::exchange(m_useMark, value) == value || !m_tabs) return;
    value ? m_tabs->IncrementMark(tabId()) : m_tabs->DecrementMark(tabId());
}

// Presses

Task<> StoreItemVisualDelegate::OnPressBuyButton() {
    if (!m_buyCallback || m_buying) co_return;
    // Held in the coroutine until it ends, so further presses are turned away during the purchase
    // and during the wait for the opening below.
    auto purchase = m_buying.Begin();
    // The plate may be destroyed during a wait or by a listener of m_onRemoved, so self is checked
    // after each of them before a member is touched.
    Ref<StoreItemVisualDelegate> self = this;
    // Without ads the box opens directly but still counts. A press that follows an ad was already
    // counted in AdStateChanged, and the test of noAdsPurchased keeps it from counting twice.
    if (m_item->isFree() && Config::AdSettings()->freeBoxOpenForAd && Player::ads().noAdsPurchased)
        CountFreeBoxAd();
    co_await m_buyCallback(m_item);
    if (self) m_onRemoved();
    if (!self) co_return;
    InitVisual();
    // Gold and gems are spent within the press, and a second tap comes before the goods cover the plate.
    while (self && RewardOpening::isRunning()) co_await NextFrame();
}

void StoreItemVisualDelegate::OnPressSkipButton() {
    if (!m_gacha) return;
    // Decided before the ad starts, because the box may become ready while it plays. With time
    // left, or with opening for ads turned off, the ad shortens the wait; otherwise it opens the
    // box.
    m_startedWatchingAdToSkipTime =
        m_gacha->timeToOpenInSeconds() > 0 || !Config::AdSettings()->freeBoxOpenForAd;
    AdsManager::ShowRewardedVideo(this, {"free_box_skip", "rewarded"});
    // Counted as soon as the ad is asked for, whether or not it ends in a reward.
    ++Player::ads().ads_free_box;
}

void StoreItemVisualDelegate::AdStateChanged(AdState state, const AdReward&) {
    if (state != AdState::Rewarded || !isAlive()) return;
    CountFreeBoxAd();
    if (m_startedWatchingAdToSkipTime)
        SkipTime();
    else
        OnPressBuyButton().Forget();
}

AdPrize StoreItemVisualDelegate::LatePrize() const {
    // Copies the box, the goods and the choice instead of capturing the plate, so the function can
    // run after the plate is gone. The choice is the one that holds when LatePrize is called.
    return [box = m_gacha, goods = m_item->reward(), skipsTime = m_startedWatchingAdToSkipTime] {
        CountFreeBoxAd();
        if (skipsTime) return SkipTimeOf(*box);
        // The buy callback is not run here, so the timer is restarted and the goods are granted
        // directly.
        box->RestartTimer();
        RewardsManager::ApplyReward(goods, CurrencyManager::Reason::purchase);
    };
}

void StoreItemVisualDelegate::SkipTime() {
    // Read before the skip, because the animation runs from the old time to the new one.
    double before = m_gacha->timeToOpenInSeconds();
    SkipTimeOf(*m_gacha);
    m_visual->PlayTimerSkipAnimation(before, m_gacha->timeToOpenInSeconds());
    CheckAvailability();
    // Comes after the animation has been started, so that the new routine can wait for it before
    // it redraws the time or unlocks the box.
    StartCountdown();
    m_startedWatchingAdToSkipTime = false;
}
