/*
 * Builds the small world in which a single bot can be tested without a match. The constructor
 * fills in the arena controller, places two cars and sets up the context that actions read. Plant
 * gives the agent a tree, and Think then moves the world and the bot forward together, one frame
 * at a time. Tests change the context between thoughts, and since the agent is in manual mode it
 * doesn't think on its own in between.
 */
#include "tests/game/bots/SparringTest.h"

#include <nlohmann/json.hpp>

#include "engine/physics/Layers.h"
#include "game/arena/ArenaController.h"
#include "game/arena/CustomArena.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/core/GameComponentsLocator.h"

SparringTest::SparringTest(float distance) {
    ArenaController& fight = *ArenaController::m_instance;
    // The tracker is shared with the controller and, further down, with the context, so that both
    // see the same dangers.
    fight.m_dangerMetaManager = dangers;
    fight.m_pool = &Create<VPoolManagement::Pool>("Pool");
    fight.ultimateController = &Create<UltimateController>("Ultimates");
    m_spawns = fight.m_spawnController = &Create<SpawnController>("Spawns");
    arena = Copy(*Load<Object>("arenas/pit")).Get<CustomArena>();
    arena->Setup();
    own = &Spawn("Damage_I", {-distance / 2, 0}, 1);
    opponent = &Spawn("Damage_I", {distance / 2, 0}, 2);
    fight._player1Car = own;
    fight._player2Car = opponent;
    SetOpponents(*own, *opponent);
    // Gives the cars a second to come to rest before the bot gets to know them.
    Pass(1);

    settings = Config::ReadConfig(Config::LoadResourceFile("Configs/GameConfig"), false)->aI.front();
    context = &Create<BotContext>("Bot");
    // Points at the fixture's own copy, so a test can change a setting without touching the loaded
    // configuration.
    context->settings = &settings;
    context->botCar = own;
    context->opponentCar = opponent;
    context->arena = arena;
    context->dangerMetaManager = dangers;
    context->estimationModifier = 1;
    context->projectileNoticeTimeUpdated = 0.45f;
    // Radii are kept as squares: 400 stands for 20 and 100 for 10.
    context->grenadesEscapeParameters.grenadeEstimationRadiusSqr = 400;
    context->grenadesEscapeParameters.grenadeEscapeRadiusSqr = 100;
    context->minWallDistanceSqr = 100;
    context->desiredDistanceFromDeathWall = 10;
    m_agent = &context->object().Add<BehaviourAgent>();
    m_agent->updateMode(BehaviourAgent::UpdateMode::Manual);
}

void SparringTest::Plant(const char* plan) {
    m_tree = BehaviourTree::From(Json::parse(plan), "test");
    // The agent gets a plain pointer; m_tree owns the tree and keeps it until the next plan.
    m_agent->setBehaviourTree(m_tree.get());
    m_agent->reInit();
}

void SparringTest::Think(int frames) {
    for (int i = 0; i < frames; ++i) {
        // A shot that the bot asks for in one thought is spawned at the start of the next.
        m_spawns->HandleRequests();
        Frame::RunDriven(1);
        // The clock is handed over after the frame and before the tick, so the tree reckons with
        // the time of this frame.
        context->timer = GameComponentsLocator::Get<TimeController>()->Info();
        m_agent->Tick();
    }
}

CarPartWeapon& SparringTest::Arm(Car& car, const char* weapon) {
    auto* original = Load<Object>(std::string("weapons/") + weapon)->Get<CarPartWeapon>();
    CarPartWeapon& own = *car.AddPart(original, weapon, 1, false);
    // The car has a new part now, so the opponents are made known once more.
    SetOpponents(*this->own, *opponent);
    return own;
}

WeaponProjectile& SparringTest::Fire(const char* shot, Vector2 place, Vector2 velocity, float life) {
    auto& projectile = Copy(*Load<Object>(std::string("shots/") + shot)->Get<WeaponProjectile>());
    BulletDescription description;
    description.position = Vector3(place);
    description.damage = 10;
    description.despawnTime = life;
    description.playerNumber = opponent->playerNumber();
    description.layer = Layers::Named("Player2Bullet");
    projectile.Init(description, nullptr, {1, 1}, false, {});
    // Set after Init, so that the shot flies exactly as the test wants.
    projectile.velocity(velocity);
    return projectile;
}
