/*
 * Toggles the car's shields as AICommons::NeedShield asks, and keeps canEnableShield in the shared
 * context up to date. Act collects the shields on its first run, then runs Process on each; the
 * last one's status is the result. After a toggle, Process does nothing until a random cooldown
 * has run out, so shields don't flicker.
 */
#include "game/bots/actions/WallShieldAction.h"

#include "engine/base/Random.h"
#include "game/bots/AICommons.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/ShieldBehaviour.h"

static const KnownBehaviour<WallShieldAction> known("WallShieldAction");

NodeStatus WallShieldAction::Act() {
    if (!m_hasShields) FindShields();
    NodeStatus status = NodeStatus::Success;
    for (auto& gadget : m_shields)
        if (gadget) status = Process(*gadget);
    return status;
}

void WallShieldAction::FindShields() {
    m_hasShields = true;
    auto& shields = m_context->shieldParameters;
    // Only gadgets with a shieldBehaviour get in, and Process relies on that when it dereferences
    // it.
    for (CarPartWeapon* gadget : {shields.wallShieldGadget.get(), shields.bubbleShieldGadget.get()})
        if (gadget && gadget->explosionTemplate->stayWithCar && gadget->shieldBehaviour())
            m_shields.push_back(gadget);
}

NodeStatus WallShieldAction::Process(CarPartWeapon& gadget) {
    constexpr float worn = 0.2f;
    BotContext& context = *m_context;
    const ShieldBehaviour& shield = *gadget.shieldBehaviour();
    // One cooldown serves all the shields, so toggling one holds back the other too.
    if (m_decisionCooldown > 0) {
        context.AddDebugOutput("shield", "decision cooldown ", m_decisionCooldown);
        m_decisionCooldown -= context.timer.deltaTime;
        return NodeStatus::Failure;
    }
    bool& canEnable = context.shieldParameters.canEnableShield;
    float durability = shield.ShieldPercent(), cooldown = shield.CooldownPercent();
    if (durability >= worn && cooldown > 0) {
        canEnable = false;
        context.AddDebugOutput("shield", "destroyed ", cooldown);
        return NodeStatus::Failure;
    }
    bool isReloading = gadget.ReloadTimeLeft() > 0;
    canEnable = durability >= worn && !shield.IsActive() && !isReloading;
    if (cooldown > 0 || isReloading) {
        context.AddDebugOutput("shield", cooldown > 0 ? "destroyed " : "cooldown ", cooldown);
        return NodeStatus::Failure;
    }
    bool isNeeded = AICommons::NeedShield(context);
    if (shield.IsActive()) {
        // An active shield goes off below a fifth of its durability, even if it is still needed.
        if (durability < worn || !isNeeded) {
            context.AddDebugOutput("shield", "can disable ", durability);
            Toggle(gadget, 0.5f);
        } else {
            context.AddDebugOutput("shield", "on ", durability);
        }
    } else if (!isNeeded) {
        context.AddDebugOutput("shield", "recharging ", durability);
    } else if (canEnable) {
        context.AddDebugOutput("shield", "enabling");
        // Cleared by hand, because the coming runs return at the decision cooldown before it is
        // worked out again.
        canEnable = false;
        Toggle(gadget, 1);
    } else {
        context.AddDebugOutput("shield", "need but can't enable");
    }
    return NodeStatus::Success;
}

/// It stays so for a while, that long or a part of it.
void WallShieldAction::Toggle(CarPartWeapon& gadget, float part) {
    gadget.Attack(false);
    // With the default of 3, switching on holds for 1.5 to 3 seconds and switching off for half as
    // long.
    m_decisionCooldown = Random::Game().Range(0.5f * m_maxEnabledCooldown, m_maxEnabledCooldown) * part;
}
