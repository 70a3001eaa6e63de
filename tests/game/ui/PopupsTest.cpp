/*
 * Follows popups from the call that shows them to the answer their task delivers. Showing one
 * makes a scene of its own active and, once it has opened, switches off the canvas below; closing
 * brings the lower canvas back first and delivers the answer some frames later. Settle stands
 * between the steps because opening and closing take many frames. The fixture's timesAllClosed
 * counts how often the last open popup has gone.
 */
#include "game/ui/popups/PopupsManager.h"

#include "engine/device/Input.h"
#include "engine/ui/InputField.h"
#include "game/start/NameInputPopup.h"
#include "tests/game/ui/Screens.h"

class PopupsTest : public Screens {
protected:
    static TextPopupContent Question() {
        TextPopupContent content;
        content.title("Leaving?");
        content.doubleLeftButton("Leave");
        content.doubleRightButton("Stay");
        return content;
    }
};

TEST_F(PopupsTest, StandsAloneInItsOwnSceneUntilItIsAnswered) {
    EXPECT_FALSE(PopupsManager::hasOpenedPopups());
    auto answer = PopupsManager::ShowTextPopup(Question());
    // True at once, before a single frame has run.
    EXPECT_TRUE(PopupsManager::hasOpenedPopups());
    EXPECT_TRUE(Scenes::active()->name().starts_with("PopupScene"));
    Settle();
    EXPECT_FALSE(menu.enabled());
    EXPECT_EQ(CanvasManager::topActiveScene(), Scenes::active());
    EXPECT_EQ(FindObject("Canvas/TextPopup/Panel/Title/Text")->Get<Label>()->text(), "Leaving?");
    EXPECT_FALSE(FindObject("Canvas/TextPopup/Panel/Single"));

    Tap("Canvas/TextPopup/Panel/Double/Left");
    EXPECT_TRUE(menu.enabled());
    // The menu is back right after the tap, but the answer waits until the popup has finished
    // closing.
    EXPECT_FALSE(answer.isDone());
    Settle();
    ASSERT_TRUE(answer.isDone());
    EXPECT_EQ(answer.Result().pressedButton, BasePopupButtonType::DoubleLeft);
    EXPECT_EQ(Scenes::active()->name(), "Test");
    // The popup's scene has gone with it.
    EXPECT_EQ(Scenes::open().size(), 1u);
    EXPECT_EQ(timesAllClosed, 1);
}

TEST_F(PopupsTest, OneOverAnotherClosesFirst) {
    auto first = PopupsManager::ShowTextPopup(Question());
    Settle();
    // Kept to look at the first popup while the second one covers it, and to see it become active
    // again.
    Scene* below = Scenes::active();
    auto second = PopupsManager::ShowTextPopup(Question());
    Settle();
    EXPECT_FALSE(below->roots()[0]->Get<Canvas>()->enabled());
    Tap("Canvas/TextPopup/Panel/Close");
    Settle();
    EXPECT_TRUE(second.isDone());
    EXPECT_FALSE(first.isDone());
    EXPECT_EQ(Scenes::active(), below);
    // One popup is still open, so nothing is announced and the menu stays off.
    EXPECT_EQ(timesAllClosed, 0);
    EXPECT_FALSE(menu.enabled());
    Tap("Canvas/TextPopup/Panel/Double/Right");
    Settle();
    EXPECT_EQ(first.Result().pressedButton, BasePopupButtonType::DoubleRight);
    EXPECT_EQ(timesAllClosed, 1);
    EXPECT_TRUE(menu.enabled());
}

TEST_F(PopupsTest, BesideThePanelATouchClosesWithOrWithoutACross) {
    for (bool hasCross : {true, false}) {
        TextPopupContent content;
        content.singleButton("Fine");
        content.hasCloseButton = hasCross;
        auto answer = PopupsManager::ShowTextPopup(content);
        auto touch = [] {
            Pointers::Down(0, {40, 40});
            Pointers::Up(0, {40, 40});
            Settle();
        };
        // Few enough frames that the popup counts as just opened. The first touch is ignored, and
        // the Settle inside it makes the popup old enough for the second.
        Frame::RunDriven(5);
        touch();
        EXPECT_FALSE(answer.isDone()) << "that was the second half of a double tap";
        touch();
        ASSERT_TRUE(answer.isDone());
        EXPECT_EQ(answer.Result().pressedButton, BasePopupButtonType::Close);
    }
}

TEST_F(PopupsTest, ClosingTooEarlyStillAnswers) {
    // Before its first frame, and in the middle of opening
    for (int frames : {0, 3}) {
        auto answer = PopupsManager::ShowTextPopup(Question());
        Frame::RunDriven(frames);
        Scenes::active()->roots()[0]->GetBelow<TextPopup>()->Close();
        Frame::RunDriven(frames);
        EXPECT_TRUE(menu.enabled());
        Settle();
        EXPECT_TRUE(answer.isDone());
        EXPECT_TRUE(menu.enabled());
    }
    EXPECT_EQ(timesAllClosed, 2);
}

TEST_F(PopupsTest, AFailureReachesTheCallerAndLeavesNothingBehind) {
    auto& broken = Create<TextPopup>("Broken");  // has nothing to be shown by
    // The failure doesn't leave this call; it is kept in the task and thrown by Result.
    auto answer = PopupsManager::Show(broken, TextPopupContent());
    Settle();
    EXPECT_TRUE(answer.hasFailed());
    EXPECT_THROW(answer.Result(), std::logic_error);
    EXPECT_FALSE(PopupsManager::hasOpenedPopups());
    EXPECT_EQ(Scenes::active()->name(), "Test");
    // A popup that failed to open is announced as closed too.
    EXPECT_EQ(timesAllClosed, 1);
}

TEST_F(PopupsTest, NamesAreCleanedWhileTheyAreTyped) {
    auto answer = PopupsManager::Show(*Load<NameInputPopup>("popups/name"));
    Settle();
    Button& start = *FindObject("Canvas/NamePopup/Panel/LoginButton")->Get<Button>();
    struct {
        const char* typed;
        const char* kept;
        bool isValid;
    } steps[] = {{"Z!o", "Zo", false}, {" é<b>", "Zoéb", true}, {"12345678901", "Zoéb12345678", true}};
    for (auto& step : steps) {
        Input::Type(step.typed);
        Frame::RunDriven(2);
        EXPECT_EQ(FindObject("Canvas/NamePopup/Panel/InputField")->Get<InputField>()->text(), step.kept);
        EXPECT_EQ(start.isReady(), step.isValid);
        // Enter must neither close the popup nor stop the typing while the name isn't valid.
        if (!step.isValid) Input::Type("\n");  // there is more to come
    }
    Input::Type("\n");
    Settle();
    ASSERT_TRUE(answer.isDone());
    EXPECT_EQ(answer.Result().playerName, "Zoéb12345678");
}
