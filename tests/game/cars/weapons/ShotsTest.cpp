/*
 * Sends shots through a physics arena and checks step by step what stops them, how long they live
 * and what they leave behind. Each test builds a pit and places two cars, then either spawns a
 * shot straight from a BulletDescription or lets a mounted weapon fire it. Nothing moves until
 * Step or Pass lets time run. Shots() gives what is in flight and pool() the effects left over, so
 * a test that counts effects in turns has to clear the pool in between.
 */
#include <cmath>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Layers.h"
#include "game/arena/MatchEvents.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/weapons/AirStrike.h"
#include "tests/game/cars/weapons/FiringRange.h"

class ShotsTest : public WorldTest, protected FiringRange {
protected:
    // The target only gives the direction; the shot flies on past it until something stops it or
    // its 3 seconds are over. Layer and player number both stand for player 1 and have to be
    // changed together.
    static BulletDescription Bullet(Vector2 place, Vector2 target, float speed = 50) {
        BulletDescription shot;
        shot.template_ = Load<WeaponProjectile>("shots/bullet");
        shot.position = Vector3(place);
        shot.rotation = (target - place).Angle();
        shot.layer = Layers::Named("Player1Projectile");
        shot.playerNumber = 1;
        shot.damage = 10;
        shot.startSpeed = speed;
        shot.despawnTime = 3;
        return shot;
    }
    static void Fire(const BulletDescription& shot) { arena().m_spawnController->Spawn(shot); }

    // The place is the middle of the wall: {0, 20} with the size {0.5, 40} reaches from y 0 to 40.
    static Object& MakeWall(Vector2 place, Vector2 size, std::string_view layer = "ArenaSurface") {
        auto& wall = Create<BoxCollider>("Wall");
        wall.size(size);
        wall.object().position(place);
        wall.object().layer(Layers::Named(layer));
        return wall.object();
    }

    static void EndAll() {
        EventManager::Raise(MatchEnded());
        Step(3);
    }
};

// At 40 to 90 units a second a shot moves 0.8 to 1.8 units in a step of 0.02 seconds, more than
// the wall's 0.5, so looking only at its place after each step would let it jump across.
TEST_F(ShotsTest, NothingFastGetsThroughAnythingThin) {
    MakePit(60);
    PlaceCars("Damage_I", "Damage_I", 60);
    CarPartWeapon& wand = Mount(*right, "bubblewand", 1);
    Object& wall = MakeWall({0, 20}, {0.5f, 40});
    Random random(7);
    auto shoot = [&](Vector2 target, auto isThrough) {
        for (int round = 0; round < 25; ++round) {
            for (int i = 0; i < 200; ++i) {
                // These angles put the start to the left of the target. For {2, 12} the rightmost
                // is x 2 - 6 * 0.5 = -1, still before the wall.
                Vector2 place =
                    target + Vector2::FromAngle(random.Range(120.0f, 240.0f)) * random.Range(6.0f, 9.0f);
                if (place.y < 1) place.y = 1;
                BulletDescription shot =
                    Bullet(place, target + random.InDisc() * 0.8f, random.Range(40.0f, 90.0f));
                shot.damage = 0;
                Fire(shot);
            }
            // In 20 steps even the slowest shot covers 16 units, beyond the 9 at which the
            // farthest one starts.
            for (int i = 0; i < 20; ++i) {
                Step();
                for (auto* shot : Shots())
                    if (isThrough(shot->body()->position())) return false;
            }
            EndAll();
        }
        return true;
    };
    EXPECT_TRUE(shoot({2, 12}, [](Vector2 shot) { return shot.x > 0.3f; }));
    wall.active(false);

    auto* wheel = right->wheels()[1]->circleCollider();
    EXPECT_TRUE(shoot(wheel->center(), [&](Vector2 shot) {
        return Distance(shot, wheel->center()) < wheel->worldRadius() - 0.1f;
    }));

    wand.Attack(false);
    Step(2);
    GrenadeExplosion* bubble = right->GetBubble();
    ASSERT_TRUE(bubble);
    Vector2 center = bubble->object().position().flat();
    // At 1.6 units a step these would reach the centre after five steps, so twelve are enough to
    // see whether the bubble holds.
    for (int i = 0; i < 300; ++i)
        Fire(Bullet(center + Vector2::FromAngle(random.Range(90.0f, 180.0f)) * 8, center, 80));
    for (int i = 0; i < 12; ++i) {
        Step();
        for (auto* shot : Shots()) EXPECT_GT(Distance(shot->body()->position(), center), 4.5f);
    }
}

