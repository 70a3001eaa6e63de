/*
 * Checks how the parameters of a match reach the elements on the screen. UiStateController gathers
 * changes, ApplyStates hands them on to the elements, and ButtonFader puts its colour on when a
 * frame runs. The fixture creates the components locator first and the controller after it; the
 * tests then add elements, change parameters and read what is active or coloured.
 */
#include "engine/objects/TreeReader.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameComponentsLocator.h"
#include "game/ui/states/ButtonFader.h"
#include "game/ui/states/UiStateController.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

using UiStates::UiParameter;

class UiStatesTest : public WorldTest {
protected:
    UiStatesTest() {
        GameComponentsLocator::CreateInstance();
        states = Copy(*Load<Object>("match/states")).Get<UiStateController>();
    }

    bool IsShown(const Object& element) { return element.Child("Face")->active(); }
    Object& AddElement(const char* name) { return Copy(*Load<Object>(std::string("match/") + name)); }

    UiStateController* states;
};

TEST_F(UiStatesTest, ElementsFollowTheFightWhenEverTheyCome) {
    Object& curtain = AddElement("curtain");
    Object& controls = AddElement("controls");
    states->ApplyStates();
    EXPECT_TRUE(IsShown(curtain));
    EXPECT_FALSE(IsShown(controls));

    // ChangeState by itself shows nothing: both changes wait for ApplyStates, so the curtain is
    // still up in between.
    states->ChangeState(LogicParameter::Ingame_PreFight, false);
    states->ChangeState(LogicParameter::Ingame_Fight, true);
    EXPECT_TRUE(IsShown(curtain));
    states->ApplyStates();
    EXPECT_FALSE(IsShown(curtain));
    EXPECT_TRUE(IsShown(controls));
    // A curtain that comes after the fight has begun takes on the applied state without another
    // ApplyStates.
    EXPECT_FALSE(IsShown(AddElement("curtain")));

    // What a state has set goes back when nobody sets it any more.
    states->ChangeStateAndApply(LogicParameter::Ingame_Fight, false);
    EXPECT_TRUE(IsShown(curtain));
}

TEST_F(UiStatesTest, TheStateWrittenFirstWins) {
    // Jumping fades the button, dashing says that it must not.
    Object& button = AddElement("jump");
    auto color = [&] { return button.Get<Label>()->color(); };
    states->ChangeStateAndApply(LogicParameter::Ingame_DashButtonPressed, true);
    EXPECT_EQ(color(), Color::Parse("#ffffff"));
    // Dashing was set first and is still on, yet jumping wins. What counts is the order in which
    // the states are written for the button, not the order of the calls.
    states->ChangeStateAndApply(LogicParameter::Ingame_JumpButtonPressed, true);
    EXPECT_EQ(color(), Color::Parse("#808080"));
    states->ChangeStateAndApply(LogicParameter::Ingame_JumpButtonPressed, false);
    EXPECT_EQ(color(), Color::Parse("#ffffff"));
}

TEST_F(UiStatesTest, AStateThatNobodyWroteIsToldOnce) {
    HeardLog log;
    for (bool isPressed : {true, false})
        states->ChangeState(LogicParameter::Ingame_LeftArrowButtonPressed, isPressed);
    // Two changes of the same parameter, to true and back, leave a single line.
    EXPECT_EQ(log.lines.size(), 1u);
}

TEST_F(UiStatesTest, OfSeveralColoursInAFrameTheLastIsSeen) {
    Object& button = AddElement("faded");
    auto color = [&] { return button.Get<Image>()->color(); };
    Frame::RunDriven();
    EXPECT_EQ(color(), Color::Parse("#808080"));
    auto* fader = button.Get<ButtonFader>();
    fader->Unfade();
    fader->Fade();
    fader->Unfade();
    // The three calls replace one another and the image stays grey until the frame, which then
    // brings the white of the last Unfade.
    EXPECT_EQ(color(), Color::Parse("#808080"));
    Frame::RunDriven();
    EXPECT_EQ(color(), Color::Parse("#ffffff"));
    EXPECT_EQ(button.Get<Button>()->tints().pressed, Color());
}

TEST_F(UiStatesTest, AButtonThatWasNeverSeenComesWithTheColourAskedForLast) {
    Object& hidden = CreateObject("Hidden");
    // The parent must be inactive before the copy is made, or the button would be active at once.
    hidden.active(false);
    Object& button = Copy(*Load<Object>("match/faded"), &hidden);
    // The same object turns grey when it is active from the start, so white at the end proves that
    // the early Unfade was kept.
    button.Get<ButtonFader>()->Unfade();
    hidden.active(true);
    Frame::RunDriven();
    EXPECT_EQ(button.Get<Image>()->color(), Color::Parse("#ffffff"));
}
