/*
 * Puts one car through whatever can hurt or hold it: direct damage, a blast, zones on the ground,
 * stun, ice and death. The fixture spawns the car above a flat pit, and the tests act on it, let
 * frames run with Pass and then compare its health or state. Expected values count from the 1000
 * health that Spawn gives. Where a fall or a first contact would blur a measurement, a Pass comes
 * before it.
 */
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Layers.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/CarKilled.h"
#include "game/cars/body/CarPart.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/SpawnController.h"
#include "game/cars/weapons/UltimateController.h"
#include "tests/HeardLog.h"
#include "tests/game/cars/ProvingGround.h"

class HealthTest : public WorldTest, protected ProvingGround {
protected:
    HealthTest() { MakePit(60); }

    /// A box on the ground that hurts, or does whatever else its tag says.
    static Object& MakeZone(std::string_view tag, Vector2 place, bool isTrigger,
                            std::string_view name = "Zone") {
        auto& zone = Create<BoxCollider>(name);
        zone.size({8, 1});
        zone.isTrigger(isTrigger);
        zone.object().position(place);
        zone.object().layer(Layers::Named("DangerZone"));
        zone.object().tag(tag);
        return zone.object();
    }

    // Initialised after the bases but before the constructor's body, so the arena of ProvingGround
    // is there when the car spawns, and MakePit lays the ground under it afterwards.
    Car& car = Spawn("Damage_I");
};

TEST_F(HealthTest, LosesWhatTheRulesSay) {
    constexpr auto once = Car::DamageType::Instantaneous;
    constexpr auto byOpponent = Car::DamageReason::Opponent;
    constexpr auto byZone = Car::DamageReason::DangerZone;
    EXPECT_FALSE(car.ReceivedDamage());
    car.ApplyDamage(100, once, byOpponent);
    EXPECT_FLOAT_EQ(car._health(), 900);
    EXPECT_EQ(car.lastHitBy(), "opponent");
    EXPECT_TRUE(car.ReceivedDamage());

    // Reduction and resistance multiply: 100 * 0.5 * 0.5 = 25, which takes 900 to 875.
    car.damageReduction(0.5f);
    car.SetParameter(Car::Parameter::DangerZoneResistance, 0.5f);
    car.ApplyDamage(100, once, byZone);
    EXPECT_FLOAT_EQ(car._health(), 875);
    // A resistance above 1 stops at no damage at all; it must not turn the hit into a heal.
    car.SetParameter(Car::Parameter::DangerZoneResistance, 3);
    car.ApplyDamage(100, once, byZone);
    EXPECT_FLOAT_EQ(car._health(), 875);

    // 875 + 500 would be 1375, but healing ends at the maximum.
    car.ApplyHeal(500, once);
    EXPECT_FLOAT_EQ(car._health(), 1000);

    // NaN would spoil the health for good once subtracted, so such a hit is dropped and leaves one
    // line in the log.
    HeardLog log;
    car.ApplyDamage(NAN, once, byOpponent);
    EXPECT_FLOAT_EQ(car._health(), 1000);
    EXPECT_EQ(log.lines.size(), 1u);

    // Once the round is over, neither a hit nor a kill zone may change the health.
    car.onRoundFinished();
    car.ApplyDamage(100, once, byOpponent);
    car.EnterKillZone();
    EXPECT_FLOAT_EQ(car._health(), 1000);
}

TEST_F(HealthTest, FeelsABlastLessTowardsItsEdge) {
    ArenaController& arena = *ArenaController::m_instance;
    arena.m_pool = &Create<Pool>("Pool");
    arena.m_spawnController = &Create<SpawnController>("SpawnController");
    arena.ultimateController = &Create<UltimateController>("UltimateController");
    Pass(0.5f);
    // Distances count from the front edge of the body's collider, measured after the car has
    // settled.
    float front = car._bodyPart()->partCollider()->bounds().max.x;
    // Damage falls evenly from the full 100 at the surface to the least percentage at the range of
    // 8. At 4 away, half is left: 50 with a least of 0, and 60 + 40 * 0.5 = 80 with a least of 60.
    // Inside the body it is the full 100, and at 9 it is nothing, since that is out of range.
    for (auto [distance, leastPercent, expected] :
         {std::array{-3.0f, 0.0f, 100.0f}, {4, 0, 50}, {4, 60, 80}, {4, 100, 100}, {9, 0, 0}}) {
        car.SetCurrentHealth(1000);
        auto blast = ExplosionDescription::GetPrepared(Load<GrenadeExplosion>("shots/blast"), 2);
        blast.position = {front + distance, car.position().y - 0.5f, 0};
        blast.range = 8;
        blast.damage = 100;
        blast.explosionMinimalDamagePercent = leastPercent;
        arena.m_spawnController->Spawn(blast);
        // ProvingGround leaves the arena disabled, so the test drives the spawn controller by
        // hand.
        arena.m_spawnController->CustomFixedUpdate();
        Pass(0.5f);
        EXPECT_NEAR(1000 - car._health(), expected, 1) << distance << " away, at least " << leastPercent;
    }
}

