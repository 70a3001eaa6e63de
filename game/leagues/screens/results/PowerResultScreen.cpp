/*
 * Runs the screen at the end of a fight, from the verdict to the way out. Show copies the state,
 * and UpdateRewards then works out the reward, grants it at once, passes it to the animation and
 * offers the ads. The ad handlers pay from figures kept since then, the claimed reward and the
 * measured change of reputation, and share one flag, so a showing pays for one ad at most.
 * Continue closes the screen, reports the reputation and leaves by the result.
 */
#include "game/leagues/screens/results/PowerResultScreen.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/outside/SecondAnalytics.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/ArenaController.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/economy/prizes/DailyRewardController.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/boxes/AdditionalKeysContainer.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/screens/tiles/RewardsContainer.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/leagues/RoomStakes.h"
#include "game/leagues/screens/results/FightVerdict.h"
#include "game/leagues/screens/results/ResultScreenAnimationHelper.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/store/screens/vip/VIPSceneOpener.h"
#include "game/ui/animation/FadeOut.h"

static const Known<PowerResultScreen> known("PowerResultScreen");

using Rewards::Reward;

void PowerResultScreen::Show(const GameModeManager::State& state, bool isRestart) {
    using enum ResultScreenAnimationHelper::ResultState;
    if (isRestart) return;
    AndroidPerformanceTunerManager::Annotate(k::Scenes::GAME_SCENE, context::ResultScreen);
    m_gameState = state;
    // Cleared at each showing, so that a new fight can pay for an ad again.
    m_watchedAnyRewardedAd = false;
    m_isActive = true;
    if (m_verdict) m_verdict->Tell(state);

    bool isLost = state.result == GameResult::Lost;
    if (isCompetitive()) {
        m_animationHelper->Show(CompetitiveTransitionScreen, state);
        if (m_vipSceneOpener)
            m_vipSceneOpener->SetReason(isLost ? "result_screen_fail" : "result_screen_win");
    } else {
        m_animationHelper->Show(!isLost                              ? WinScreen
                                : state.mode == GameMode::Deathmatch ? DefeatScreen
                                                                     : None,
                                state);
    }
    UpdateRewards();
}

// Rewards

std::vector<Reward> PowerResultScreen::GetRewardsForBadgesForCompetitive(
    const GameModeManager::State& state) {
    return RoomStakes::GetBadgeKeys(state.result != GameResult::Lost, state.isFastFight(),
                                    state.isFlawlessVictory);
}

std::vector<Badge> PowerResultScreen::GetBadges() const {
    // Badges go by the single fight, not by the series, so a won fight in an undecided series has
    // them too.
    if (!isCompetitive() || m_gameState.fightResult == GameResult::Lost) return {};
    std::vector<Badge> badges = {{BadgeType::WinBadge}};
    if (m_gameState.isFastFight()) badges.push_back({BadgeType::FastBadge});
    if (m_gameState.isFlawlessVictory) badges.push_back({BadgeType::FlawlessBadge});
    return badges;
}

/// A room's own regular keys need free slots like those of the badges.
static Reward WithKeysCapped(Reward reward) {
    int keys = reward.GetCurrency(Currency::GachaRegularKey);
    // Nothing to cap, so a reward without regular keys passes unchanged.
    if (keys <= 0) return reward;
    // Taken out first, as the merge below would otherwise put the capped keys on top of the
    // uncapped ones.
    reward.SetCurrency(Currency::GachaRegularKey, 0);
    reward.Merge(Reward::FromCurrenciesWithCap({{Currency::GachaRegularKey, keys}}));
    return reward;
}

void PowerResultScreen::UpdateRewards() {
    // A reference into the screen's own copy of the state, so capping the keys below also changes
    // what OfferAds and DoubledRewards read later.
    auto& badgeKeys = m_gameState.competitive.currentSummaryBadgesRewards;
    m_rewardToClaim.reset();
    m_reputationDiff = 0;
    // The room pays once the series is decided. Until then m_rewardToClaim stays empty.
    if (isCompetitive() &&
        (m_gameState.result == GameResult::Won || m_gameState.result == GameResult::Lost)) {
        m_rewardToClaim = GetRoomReward();
        if (badgeKeys) m_rewardToClaim->Merge(*badgeKeys);
    }
    // A copy, because Grant alters it. m_rewardToClaim keeps the figures from before, from which
    // the extra gold of the ad is taken.
    std::optional<Reward> reward = m_mockReward ? m_mockReward : m_rewardToClaim;
    if (reward) {
        // Before the grant uses the slots up: the ad pays these keys once more.
        if (badgeKeys) badgeKeys->ApplyCurrencyWithCap();
        Grant(*reward);
    }
    m_animationHelper->SetBadges(GetBadges());
    m_animationHelper->SetRewards(reward);
    OfferAds();
}

