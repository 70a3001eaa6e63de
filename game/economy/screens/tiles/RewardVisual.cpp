/*
 * Fills a tile from its reward, as far as the content matches the tile's type, and drives its
 * count and its animator. `content` stores a reward, and `UpdateVisual` hands the matching parts
 * to `ShowAmount`, `ShowCar` and `ShowBox`. `CountFrom` starts a routine that brings `m_uncounted`
 * down to zero, while `ShowAmount` takes that number off what the labels say. Parts such as the
 * animator, the shard bar and the customizations may be absent, and what depends on them is then
 * skipped.
 */
#include "game/economy/screens/tiles/RewardVisual.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/screens/boxes/GachaBoxVisual.h"
#include "game/economy/screens/tiles/GachaRewardCustomization.h"
#include "game/economy/screens/tiles/MultiCarTransform.h"
#include "game/economy/screens/tiles/ShardsRewardBar.h"
#include "game/economy/screens/tiles/ShardsRewardCustomization.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/player/Player.h"

static const Known<RewardVisual> known("RewardVisual");

void RewardVisual::content(Rewards::Reward reward) {
    m_content = std::move(reward);
    UpdateVisual();
}

void RewardVisual::UpdateVisual() {
    if (auto currency = m_type.currency()) ShowAmount(m_content.GetCurrency(*currency));
    // On a new-unlock tile shards go before machines: content with both shows the shards' machine
    // at level 0 and the shard count as the amount.
    if ((m_type.isShard() || m_type.isNewUnlock()) && !m_content.shards().empty()) {
        ShowAmount(m_content.shards().front().count());
        ShowCar(m_content.shards().front().carId(), 0);
    } else if (m_type.isNewUnlock() && !m_content.cars().empty()) {
        CarSettingsInfo car = CarHelper::GetCarSettingsInfo(m_content.cars().front());
        ShowCar(car.id, car.level);
    } else if (m_type.currency() == Currency::Xp) {
        ShowCar(Player::progress().campaignSelectedCar, 0);
    }
    if (m_type.isGacha() && m_gacha && m_content.HasGacha()) ShowBox(*m_content.gachas().front());
}

void RewardVisual::ShowAmount(int amount) {
    m_amount = amount;
    // During a count the missing part is kept, so an update doesn't make the label jump to the
    // end: amount 100 with 60 uncounted reads 40. Without a count the full amount is shown.
    if (!m_counting.isRunning()) m_uncounted = 0;
    for (Label* label : {value.get(), flawlessValue.get()})
        if (label) label->text(std::to_string(amount - m_uncounted));
}

void RewardVisual::CountFrom(int amount) {
    m_counting.Stop();
    // The content may have been changed in place without `UpdateVisual`, so the target is read
    // afresh. A tile without a currency counts to the amount it showed last.
    if (auto currency = m_type.currency()) m_amount = m_content.GetCurrency(*currency);
    // The routine must be running before `ShowAmount` is called, or that would reset `m_uncounted`
    // and show the final amount at once. For 50 counted from 20, `m_uncounted` is 30 and the label
    // starts at 20.
    m_counting = Count(amount);
    m_uncounted = m_amount - amount;
    ShowAmount(m_amount);
}

Routine RewardVisual::Count(int from) {
    constexpr float seconds = 0.4f;
    for (float left = 1; left > 0;) {
        co_await NextFrame();
        left = std::max(0.0f, left - Clock::frameTime() / seconds);
        // `left` falls from 1 to exactly 0, so the label ends on the true amount. Halfway from 20
        // to 50, 15 are uncounted and it reads 35. `m_amount` is read each frame, so a target
        // changed meanwhile is still reached.
        m_uncounted = static_cast<int>(std::lround(static_cast<double>(m_amount - from) * left));
        ShowAmount(m_amount);
    }
    if (auto* jump = m_picture ? m_picture->Get<ClipPlayer>() : nullptr) jump->Play();
}

void RewardVisual::ShowCar(const std::string& carId, int level) {
    // The old machine goes even if the new one has no place. `m_multiCarTransform`, where set,
    // decides the place alone, and the bounding box isn't tried after it.
    Destroy(m_car);
    if (Object* place =
            m_multiCarTransform ? m_multiCarTransform->GetCarTransform(carId) : m_carBoundingBox.get())
        m_car = &CarHelper::SpawnUiCar(*place->rect(), carId, true, level, AspectFitter::Mode::FitInParent,
                                       Alignment::LowerCenter, false, false)
                     .object();
    if (m_shardsCustomization) m_shardsCustomization->Init(carId);
}

