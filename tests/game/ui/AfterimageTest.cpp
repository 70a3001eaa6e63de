/*
 * Taps twice where the shop's back button is and checks that the second tap, which falls into the
 * way back, opens nothing in the menu.
 */
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "game/ui/popups/PopupsManager.h"
#include "tests/game/Film.h"
#include "tests/game/ScreenTest.h"

/// Only where something is drawn there is a last picture.
class AfterimageTest : public ScreenTest {
protected:
    AfterimageTest() {
        Start();
        film = std::make_unique<Film>();
    }
    std::unique_ptr<Film> film;
};

TEST_F(AfterimageTest, ASecondTapOnTheWayBackHitsNothingBelow) {
    // Once with a finger, once through Back.
    for (bool isTouched : {true, false}) {
        Tap("SmallButtonShop");
        ASSERT_TRUE(Until([] { return CanTap("BackButton"); }));
        Pass(0.5f);
        // Kept for both taps, as the button may be gone by the second.
        const Vector2 place = Reach::For("BackButton").place;
        for (int tap = 0; tap < 2; ++tap) {
            if (isTouched) {
                Pointers::Down(0, place);
                Frame::RunDriven();
                Pointers::Up(0, place);
            } else {
                Back();
            }
            Pass(0.08f);
        }
        // Blocking taps for too long would fail as well: the menu has to react within 0.15
        // seconds.
        EXPECT_TRUE(Until([] { return CanTap("XpRoadButton"); }, 0.15f)) << "the way on is free soon";
        Pass(0.5f);
        EXPECT_FALSE(Scenes::Find("XpRoad"));
        EXPECT_FALSE(PopupsManager::hasOpenedPopups());
    }
    EXPECT_TRUE(film->flashes().empty());
}
