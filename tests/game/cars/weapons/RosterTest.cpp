/*
 * Checks the balance data against the weapon templates, then tries what the machines carry in
 * simulated duels. Weapons are looked up by their row's id, mounted on freshly placed cars and
 * fired, and the outcome is read from health, shields or the path of the shot. As many duels share
 * one world, cars and shots are cleared between them so that one does not disturb the next.
 */
#include "game/arena/MatchEvents.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/CarWeapons.h"
#include "game/cars/weapons/HealBehaviour.h"
#include "game/cars/weapons/ShieldBehaviour.h"
#include "game/cars/weapons/UltimateBehaviour.h"
#include "game/configuration/Config.h"
#include "tests/game/cars/weapons/FiringRange.h"

/// What a new weapon's page of data must hold, and whether machines hit with what they carry.
class RosterTest : public WorldTest, protected FiringRange {
protected:
    RosterTest() { MakePit(60); }

    static CarPartWeapon* Find(const std::string& id) {
        // Goes from the id to the row and from its prefab name to the template; an id without a
        // row gives null. Within this class the name hides the global Find, which is why that one
        // is called with :: below.
        for (auto& row : Balance()->weapons)
            if (row.uniqId == id) return Load<CarWeapons>("Car Weapons")->getById(row.prefab);
        return nullptr;
    }
    /// In the slot that the machine's row gives it, and reloaded.
    static CarPartWeapon& MountGadget(Car& car) {
        const auto& preset = Preset(car._carId());
        // The row counts slots from 1 and Mount from 0, so slot 3 in the data is 2 here.
        CarPartWeapon& gadget = Mount(car, *Find(preset.secondaryWeapon), preset.secondaryWeaponSlot - 1);
        while (!gadget.IsReadyToUse()) Step();
        return gadget;
    }
    void Clear() {
        left->SetCurrentHealth(0);
        right->SetCurrentHealth(0);
        Step(2);
        // The end of the match is announced twice: once while the dead cars still exist, and again
        // after their destruction for what remained.
        EventManager::Raise(MatchEnded());
        Step(2);
        Destroy(&left->object());
        Destroy(&right->object());
        EventManager::Raise(MatchEnded());
        Step(5);
    }
};

TEST_F(RosterTest, EveryWeaponInTheBalanceSheetIsComplete) {
    Pool& pool = *Copy(*Load<Object>("match/pool")).Get<Pool>();
    auto isPrepared = [&](const auto& effect) {
        // A missing template is fine here, since a weapon may have just one of the two; one that
        // exists needs a reserve in the pool.
        return !effect || pool.ReserveCount(effect->poolObject()) > 0;
    };
    for (auto& row : Balance()->weapons) {
        SCOPED_TRACE(row.uniqId);
        CarPartWeapon* weapon = Find(row.uniqId);
        ASSERT_TRUE(weapon);
        EXPECT_EQ(row.prefab, row.uniqId);
        EXPECT_TRUE(weapon->_bottomSprite);
        EXPECT_TRUE(weapon->projectileTemplate || weapon->explosionTemplate);
        EXPECT_TRUE(isPrepared(weapon->projectileTemplate) && isPrepared(weapon->explosionTemplate))
            << "\"match/pool\" lacks what it fires";
        EXPECT_EQ(weapon->hitDistance, static_cast<float>(row.hitDistance));
        // Type 0 marks an ultimate, and the behaviour must be there for that type and for no
        // other.
        EXPECT_EQ(weapon->Get<UltimateBehaviour>() != nullptr, row.type == 0);
    }
}

TEST_F(RosterTest, MachinesHitWithWhatTheyCarry) {
    for (const std::string& machine : Machines()) {
        CarPartWeapon* weapon = Find(Preset(machine).mainWeapon);
        ASSERT_TRUE(weapon);
        for (float distance : {8.0f, 14.0f, 22.0f}) {
            // Distances beyond the weapon's reach are left out: with a hit distance of 15, only 8
            // and 14 are tried.
            if (distance > weapon->hitDistance) continue;
            for (const char* target : {"Damage_I", "Tank_I"}) {
                PlaceCars(machine, target, distance + 6);
                Step(25);
                CarPartWeapon& gun = Mount(*left, *weapon);
                gun.aimTarget = right;
                if (auto* charge = gun.chargeBehaviour()) {
                    // The share of the range that the charge has to cover. With effective
                    // distances from 4 to 24 and cars 20 apart it is (20 - 4) / 20 = 0.8; more
                    // than 1 is capped below, as the charge could not reach it.
                    float wanted = (distance + 6 - gun.MinEffectiveDistance()) /
                                   (gun.MaxEffectiveDistance() - gun.MinEffectiveDistance());
                    charge->OnChargeStart();
                    while (charge->GetChargeValue() < std::min(wanted, 1.0f)) Step();
                }
                for (int i = 0; i < 200; ++i) {
                    // Pressed in each step, so the weapon fires again whenever it is ready, and
                    // one miss does not decide the result.
                    gun.Attack(false);
                    if (gun.chargeBehaviour()) gun.chargeBehaviour()->OnChargeEnd();
                    Step();
                }
                EXPECT_LT(right->_health(), 1000) << machine << " with " << Preset(machine).mainWeapon
                                                  << " against " << target << " over " << distance;
                Destroy(&left->object());
                Destroy(&right->object());
                // Gives shots still in flight time to end before the next pair is placed.
                Step(200);
            }
        }
    }
}

