/*
 * Limits the base attack action to self-aiming weapons and fires one when a ray along its facing
 * meets a car. SearchForAttack takes the weapon it is given, asks SeesCar, and only then hands the
 * charge to OnDecideToShoot; with no car in the way it fails and shoots nothing.
 */
#include "game/bots/actions/AutoAimAttackAction.h"

#include "engine/graphics/DebugLines.h"
#include "engine/physics/Physics.h"
#include "game/bots/BotController.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/CarPartWeapon.h"

static const KnownBehaviour<AutoAimAttackAction> known("AutoAimAttackAction");

static constexpr Color green = {0, 1, 0, 1}, red = {1, 0, 0, 1};
static constexpr float raySeconds = 0.1f;

bool AutoAimAttackAction::IsEligible(const CarPartWeapon& weapon) const {
    return weapon.autoAim;
}

NodeStatus AutoAimAttackAction::SearchForAttack(WeaponParams& params) {
    params.context->AddDebugOutput(params.weapon->object().name(), "looking for the opponent...");
    auto* bot = params.context->Get<BotController>();
    if (!SeesCar(*params.weapon, bot && bot->showsThoughts())) return NodeStatus::Failure;
    OnDecideToShoot(params, GetCharge(params), false);
    return NodeStatus::Success;
}

bool AutoAimAttackAction::SeesCar(const CarPartWeapon& weapon, bool showsRay) {
    if (!weapon.aimTarget) return false;
    // Built at the first look that has a target, then kept. A target with player number 1 puts
    // Player1Body into the mask, another number Player2Body. A mask that is already set skips
    // this.
    if (m_raycastMask == 0) {
        bool isFirst = weapon.aimTarget->playerNumber() == 1;
        m_raycastMask = static_cast<int>(
            Layers::Mask({isFirst ? "Player1Body" : "Player2Body", "ArenaSurface", "Default"}));
    }
    // The sign of the x scale turns the ray: with a scale of -1 it runs against right().
    Vector2 direction = weapon.object().right() * static_cast<float>(Side(weapon.object().scale().x));
    Vector2 start = weapon.GetFirePoint().flat();
    float reach = weapon.MaxEffectiveDistance();
    RayHit hit = Physics::Ray(start, direction, reach, static_cast<uint32_t>(m_raycastMask));
    bool seesCar = hit && hit.collider->object().tag() == "Car";
    if (showsRay) DebugLines::Show(start, start + direction * reach, seesCar ? green : red, raySeconds);
    return seesCar;
}
