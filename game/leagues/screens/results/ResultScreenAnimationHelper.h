/*
 * Declares the component that plays a result screen. A caller hands it badges and a reward and
 * picks a ResultState through Show; clips and taps then drive it by calling the methods that
 * Describe lists by name. Describe also ties the first block of private fields to the template,
 * while the last block is state kept between those calls, such as the badges and the index of the
 * current one. The listed callbacks take no arguments, so whatever one of them needs must already
 * be in these fields.
 */
#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "engine/time/Routine.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/leagues/screens/results/Badge.h"

// Forward declarations are enough for these classes because they appear here only behind Ref,
// shared_ptr or a reference. Badge and GameModeManager::State are held by value, so their headers
// have to be included.
class Animator;
class BadgeWithDescription;
class BadgesList;
class CampaignCBadge;
class Image;
class InterstitialAdsLogic;
class Label;
class PowerResultScreen;
class ResultBackgrounds;
class RewardsContainer;
// A scoped enum declared without a base type rests on int, so PlayOverMusic can take it by value
// before its values are known. The full definition must keep that base type.
enum class AudioIds;
namespace Gacha {
class GachaMenuVisual;
}

/// The moving half of a result: tells the machine on its object what there is to show, and answers its clips
/// and the player's taps.
class ResultScreenAnimationHelper : public Component {
public:
    enum class ResultState {
        None = 0,
        WinScreen = 1,
        DefeatScreen = 2,
        ShowGacha = 3,
        CompetitiveTransitionScreen = 4,  ///< The plate after a fight of a series.
        CompetitiveResultScreen = 5,
    };
    using Badge = ::Badge;

    bool isActive = false;

    void Show(ResultState state, const GameModeManager::State& gameState);
    void SetBadges(std::vector<Badge> badges);
    void SetRewards(std::optional<Rewards::Reward> reward);
    RewardsContainer& rewardsContainer() const;

    // Taps
    void OnClick() { OnDismissed(); }
    // Both tap handlers end in the same dismissal. They are separate because each is bound under
    // its own name in Describe, where OnDismissed itself is not listed.
    void OnClaimTapped() { OnDismissed(); }
    void OnDismissed();
    void OnBadgesSkip();

    // Called by clips: a series
    void ShowCompetitiveBadges();
    void ShowNextBadge();
    Routine OnCompetitiveIntermediateShown();
    void CampaignCTransitionOverlaidScreen();
    void CampaignCTransitionScreenFinishing();
    void OnTitleShow();
    void OnTitleShown();
    Routine OpenGacha();
    void DisableHelperAnimator();

    // Called by clips: badges with keys, which travel along a path into a box
    void ShowBadges();
    void ShowGachaContainer();
    void ShowGachaUpgradeAnimation();
    void AddCurrentBadgeToContainer();
    void HideGachaContainer();

    void OnCreate() override;