TEST_F(ShotsTest, LiveAsLongAsTheyShould) {
    MakePit(60);
    PlaceCars("Damage_I", "Damage_I", 100);
    struct Case {
        const char* what;
        std::function<void(BulletDescription&)> change;
        float seconds;
    };
    // The unchanged shot lives 2 seconds. With 1.8 of them passed 0.2 are left, and a range of 6
    // at speed 30 is used up after 6 / 30 = 0.2 seconds. A range of 0.1 counts as none, so the
    // full time remains.
    for (auto& [what, change, seconds] : std::vector<Case>{
             {"its time", [](auto& shot) { shot.despawnTime = 0.5f; }, 0.5f},
             {"part of it is over", [](auto& shot) { shot.passedDespawnTime = 1.8f; }, 0.2f},
             {"all of it is over", [](auto& shot) { shot.passedDespawnTime = 5; }, 0},
             {"a short range", [](auto& shot) { shot.useDespawn = true, shot.shotgunRange = 6; }, 0.2f},
             {"no range", [](auto& shot) { shot.useDespawn = true, shot.shotgunRange = 0.1f; }, 2}}) {
        BulletDescription shot = Bullet({-20, 20}, {0, 20}, 30);
        shot.despawnTime = 2;
        change(shot);
        Fire(shot);
        int steps = 0;
        for (Step(); !Shots().empty(); Step()) ++steps;
        EXPECT_NEAR(static_cast<float>(steps) * Clock::fixedStep, seconds, 0.04f) << what;
    }
}

TEST_F(ShotsTest, BounceAndGetWeaker) {
    MakePit(60);
    PlaceCars("Damage_I", "Damage_I", 100);
    MakeWall({0, 20}, {60, 1});
    MakeWall({0, 26}, {60, 1});
    // The inner faces are at y 20.5 and 25.5. Started halfway at 45 degrees, the shot strikes
    // after about 2.5 units of height and then each 5; three ricochets halve the damage, and the
    // fourth strike ends it.
    BulletDescription shot = Bullet({-20, 23}, {-10, 33}, 40);
    shot.damage = 100;
    shot.ricochetActive = true;
    shot.ricochetHits = 3;
    shot.ricochetDamagePercent = 50;
    Fire(shot);
    Step();
    std::vector<float> damages;
    for (; !Shots().empty(); Step()) {
        WeaponProjectile& one = *Shots()[0];
        if (damages.empty() || damages.back() != one.damage()) damages.push_back(one.damage());
        EXPECT_NEAR(one.velocity().Length(), 40, 0.1f);
        EXPECT_TRUE(one.body()->position().y > 20 && one.body()->position().y < 26);
    }
    EXPECT_EQ(damages, (std::vector{100.0f, 50.0f, 25.0f, 12.5f}));
}

