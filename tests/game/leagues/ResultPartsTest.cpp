/*
 * Tries pieces of the result screen on their own, copied from their assets into a started game
 * without a fight. The first test follows steps that launch one another and are cut short; the
 * second sends badges into a key box, first singly and then by skipping.
 */
#include "engine/animation/Animator.h"
#include "engine/objects/Asset.h"
#include "engine/ui/CanvasGroup.h"
#include "game/economy/screens/boxes/GachaMenuVisual.h"
#include "game/leagues/screens/results/ResultScreenAnimationHelper.h"
#include "game/leagues/screens/results/WinStreakElement.h"
#include "game/leagues/screens/steps/AlphaChangingSequence.h"
#include "game/leagues/screens/steps/AnimationSequence.h"
#include "tests/game/ScreenTest.h"

namespace {

using ResultPartsTest = ScreenTest;
using namespace SeparateResultScreen;

TEST_F(ResultPartsTest, StepsHandOverToEachOtherAndCanBeInterrupted) {
    Start();
    Copy(*Load<Object>("leagues/steps"));
    auto& fade = *Find<AlphaChangingSequence>();
    auto& count = *Find<AnimationSequence>();
    EXPECT_FALSE(fade.canvasGroup().interactable());
    ASSERT_TRUE(Until([&] { return count.isLaunched(); }, 1));
    // A step hands over before its effect is finished: the fade no longer counts as launched, yet
    // its alpha is still on the way to 1.
    EXPECT_FALSE(fade.isLaunched());
    EXPECT_LT(fade.canvasGroup().alpha(), 1) << "the fade outlasts its launch";
    ASSERT_TRUE(Until([&] { return !count.isLaunched(); }, 1));
    EXPECT_EQ(fade.canvasGroup().alpha(), 1);
    EXPECT_EQ(Text("Streak/Large"), "100");
    EXPECT_FALSE(IsThere("Streak/Small"));
    EXPECT_NEAR(Find<WinStreakElement>()->object().Child("../Wheel")->localAngle(), 45, 5);

    // A new launch ends the one before it, so whoever waits for the first task is not left
    // hanging. Interrupt then does the same for the second, and leaves the group invisible instead
    // of half faded.
    Task<> first = fade.Launch(), second = fade.Launch();
    EXPECT_TRUE(first.isDone());
    Pass(0.1f);
    EXPECT_FALSE(second.isDone());
    fade.Interrupt();
    Pass(0.1f);
    EXPECT_TRUE(second.isDone());
    EXPECT_EQ(fade.canvasGroup().alpha(), 0);

    Find<WinStreakElement>()->UpdateCampaignDisplay(3, 10);
    // The two labels are joined, so it does not matter which of them holds the slash.
    EXPECT_EQ(Text("Campaign/Fight") + Text("Campaign/Fights"), "3/10");
}

TEST_F(ResultPartsTest, BadgesWithKeysTravelIntoABoxOneByOneOrAllAtOnce) {
    Start();
    auto& helper = *Copy(*Load<Object>("leagues/badge-path")).Get<ResultScreenAnimationHelper>();
    // Looks the object up at each call, so the count is the present one.
    auto counted = [] { return FindObject("Counted")->children().size(); };
    helper.Show(ResultScreenAnimationHelper::ResultState::WinScreen, {GameMode::Campaign});
    helper.SetBadges({{BadgeType::FastBadge, 2}, {BadgeType::WinBadge, 3}, {BadgeType::BossBadge, 0, 1}});
    ASSERT_TRUE(FindObject("KeyBox")->GetBelow<GachaMenuVisual>());
    EXPECT_FALSE(FindObject("KeyBox")->GetBelow<GachaMenuVisual>()->interactable());

    helper.ShowNextBadge();
    EXPECT_EQ(Text("PowerResultScreen(Clone)/Large"), "Win within 17 s");
    helper.ShowGachaUpgradeAnimation();
    helper.AddCurrentBadgeToContainer();
    EXPECT_EQ(counted(), 1u);
    // Two of the three badges are still to come, so the stage is not marked as shown yet.
    EXPECT_EQ(helper.Get<Animator>()->value("IsBadgeStageShown"), 0);

    // Skipping sends the two remaining badges at once. None may be left on the path, and the stage
    // now counts as shown.
    helper.OnBadgesSkip();
    Pass(1);
    EXPECT_EQ(counted(), 3u);
    EXPECT_TRUE(FindObject("Path")->children().empty());
    EXPECT_EQ(helper.Get<Animator>()->value("IsBadgeStageShown"), 1);
}

}  // namespace
