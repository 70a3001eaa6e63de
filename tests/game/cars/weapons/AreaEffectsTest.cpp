/*
 * Measures what explosions, clouds, heals, shields and a fan do to two machines standing 30 apart.
 * Most tests build a description around the right car, spawn it through the arena's controller,
 * run fixed steps and compare health before and after. Explosions and shields come from a shared
 * pool, so several tests use an effect twice to see that nothing of its first use is left over.
 */
#include "engine/physics/Layers.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/effects/VfxPoolObject.h"
#include "game/cars/shots/ExplosionEvents.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/weapons/HealBehaviour.h"
#include "game/cars/weapons/ShieldBehaviour.h"
#include "tests/game/cars/weapons/FiringRange.h"

class AreaEffectsTest : public WorldTest, protected FiringRange {
protected:
    AreaEffectsTest() {
        MakePit(60);
        PlaceCars("Damage_I", "Damage_I", 30);
        // Lets the cars come to rest, as blasts are placed relative to the right one.
        Pass(1);
    }

    /// Of the left player, at a place seen from the right car's middle.
    ExplosionDescription Blast(Vector2 place, std::string_view effect = "blast") const {
        auto blast =
            ExplosionDescription::GetPrepared(Load<GrenadeExplosion>("shots/" + std::string(effect)), 1);
        // The place is fixed when the description is made; a description used again later does not
        // follow the car.
        blast.position = right->position() + Vector3(place);
        blast.range = 4;
        blast.damage = 100;
        return blast;
    }
    /// What the right car loses by it within some steps.
    float Loss(const ExplosionDescription& blast, int steps = 20) const {
        float before = right->_health();
        arena().m_spawnController->Spawn(blast);
        Step(steps);
        // Negative when the car was healed meanwhile.
        return before - right->_health();
    }
};

TEST_F(AreaEffectsTest, ABlastHurtsOnceAndLessTowardsItsEdge) {
    EXPECT_FLOAT_EQ(Loss(Blast({})), 100);
    EXPECT_FLOAT_EQ(Loss(Blast({0, 20})), 0);
    ExplosionDescription blast = Blast({-6, 0});  // half its range in front of the bumper
    float nearEdge = Loss(blast);
    EXPECT_GT(nearEdge, 10);
    EXPECT_LT(nearEdge, 50);
    // A minimum of 100 percent removes the fall-off, so the blast that cost less than 50 from here
    // now costs the full 100.
    blast.explosionMinimalDamagePercent = 100;
    EXPECT_FLOAT_EQ(Loss(blast), 100);
    // A description marked as having done its damage must not hurt again.
    blast.damageDone = true;
    EXPECT_FLOAT_EQ(Loss(blast), 0);
}

TEST_F(AreaEffectsTest, CloudsSpreadTheirDamageOverTheirTime) {
    float second = Loss(Blast({}, "gas"), 50);
    // The 100 are spread over 3.5 spans of 50 steps, so one span costs about 28.6.
    EXPECT_NEAR(second, 100 / 3.5f, 2);
    // The second cloud is far too high to reach the car; it is there to let 200 more steps run, in
    // which the first cloud deals the rest of its 100.
    EXPECT_NEAR(second + Loss(Blast({0, 50}, "gas"), 200), 100, 3);
    Step(300);
    EXPECT_EQ(pool().ActiveCount(Load<PoolObject>("shots/gas")), 0);
}

TEST_F(AreaEffectsTest, GadgetsHealWhatTheyPromise) {
    left->SetCurrentHealth(300);
    CarPartWeapon& firstAid = Mount(*left, "firstaid", 1);
    firstAid.healBehaviour()->SetHeal(150);
    firstAid.Attack(false);
    Step(50);
    // The heal comes gradually: 50 of the 150 after 50 steps, and all of it by step 175, from 300
    // to 450.
    EXPECT_NEAR(left->_health(), 350, 3);
    Step(125);
    EXPECT_NEAR(left->_health(), 450, 0.1f);

    CarPartWeapon& toolbox = Mount(*left, "toolbox", 2);
    toolbox.healBehaviour()->SetHeal(100);
    toolbox.Attack(false);
    Step(3);
    // This one gives its whole 100 within three steps.
    EXPECT_NEAR(left->_health(), 550, 0.1f);
}

