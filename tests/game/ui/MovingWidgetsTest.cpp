/*
 * Runs animated widgets in a prepared scene and measures what is seen of them while time passes.
 * Most tests start a movement, let part of its time go by with Pass or RunDriven, and compare
 * places, sizes or texts with the expected ones. Callbacks collect what would be over by the time
 * a test could look, such as the peak of a slider or the moments at which notifications end.
 */
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/ui/animation/AnimatedContainer.h"
#include "game/ui/screens/FullScreenNotification.h"
#include "tests/game/ui/WidgetScene.h"

using MovingWidgetsTest = WidgetScene;
using Type = FullScreenNotification::NotificationType;

TEST_F(MovingWidgetsTest, AGrowingContainerPushesItsNeighboursAside) {
    float before = Seen("Rewards/Show").min.x;
    Tap("Rewards/Show");
    Pass(0.05f);
    // Caught on the way: already moved, but not yet by the full distance.
    EXPECT_THAT(Seen("Rewards/Show").min.x - before, testing::AllOf(testing::Gt(10), testing::Lt(95)));
    Pass(0.5f);
    // The container grows from 1 to 100 wide, so its neighbour moves by 100 - 1 = 99.
    EXPECT_NEAR(Seen("Rewards/Show").min.x - before, 99, 0.1f);
    EXPECT_NEAR(Seen("Rewards/Scaling").Size().x, 100, 0.1f);

    Tap("Rewards/Hide");
    Pass(0.5f);
    EXPECT_NEAR(Seen("Rewards/Show").min.x, before, 0.1f);
    EXPECT_NEAR(Seen("Rewards/Scaling").Size().x, 1, 0.01f);
}

TEST_F(MovingWidgetsTest, AContainerThatIsHurriedStillReportsItsEnds) {
    auto& container = Copy(*Load<AnimatedContainer>("ui/container-size"), &At("Rewards"));
    std::string heard;
    container.onShown().Add({&container, [&] { heard += "shown "; }});
    container.onHidden().Add({&container, [&] { heard += "hidden "; }});
    container.animatorController(Load<AnimationMachine>("panel"));
    container.ShowNow();
    Frame::RunDriven();
    container.HideNow();
    Frame::RunDriven();
    container.Show();
    Frame::RunDriven(2);
    // Cuts short a Show that has run for two frames. The second that follows gives the abandoned
    // animation time to report as well, yet only one more "shown" may be heard.
    container.ShowNow();
    Pass(1);
    EXPECT_EQ(heard, "shown hidden shown ");
}

TEST_F(MovingWidgetsTest, ATransitionCarriesItsObjectFromWhereItStood) {
    Object& comet = At("Comet");
    // Must be read before the comet sets off, as the halfway point is reckoned from it.
    Vector2 start = comet.position().flat(), end = {900, 120};
    ASSERT_TRUE(UntilThere("Halfway"));
    EXPECT_LT(Distance(comet.position().flat(), Lerp(start, end, 0.5f)), 15);
    At<Animator>("Comet").SetTrigger("Land");
    Frame::RunDriven(2);
    EXPECT_LT(Distance(comet.position().flat(), end), 0.1f);
    EXPECT_FALSE(At<Animator>("Comet").enabled());
}

TEST_F(MovingWidgetsTest, TextsFollowTheirSourcesAndTheClock) {
    At<Label>("Shadow/Price").text("<sprite name=Gem tint=0> 5");
    Frame::RunDriven();
    // The shadow repeats its child's text with tint=1, put in before the name and also replacing
    // the tint=0 behind it.
    EXPECT_EQ(At<Label>("Shadow").text(), "<sprite tint=1 name=Gem tint=1> 5");
    At("Shadow/Price").active(false);
    Frame::RunDriven();
    EXPECT_FALSE(At<Label>("Shadow").enabled());

    // The fourth text is the first again: after three dots the count starts over.
    for (const char* text : {"Rate.", "Rate..", "Rate...", "Rate."}) {
        EXPECT_EQ(Text("Dots"), text);
        Pass(0.52f);
    }
    for (const char* path : {"Texts/Sized", "Texts/Fitted"})
        EXPECT_NEAR(Seen(path).Size().x, At<Label>(path).textWidth(), 0.2f) << path;
}

TEST_F(MovingWidgetsTest, ASliderSpringsBackWhenItIsLetGo) {
    float furthest = 0;
    auto& slider = At<Slider>("Spring");
    slider.changed.Add({&slider, [&](float value) { furthest = std::max(furthest, value); }});
    Drag("Spring", {300, 0});
    // The slider has sprung back before Drag returns, so only the callback can tell that it
    // reached the end.
    EXPECT_EQ(furthest, 1);
    EXPECT_EQ(slider.value(), 0.5f);
    slider.value(1);
    slider.object().active(false);
    EXPECT_EQ(slider.value(), 0.5f) << "nobody can let it go any more";
}

TEST_F(MovingWidgetsTest, EachNotificationLastsItsOwnTime) {
    auto& notification = At<FullScreenNotification>("Notification");
    // Begins with the present moment, so each difference of neighbours is the length of one
    // notification.
    std::vector<double> ends = {Clock::time()};
    std::function<void()> next = [&] {
        // Three entries mean two finished notifications, which ends the chain.
        if (ends.size() > 2) return;
        notification.MaxDuration(3);
        // The next notification is started from within the close action of the one before, with
        // duration and action set anew.
        notification.CloseAction([&] {
            ends.push_back(Clock::time());
            next();
        });
        notification.Show(Type::Warning, false, "WATCH OUT", "The walls are closing in");
    };
    next();
    ASSERT_TRUE(Until([&] { return ends.size() == 3; }));
    EXPECT_NEAR(ends[1] - ends[0], 3.15, 0.1);
    EXPECT_NEAR(ends[2] - ends[1], 3.15, 0.1);
}

TEST_F(MovingWidgetsTest, ATapEndsANotificationUnlessItHasItsOwnWayBack) {
    auto& notification = At<FullScreenNotification>("Notification");
    notification.Hide();
    // The one with a back button comes last because the tap leaves it open.
    for (bool hasBackButton : {false, true}) {
        notification.Show(Type::Health, hasBackButton, "REPAIRED", "As good as new");
        Pass(0.5f);
        Tap("Notification/Veil");
        Pass(0.5f);
        EXPECT_EQ(IsThere("Notification/Veil"), hasBackButton);
    }
}