Reward PowerResultScreen::GetRoomReward() {
    Reward reward = RoomStakes::GetReward(m_gameState.result == GameResult::Won);
    // The stake before privileges, kept for ReportReputation.
    m_gainedRP = reward.GetCurrency(Currency::Xp);
    int reputation = RoomStakes::WithPrivileges(m_gainedRP);
    reward.SetCurrency(Currency::Xp, reputation);
    // The privileges have cancelled the whole loss, say from -5 to 0, and this counts as a
    // restoring.
    if (m_gainedRP < 0 && reputation == 0) {
        ++Player::ads().restoreRepCount;
        Player::Save();
    }
    return reward;
}

void PowerResultScreen::Grant(Reward& reward) {
    int& goldEarned = Player::analytics().total_gold_earned;
    // Counted before the reward is capped.
    goldEarned = Amounts::Sum(goldEarned, reward.GetCurrency(Currency::Gold));
    // Read before the reward is applied, to measure what it really changes.
    int reputation = CarsManager::GetTotalCarReputation();
    reward = WithKeysCapped(reward);
    reward.ApplyCurrencyWithCap();
    RewardsManager::ApplyReward(reward, "fight_reward");
    // The real change can differ from the stake: if the total goes from 4 to 0 on a loss of 9,
    // this is -4. The tile shows this figure and the ad gives it back.
    m_reputationDiff = CarsManager::GetTotalCarReputation() - reputation;
    if (reward.HasCurrency(Currency::Xp)) reward.SetCurrency(Currency::Xp, m_reputationDiff);
}

// Ads

void PowerResultScreen::OfferAds() {
    const auto* ads = Config::AdSettings();
    bool showsButtons = ads && ads->showResultButtons && isCompetitive();
    int keys = RoomStakes::GetAdExtra(m_gameState.competitive.currentSummaryBadgesRewards,
                                      Currency::GachaRegularKey);
    int gold = RoomStakes::GetAdExtra(m_rewardToClaim, Currency::Gold);
    bool offersMore = showsButtons && m_gameState.result == GameResult::Won && (keys > 0 || gold > 0) &&
                      m_rewardsExtraContainer;
    // Offered for a real loss alone: if the total did not fall, there is nothing to give back.
    bool offersRestoring = showsButtons && m_gameState.result == GameResult::Lost &&
                           !Player::ads().noAdsPurchased && m_reputationDiff < 0;

    if (m_rewardsExtraContainer) m_rewardsExtraContainer->active(offersMore);
    // offersMore implies that the ad settings exist, so they can be read here.
    if (offersMore && m_addKeyContainer) m_addKeyContainer->InitAdButton(ads->keysAdMultiplier, keys, gold);
    if (m_rewardsMainContainer) {
        const Rectangle* extra = offersMore && keys > 0 ? m_rewardsExtraContainer->rect() : nullptr;
        // Moves the main rewards left by half of what the extra ones take up, so that both
        // together stay centred. An extra width of 200 at 40 gives -(200 + 40) / 2 = -120.
        float x = extra ? -(extra->size().x + extra->anchoredPosition().x) / 2 : 0;
        m_rewardsMainContainer->rect()->anchoredPosition({x, 0});
    }

    m_adButtonRank->active(offersRestoring);
    if (offersRestoring && m_restoredReputation) {
        m_restoredReputation->content(Reward::FromCurrencies({{Currency::Xp, -m_reputationDiff}}));
        m_restoredReputation->StartShake(AdsManager::IsAdAvailable(AdType::RewardedAd));
    }
    // The report stands at 0 beside an ad offer and at its shift without one. ShowRestored later
    // slides it between the two.
    if (m_report) m_report->rect()->anchoredPosition({offersMore || offersRestoring ? 0 : m_reportShift, 0});
}

void PowerResultScreen::OnAdditionalKeysShown() {
    if (m_addKeyContainer) m_addKeyContainer->ReinitVisuals();
}

