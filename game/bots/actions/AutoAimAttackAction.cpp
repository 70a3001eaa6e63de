#include "game/bots/actions/AutoAimAttackAction.h"

#include "engine/physics/Physics.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/CarPartWeapon.h"

static const KnownBehaviour<AutoAimAttackAction> known("AutoAimAttackAction");

bool AutoAimAttackAction::IsEligible(const CarPartWeapon& weapon) const {
    return weapon.autoAim;
}

NodeStatus AutoAimAttackAction::SearchForAttack(WeaponParams& params) {
    params.context->AddDebugOutput(params.weapon->object().name(), "looking for the opponent...");
    if (!SeesCar(*params.weapon)) return NodeStatus::Failure;
    OnDecideToShoot(params, GetCharge(params), false);
    return NodeStatus::Success;
}

bool AutoAimAttackAction::SeesCar(const CarPartWeapon& weapon) {
    if (!weapon.aimTarget) return false;
    if (m_raycastMask == 0) {
        bool isFirst = weapon.aimTarget->playerNumber() == 1;
        m_raycastMask = static_cast<int>(
            Layers::Mask({isFirst ? "Player1Body" : "Player2Body", "ArenaSurface", "Default"}));
    }
    Vector2 direction = weapon.object().right() * static_cast<float>(Side(weapon.object().scale().x));
    RayHit hit = Physics::Ray(weapon.GetFirePoint().flat(), direction, weapon.MaxEffectiveDistance(),
                              static_cast<uint32_t>(m_raycastMask));
    return hit && hit.collider->object().tag() == "Car";
}
