/*
 * Opens the slot garage for Tank_I and checks how weapon tiles answer with and without a chosen
 * mount. Show hands the machine over through the static LoadingParams::currentPrefabName, so level
 * and name are set before the scene opens, and the destructor clears the name for later tests.
 * Tapping an open mount starts a selection in which a fitting weapon is installed; with no mount
 * chosen, the same tile gives information.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/screens/slots/GarageCar.h"
#include "game/garage/screens/slots/LoadingParams.h"
#include "game/garage/screens/widgets/PartVisual.h"
#include "tests/HeardLog.h"
#include "tests/game/ScreenTest.h"

class SlotGarageTest : public ScreenTest {
protected:
    ~SlotGarageTest() override { LoadingParams::currentPrefabName.clear(); }

    void Show(int level) {
        Start();
        CarsManager::SetCarLevel("Tank_I", level);
        LoadingParams::currentPrefabName = "Tank_I";
        Open("SlotGarage");
        // Two frames let the scene set itself up before a test reads it.
        Frame::RunDriven(2);
    }
    static bool Has(const char* weaponId) { return Find<GarageCar>()->isInstalled(weaponId); }
    static PartVisual& Preview(const std::string& weaponId) {
        return *FindObject("weaponsBack/" + weaponId)->GetBelow<PartVisual>();
    }
    static float Opacity(const std::string& weaponId) {
        return Preview(weaponId).object().GetBelow<SpriteRenderer>()->color().a;
    }
};

TEST_F(SlotGarageTest, AMountTakesOnlyWeaponsOfItsKind) {
    Show(2);
    EXPECT_EQ(Text("CarName"), "Flatiron");
    // Show(2) is read as "3", since levels count from 0 in the data and from 1 on the screen.
    EXPECT_EQ(Text("CarLevel"), "3");
    EXPECT_EQ(FindObject("weaponsBack/LASER_1")->localPosition().flat(), Vector2(40, 18));
    EXPECT_EQ(FindObject("weaponsBack/PLATE")->localPosition().flat(), Vector2(-35, -9.5f));
    EXPECT_EQ(Text("Slot2/Marker(Clone)/Lock"), "7");
    EXPECT_FALSE(Has("HEAL")) << "a locked mount drops what it was given";
    Tap("Slot2/Marker(Clone)");
    EXPECT_FALSE(IsThere("TouchZone"));

    Tap("Slot1/Marker(Clone)");
    // LASER_1 does not fit this mount: it is dimmed to 0.32 and a tap installs nothing. BUBBLE
    // stays at full opacity, and installing it ends the selection.
    Tap("weaponsBack/LASER_1");
    Picture("slots-chosen");
    EXPECT_FALSE(Has("LASER_1"));
    EXPECT_FLOAT_EQ(Opacity("LASER_1"), 0.32f);
    EXPECT_EQ(Opacity("BUBBLE"), 1);
    Tap("weaponsBack/BUBBLE");
    EXPECT_TRUE(Has("BUBBLE") && IsThere("weaponsBack/BUBBLE/installed"));
    EXPECT_FALSE(IsThere("TouchZone") || IsThere("Selection"));
}

TEST_F(SlotGarageTest, WithoutAMountATileTellsOfItsWeapon) {
    Show(0);
    EXPECT_EQ(Text("weaponsBack/HEAL/lock"), "3");
    Tap("weaponsBack/LASER_1");
    Picture("slots-info");
    EXPECT_EQ(Text("WeaponName"), CarHelper::GetWeaponName("LASER_1"));
    EXPECT_EQ(FindObject("Info/Rows")->children().size(), 3u);
    // The information takes the place of the car's own panel, which returns once the touch zone is
    // tapped.
    EXPECT_FALSE(IsThere("CarElement"));
    Tap("TouchZone");
    EXPECT_TRUE(IsThere("CarElement") && !IsThere("SlotGarage/Info"));
}

TEST_F(SlotGarageTest, AnUnknownWeaponLeavesItsPreviewEmpty) {
    Show(0);
    HeardLog log;
    // The tile exists with its proper weapon first, so the empty result comes from the unknown
    // name and not from a tile that was never filled.
    Preview("LASER_1").updateVisual("NOTHING", true);
    Frame::RunDriven(1);
    EXPECT_TRUE(Preview("LASER_1").object().children().empty());
    EXPECT_EQ(log.lines.back(), "no prefab for name NOTHING");
}
