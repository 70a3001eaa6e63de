/*
 * Compares the picture of a car in the menu with the live car, and checks what is spawned for an
 * unknown id. Both kinds come from CarHelper and need a loaded Config, so the fixture runs frames
 * until it is there and then makes a room of fixed size to draw in.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/assembly/VisualHelper.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

class MenuPictureTest : public WorldTest {
protected:
    MenuPictureTest() {
        config = &Create<Config>("Config");
        while (!config->loaded) Frame::RunDriven();
        place.MakeRect().size(room);
    }

    /// Around all that a canvas draws there.
    static Box Drawn(const Rectangle& picture) {
        // Grows around the world places of the images' mesh corners, so it measures what is drawn
        // and not the size of the layout's rectangles.
        Box box;
        for (auto* image : picture.object().GetAllBelow<Image>())
            for (auto& corner : image->mesh().corners) box.Add(image->object().toWorld().Point(corner.place));
        return box;
    }

    static constexpr Vector2 room = {600, 300};
    static constexpr int allUnlocked = 7;
    Config* config;
    Object& place = CreateObject("Place");
};

TEST_F(MenuPictureTest, ShowsEveryMachineAsItIsInAFight) {
    for (const auto& preset : Config::MachinePresets()) {
        SCOPED_TRACE(preset.id);
        Car& car = *CarHelper::SpawnPresetCar(preset.id, true, allUnlocked, false);
        Vector2 live = VisualHelper::FindCommonRect(car).Size();
        Destroy(&car.object());

        Rectangle& picture =
            CarHelper::SpawnUiCar(*place.rect(), preset.id, true, allUnlocked,
                                  AspectFitter::Mode::FitInParent, Alignment::MiddleCenter, false, false);
        Box drawn = Drawn(picture);
        // Compares proportions, since the picture is scaled to its room and the live car is not.
        EXPECT_NEAR(drawn.Size().x / drawn.Size().y / (live.x / live.y), 1, 0.02f);
        // The tighter direction has to fill the room. A picture three times as wide as high would
        // be 600 by 200: 600 / 600 = 1 decides, and 200 / 300 may stay below.
        EXPECT_NEAR(std::max(drawn.Size().x / room.x, drawn.Size().y / room.y), 1, 0.02f) << "fills its room";
        EXPECT_NEAR(drawn.Center().x, 0, 0.02f * room.x);
        Destroy(&picture.object());
    }
    Frame::RunDriven();  // in which nothing misses the cars that posed
}

TEST_F(MenuPictureTest, AnotherMachineStandsInForAMissingOne) {
    HeardLog log;
    Car* car = CarHelper::SpawnPresetCar("Submarine", true, 0, false);
    // The first preset takes the place of the unknown id, with a weapon mounted, and the log gets
    // one line about it.
    EXPECT_EQ(car->_carId(), Config::MachinePresets().front().id);
    EXPECT_TRUE(car->mainWeapon());
    EXPECT_EQ(log.lines.size(), 1u);
    Destroy(&car->object());
}
