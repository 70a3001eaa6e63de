#pragma once

#include <memory>

#include "engine/behaviour/BehaviourAgent.h"
#include "game/bots/BotContext.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/shots/SpawnController.h"
#include "game/configuration/Config.h"
#include "tests/game/cars/ProvingGround.h"

/// Two cars in the pit. The first thinks with whatever tree a test plants, the second stands still.
class SparringTest : public WorldTest, protected ProvingGround {
protected:
    explicit SparringTest(float distance = 30);

    /// From now on the bot acts by this plan.
    void Plant(const char* plan);
    void Think(int frames = 1);
    /// Mounts a weapon of content/templates/weapons.
    CarPartWeapon& Arm(Car& car, const char* weapon);
    /// A shot of the opponent, which the danger tracker notices like any other.
    WeaponProjectile& Fire(const char* shot, Vector2 place, Vector2 velocity, float life = 5);

    CustomArena* arena = nullptr;
    Car* own = nullptr;
    Car* opponent = nullptr;
    BotContext* context = nullptr;
    ConfigLoader::AI settings;
    std::shared_ptr<DangerMetaManager> dangers = std::make_shared<DangerMetaManager>();

private:
    Ref<BehaviourAgent> m_agent;
    std::unique_ptr<BehaviourTree> m_tree;
    Ref<SpawnController> m_spawns;
};
