/*
 * Mounts weapons on two cars 30 units apart and checks what each weapon does over time, from
 * reload and ammunition to the laser, drill and shield. The constructor builds the scene for each
 * test. Attack presses the button once, Step lets time run, and 50 steps make a second, which is
 * how the step counts below are to be read.
 */
#include <cmath>

#include "engine/audio/AudioSource.h"
#include "game/cars/weapons/AmmoSystem.h"
#include "game/cars/weapons/LaserBehaviour.h"
#include "game/cars/weapons/ShieldBehaviour.h"
#include "game/cars/weapons/TrajectoryPoint.h"
#include "tests/game/cars/weapons/FiringRange.h"

class WeaponTest : public WorldTest, protected FiringRange {
protected:
    WeaponTest() {
        MakePit(60);
        PlaceCars("Damage_I", "Damage_I", 30);
        Pass(1);
    }

    /// Numbers of the steps in which it fired, while its button is pressed all the time.
    static std::vector<int> Hold(CarPartWeapon& weapon, int steps) {
        std::vector<int> fired;
        for (int step = 0; step < steps; ++step) {
            int before = weapon.UsedInFightCount();
            weapon.Attack(false);
            Step();
            // A step in which several shots go off is listed once for each.
            for (int i = before; i < weapon.UsedInFightCount(); ++i) fired.push_back(step);
        }
        return fired;
    }
};

TEST_F(WeaponTest, KeepsItsReloadAndBurst) {
    CarPartWeapon& gun = Mount(*left, "stapler");
    gun._burstFireCount = 3;
    gun._burstFireTimeBetweenShots = 0.1f;
    gun.SetReloadTime(1);
    EXPECT_TRUE(gun.IsReadyToUse());
    // The burst has 5 steps between its shots and the reload takes 50, so they are expected at 0,
    // 5, 10, 50, 55 and 60; a third burst would start only at 100.
    std::vector<int> fired = Hold(gun, 65);
    ASSERT_EQ(fired.size(), 6u);
    for (size_t i = 0; i < fired.size(); ++i)
        EXPECT_NEAR(fired[i], static_cast<int>(i) % 3 * 5 + static_cast<int>(i) / 3 * 50, 2) << i;

    left->Stun(1);
    Step(60);
    EXPECT_FALSE(Hold(gun, 60).empty());
    // The 42 steps after this stay within the second of the stun, while the 60 above outlast it.
    left->Stun(1);
    Step(2);
    EXPECT_TRUE(Hold(gun, 40).empty());
}

TEST_F(WeaponTest, CountsItsAmmunition) {
    CarPartWeapon& mill = Mount(*left, "peppermill");
    // With a reload of one step only the ammunition limits the fire.
    mill.SetReloadTime(0.02f);
    std::vector<int> fired = Hold(mill, 100);
    // All that it had, and one more each quarter of a second
    EXPECT_NEAR(static_cast<int>(fired.size()), mill.ammo()->GetMaxAmmo() + 2 / 0.25f, 1);
    EXPECT_LT(mill.ammo()->GetRechargePercent(), 0.1f);
}

TEST_F(WeaponTest, ShowsWhereAChargedShotWillFly) {
    CarPartWeapon& thrower = Mount(*left, "gumball");
    thrower.chargeBehaviour()->OnChargeStart();
    Step(25);
    EXPECT_NEAR(thrower.chargeBehaviour()->GetChargeValue(),
                0.5f / thrower.chargeBehaviour()->GetMaxChargeTime(), 0.03f);
    std::vector<Vector2> dots;
    for (Object* object : Scenes::active()->roots())
        if (object->Get<TrajectoryPoint>()) dots.push_back(object->position().flat());
    EXPECT_EQ(dots.size(), 18u);

    thrower.Attack(false);
    thrower.chargeBehaviour()->OnChargeEnd();
    Step();
    ASSERT_EQ(Shots().size(), 1u);
    // The shot has already left the fire point when it is first seen.
    std::vector<Vector2> way = {thrower.GetFirePoint().flat()};
    for (; !Shots().empty(); Step()) way.push_back(Shots()[0]->body()->position());
    for (Vector2 dot : dots) {
        if (dot.y < 1) continue;
        float nearest = INFINITY;
        for (size_t i = 1; i < way.size(); ++i) {
            Vector2 piece = way[i] - way[i - 1];
            // Looks for the nearest point on the stretch between two steps. From {0, 0} to {2, 0}
            // a dot at {1, 0.2} gives the share 2 / 4 = 0.5 and the distance 0.2. The least
            // divisor avoids dividing by zero when the shot stood still.
            float share = Clamp01(Dot(dot - way[i - 1], piece) / std::max(piece.SquaredLength(), 1e-6f));
            nearest = std::min(nearest, Distance(dot, way[i - 1] + piece * share));
        }
        EXPECT_LT(nearest, 0.3f) << dot.x << ", " << dot.y;
    }
}