TEST_F(HealthTest, BurnsInDangerZones) {
    // A tenth of the maximum each second for the body, and twice that for each wheel
    MakeZone("DangerZone", {0, 0.5f}, true);
    // The fall into the zone is left out of the measured second. After it, the body loses 100 a
    // second and the two wheels 200 each, 500 together.
    Pass(0.5f);
    float before = car._health();
    Pass(1);
    float aSecond = before - car._health();
    EXPECT_NEAR(aSecond, 500, 20);
    EXPECT_EQ(car.lastHitBy(), "danger_zone");
}

TEST_F(HealthTest, DiesInDeathZonesUnlessTheRoundIsOver) {
    // Stands 20 away, so each car has a zone 8 wide to itself and the ended round is what tells
    // them apart.
    Car& late = Spawn("Damage_I", {20, 0}, 2);
    late.onRoundFinished();
    for (float x : {0.0f, 20.0f}) MakeZone("DeathZone", {x, 0.5f}, true);
    Pass(0.1f);
    EXPECT_TRUE(car.IsDead());
    EXPECT_EQ(car.lastHitBy(), "walls");
    EXPECT_FALSE(late.IsDead());
}

TEST_F(HealthTest, StunAndIceHoldTheCarForTheirTime) {
    Pass(0.5f);
    for (bool isIce : {false, true}) {
        isIce ? car.Freeze(1) : car.Stun(1);
        // The wish to drive stays set while the car is held, so it moves off by itself once the
        // second is over.
        car.movementDirection(1);
        Pass(0.9f);
        EXPECT_EQ(car.isStunned(), !isIce);
        EXPECT_EQ(car.isFrozen(), isIce);
        EXPECT_NEAR(car.mainRigidbody()->velocity().x, 0, 0.5f);
        EXPECT_FALSE(car.jump()->Use());
        Pass(1);
        EXPECT_FALSE(car.isStunned() || car.isFrozen());
        EXPECT_GT(car.mainRigidbody()->velocity().x, 5);
        // Brings the car to rest, so that the ice is not tested on a car that still rolls from the
        // stun.
        car.movementDirection(0);
        Pass(4);
    }
}

TEST_F(HealthTest, FallsApartOnce) {
    struct Listener {
        std::vector<Car*> killed;
        void OnKilled(const CarKilled& record) {
            // The event comes before the car counts as dead, so listeners still meet it alive.
            EXPECT_FALSE(record.car->IsDead());
            killed.push_back(record.car);
        }
    } listener;
    EventManager::AddListener(&listener, &Listener::OnKilled);
    Car& other = Spawn("Tank_I", {20, 0}, 2);
    SetOpponents(car, other);
    Pass(0.5f);
    // Far more than the car has, yet death waits for a later frame. The Kill that follows it must
    // not report a second time.
    car.ApplyDamage(5000, Car::DamageType::Instantaneous, Car::DamageReason::Opponent);
    EXPECT_FALSE(car.IsDead());
    Pass(0.1f);
    car.Kill();
    // The listener is a local object known by its address, so it has to be removed before the test
    // returns.
    EventManager::RemoveListener(&listener, &Listener::OnKilled);
    EXPECT_EQ(listener.killed, std::vector{&car});
    EXPECT_TRUE(other.opponents.empty());

    // The wheels fly off on their own.
    Pass(0.5f);
    for (Body* body : car.bodies())
        if (body != car.mainRigidbody()) {
            EXPECT_GT(Distance(body->position(), car.mainRigidbody()->position()), 2.5f);
        }
    Pass(4);
    // Nothing may have sunk through the ground, whose surface is at 0.
    for (Body* body : car.bodies()) EXPECT_GT(body->position().y, 0);
}