TEST_F(AreaEffectsTest, WithASyphonDamageHeals) {
    CarPartWeapon& juice = Mount(*right, "juicebox", -1);
    // With no healing of its own, any gain must come from the damage. The blast of 100 then adds
    // 100, a loss of -100, until the effect has run out.
    juice.healBehaviour()->SetHeal(0);
    right->SetCurrentHealth(500);
    juice.Attack(false);
    Step(3);
    EXPECT_FLOAT_EQ(Loss(Blast({})), -100);
    Step(250);
    EXPECT_FLOAT_EQ(Loss(Blast({})), 100);
}

TEST_F(AreaEffectsTest, ABubbleKeepsBlastsOnTheirSide) {
    CarPartWeapon& wand = Mount(*right, "bubblewand", 1);
    wand.shieldBehaviour()->SetDurability(1000);
    wand.Attack(false);
    Step(3);
    ASSERT_TRUE(right->GetBubble());
    ExplosionDescription outside = Blast({-7, 0});
    // Without fall-off the bubble takes the whole 100 of its 1000, which leaves exactly 0.9.
    outside.explosionMinimalDamagePercent = 100;
    EXPECT_FLOAT_EQ(Loss(outside), 0);
    EXPECT_FLOAT_EQ(right->GetBubble()->GetHealthPercent(), 0.9f);
    // This blast starts within the bubble, which therefore keeps nothing of it from the car.
    ExplosionDescription inside = Blast({0, 0.5f});
    inside.damage = 50;
    EXPECT_FLOAT_EQ(Loss(inside), 50);
}

TEST_F(AreaEffectsTest, AWallShieldsWhatIsBehindIt) {
    Mount(*right, "screen", 1).Attack(false);
    Step(3);
    ExplosionDescription front = Blast({-7, 1});
    // Wide enough to reach the car from 7 away, so that the wall and not the distance explains a
    // loss of 0.
    front.range = 6;
    EXPECT_FLOAT_EQ(Loss(front), 0);
    ExplosionDescription behind = Blast({6, 1});
    behind.range = 6;
    EXPECT_GT(Loss(behind), 10);

    float health = right->_health();
    CarPartWeapon& gun = Mount(*left, "stapler");
    // No spread, so the shot flies straight at the wall.
    gun.accuracyAngle = 0;
    gun.Attack(false);
    Step(50);
    EXPECT_FLOAT_EQ(right->_health(), health);
}

TEST_F(AreaEffectsTest, ShotsFlyThroughWhatIsNoShield) {
    CarPartWeapon& gun = Mount(*left, "stapler");
    gun.accuracyAngle = 0;
    // The gun has to be ready again for each of the four clouds.
    gun.SetReloadTime(0);
    for (const char* effect : {"blast", "gas", "fire", "heal"}) {
        ExplosionDescription cloud = Blast({-15, 0}, effect);
        // The cloud belongs to the other side and lies halfway between the cars, where a shot
        // would hit it if it acted as a shield.
        cloud.playerId = 2;
        cloud.layer = Layers::Named("Player2Projectile");
        arena().m_spawnController->Spawn(cloud);
        Step(3);
        float health = right->_health();
        gun.Attack(false);
        Step(60);
        EXPECT_LT(right->_health(), health) << effect;
    }
}

TEST_F(AreaEffectsTest, AShieldBreaksAndTellsIt) {
    struct Listener {
        int broken = 0;
        void OnDestroyed(const ShieldDestroyed& record) {
            EXPECT_TRUE(record.parentWeapon->shieldBehaviour());
            ++broken;
        }
    } listener;
    EventManager::AddListener(&listener, &Listener::OnDestroyed);
    CarPartWeapon& wand = Mount(*right, "bubblewand", 1);
    wand.shieldBehaviour()->SetDurability(150);
    wand.Attack(false);
    Step(3);
    // One blast takes at most 100 of the 150, so the bubble survives the first and breaks at the
    // second.
    Loss(Blast({-7, 0}), 3);
    EXPECT_TRUE(right->GetBubble());
    Loss(Blast({-7, 0}), 3);
    EXPECT_FALSE(right->GetBubble());
    EXPECT_EQ(listener.broken, 1);
    // The listener lives on this function's stack and must be gone from the manager before it
    // returns.
    EventManager::RemoveListener(&listener, &Listener::OnDestroyed);
}