TEST_F(WeaponTest, ALaserChargesShinesAndRests) {
    CarPartWeapon& laser = Mount(*left, "spyglass");
    laser.SetWeaponDamage(200);
    Step(30);
    float health = right->_health();
    laser.Attack(false);
    EXPECT_TRUE(laser.IsChargingTheAttack());
    EXPECT_FALSE(laser.IsReadyToUse());
    // The ray has to appear between 28 and 33 steps after the attack.
    Step(28);
    EXPECT_FALSE(laser.laserBehaviour()->HasLaserRay());
    Step(5);
    EXPECT_TRUE(laser.laserBehaviour()->HasLaserRay());
    // A shining laser keeps its angle although the opponent moves away upwards.
    float angle = laser.object().localAngle();
    right->mainRigidbody()->velocity({0, 15});
    Step(10);
    EXPECT_EQ(laser.object().localAngle(), angle);
    Step(30);
    EXPECT_FALSE(laser.laserBehaviour()->HasLaserRay());
    EXPECT_LT(right->_health(), health);
    EXPECT_EQ(laser.UsedInFightCount(), 1);
}

TEST_F(WeaponTest, MirroredCarsFireMirroredShots) {
    for (const char* name : {"stapler", "trumpet", "gumball", "flowerpot", "pencilbox", "pincushion"}) {
        SCOPED_TRACE(name);
        CarPartWeapon* weapons[] = {&Mount(*left, name), &Mount(*right, name)};
        for (auto* weapon : weapons) {
            // Without chance in aim and burst the two sides can be compared shot by shot.
            weapon->accuracyAngle = 0;
            weapon->additionalBurstRandom = false;
            weapon->Attack(false);
        }
        Step(6);
        std::vector<WeaponProjectile*> own, other;
        for (auto* shot : Shots()) (shot->playerNumber() == 1 ? own : other).push_back(shot);
        ASSERT_FALSE(own.empty());
        ASSERT_EQ(own.size(), other.size());
        // Pairing by index relies on Shots() listing both sides in the same order.
        for (size_t i = 0; i < own.size(); ++i) {
            Vector2 place = own[i]->body()->position(), mirrored = other[i]->body()->position();
            EXPECT_NEAR(place.x, -mirrored.x, 0.05f);
            EXPECT_NEAR(place.y, mirrored.y, 0.05f);
            EXPECT_GT(own[i]->velocity().x, 0);
            EXPECT_NEAR(own[i]->velocity().x, -other[i]->velocity().x, 0.3f);
            EXPECT_NEAR(own[i]->velocity().y, other[i]->velocity().y, 0.3f);
        }
        Pass(9);  // until mines have ended too
    }
}

TEST_F(WeaponTest, ABurstFollowsACarThatTurnsRound) {
    CarPartWeapon& gun = Mount(*left, "stapler");
    gun.Attack(false);
    Step(3);
    left->isFlipped(true);
    left->UpdateFlipScale();
    Step(20);
    // It looks back at its opponent before the burst is over.
    int turned = 0;
    // The car is at x -15, so only a shot that flies left and is already behind it counts as
    // turned.
    for (auto* shot : Shots()) turned += shot->velocity().x < 0 && shot->body()->position().x < -15;
    EXPECT_GE(turned, 1);
    EXPECT_GE(static_cast<int>(Shots().size()) - turned, 1);
}

TEST_F(WeaponTest, ADrillHurtsWhatItTouchesForAWhile) {
    CarPartWeapon& drill = Mount(*left, "drill");
    EXPECT_TRUE(drill.IsCloseWeapon());
    drill.Attack(false);
    Step(25);
    EXPECT_FLOAT_EQ(right->_health(), 1000);
    right->mainRigidbody()->position(left->position().flat() + Vector2{7, 0});
    Step(15);
    // Contact costs about 2 health a step: 15 steps take 30, and the 10 left of the drill's 50
    // take 20 more.
    EXPECT_NEAR(right->_health(), 970, 4);
    EXPECT_GT(ultimates().GetUltimateValue(1), ultimates().GetUltimateValue(2) + 2);
    Step(100);  // until its second is over
    EXPECT_NEAR(right->_health(), 950, 5);
}

TEST_F(WeaponTest, APersistentShieldIsSwitchedByItsWeapon) {
    CarPartWeapon& lid = Mount(*left, "potlid", 1);
    ShieldBehaviour& shield = *lid.shieldBehaviour();
    lid.Attack(false);
    Step(2);
    EXPECT_TRUE(shield.IsActive() && left->IsShieldOn());
    EXPECT_LT(left->GetSpeedMultiplier(), 1);

    Step(50);
    lid.Attack(false);
    // Anything still playing has to be the switching off, so the raised shield is silent by now.
    for (auto* sound : FindAll<AudioSource>())
        if (sound->isPlaying()) EXPECT_EQ(sound->clip()->assetName(), "ShieldwallDeactivate");
    Step(50);
    EXPECT_FALSE(shield.IsActive() || left->IsShieldOn());
    EXPECT_FLOAT_EQ(left->GetSpeedMultiplier(), 1);
    // Charge after a second of use and one of rest. After a full drain, 7 seconds bring back less
    // than this, but enough to raise the shield again.
    float charge = shield.ShieldPercent();

    lid.Attack(false);
    Step(9 * 50);  // until it is drained
    EXPECT_FALSE(shield.IsActive());
    EXPECT_GT(shield.CooldownPercent(), 0);
    EXPECT_FLOAT_EQ(left->GetSpeedMultiplier(), 1);
    lid.Attack(false);
    EXPECT_FALSE(shield.IsActive());
    Step(7 * 50);
    EXPECT_GT(shield.ShieldPercent(), 0);
    EXPECT_LT(shield.ShieldPercent(), charge);
    lid.Attack(false);
    EXPECT_TRUE(shield.IsActive());
}