void RewardVisual::ShowBox(const Gacha::GachaBox& box) {
    // A box with a standard look keeps the picture its tile already has, but the customization
    // runs for every box.
    if (std::ranges::count(m_standardTypes, box.visual().visualId) == 0) GachaBoxVisual::Fill(box, *m_gacha);
    if (m_gachaCustomization) m_gachaCustomization->Init(m_content);
}

void RewardVisual::InitReceivingAnim(bool rewardAlreadyApplied) {
    if (!m_type.isShard() || !m_shardsRewardBar || m_content.shards().empty()) return;
    const Shard& shard = m_content.shards().front();
    const std::string& car = shard.carId();
    const bool isOwned = Player::progress().PlayerHasUnlockedCar(car);
    m_shardsRewardBar->object().active(true);
    // The bar starts from the shards held before this reward: with 30 held and 10 in the reward,
    // that is 20 if it is applied already, else 30. The floor of 0 covers a player who now holds
    // fewer than the reward gave. The goal is the price of the next level, or of level 0 for a
    // machine not yet owned.
    m_shardsRewardBar->InitAnimation(
        std::max(0, CarsManager::GetCarShards(car) - (rewardAlreadyApplied ? shard.count() : 0)),
        UpgradeManager::GetShardsForUpgrade(isOwned ? CarsManager::GetCarLevel(car) + 1 : 0), shard.count(),
        !isOwned, UpgradeManager::CanUpgrade(car) == UpgradeManager::UpgradeStatus::LevelIsMaxedOut,
        CarHelper::GetRarityColor(Rewards::RarityOfCar(car)), car);
}

void RewardVisual::FitInParent() {
    // A scale left from an earlier use would multiply the fitted size.
    object().localScale({1, 1});
    m_fitter->mode(AspectFitter::Mode::FitInParent);
}

Ref<Sprite> RewardVisual::glowSprite() const {
    return m_glow->sprite();
}

Color RewardVisual::glowColor() const {
    return m_glow->color();
}

void RewardVisual::UpdateState() {
    if (!m_animator) return;
    // Turns the animator on again after `DisableAnimator`. The flags for level-up, flawless and
    // league glow reach it only here, while `StartShake` passes its own on at once.
    m_animator->enabled(true);
    m_animator->SetBool("Flawless", m_flawless);
    m_animator->SetBool("LevelUp", m_levelUp);
    m_animator->SetBool("LeagueRewardGlowOn", m_leagueRewardGlowOn);
    StartShake(m_shake);
}

void RewardVisual::StartShake(bool val) {
    m_shake = val;
    if (m_animator) m_animator->SetBool("NewShake", val);
}

void RewardVisual::RestartAnimation() {
    if (m_animator) m_animator->Play("InitialState");
}

void RewardVisual::DisableAnimator() {
    if (!m_animator || !(m_flawless || m_levelUp)) return;
    // A step of zero time, taken while the animator still runs, lets flags set just before show in
    // the frozen pose. A tile with only the league glow isn't frozen.
    m_animator->Advance(0);
    m_animator->enabled(false);
}

void RewardVisual::ShowUpdateRewardAnimation() {
    if (m_animator) m_animator->SetTrigger("UpdateReward");
}

void RewardVisual::ShowNewRewardAnimation() {
    if (m_animator) m_animator->SetTrigger("NewReward");
}

void RewardVisual::SetLocked() {
    DisableGlow();
    if (m_gachaCustomization) m_gachaCustomization->SetLocked();
}

void RewardVisual::DisableGlow() {
    if (m_rewardGlow) m_rewardGlow->active(false);
}

void RewardVisual::ShowPictureOnly() {
    // Both parts are needed: without a foot the picture keeps its position.
    if (!m_foot || !m_picture) return;
    m_foot->active(false);
    m_picture->rect()->anchoredPosition({0, 0});
}

void RewardVisual::MakeStatic(bool hideValues) {
    // The methods above test `m_animator`, so later calls to them pass over the animation.
    Destroy(m_animator);
    if (!hideValues) return;
    DisableGlow();
    if (value) value->enabled(false);
    if (customObject) customObject->active(false);
}
