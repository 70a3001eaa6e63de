#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/CarWeapons.h"
#include "game/cars/weapons/UltimateBehaviour.h"
#include "game/configuration/Config.h"
#include "tests/game/cars/weapons/FiringRange.h"

/// What a new weapon's page of data must hold, and whether machines hit with what they carry.
class RosterTest : public WorldTest, protected FiringRange {
protected:
    RosterTest() { MakePit(60); }

    static const Config::Document& Balance() {
        static const Config::Document document =
            Config::ReadConfig(Config::LoadResourceFile("Configs/GameConfig"), false);
        return document;
    }
    static CarPartWeapon* Find(const std::string& id) {
        for (auto& row : Balance()->weapons)
            if (row.uniqId == id) return Load<CarWeapons>("Car Weapons")->getById(row.prefab);
        return nullptr;
    }
};

TEST_F(RosterTest, EveryWeaponInTheBalanceSheetIsComplete) {
    Pool& pool = *Copy(*Load<Object>("match/pool")).Get<Pool>();
    auto isPrepared = [&](const auto& effect) {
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
        EXPECT_EQ(weapon->Get<UltimateBehaviour>() != nullptr, row.type == 0);
    }
}

TEST_F(RosterTest, MachinesHitWithWhatTheyCarry) {
    for (const std::string& machine : Machines()) {
        CarPartWeapon* weapon = Find(Preset(machine).mainWeapon);
        ASSERT_TRUE(weapon);
        for (float distance : {8.0f, 14.0f, 22.0f}) {
            if (distance > weapon->hitDistance) continue;
            for (const char* target : {"Damage_I", "Tank_I"}) {
                PlaceCars(machine, target, distance + 6);
                Step(25);
                CarPartWeapon& gun = Mount(*left, *weapon);
                gun.aimTarget = right;
                if (auto* charge = gun.chargeBehaviour()) {
                    float wanted = (distance + 6 - gun.MinEffectiveDistance()) /
                                   (gun.MaxEffectiveDistance() - gun.MinEffectiveDistance());
                    charge->OnChargeStart();
                    while (charge->GetChargeValue() < std::min(wanted, 1.0f)) Step();
                }
                for (int i = 0; i < 200; ++i) {
                    gun.Attack(false);
                    if (gun.chargeBehaviour()) gun.chargeBehaviour()->OnChargeEnd();
                    Step();
                }
                EXPECT_LT(right->_health(), 1000) << machine << " with " << Preset(machine).mainWeapon
                                                  << " against " << target << " over " << distance;
                Destroy(&left->object());
                Destroy(&right->object());
                Step(200);
            }
        }
    }
}
