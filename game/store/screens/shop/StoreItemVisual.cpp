/*
 * Draws a shop plate from a price, a reward and some smaller settings, and skips the parts its
 * template lacks. Each price setter settles on a price type and a text and passes them to
 * UpdatePriceType, which refreshes badge, overlay, box effect and buttons together. SetReward
 * rebuilds the goods and keeps the box's visual. UpdateBoxEffect runs from both sides, so price
 * and box may be set in either order.
 */
#include "game/store/screens/shop/StoreItemVisual.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "game/configuration/Config.h"
#include "game/core/ObjectUtilities.h"
#include "game/core/TimeFormatter.h"
#include "game/core/localization/Localization.h"
#include "game/economy/rewards/Reward.h"
#include "game/economy/screens/boxes/GachaBoxVisual.h"
#include "game/economy/screens/boxes/GachaTimerSkipAnimation.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/player/Player.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/screens/shop/CurrencyValue.h"
#include "game/store/screens/shop/StoreItemGachaInfo.h"

static const Known<StoreItemVisual> known("StoreItemVisual");

using enum StoreItemVisual::PriceType;

void StoreItemVisual::title(const std::optional<LocalizationKey>& key) {
    if (m_title) m_title->text(key ? Localization::GetText(*key) : "");
}

void StoreItemVisual::titleColor(std::optional<Color> color) {
    if (m_title && color) m_title->color(*color);
}

void StoreItemVisual::plateColor(Color color) {
    for (auto& graphic : m_tinted) graphic->color(color);
}

void StoreItemVisual::timer(const std::optional<std::string>& text) {
    if (!m_gachaReward.timer) return;
    // Without a text the label is switched off and its old text is left in place.
    m_gachaReward.timer->enabled(text.has_value());
    if (text) m_gachaReward.timer->text(Format("<sprite name=Timer> {0}", *text));
}

bool StoreItemVisual::interactable() const {
    return m_buyButton && m_buyButton->interactable();
}

void StoreItemVisual::interactable(bool value) {
    if (m_buyButton) m_buyButton->interactable(value);
}

std::optional<StoreItemBadges::Badge> StoreItemVisual::badge() const {
    return m_badges ? m_badges->badge() : std::nullopt;
}

void StoreItemVisual::badge(std::optional<StoreItemBadges::Badge> value) {
    if (m_badges) m_badges->badge(value);
}

// Prices

void StoreItemVisual::SetRealPrice(Decimal price, std::string_view currencyCode) {
    UpdatePriceType(RealPrice, StoreController::FormatPrice(price, currencyCode));
}

void StoreItemVisual::SetFreePrice(bool locked) {
    if (locked) return UpdatePriceType(LockedFree, Localization::GetText(LocalizationAlias::BUTTON_CLAIMED));
    // AdFree needs freeBoxOpenForAd to be on and noAdsPurchased to be false; otherwise the type is
    // Free. Both carry the same text, so it is the type that tells UpdateButtons which button to
    // show.
    bool needsAd = Config::AdSettings()->freeBoxOpenForAd && !Player::ads().noAdsPurchased;
    UpdatePriceType(needsAd ? AdFree : Free, Localization::GetText(LocalizationAlias::BUTTON_CLAIM));
}

void StoreItemVisual::SetIngamePrice(const Rewards::Reward& price) {
    // Gems are the fallback, so a price that holds neither currency is shown with the gems icon.
    Currency currency = price.HasCurrency(Currency::Gold) ? Currency::Gold : Currency::Gems;
    auto text = [&](bool withShadow) {
        return Format("{0}{1}", CurrencyManager::GetCurrencyIcon(currency, withShadow),
                      price.GetCurrency(currency));
    };
    // The amount is the same in both texts, but the shadow has its own form of the icon.
    UpdatePriceType(IngamePrice, text(false), text(true));
}

void StoreItemVisual::UpdatePriceType(PriceType type, const std::string& text,
                                      const std::string& shadowText) {
    // Stored first, because UpdateBoxEffect and UpdateButtons read the type from the field.
    m_priceType = type;
    // The three free types replace whatever badge was set before; the two priced types leave it
    // alone.
    if (type == Free || type == LockedFree || type == AdFree) badge(StoreItemBadges::Badge::Free);
    if (m_badges) m_badges->object().active(true);
    if (m_disabledOverlay) m_disabledOverlay->active(type == LockedFree);
    UpdateBoxEffect();
    UpdateButtons(text, shadowText);
}

