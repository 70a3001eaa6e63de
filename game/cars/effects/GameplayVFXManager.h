#pragma once

#include <vector>

#include "game/cars/effects/VfxPoolObject.h"
#include "game/core/EventManager.h"

struct SpawnVFX;

/// Spawns the match's effects, by type or from a template.
class GameplayVFXManager : public Component {
public:
    enum class vfxType { CarExplosion = 0, GroundDestruction = 1, LandingSmoke = 2, DashDust = 3 };

    struct VfxInfo {
        vfxType type = vfxType::CarExplosion;
        Ref<VfxPoolObject> fvxTemplatePool;
        static void Describe(auto& info) {
            info("type", &VfxInfo::type);
            info("fvxTemplatePool", &VfxInfo::fvxTemplatePool);
        }
    };

    /// None, with a line in the log, for a type without a template.
    VfxPoolObject* SpawnVFXAtLocation(vfxType type, Vector3 location, float rotationInRadians, Vector3 scale);
    // These need no manager, only a fight.
    static VfxPoolObject* SpawnVFXAtLocation(VfxPoolObject* effect, Vector3 location, float rotationInRadians,
                                             Vector3 scale);
    static VfxPoolObject* SpawnVFXAtParent(VfxPoolObject* effect, Object* parent);

    void container(Object* value) { m_conteiner = value; }

    void OnSpawnVFX(const SpawnVFX& request);
    void OnEnable() override;

    static void Describe(auto& manager) { manager("m_vfxTemplates", &GameplayVFXManager::m_vfxTemplates); }

private:
    std::vector<VfxInfo> m_vfxTemplates;
    Ref<Object> m_conteiner;
};

/// An effect shall appear.
struct SpawnVFX : GameEvent {
    SpawnVFX(GameplayVFXManager::vfxType vfxType, Vector3 location, float rotationInRadians = 0,
             Vector3 scale = {1, 1, 1})
        : vfxType(vfxType), location(location), rotationInRadians(rotationInRadians), scale(scale) {}
    GameplayVFXManager::vfxType vfxType;
    Vector3 location;
    float rotationInRadians;
    Vector3 scale;
};
