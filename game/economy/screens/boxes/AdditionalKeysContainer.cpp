/*
 * Lays out an offer of extra gold and keys and moves it from open to given. InitAdButton places
 * and fills the tiles, then picks the state: given at once if ads were bought off, otherwise open
 * with a button. A watched video leads to the given state through OnRewardAd. The flag m_clicked
 * separates the two, and while it is set, news about available ads no longer stirs the tiles.
 */
#include "game/economy/screens/boxes/AdditionalKeysContainer.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/core/localization/Localization.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/leagues/screens/results/PowerResultScreen.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"

using Rewards::Reward;

static const Known<AdditionalKeysContainer> known("AdditionalKeysContainer");

namespace {

// The list is taken by value so that the tile can join it without ending up among the stored
// effects.
void MoveTo(float x, RewardVisual& tile, std::vector<Ref<Object>> around) {
    around.push_back(&tile.object());
    for (Object* one : around) one->rect()->anchoredPosition({x, one->rect()->anchoredPosition().y});
}

void Stir(bool isOn, RewardVisual& tile, const std::vector<Ref<Object>>& effects) {
    // A hidden tile does not shake, and its effects are switched off even when the offer is
    // lively.
    isOn = isOn && tile.object().active();
    tile.StartShake(isOn);
    for (Object* effect : effects) effect->active(isOn);
}

}  // namespace

void AdditionalKeysContainer::OnEnable() {
    Listen(this, &AdditionalKeysContainer::OnAdAvailabilityChanged);
}

void AdditionalKeysContainer::InitAdButton(float additionalMultiplier, int additionalKeys,
                                           int additionalGold) {
    // Comes first because it shows or hides the tiles, and EnableVFX later reads that to decide
    // which of them to stir.
    UpdatePositions(additionalGold > 0, additionalKeys > 0);
    m_goldReward->content(Reward::FromCurrencies({{Currency::Gold, additionalGold}}));
    m_keysReward->content(Reward::FromCurrencies({{Currency::GachaRegularKey, additionalKeys}}));
    if (Player::ads().noAdsPurchased)
        InitGiven();
    else
        InitRegular(additionalMultiplier);
}

float AdditionalKeysContainer::UpdatePositions(bool haveGold, bool haveKeys) {
    m_goldReward->object().active(haveGold);
    m_keysReward->object().active(haveKeys);
    const float tile = m_goldReward->object().rect()->size().x;
    // A single tile has no distance and sits in the middle. Two tiles of width 100 with a gap of
    // 20 are 120 apart, at -60 and 60.
    const float apart = haveGold && haveKeys ? tile + m_spaceBetweenRewards : 0;
    MoveTo(-apart / 2, *m_goldReward, m_vfxGold);
    MoveTo(apart / 2, *m_keysReward, m_vfxKeys);
    // With a side offset of 10 the same two tiles need 100 + 120 + 20 = 240, which the minimum of
    // 300 then raises. The width is returned even if the panel is not resized.
    const float width = std::max(m_minWidth, tile + apart + 2 * m_sideOffset);
    if (m_resizeContent) m_rectTransform->rect()->width(width);
    return width;
}

void AdditionalKeysContainer::InitRegular(float additionalMultiplier) {
    m_clicked = false;
    m_adButton->active(true);
    m_rectTransform->rect()->height(m_buttonHeight);
    m_text->text(
        Format(Localization::GetText(LocalizationAlias::EXTRA_KEYS_RESULT_SCREEN), additionalMultiplier));
    m_buttonText->text(Localization::GetText(LocalizationAlias::EXTRA_REWARD_BUTTON));
    // The button is there either way; the tiles stir only if a video is ready now, and later
    // changes arrive through OnAdAvailabilityChanged.
    EnableVFX(AdsManager::IsAdAvailable(AdType::RewardedAd));
}

void AdditionalKeysContainer::InitGiven() {
    // Set without any click too, when ads were bought off. It keeps a later video from granting
    // the extra a second time.
    m_clicked = true;
    m_adButton->active(false);
    m_rectTransform->rect()->height(m_noButtonHeight);
    m_text->text(Localization::GetText(LocalizationAlias::EXTRA_KEYS_RECEIVED));
    // The granting itself happens in the result screen, so without one this changes just the
    // looks.
    if (m_resultScreen) m_resultScreen->AdDoubleRewards();
    EnableVFX(false);
}

void AdditionalKeysContainer::OnRewardAd(const AdReward&) {
    // Rewards one video per offer; InitRegular opens it again.
    if (m_clicked) return;
    InitGiven();
    // Played here and not in InitGiven, so an offer given without a video appears without the
    // animation.
    for (RewardVisual* tile : {m_goldReward, m_keysReward})
        if (tile->object().active()) tile->ShowNewRewardAnimation();
}

AdPrize AdditionalKeysContainer::LatePrize() const {
    // Null without a result screen, as there is then no one to name the doubled rewards.
    return m_resultScreen ? m_resultScreen->DoubledRewards() : nullptr;
}

void AdditionalKeysContainer::ReinitVisuals() {
    if (!m_clicked) EnableVFX(AdsManager::IsAdAvailable(AdType::RewardedAd));
}

void AdditionalKeysContainer::OnAdAvailabilityChanged(const AdEvents::OnAdAvailabilityChanged& change) {
    // Other kinds of ads are ignored, as is any news once the extra is given.
    if (!m_clicked && change.type == AdType::RewardedAd) EnableVFX(change.available);
}

void AdditionalKeysContainer::EnableVFX(bool enable) {
    Stir(enable, *m_goldReward, m_vfxGold);
    Stir(enable, *m_keysReward, m_vfxKeys);
}