void StoreItemVisual::UpdateButtons(const std::string& text, const std::string& shadowText) {
    const auto& ads = *Config::AdSettings();
    bool isLocked = m_priceType == LockedFree;
    // A locked box can offer an ad that shortens the wait, if the settings allow it and the player
    // still has ads.
    bool offersSkip = isLocked && ads.freeBoxCanSkip && !Player::ads().noAdsPurchased;
    if (m_buyButton) {
        // Of the buy, disabled and ad buttons exactly one is meant to be active: LockedFree shows
        // the ad button if it offers a skip and the disabled one if not, AdFree shows the ad
        // button, and the other types show the buy button.
        m_buyButton->object().active(!isLocked && m_priceType != AdFree);
        if (m_priceType == IngamePrice) m_ingameLook.ApplyTo(*m_buyButton);
    }
    if (m_disabledBuyButton) m_disabledBuyButton->active(isLocked && !offersSkip);
    if (m_adButton) m_adButton->active(offersSkip || m_priceType == AdFree);

    if (m_buyButtonText) m_buyButtonText->text(text);
    if (m_buyButtonTextShadow) m_buyButtonTextShadow->text(shadowText);
    if (m_disabledBuyButtonText) m_disabledBuyButtonText->text(text);
    // The ad button does two jobs: on a locked box it names the time an ad takes off the wait,
    // otherwise it offers to open the box.
    if (m_adButtonText)
        m_adButtonText->text(
            isLocked ? Format(Localization::GetText(LocalizationAlias::SKIP_FOR_AD_BUTTON),
                              TimeFormatter::ShortestFormat(ads.freeBoxSkipDuration.secondsValue).value)
                     : Localization::GetText(LocalizationAlias::OPEN_FOR_AD_BUTTON));
}

// Goods

void StoreItemVisual::SetReward(const Rewards::Reward& reward, const Object* picture) {
    // Clears the places before filling them, so that a repeated call does not pile up pictures,
    // amounts and boxes.
    auto& [valueTemplate, visualPlace, currencyPlace] = m_currencyReward;
    for (Object* place : {visualPlace.get(), currencyPlace.get(), m_gachaReward.gachaPlace.get()})
        if (place) TransformExtentions::RemoveAllChildren(*place);

    m_rewardType = RewardType::Currency;
    if (picture && visualPlace) Copy(*picture, visualPlace);
    // A reward with both currencies gets two amounts, gold first.
    for (Currency currency : {Currency::Gold, Currency::Gems}) {
        if (!reward.HasCurrency(currency) || !valueTemplate || !currencyPlace) continue;
        auto& amount = Copy(*valueTemplate, currencyPlace);
        amount.currency(currency);
        amount.value(reward.GetCurrency(currency));
    }
    // A box sets the type to Gacha even if amounts were added above. If the reward has several
    // boxes, the first is drawn.
    if (reward.HasGacha() && m_gachaReward.gachaPlace) {
        m_rewardType = RewardType::Gacha;
        m_gachaVisual = GachaBoxVisual::Fill(*reward.gachas().front(), *m_gachaReward.gachaPlace, 1, 0);
        UpdateBoxEffect();
    }
}

void StoreItemVisual::UpdateBoxEffect() {
    // The effect is off while the box is locked, so it has to be set again whenever the price type
    // changes.
    if (m_gachaVisual) m_gachaVisual->effect(m_rewardType == RewardType::Gacha && m_priceType != LockedFree);
    ClipPlayer* hop = m_gachaReward.hop;
    bool isReady = m_priceType == Free || m_priceType == AdFree;
    // Calls Play or Stop just when the clip is not yet in the wanted state, so repeated price
    // updates leave a running clip alone.
    if (hop && hop->isPlaying() != isReady) isReady ? hop->Play() : hop->Stop();
}

void StoreItemVisual::SetInfoList(const Rewards::RewardRange& range, const std::vector<int>& chances,
                                  const std::string& analyticsId) {
    if (m_gachaReward.info) m_gachaReward.info->SetInfoList(range, chances, analyticsId);
}

void StoreItemVisual::PlayTimerSkipAnimation(double initialSeconds, double currentSeconds) {
    GachaTimerSkipAnimation* skip = m_gachaReward.gachaTimerSkipAnimation;
    // The countdown in StoreItemVisualDelegate waits while this animation plays, so it is not
    // begun on an object that is inactive in the tree.
    if (skip && skip->object().isActiveInTree()) skip->PlayAnimation(initialSeconds, currentSeconds);
}

bool StoreItemVisual::IsTimerSkipAnimationPlaying() const {
    return m_gachaReward.gachaTimerSkipAnimation && m_gachaReward.gachaTimerSkipAnimation->IsPlaying();
}
