/*
 * Tries weapon abilities with templates from a scene of their own: charging, sticking to a car and
 * shields on joints. The fixture loads that scene, places two cars 13 apart and lets them settle.
 * Each test then mounts a template on the left car by its name and watches shots or the right
 * car's health.
 */
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/weapons/ShieldBehaviour.h"
#include "game/cars/weapons/WeaponChargeBehaviour.h"
#include "tests/WorldTest.h"
#include "tests/game/cars/weapons/FiringRange.h"

/// What weapons can do although no machine's does.
class OddWeaponsTest : public WorldTest, protected FiringRange {
protected:
    OddWeaponsTest() {
        MakePit(60);
        // The scene is not there at once, so steps are run until it can be found.
        Scenes::Load("OddWeapons");
        while (!Scenes::Find("OddWeapons")) Step();
        PlaceCars("Tank_I", "Damage_I", 13);
        Step(25);
    }
    CarPartWeapon& Take(const char* name, int slot = 0) {
        return Mount(*left, *Scenes::Find("OddWeapons")->roots()[1]->Child(name)->Get<CarPartWeapon>(), slot);
    }
    static void Fire(CarPartWeapon& gun, int chargingSteps) {
        gun.chargeBehaviour()->OnChargeStart();
        Step(chargingSteps);
        // The shot is fired while the charge still stands, and the charge ends after it.
        gun.Attack(false);
        gun.chargeBehaviour()->OnChargeEnd();
    }
};

TEST_F(OddWeaponsTest, AFullChargeThrowsMoreAndLargerGhostsWithShorterFuses) {
    auto& fan = Take("Fan");
    Fire(fan, 50);
    Step(20);
    ASSERT_EQ(Shots().size(), 3u);
    for (WeaponProjectile* shot : Shots()) {
        EXPECT_FLOAT_EQ(shot->object().localScale().x, 2);
        EXPECT_FLOAT_EQ(shot->damage(), 360);
        EXPECT_FLOAT_EQ(shot->despawnTime(), 1);
    }
    // With the 20 steps above this makes 74 since the shot, by when the ghosts must be gone.
    Step(54);
    EXPECT_TRUE(Shots().empty());
}

TEST_F(OddWeaponsTest, AnAllOrNothingChargeCountsOnlyWhenFull) {
    auto& lens = Take("Lens");
    lens.aimTarget = right;
    Fire(lens, 40);
    Step(140);
    float weak = 1000 - right->_health();
    Fire(lens, 55);
    Step(140);
    EXPECT_GT(weak, 100);
    // 40 steps leave the charge incomplete, 55 fill it. The full shot must cost about twice the
    // weak one: after a loss of 150, another 270 to 330.
    EXPECT_NEAR(1000 - weak - right->_health(), 2 * weak, 0.2f * weak);
}

TEST_F(OddWeaponsTest, ALeechHurtsAsLongAsItSticks) {
    Take("Leech", 1).Attack(false);
    Step(100);
    float half = right->_health();
    Step(50);
    EXPECT_LT(half, 1000);
    // The last 50 steps must still cost about 52.5, so the damage goes on instead of falling due
    // at the hit.
    EXPECT_NEAR(half - right->_health(), 210 / 4.0f, 12);
}

TEST_F(OddWeaponsTest, AShieldOnAJointFollowsItsMachine) {
    auto& lid = Take("Towed", 1);
    lid.Attack(false);
    Step(5);
    auto* shield = ::Find<GrenadeExplosion>();
    ASSERT_TRUE(shield);
    left->movementDirection(-1);
    Step(40);
    // The car started at about -6.5, so this proves that it has moved before the shield's distance
    // is compared.
    EXPECT_LT(left->position().x, -8);
    EXPECT_LT(Distance(shield->object().position().flat(), left->position().flat()), 0.5f);
}
