#include <gmock/gmock.h>

#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/garage/screens/menu/CarScroll.h"
#include "game/garage/screens/menu/ShowActiveCar.h"
#include "game/player/Player.h"
#include "tests/game/ScreenTest.h"

class MainMenuTest : public ScreenTest {
protected:
    static void Settle() { Frame::RunDriven(60); }
    static void Tap(std::string_view path) {
        ScreenTest::Tap(path);
        Settle();
    }
    static std::string Chosen() { return Find<CarScroll>()->GetSelectedCarId(); }
    const std::vector<std::string>& cars = (Start(), Config::Settings()->presetCarIds);
};

TEST_F(MainMenuTest, ArrowsFingersAndNeighboursBringTheNextMachine) {
    EXPECT_EQ(Chosen(), cars[0]);
    EXPECT_FALSE(FindObject("Menu/Left"));
    Tap("Menu/Right");
    EXPECT_EQ(Chosen(), cars[1]);
    EXPECT_EQ(FindObject("Menu/Label/Name")->Get<Label>()->text(), "Flatiron");

    Pointers::Down(0, {700, 300});
    for (float x = 700; x > 550; x -= 10) Pointers::Move(0, {x, 300});
    Pointers::Up(0, {550, 300});
    Settle();
    EXPECT_EQ(Chosen(), cars[2]);

    Pointers::Down(0, {180, 280});
    Pointers::Up(0, {180, 280});
    Settle();
    EXPECT_EQ(Chosen(), cars[1]);
}

TEST_F(MainMenuTest, TheFightIsForTheMachineInTheMiddleIfItIsOwned) {
    Tap("Menu/Right");
    Tap("Menu/Edges/Content/Margins/PlayButton");
    EXPECT_EQ(ScenesManager::activeSceneName(), k::Scenes::GAME_SCENE);
    EXPECT_EQ(Player::progress().campaignSelectedCar, cars[1]);

    ScenesManager::OpenMainMenu();
    Settle();
    EXPECT_EQ(Chosen(), cars[1]);
    Find<CarScroll>()->ScrollToCar(cars.back(), true);
    Settle();
    EXPECT_FALSE(FindObject("Menu/Label/Level"));
    Tap("Menu/Edges/Content/Margins/PlayButton");
    EXPECT_EQ(ScenesManager::activeSceneName(), k::Scenes::GAME_SCENE);
    EXPECT_EQ(Player::progress().campaignSelectedCar, cars[1]);
}

TEST_F(MainMenuTest, AnyMenuCanShowTheChosenMachine) {
    Player::progress().campaignSelectedCar = "Tank_I";
    auto& place = Create<ShowActiveCar>("Place");
    Settle();
    Car* car = place.object().GetBelow<Car>();
    ASSERT_TRUE(car);
    EXPECT_EQ(car->_carId(), "Tank_I");
    EXPECT_EQ(car->object().localPosition().flat(), Vector2(0, -49)) << "a picture doesn't fall";
}

TEST_F(MainMenuTest, SoundAndMusicStayAsTheyWereSet) {
    Tap("Menu/Edges/Content/Margins/SmallMenus/ButtonSettings");
    Tap("Canvas/SettingsPopup/Panel/Music/Toggle");
    EXPECT_FALSE(Player::preferences()._musicIsOn);
    EXPECT_TRUE(Player::preferences()._soundIsOn);
    Tap("Canvas/SettingsPopup/Panel/Close");
    Tap("Menu/Edges/Content/Margins/SmallMenus/ButtonSettings");
    EXPECT_FALSE(FindObject("Canvas/SettingsPopup/Panel/Music/Toggle")->Get<Toggle>()->value());
    EXPECT_THAT(FindObject("Canvas/SettingsPopup/Panel/Version")->Get<Label>()->text(),
                testing::StartsWith("version "));
}
