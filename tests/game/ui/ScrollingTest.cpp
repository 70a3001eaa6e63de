/*
 * Moves rows, lists and a dropdown by drag, wheel and code, and checks where they come to rest.
 * The snapping row is set up in the fixture and judged by what is seen: RoomInTheMiddle waits and
 * then looks for the room at the centre. The other tests also look in the middle of a movement.
 */
#include "engine/ui/Dropdown.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/scrolling/SnapScroll.h"
#include "tests/game/ui/WidgetScene.h"

class ScrollingTest : public WidgetScene {
protected:
    ScrollingTest() {
        auto rooms = At("Rooms/Row").children();
        snap.Init(At("Rooms/Row"));
        snap.SetElements({rooms.begin(), rooms.end()});
        snap.onScrollStopped.Add({&snap, [this] { ++stops; }});
    }

    /// Lets the row come to rest; -1 when no room is in the middle then.
    static int RoomInTheMiddle() {
        // Waits first, so a room that only passes through the middle isn't taken for the result.
        Pass(2);
        for (int room = 0; room < 5; ++room)
            if (Distance(Seen(Format("Rooms/Row/Room{0}", room)).Center(), Seen("Rooms").Center()) < 1)
                return room;
        return -1;
    }

    SnapScroll& snap = At<SnapScroll>("Rooms");
    int stops = 0;
};

TEST_F(ScrollingTest, AfterADragTheRowRestsOnAnItemAndSaysSoOnce) {
    // Dragging to the left leads to higher rooms. Speed counts as well as distance: from room 0,
    // 200 in a second leads to 2, but 300 in a tenth of a second to 4. At either end the row stays
    // on its last room.
    const struct {
        int from;
        float by, seconds;
        int to;
    } drags[] = {{2, -60, 0.5f, 3},  {2, 60, 0.5f, 1}, {0, -200, 1, 2},
                 {0, -300, 0.1f, 4}, {0, 400, 1, 0},   {4, -300, 1, 4}};
    for (auto [from, by, seconds, to] : drags) {
        SCOPED_TRACE(Format("{0} by {1}", from, by));
        snap.SetSnapXElement(from, true);
        Frame::RunDriven();
        // Reset only after the row was placed, so that a stop reported for the placing isn't
        // counted.
        stops = 0;
        Drag(Format("Row/Room{0}", from), {by, 0}, seconds);
        EXPECT_EQ(RoomInTheMiddle(), to);
        EXPECT_EQ(snap.selectedItemId(), to);
        EXPECT_EQ(stops, 1);
    }
}

TEST_F(ScrollingTest, CodeAndTheWheelMoveTheRowForGood) {
    snap.SetSnapXElement(3, false);
    EXPECT_EQ(RoomInTheMiddle(), 3);
    // One notch leads one room back, from 3 to 2.
    Pointers::Wheel(Seen("Rooms").Center(), {0, 1});
    EXPECT_EQ(RoomInTheMiddle(), 2);

    // A row without elements has nothing to snap to; the drag only has to pass without trouble.
    snap.SetElements({});
    Drag("Row/Room2", {-100, 0});
    Pass(0.5f);
}

TEST_F(ScrollingTest, AnElementGlidesToThePlaceAskedFor) {
    auto& controller = At<ScrollController>("Garage");
    auto tiles = At("Garage/Tiles").children();
    controller.ShowElement(*tiles[2], {0.5f, 0.5f});
    Pass(0.2f);
    EXPECT_TRUE(controller.inTransition());
    EXPECT_NEAR(controller.scroll().position().x, 0.25f, 0.1f);
    ASSERT_TRUE(Until([&] { return !controller.inTransition(); }));
    EXPECT_NEAR(Seen("Garage/Tiles/Tile2").Center().x, Seen("Garage").Center().x, 0.1f);
    EXPECT_EQ(controller.FindSuitableElement({tiles.begin(), tiles.end()}, {0.9f, 0.9f}), 3);
    // Nothing to choose from gives -1, not an index.
    EXPECT_EQ(controller.FindSuitableElement({}, {}), -1);

    controller.margin = {20, 0};
    controller.ShowElementImmediately(*tiles[3], {1, 0});
    // The tile's right edge stops the margin of 20 short of the view's edge.
    EXPECT_NEAR(Seen("Garage/Tiles/Tile3").max.x + 20, Seen("Garage").max.x, 0.1f);
}

TEST_F(ScrollingTest, ADropdownScrollsToItsLastOption) {
    auto& dropdown = At<Dropdown>("Choice");
    std::vector<int> chosen;
    dropdown.changed.Add({&dropdown, [&](int index) { chosen.push_back(index); }});
    Tap("Choice");
    Pass(0.3f);
    EXPECT_FALSE(CanTap("Lake"));
    Drag("Rows/Tombstone", {0, 250});
    Pass(0.5f);
    Tap("Lake");
    EXPECT_EQ(Text("Choice"), "Lake");
    EXPECT_FALSE(dropdown.isOpen());

    Tap("Choice");
    Pass(0.3f);
    // The list now opens where the chosen option can be seen, without a drag.
    EXPECT_TRUE(CanTap("Lake"));
    Back();
    EXPECT_FALSE(dropdown.isOpen());
    // Going back chose nothing, so the only index is that of Lake.
    EXPECT_THAT(chosen, testing::ElementsAre(9));
}
