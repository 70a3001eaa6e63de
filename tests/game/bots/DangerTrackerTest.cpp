/*
 * Checks which dangers the bots' tracker lists, from the event that announces them to the one that
 * ends them. Shots come from Fire, while clouds and beams are announced by raising their events on
 * bare objects. The tracker hears nothing before Subscribe, which is why the tests call it
 * themselves.
 */
#include "game/arena/ArenaController.h"
#include "game/cars/shots/ExplosionEvents.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/LaserBehaviour.h"
#include "tests/game/bots/SparringTest.h"

class DangerTrackerTest : public SparringTest {};

TEST_F(DangerTrackerTest, KnowsWhatFliesFromItsStartToItsEnd) {
    dangers->Subscribe();
    WeaponProjectile& first = Fire("bullet", {0, 20}, {});
    WeaponProjectile& second = Fire("bullet", {0, 22}, {});
    WeaponProjectile& grenade = Fire("grenade", {0, 24}, {});
    // Announcing a shot that is already listed must not add it a second time.
    dangers->AddProjectile(&first, 2);  // a pooled shot starts again and again
    EXPECT_EQ(dangers->GetProjectiles(), (std::vector<Ref<WeaponProjectile>>{&first, &second}));
    EXPECT_EQ(dangers->GetGrenades(), std::vector<Ref<WeaponProjectile>>{&grenade});
    first.DestroyProjectile(false, {});
    grenade.DestroyProjectile(false, {});
    EXPECT_EQ(dangers->GetProjectiles(), std::vector<Ref<WeaponProjectile>>{&second});
    EXPECT_TRUE(dangers->GetGrenades().empty());
}

TEST_F(DangerTrackerTest, HearsOfCloudsAndBeamsUntilItIsDropped) {
    auto& cloud = Create<GrenadeExplosion>("Cloud");
    auto& laser = Create<CarPartWeapon>("Laser");
    auto& beam = Create<WeaponProjectile>("Beam");
    auto raiseAll = [&] {
        EventManager::Raise(GasCloudAppeared(&cloud, 1));
        EventManager::Raise(LaserStartedCharging(&laser, 1));
        EventManager::Raise(LaserRayStarted(&beam, 1));
    };
    // Adds up the three lists, so 3 means that nothing was missed and 0 that all of them are
    // empty.
    auto count = [&] {
        return dangers->GetGasClouds().size() + dangers->GetChargingLasers().size() +
               dangers->GetActiveLasers().size();
    };
    // Not subscribed yet, so these events leave no trace.
    raiseAll();
    EXPECT_EQ(count(), 0);
    dangers->Subscribe();
    raiseAll();
    EXPECT_EQ(count(), 3);
    EventManager::Raise(GasCloudDisappeared(&cloud));
    EventManager::Raise(LaserEndedCharging(&laser));
    EventManager::Raise(LaserRayEnded(&beam));
    EXPECT_EQ(count(), 0);
    raiseAll();
    // A restart has to empty the lists without any of the ending events.
    dangers->OnRestart();
    EXPECT_EQ(count(), 0);

    // The context, the arena controller and the fixture share the tracker, and all three have to
    // let go before it is destroyed. The last round of events must then not reach the dead object.
    context->dangerMetaManager = nullptr;
    ArenaController::m_instance->m_dangerMetaManager = nullptr;
    dangers = nullptr;
    raiseAll();  // nobody is called any more
}