TEST_F(ShotsTest, FireStartsOnlyWhereItHasSomethingToBurnOn) {
    MakePit(60);
    PlaceCars("Damage_I", "Damage_I", 30);
    MakeWall({-40, 20}, {1, 10});
    Pass(1);
    struct Case {
        const char* where;
        const char* effect;
        Vector2 target;
        bool starts;
    };
    const Vector2 start{0, 20};
    for (auto& [where, effect, target, starts] :
         std::vector<Case>{{"the ground", "shots/fire", {0, 0}, true},
                           {"a machine", "shots/fire", right->position().flat(), true},
                           {"a wall", "shots/fire", {-40, 20}, false},
                           {"another shot", "shots/fire", {10, 20}, false},
                           {"another shot", "shots/gas", {10, 20}, true},
                           {"nothing", "shots/fire", {0, 60}, false}}) {
        BulletDescription shot = Bullet(start, target, 30);
        shot.template_ = Load<WeaponProjectile>("shots/chilli");
        shot.explosion = ExplosionDescription::GetPrepared(Load<GrenadeExplosion>(effect), 1);
        Fire(shot);
        // It meets the first shot halfway, at {10, 20}. It gets no explosion here, so the one
        // effect expected comes from the first shot.
        BulletDescription other = Bullet({20, 20}, start, 30);
        other.template_ = Load<WeaponProjectile>("shots/chilli");
        other.layer = Layers::Named("Player2Projectile");
        other.playerNumber = 2;
        if (target == Vector2{10, 20}) Fire(other);
        for (Step(2); !Shots().empty();) Step();
        Step(2);
        EXPECT_EQ(pool().ActiveCount(Load<PoolObject>(effect)), starts ? 1 : 0) << effect << " at " << where;
        // Keeps the effect of one case out of the next count.
        pool().RemoveToPoolAll();
    }
}

TEST_F(ShotsTest, FireAtABubbleBurnsOnlyTheMachineUnderIt) {
    MakePit(60).Add<Body>().kind(Body::Kind::Kinematic);  // as a lift, to which fire clings as well
    PlaceCars("Damage_I", "Damage_I", 30);
    Pass(1);
    Mount(*right, "bubblewand", 1).Attack(false);
    Step(2);
    const Vector2 bubble = right->GetBubble()->object().position().flat();
    const auto fire = Load<PoolObject>("shots/fire");
    auto throwChilli = [&] {
        BulletDescription shot = Bullet(bubble + Vector2{0, 15}, bubble, 30);
        shot.template_ = Load<WeaponProjectile>("shots/chilli");
        shot.explosion = ExplosionDescription::GetPrepared(Load<GrenadeExplosion>("shots/fire"), 1);
        shot.explosion->range = 3;
        Fire(shot);
        for (Step(2); !Shots().empty();) Step();
        Step(2);
    };
    throwChilli();
    ASSERT_EQ(pool().ActiveCount(fire), 1);
    const float health = right->_health();
    // Within 0.6 seconds the car gets up to 12 units away and the bubble stays. Fire that is still
    // near the car must therefore cling to the machine, not to the bubble it was thrown at.
    right->mainRigidbody()->velocity({20, 0});
    Step(30);
    EXPECT_GT(Distance(right->position().flat(), bubble), 5);
    const Vector2 place = pool().GetActivated(fire)->front()->object().position().flat();
    EXPECT_LT(Distance(place, right->position().flat()), 0.5f);
    EXPECT_LT(right->_health(), health);

    // The first fire has to go, or it would be counted again below.
    pool().RemoveToPoolAll(fire);
    const float durability = right->GetBubble()->GetHealthPercent();
    throwChilli();
    EXPECT_EQ(pool().ActiveCount(fire), 0) << "at a bubble that was left behind";
    EXPECT_LT(right->GetBubble()->GetHealthPercent(), durability);
}