TEST_F(RosterTest, EverythingThatMachinesCarryWorksFromBothSides) {
    enum Place { Main, Gadget, Ultimate };
    for (const std::string& machine : Machines())
        for (bool isLeft : {true, false})
            for (Place place : {Main, Gadget, Ultimate}) {
                SCOPED_TRACE(machine + (isLeft ? " on the left, weapon " : " on the right, weapon ") +
                             std::to_string(place));
                PlaceCars(isLeft ? machine : "Tank_I", isLeft ? "Tank_I" : machine, place == Gadget ? 9 : 12);
                Car &own = isLeft ? *left : *right, &other = isLeft ? *right : *left;
                // Below full health, so that healing can show.
                own.SetCurrentHealth(500);
                Step(15);
                const auto& preset = Preset(machine);
                CarPartWeapon& weapon = place == Gadget ? MountGadget(own)
                                        : place == Main ? Mount(own, *Find(preset.mainWeapon))
                                                        : Mount(own, *Find(preset.ultimate), -1);
                weapon.aimTarget = &other;
                weapon.Attack(false);
                // What counts as success depends on the weapon: a shield must protect its owner, a
                // syphon be active, a heal raise the 500, and anything else hurt the other car.
                // The first case that fits decides, so a shield is not also asked for damage.
                auto hasWorked = [&] {
                    if (weapon.shieldBehaviour()) return own.IsCarProtectedFromExplosion(other.position(), 8);
                    if (place == Ultimate && preset.ultimate == "SYPHON") return own.HasSyphonsActive();
                    if (weapon.healBehaviour()) return own._health() > 500;
                    return other._health() < 1000;
                };
                // Stops as soon as the effect shows; the check is repeated below because the loop
                // also ends after 300 steps without success.
                for (int i = 0; i < 300 && !hasWorked(); ++i) Step();
                EXPECT_TRUE(hasWorked());
                Clear();
            }
}

TEST_F(RosterTest, WhatIsThrownComesDownWithinItsRange) {
    for (const std::string& machine : Machines())
        for (bool isGadget : {false, true}) {
            CarPartWeapon* kind =
                Find(isGadget ? Preset(machine).secondaryWeapon : Preset(machine).mainWeapon);
            // Weapons that throw no grenade have no arc to measure.
            if (!kind->projectileTemplate || !kind->projectileTemplate->isGrenade) continue;
            SCOPED_TRACE(machine + " with " + kind->object().name());
            PlaceCars(machine, "Tank_I", 44);
            Step(25);
            CarPartWeapon& weapon = isGadget ? MountGadget(*left) : Mount(*left, *kind);
            // Taken before the shot, since the car may move afterwards.
            float from = left->position().x;
            weapon.Attack(false);
            Step(3);
            ASSERT_FALSE(Shots().empty());
            Object& shot = Shots()[0]->object();
            // Follows the grenade until it is down to a height of 1 or has gone back to the pool,
            // whichever comes first.
            for (int i = 0; i < 200 && shot.active() && shot.position().y > 1; ++i) Step();
            EXPECT_GE(shot.position().x - from, weapon.MinEffectiveDistance());
            EXPECT_LE(shot.position().x - from, weapon.MaxEffectiveDistance());
            Clear();
        }
}

TEST_F(RosterTest, ATurnSquashesNeitherAimNorLidAndASecondPressLowersIt) {
    PlaceCars("Tank_II", "Tank_I", 30);
    Step(25);
    CarPartWeapon& thrower = Mount(*left, *Find("GRENADE_1"));
    CarPartWeapon& lid = MountGadget(*left);
    lid.Attack(false);
    Step(2);
    Collider& plate = *::Find<GrenadeExplosion>()->Get<Collider>();
    // How far the lid's right edge lies from the car before the picture is squashed.
    float reach = plate.bounds().max.x - left->position().x;

    Object& picture = *left->body()->Child("Visual");
    // Squashes the picture as a turn does. A lid that took over this scale would shrink from a
    // reach of 2 to 0.7, and the throw would leave its angle of 45 degrees.
    picture.localScale({0.35f, 1.08f});
    EXPECT_NEAR(plate.object().toWorld().Vector({1, 0}).Length(), 1, 0.01f);
    thrower.Attack(false);
    Step();
    ASSERT_EQ(Shots().size(), 1u);
    EXPECT_NEAR(Shots()[0]->velocity().Angle(), 45, 4);
    EXPECT_NEAR(plate.bounds().max.x - left->position().x, reach, 0.2f);

    Step(25);
    ASSERT_TRUE(lid.IsReadyToUse()) << "no button lets a press through while its weapon reloads";
    // With the lid still up, a second attack takes it down instead of raising another.
    lid.Attack(false);
    EXPECT_FALSE(lid.shieldBehaviour()->IsActive());
}
