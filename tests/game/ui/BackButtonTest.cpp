/*
 * Sends the Escape key through the input and checks who receives it: a button, a popup, the
 * loading veil or the question about quitting. Buttons write their names into one string when
 * clicked, so its content shows both who was reached and in which order. The controller is created
 * by the fixture and reads the key as frames are run.
 */
#include "game/ui/back/BackButtonController.h"

#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "game/core/scenes/LoadingManager.h"
#include "tests/game/ui/Screens.h"

class BackButtonTest : public Screens {
protected:
    BackButtonTest() { Create<BackButtonController>("Back Button Controller"); }

    // Press and release each get a frame of their own, so the controller sees both states.
    static void PressBack() {
        Input::Press(Key::Escape);
        Frame::RunDriven();
        Input::Release(Key::Escape);
        Frame::RunDriven();
    }

    // The handler keeps the pointer and not a copy of the text, so the name has to outlive the
    // button, as a literal does. The space at its end separates the entries.
    Button& AddButton(const char* name) {
        auto& button = Create<Button>(name, &menu.object());
        button.object().Add<BackButton>();
        button.click.Add(Handler<>(&button, [this, name] { pressed += name; }));
        return button;
    }

    std::string pressed;
};

TEST_F(BackButtonTest, TheNewestOneThatCanTakesTheKey) {
    AddButton("old ");
    Button& hidden = AddButton("new ");
    PressBack();
    hidden.enabled(false);
    PressBack();
    EXPECT_EQ(pressed, "new old ");
    // As the newest one it stops the key: neither the old button nor the question about quitting
    // gets it.
    Create<IgnoreBackButton>("Ignore", &menu.object());
    PressBack();
    EXPECT_EQ(pressed, "new old ");
    EXPECT_FALSE(PopupsManager::hasOpenedPopups());
}

TEST_F(BackButtonTest, WithNobodyThereItAsksOnce) {
    PressBack();
    EXPECT_TRUE(PopupsManager::hasOpenedPopups());
    Settle();
    PressBack();
    Settle();
    ASSERT_EQ(Scenes::open().size(), 2u);
    // Declines, after which nothing quits and the next press may ask again.
    Tap("Canvas/TextPopup/Panel/Double/Right");
    Settle();
    EXPECT_FALSE(Application::isQuitting());
    EXPECT_FALSE(PopupsManager::hasOpenedPopups());
    PressBack();
    EXPECT_TRUE(PopupsManager::hasOpenedPopups());
}

TEST_F(BackButtonTest, ContentCanBindAButtonToLeaving) {
    Copy(*Load<Object>("widgets/quit"), &menu.object()).Get<Button>()->click();
    EXPECT_TRUE(Application::isQuitting());
}

TEST_F(BackButtonTest, PopupsComeFirst) {
    AddButton("menu ");
    auto answer = PopupsManager::ShowTextPopup(TextPopupContent());
    Settle();
    PressBack();
    Settle();
    EXPECT_TRUE(answer.isDone());
    EXPECT_EQ(pressed, "");

    // One that must be answered swallows the key.
    TextPopupContent forced;
    forced.hasCloseButton = false;
    answer = PopupsManager::ShowTextPopup(forced);
    Settle();
    PressBack();
    Settle();
    EXPECT_FALSE(answer.isDone());
    EXPECT_EQ(pressed, "");
}

TEST_F(BackButtonTest, TheLoadingVeilTakesTheKeyLikeATouch) {
    AddButton("menu ");
    Create<LoadingManager>("Loading");
    auto veil = LoadingManager::ShowLoading(false);
    PressBack();
    // The key goes down under the veil and up after it has ended. The release must not count as a
    // press for the menu.
    Input::Press(Key::Escape);
    Frame::RunDriven();
    veil->Release();
    Input::Release(Key::Escape);
    Frame::RunDriven();
    EXPECT_EQ(pressed, "") << "the press belongs to the veil";
    EXPECT_FALSE(PopupsManager::hasOpenedPopups());

    auto sign = LoadingManager::ShowLoading(true);
    PressBack();
    EXPECT_EQ(pressed, "menu ") << "touches pass here";
}

TEST_F(BackButtonTest, StaysAliveWhenItCannotAsk) {
    Destroy(&popups);
    Frame::RunDriven();
    HeardLog log;
    PressBack();
    PressBack();
    // One line for each press shows that the controller still works after the first failure.
    EXPECT_EQ(log.lines.size(), 2u);
}
