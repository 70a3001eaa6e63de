/*
 * Changes settings as a player would and checks their effect in a fight, on the label or after a
 * restart. RestartFrom(KeptFiles()) begins again from what was stored, so a choice that lived only
 * in memory would be lost. Direction reads the movement of the player's car a moment after each
 * input: 1 is forward, -1 back and 0 standing.
 */
#include "engine/base/Log.h"
#include "engine/device/Input.h"
#include "engine/ui/Reach.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/ui/popups/PopupsManager.h"
#include "tests/game/ScreenTest.h"

class SettingsTest : public ScreenTest {
protected:
    static void CloseSettings() {
        Back();
        // Waits until the popup has really gone, as it would still lie over the menu.
        ASSERT_TRUE(Until([] { return !PopupsManager::hasOpenedPopups(); }));
    }

    void StartFight() {
        Open(k::Scenes::GAME_SCENE);
        Tap("TapToFight");
        ASSERT_TRUE(Until([] { return ArenaController::m_instance->IsFightStarted(); }));
    }
    /// Which way the player's wheels turn after a moment.
    static float Direction() {
        // Gives the input just made time to reach the car.
        Pass(0.2f);
        return ArenaController::m_instance->GetOwnCar(1)->movementDirection();
    }
};

TEST_F(SettingsTest, OnAutoTheMachineRollsByItselfAndOneArrowTurnsItBack) {
    Start();
    Tap("ButtonSettings");
    Tap("Switch/On");
    EXPECT_FALSE(IsThere("Switch/Off")) << "the chosen half is no switch";
    Tap("Switch/Auto");
    RestartFrom(KeptFiles());
    Tap("ButtonSettings");
    // Off can be tapped only while Auto is chosen, so its presence shows that the choice was kept.
    ASSERT_TRUE(UntilThere("Switch/Off"));
    CloseSettings();

    StartFight();
    EXPECT_FALSE(IsThere("Forward"));
    // The setting belongs to the player's car; the other one keeps its own way of moving.
    EXPECT_FALSE(ArenaController::m_instance->GetOwnCar(2)->_autoMove);
    EXPECT_EQ(Direction(), 1);
    Input::Press(Key::Left);
    EXPECT_EQ(Direction(), -1);
    Input::Release(Key::Left);
    // The key works only while it is held; then the machine rolls forward again.
    EXPECT_EQ(Direction(), 1);
    ASSERT_TRUE(Until([] { return CanTap("Back"); }));
    // Pressed and not let go, because the arrow works as long as it is held.
    Pointers::Down(0, Reach::For("Back").place);
    EXPECT_EQ(Direction(), -1);
}

TEST_F(SettingsTest, WithArrowsTheMachineWaits) {
    Start();
    StartFight();
    EXPECT_TRUE(IsThere("Forward"));
    EXPECT_EQ(Direction(), 0);
}

TEST_F(SettingsTest, TheAnswerOnAdsShowsAtOnceAndIsKept) {
    Start();
    Tap("ButtonSettings");
    // Denied first and accepted last, so the label has to change, and the second answer is the one
    // to be kept.
    for (auto [button, answer] :
         {std::pair{"DenyButton", "Not personalised"}, {"AcceptButton", "Personalised"}}) {
        Tap("Ads/Answer");
        Tap(button);
        ASSERT_TRUE(UntilGone(button));
        Pass(0.2f);
        EXPECT_EQ(Text("Ads/Answer"), answer);
    }
    RestartFrom(KeptFiles());
    Tap("ButtonSettings");
    Pass(0.2f);
    EXPECT_EQ(Text("Ads/Answer"), "Personalised");
}

TEST_F(SettingsTest, RestoreReachesTheStore) {
    Start();
    Tap("ButtonSettings");
    bool hasAnswered = false;
    // Whether it can restore depends on the platform; either way it says so.
    Log::Listener listener([&](const Log::Line& line) {
        bool isOfStore = line.text.starts_with("RestorePurchases ");
        // Later lines must not undo what was heard, hence the |=.
        hasAnswered |= isOfStore;
        return isOfStore;
    });
    Tap("Links/Restore");
    // No wait comes before this, so the store has to speak up within the tap.
    EXPECT_TRUE(hasAnswered);
}