TEST_F(AreaEffectsTest, ReusedEffectsRememberNothing) {
    CarPartWeapon& wand = Mount(*right, "bubblewand", 1);
    auto steps = [&](float) {
        wand.Attack(false);
        Step(2);
        int count = 0;
        // Counts the steps until the bubble is gone, not including the two that let it appear.
        for (; right->GetBubble(); Step()) ++count;
        return count;
    };
    wand.SetReloadTime(0);
    int first = steps(4);
    EXPECT_NEAR(first, 200, 3);
    ExplosionDescription endless =
        ExplosionDescription::GetPrepared(Load<GrenadeExplosion>("shots/bubble"), 2, nullptr, true);
    // A longer and smaller bubble from the same template goes through the pool in between. The
    // wand's next bubble must last as long as its first and not take over these values.
    endless.effectDuration = 8;
    endless.range = 1;
    arena().m_spawnController->Spawn(endless);
    Step(500);
    EXPECT_EQ(steps(4), first);
}

TEST_F(AreaEffectsTest, AShieldThatWasClearedAwaySlowsItsNextMachineLikeTheFirst) {
    for (Car* car : {left.get(), right.get()}) {
        Mount(*car, "potlid", 1).Attack(false);
        Step(2);
        EXPECT_FLOAT_EQ(car->GetSpeedMultiplier(), 0.9f);
        // Takes the shield away before its time has run out; the slowing must end with it, and the
        // right car must then be slowed by 0.9 just like the left.
        pool().RemoveToPoolAll();
        EXPECT_FLOAT_EQ(car->GetSpeedMultiplier(), 1);
    }
}

TEST_F(AreaEffectsTest, FireClingsToWhatItTouchesAndForgetsIt) {
    for (int use = 0; use < 2; ++use) {
        arena().m_spawnController->Spawn(Blast({3, 1}, "fire"));
        Step(3);
        Object* fire = nullptr;
        for (Object* object : Scenes::active()->roots())
            if (object->Get<GrenadeExplosion>() && object->active()) fire = object;
        ASSERT_TRUE(fire);
        Vector3 offset = fire->position() - right->position();
        // The second round pushes the other way, so a fire still tied to its first use would fall
        // behind.
        right->mainRigidbody()->velocity({use ? -15.0f : 15.0f, 0});
        Step(20);
        EXPECT_LT((fire->position() - right->position() - offset).flat().Length(), 0.5f);
        auto* flames = fire->GetBelow<VfxPoolObject>();
        ASSERT_TRUE(flames);
        EXPECT_LT((flames->object().position() - right->position()).flat().Length(), 1.5f)
            << "they are seen on the car, wherever the shot ended";
        right->mainRigidbody()->angularVelocity(60);
        Step();
        EXPECT_GT(right->mainRigidbody()->angularVelocity(), 20) << "a burning car can still turn over";
        // Lets the fire burn out, so that the next round can reuse it.
        Step(300);
    }
    arena().m_spawnController->Spawn(Blast({-20, 5}, "fire"));
    Step(20);
    for (Object* object : Scenes::active()->roots())
        if (object->Get<GrenadeExplosion>() && object->active()) {
            // Kindled 20 to the left of the car, it must stay there instead of going to the car
            // that earlier fires clung to.
            EXPECT_NEAR(object->position().x, right->position().x - 20, 0.2f);
        }
}

TEST_F(AreaEffectsTest, AFanBlowsEverythingAwayOnce) {
    left->mainRigidbody()->position({8, 2});  // 7 apart
    Mount(*right, "fan", 1).Attack(false);
    Vector2 before = left->mainRigidbody()->velocity();
    Step(3);
    Vector2 pushed = left->mainRigidbody()->velocity();
    EXPECT_LT(pushed.x, before.x - 1);
    Step(2);
    // A push repeated in each step would go on adding speed; two more steps may change it by 2 at
    // most.
    EXPECT_NEAR(left->mainRigidbody()->velocity().x, pushed.x, 2);
}