    // A template over the describing object, so its body has to stay in the header. Being a
    // member, it may take pointers to the private fields. Each string is the name known outside
    // the code: renaming a member is harmless, changing its string breaks whatever refers to it.
    static void Describe(auto& helper) {
        using Own = ResultScreenAnimationHelper;
        // Needed marks a part that the screen cannot do without. A field listed without it may be
        // left out, so code that uses such a Ref has to allow for an empty one.
        helper.Needed("m_backgrounds", &Own::m_backgrounds);
        helper.Needed("m_titleText", &Own::m_titleText);
        helper.Needed("m_rewardsContainer", &Own::m_rewardsContainer);
        helper("m_rewardsBlock", &Own::m_rewardsBlock);
        helper("m_missedBadges", &Own::m_missedBadges);
        helper("m_missedFastWin", &Own::m_missedFastWin);
        helper("m_badgePathContainer", &Own::m_badgePathContainer);
        helper("m_badgeAnimationContainer", &Own::m_badgeAnimationContainer);
        helper("m_badgeContainer", &Own::m_badgeContainer);
        helper("m_gachaContainer", &Own::m_gachaContainer);
        helper.Needed("m_badgesList", &Own::m_badgesList);
        helper("m_badgeImageTemplate", &Own::m_badgeImageTemplate);
        helper("m_badgeWithDescriptionTemplate", &Own::m_badgeWithDescriptionTemplate);
        helper("m_gachaTemplate", &Own::m_gachaTemplate);
        helper.Needed("m_powerResultScreen", &Own::m_powerResultScreen);
        helper("m_normalRewardsContainerScale", &Own::m_normalRewardsContainerScale);
        helper("m_trophyRewardsContainerScale", &Own::m_trophyRewardsContainerScale);
        helper.Needed("m_competitiveWinPlate", &Own::m_competitiveWinPlate);
        helper.Needed("m_competitiveLosePlate", &Own::m_competitiveLosePlate);
        helper.Needed("m_competitiveBadgeTemplate", &Own::m_competitiveBadgeTemplate);
        helper.Needed("m_competitiveBadgesPlate", &Own::m_competitiveBadgesPlate);
        helper("m_winBadgeText", &Own::m_winBadgeText);
        helper("m_loseBadgeText", &Own::m_loseBadgeText);
        helper("m_leaderboard", &Own::m_leaderboard);

        helper("OnClick", &Own::OnClick);
        helper("OnClaimTapped", &Own::OnClaimTapped);
        helper("OnBadgesSkip", &Own::OnBadgesSkip);
        helper("ShowCompetitiveBadges", &Own::ShowCompetitiveBadges);
        // Awaited is used for methods that return void as well as for those that return a Routine,
        // so the return type alone does not tell which form a callback is listed with.
        helper.Awaited("ShowNextBadge", &Own::ShowNextBadge);
        helper.Awaited("OnCompetitiveIntermediateShown", &Own::OnCompetitiveIntermediateShown);
        helper.Awaited("CampaignCTransitionOverlaidScreen", &Own::CampaignCTransitionOverlaidScreen);
        helper("CampaignCTransitionScreenFinishing", &Own::CampaignCTransitionScreenFinishing);
        helper("OnTitleShow", &Own::OnTitleShow);
        helper("OnTitleShown", &Own::OnTitleShown);
        helper.Awaited("OpenGacha", &Own::OpenGacha);
        helper.Awaited("DisableHelperAnimator", &Own::DisableHelperAnimator);
        helper("ShowBadges", &Own::ShowBadges);
        helper("ShowGachaContainer", &Own::ShowGachaContainer);
        helper("ShowGachaUpgradeAnimation", &Own::ShowGachaUpgradeAnimation);
        helper("AddCurrentBadgeToContainer", &Own::AddCurrentBadgeToContainer);
        helper("HideGachaContainer", &Own::HideGachaContainer);
    }

private:
    /// Waits only for an ad that is due before the end of a series.
    Routine ShowState(ResultState state);
    void Begin(ResultState state);
    void ShowTitle(bool isWon);
    void PlayOverMusic(AudioIds jingle);
    void ShowRoundPlate(bool isWon);
    void ChooseBackground(bool isWon);
    void Leave();
    void StampNextBadge();
    void AddBadgeImage(Object* parent);
    // Guards access to the current badge. With two badges it holds for index 0 and 1 and fails at
    // 2; with an empty list it fails at once.
    bool hasCurrentBadge() const { return m_currentBadgeIndex < m_badges.size(); }
    void ClearDynamicElements();

    Ref<ResultBackgrounds> m_backgrounds;
    Ref<Label> m_titleText;
    Ref<RewardsContainer> m_rewardsContainer;
    Ref<Object> m_rewardsBlock;  // the row with its caption, gone when there is nothing in it
    Ref<Object> m_missedBadges;  // in its place after a series that brought nothing
    Ref<Label> m_missedFastWin;
    Ref<Object> m_badgePathContainer;
    Ref<Object> m_badgeAnimationContainer;
    Ref<Object> m_badgeContainer;
    Ref<Object> m_gachaContainer;
    Ref<BadgesList> m_badgesList;
    Ref<Image> m_badgeImageTemplate;
    Ref<BadgeWithDescription> m_badgeWithDescriptionTemplate;
    Ref<Gacha::GachaMenuVisual> m_gachaTemplate;
    Ref<PowerResultScreen> m_powerResultScreen;
    float m_normalRewardsContainerScale = 1.3f;
    float m_trophyRewardsContainerScale = 1;  // no result shows trophies
    Ref<Object> m_competitiveWinPlate;
    Ref<Object> m_competitiveLosePlate;
    Ref<CampaignCBadge> m_competitiveBadgeTemplate;
    Ref<Object> m_competitiveBadgesPlate;
    Ref<Label> m_winBadgeText;
    Ref<Label> m_loseBadgeText;
    bool m_leaderboard = false;  // backgrounds of the leagues in place of skulls

    // From here on the fields are not in Describe: a template cannot set them, and they start from
    // the values given here.
    Ref<Animator> m_animator;
    // Shared ownership, unlike the Ref fields around it. A shared_ptr may hold a type that is only
    // declared here, since its deleter is fixed where the object is made.
    std::shared_ptr<InterstitialAdsLogic> m_interstitialsLogic;
    // A value of its own, not a reference into the manager, so reading it later does not depend on
    // the object that was passed to Show.
    GameModeManager::State m_gameState;
    ResultState m_state = ResultState::None;
    std::vector<Badge> m_badges;
    size_t m_currentBadgeIndex = 0;
    std::deque<Ref<CampaignCBadge>> m_competitiveBadges;  // not stamped yet
    Ref<Gacha::GachaMenuVisual> m_gachaBox;
    // The two counts are kept as plain numbers because, once the keys are granted, the player's
    // balance no longer tells what it was before.
    int m_cachedRegularKeys = 0;  // before the grant
    int m_cachedSpecialKeys = 0;
    bool m_shouldDisableAnimator = false;
    bool m_dontShowGachaContainer = false;
    bool m_badgesSkipped = false;
};