void PowerResultScreen::AdDoubleRewards() {
    // The exchange sets the flag and returns its old value, so a second call pays nothing. The
    // prize is built and paid at once.
    if (!std::exchange(m_watchedAnyRewardedAd, true) && isCompetitive()) DoubledRewards()();
}

AdPrize PowerResultScreen::DoubledRewards() const {
    int keys = RoomStakes::GetAdExtra(m_gameState.competitive.currentSummaryBadgesRewards,
                                      Currency::GachaRegularKey);
    int gold = RoomStakes::GetAdExtra(m_rewardToClaim, Currency::Gold);
    // The amounts are captured by value, so the prize can be paid without this screen.
    return [=] {
        ++Player::ads().doubleRewardCount;
        Player::Save();
        CurrencyManager::TryAddRegularKeys(keys, "ads_double", true);
        CurrencyManager::ChangeCurrencyValue(Currency::Gold, gold, "ads_double");
    };
}

void PowerResultScreen::AdRestoreReputation() {
    // The same flag as for doubling: one ad uses up both offers.
    if (std::exchange(m_watchedAnyRewardedAd, true)) return;
    if (!isCompetitive() || m_gameState.result != GameResult::Lost || m_reputationDiff > 0) return;
    LatePrize()();
    // A restored loss is no longer a gain or loss to report.
    m_gainedRP = 0;
    ShowRestored();
}

AdPrize PowerResultScreen::LatePrize() const {
    // Remembers the amount and the car as they are now, so a later change of the selected car does
    // not send the points elsewhere. A change of -9 gives back 9.
    return [lost = -m_reputationDiff, car = Player::progress().campaignSelectedCar] {
        CurrencyManager::ChangeReputation(car, lost, "ad_restore");
        ++Player::ads().restoreRepCount;
        Player::Save();
    };
}

Routine PowerResultScreen::ShowRestored() {
    constexpr float seconds = 0.25f;
    co_await RealSeconds(0.25);  // the ad is still leaving
    if (RewardVisual* tile = m_animationHelper->rewardsContainer().GetCachedReward(Currency::Xp)) {
        // The content is set to the final 0 first, and then the tile counts up to it from the
        // loss.
        tile->content(Reward::FromCurrencies({{Currency::Xp, 0}}));
        tile->ShowUpdateRewardAnimation();
        tile->CountFrom(m_reputationDiff);
    }
    co_await FadeOut(m_adButtonRank, 0.8f);
    // Slides the report to its shift in a quarter of a second, fast at first and slower towards
    // the end: at half the time it has gone 0.5 * 1.5 = 0.75 of the way. The clamp makes the last
    // step land exactly on the shift.
    for (float share = 0; m_report && share < 1;) {
        co_await NextFrame();
        share = Clamp01(share + Clock::frameTime() / seconds);
        m_report->rect()->anchoredPosition({m_reportShift * share * (2 - share), 0});
    }
}

// The way on

void PowerResultScreen::Continue() {
    // Lets the first call through and ignores further ones until the next Show.
    if (!std::exchange(m_isActive, false)) return;
    auto* arena = GameComponentsLocator::Get<ArenaController>();
    if (!arena) return;
    ReportReputation();
    DailyRewardController::OnFightFinished(m_watchedAnyRewardedAd);
    switch (m_gameState.result) {
        case GameResult::Lost:
            return arena->FightEndAction();
        case GameResult::Won:
            return arena->ExitToMenu();
        // The series is not decided yet, so the next fight starts.
        default:
            return arena->Restart(false, false, false, false);
    }
}

void PowerResultScreen::ReportReputation() {
    // Emptied as it is read, so that one result is not reported twice.
    int gained = std::exchange(m_gainedRP, 0);
    // Other amounts are not logged, and so neither are losses nor a restored 0.
    if (gained != 5 && gained != 9 && gained != 13) return;
    const PlayerProgress& progress = Player::progress();
    const auto* car = Config::Instance()->GetCarSettings(progress.campaignSelectedCar);
    SecondAnalytics::Own().LogEvent("REPUTATION_POINTS_GAINED", {{"value", gained},
                                                                 {"room_id", progress.selectedRoomId},
                                                                 {"car", car ? car->analyticsId : ""},
                                                                 {"reason", "room_result"}});
}
