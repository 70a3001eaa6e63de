/*
 * Checks that content stays off the unsafe edge of a screen when pixels are turned into canvas
 * units. The fixture sets a screen of 1280 by 720 under a canvas of 1920 by 1080, so one pixel is
 * 1.5 units, and each test then moves the safe area and looks again.
 */
#include "game/ui/safearea/SafeAreaContainer.h"

#include "engine/device/Screen.h"
#include "engine/objects/Asset.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "tests/WorldTest.h"

class SafeAreaTest : public WorldTest {
protected:
    SafeAreaTest() {
        Screen::size({1280, 720});
        Screen::safeArea({{40, 0}, {1280, 720}});
        canvas.reference({1920, 1080});
    }
    // Screen is shared by all tests, so the notch must not stay behind.
    ~SafeAreaTest() override { Screen::safeArea({}); }

    Rectangle& Content(const char* container) {
        Object& object = Copy(*Load<Object>(std::string("safearea/") + container), &canvas.object());
        // Three frames would expose a container that grows anew in each: 260, 320, 380.
        Frame::RunDriven(3);
        return *object.Child("Content")->rect();
    }

    Canvas& canvas = Create<Canvas>("Canvas");
};

TEST_F(SafeAreaTest, ContentKeepsClearInCanvasUnits) {
    Rectangle& content = Content("stretched");
    // The notch of 40 pixels takes 40 * 1.5 = 60 units, leaving 1920 - 60 = 1860.
    EXPECT_EQ(content.offsetMin(), (Vector2{60, 10}));
    EXPECT_EQ(content.size(), (Vector2{1860, 1060}));

    // The phone was turned: the notch is on the side that doesn't matter.
    Screen::safeArea({{0, 0}, {1240, 720}});
    Frame::RunDriven();
    EXPECT_EQ(content.offsetMin(), (Vector2{0, 10}));
    EXPECT_EQ(content.size(), (Vector2{1920, 1060}));
}

TEST_F(SafeAreaTest, AContainerOfFixedSizeGrowsOnce) {
    Rectangle& content = Content("fixed");
    EXPECT_EQ(content.size(), (Vector2{200, 100}));
    // The container takes on the 60 units, so the content keeps its 200.
    EXPECT_EQ(content.object().parent()->rect()->size(), (Vector2{260, 100}));
    Screen::safeArea({{0, 0}, {1280, 720}});
    Frame::RunDriven(3);
    EXPECT_EQ(content.size(), (Vector2{200, 100}));
    EXPECT_EQ(content.object().parent()->rect()->size(), (Vector2{200, 100}));
}