TEST_F(ShotsTest, AClockSticksToACarStunsItAndGoesOff) {
    MakePit(60);
    PlaceCars("Damage_I", "Scout_IV", 12);
    CarPartWeapon& alarm = Mount(*left, "alarm", 1);
    alarm.Attack(false);
    Step(2);
    ASSERT_EQ(Shots().size(), 1u);
    WeaponProjectile& clock = *Shots()[0];
    for (int i = 0; i < 100 && !clock.stuck(); ++i) Step();
    ASSERT_TRUE(clock.stuck());
    Step(2);
    EXPECT_TRUE(right->isStunned());
    EXPECT_EQ(alarm.BulletHitsInRound(), 0);
    // Compares the offset from the car, not the place, since the clock has to move along with the
    // car.
    Vector2 offset = clock.body()->position() - right->position().flat();
    right->mainRigidbody()->velocity({10, 10});
    Step(10);
    EXPECT_LT(Distance(clock.body()->position() - right->position().flat(), offset), 0.3f);
    // Taken after the stun, so the loss belongs to the explosion.
    float health = right->_health();
    for (int i = 0; i < 200 && !Shots().empty(); ++i) Step();
    Step(5);
    EXPECT_LT(right->_health(), health - 100);
}

TEST_F(ShotsTest, BeesFindTheirWayAndRocketsComeDownOnTheOpponent) {
    MakePit(60);
    PlaceCars("Damage_I", "Damage_I", 24);
    for (const char* name : {"beehive", "dish", "melon"}) {
        right->SetCurrentHealth(1000);
        CarPartWeapon& weapon = Mount(*left, name, -1);
        EXPECT_TRUE(weapon.isUltimate());
        weapon.Attack(false);
        float slowestTurn = 0;
        Vector2 direction;
        for (int i = 0; i < 300; ++i) {
            Step();
            // Follows one bee by its index, which holds only while exactly three are in flight.
            if (std::string_view(name) != "beehive" || Shots().size() != 3) continue;
            Vector2 now = Shots()[2]->velocity();
            if (direction != Vector2{})
                slowestTurn = std::max(slowestTurn, std::abs(AngleBetween(direction.Angle(), now.Angle())));
            direction = now;
        }
        // Despite its name this is the largest turn in one step. The limit of 200 degrees a second
        // makes 4 degrees in 0.02 seconds; for the other weapons the value stays 0.
        EXPECT_LT(slowestTurn, 200 * Clock::fixedStep + 0.1f);
        EXPECT_LT(right->_health(), 800) << name;
        EXPECT_TRUE(Shots().empty()) << name;
    }
}

TEST_F(ShotsTest, ARocketWithoutMarkerOrPauseFallsAtOnce) {
    MakePit(60);
    PlaceCars("Damage_I", "Damage_I", 24);
    right->SetCurrentHealth(1000);
    CarPartWeapon& weapon = Mount(*left, "melon", -1);
    auto& strike = *weapon.object().Get<AirStrike>();
    const AirStrikeSettings atOnce{.m_spawnHeight = 40};
    // Fields that atOnce doesn't name take their defaults, so the height is the only setting
    // given.
    strike.ownClass().description.FieldNamed("m_settings")->Set(&strike, &atOnce);
    weapon.Attack(false);
    Step(150);
    EXPECT_LT(right->_health(), 800);
}

TEST_F(ShotsTest, TheEndOfAFightTakesEverythingBackToThePool) {
    MakePit(60);
    PlaceCars("Damage_I", "Damage_I", 24);
    std::vector<CarPartWeapon*> weapons;
    for (const char* name : {"stapler", "trumpet", "gumball", "spoon", "pincushion"})
        for (Car* car : {left.get(), right.get()}) weapons.push_back(&Mount(*car, name));
    for (int round = 0; round < 2; ++round) {
        for (auto* weapon : weapons) weapon->Attack(false);
        Step(40);
        // With nothing in flight the end of the match would have nothing to take back, and the
        // zeros below would prove nothing.
        EXPECT_FALSE(Shots().empty());
        EndAll();
        Pass(6);  // smoke and gas clear away
        for (const char* one : {"shots/bullet", "shots/pellet", "shots/gumball", "shots/blast", "shots/gas",
                                "effects/hit", "effects/explosion"})
            EXPECT_EQ(pool().ActiveCount(Load<PoolObject>(one)), 0) << one;
    }
}
