/*
 * Builds the arena services that weapons need and drives them without a real match. The
 * constructor hangs a pool, a spawn controller, effects and ultimates on the arena instance, which
 * must exist by then, and adds a component that updates shots and ultimates in each physics step.
 * Tests then place two cars, mount weapons and advance time in fixed steps.
 */
#include "tests/game/cars/weapons/FiringRange.h"

#include "engine/objects/Known.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/weapons/CarWeapons.h"
#include "game/core/TimeController.h"

namespace {

/// Does what an arena does for shots in its own step.
class RangeStep : public Component {
public:
    static constexpr int order = Order::arena;

    void OnFixedStep() override {
        ArenaController& arena = FiringRange::arena();
        // Shots wait until both cars are known to the arena; ultimates advance regardless.
        if (arena._player1Car && arena._player2Car) arena.m_spawnController->CustomFixedUpdate();
        for (int player : {1, 2}) arena.ultimateController->UpdateUltimates(player, Clock::fixedStep);
    }
};
const Known<RangeStep> known("RangeStep");

}  // namespace

FiringRange::FiringRange() {
    arena().m_pool = &Create<Pool>("Pool");
    arena().m_spawnController = &Create<SpawnController>("Spawns");
    arena().m_vfxManager = &Create<GameplayVFXManager>("Effects");
    arena().ultimateController = &Create<UltimateController>("Ultimates");
    // Both players are set up before the round starts.
    for (int player : {1, 2}) ultimates().InitUltimate(player, 0);
    ultimates().OnRoundStarted();
    Create<RangeStep>("Step");
}

void FiringRange::PlaceCars(const std::string& leftId, const std::string& rightId, float distance) {
    // The cars stand evenly around the middle: a distance of 30 puts them at -15 and 15.
    left = &Spawn(leftId, {-distance / 2, 0}, 1);
    right = &Spawn(rightId, {distance / 2, 0}, 2);
    right->isMirrorOpponent(true);
    arena()._player1Car = left;
    arena()._player2Car = right;
    SetOpponents(*left, *right);
}

void FiringRange::Step(int count) {
    // Each frame lasts exactly one fixed step, so that counts in tests are counts of physics
    // steps.
    for (int i = 0; i < count; ++i) Frame::Run(Clock::fixedStep);
}

std::vector<WeaponProjectile*> FiringRange::Shots() {
    std::vector<WeaponProjectile*> shots;
    for (Object* object : Scenes::active()->roots())
        if (auto* shot = object->Get<WeaponProjectile>(); shot && object->active()) shots.push_back(shot);
    return shots;
}

const Config::Document& FiringRange::Balance() {
    // Read once at the first call and shared by later tests.
    static const Config::Document document =
        Config::ReadConfig(Config::LoadResourceFile("Configs/GameConfig"), false);
    return document;
}

CarPartWeapon& FiringRange::Mount(Car& car, const std::string& name, int slot) {
    return Mount(car, *Load<CarPartWeapon>("weapons/" + name), slot);
}

CarPartWeapon& FiringRange::Mount(Car& car, CarPartWeapon& weapon, int slot) {
    const std::string& id = weapon.object().name();
    // The sign of the slot decides the kind: below 0 is an ultimate, 0 the main weapon, above 0 a
    // gadget.
    auto* mounted = car.AddWeaponElement(&weapon, id, slot, slot < 0, slot > 0);
    // The row is found by the template's object name. Without one the weapon keeps the damage and
    // reload time of its template.
    if (const auto* row = Balance()->GetWeapons(id)) {
        if (!row->damageProgression.empty()) mounted->SetWeaponDamage(row->damageProgression[0]);
        mounted->SetReloadTime(row->reloadTime);
    }
    // Mounting takes one physics step, which counts for tests that measure time.
    Step();
    return *mounted;
}
