/*
 * Mounts weapons from the loaded configuration on one car and checks how the car files them, what
 * its analytics report and what becomes of them when it dies. The fixture first runs frames until
 * the configuration is loaded, since weapons are looked up by id. Tests then mount through one
 * helper, in which the slot number also decides whether a weapon is a gadget.
 */
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/CarPart.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/Slot.h"
#include "game/configuration/Config.h"
#include "tests/HeardLog.h"
#include "tests/game/cars/ProvingGround.h"

class WeaponryTest : public WorldTest, protected ProvingGround {
protected:
    WeaponryTest() {
        while (!config.loaded) Frame::RunDriven();
        MakePit(60);
    }

    CarPartWeapon* Mount(const std::string& id, int slot) {
        // Slot 0 is for the main gun; a slot above 0 also passes true as the last argument, which
        // files the weapon as a gadget.
        return car.AddPart(CarHelper::GetWeapon(id), id, slot, slot > 0);
    }

    using Weapons = WeaponCache::Weapons;

    Config& config = Create<Config>("Config");
    Car& car = Spawn("Scout_IV");
};

TEST_F(WeaponryTest, SortsWhatItCarries) {
    EXPECT_FALSE(car.mainWeapon());
    CarPartWeapon* gadget = Mount("HEAL", 1);
    EXPECT_FALSE(car.mainWeapon());
    CarPartWeapon* gun = Mount("MACHINEGUN_1", 0);
    CarPartWeapon* ultimate = car.AddUltimate(CarHelper::GetWeapon("SEEKER"), "SEEKER");
    EXPECT_EQ(car.mainWeapon(), gun);
    EXPECT_EQ(car.ultimateWeapon(), ultimate);
    // The gadget comes first because it was mounted first, although its slot is the higher one.
    // The ultimate is not in this list.
    EXPECT_EQ(car.Weapons(), (Weapons{gadget, gun}));
    EXPECT_EQ(car.gadgets(), Weapons{gadget});
    EXPECT_EQ(car.rangeWeapons(), Weapons{gun});
    EXPECT_EQ(gun->object().parent(), &car.Slots()[0]->object());
    EXPECT_EQ(ultimate->object().parent(), car.body());
    EXPECT_EQ(gun->partId(), "MACHINEGUN_1");

    car.ReplaceSecondaryWeapon("MINE_1", 2);
    EXPECT_EQ(car.Weapons().size(), 2u);
    EXPECT_EQ(car.Weapons()[1]->partId(), "MINE_1");
    EXPECT_TRUE(car.gadgets().empty());
    EXPECT_EQ(car.mainWeapon(), gun);

    HeardLog log;
    EXPECT_FALSE(car.AddPart(CarHelper::GetWeapon("SPOONS"), "SPOONS", 1, true));
    EXPECT_EQ(log.lines, std::vector<std::string>{"can't find weapon SPOONS"});
    EXPECT_FALSE(Mount("HEAL", 7));
    EXPECT_EQ(log.lines.size(), 2u) << "the balance data names a slot that isn't there";
}

TEST_F(WeaponryTest, CountsOnlyWhatItHas) {
    Mount("MACHINEGUN_1", 0);
    Car::CarAnalytics counted = car.analytics();
    EXPECT_EQ(counted.start_health, 1000);
    // Here -1 means that the car carries nothing of the kind, whereas 0 means that it does but has
    // not used it.
    for (int none : {counted.gadget_used, counted.gadget_ammo_left, counted.freeze_used, counted.stun_used,
                     counted.shield_used, counted.powershot})
        EXPECT_EQ(none, -1);
    Mount("BUBBLE", 1);
    EXPECT_EQ(car.analytics().gadget_used, 0);
    EXPECT_EQ(car.analytics().shield_used, 0);
}

TEST_F(WeaponryTest, ADyingCarLosesItsGadgetsButNotItsGun) {
    CarPartWeapon* gun = Mount("MACHINEGUN_1", 0);
    CarPartWeapon* gadget = Mount("HEAL", 2);
    Pass(0.5f);
    car.SetCurrentHealth(0);
    Pass(0.1f);
    EXPECT_TRUE(gun->object().IsBelow(*car.body()));
    // The gadget leaves the body for the car's own object and moves as a rigidbody of mass 1,
    // while the gun stays below the body.
    EXPECT_EQ(gadget->object().parent(), &car.object());
    EXPECT_EQ(gadget->_rigidbody->mass(), 1);
    Vector2 before = gadget->_rigidbody->position();
    Pass(0.3f);
    EXPECT_NE(gadget->_rigidbody->position(), before);
}
