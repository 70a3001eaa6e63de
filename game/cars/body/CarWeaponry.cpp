// What a car carries: mounting weapons, finding them, and counting what they did.

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPart.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/moves/Stomp.h"
#include "game/cars/weapons/AmmoSystem.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/HealBehaviour.h"
#include "game/cars/weapons/SecondaryWeaponCustomization.h"
#include "game/cars/weapons/ShieldBehaviour.h"
#include "game/cars/weapons/Slot.h"
#include "game/configuration/Config.h"
#include "game/core/audio/AudioIds.h"

// Mounting

CarPartWeapon* Car::AddWeaponElement(CarPartWeapon* weaponTemplate, const std::string& weaponId, int slotId,
                                     bool ultimate, bool isGadget) {
    // The checks all come before the copy, so a failed mount returns null and leaves no half-built
    // weapon behind. A negative slotId, as AddUltimate passes, mounts on the body. Index 2 in a
    // list of two slots is refused just like an empty slot.
    Object* parent = body();
    if (slotId >= 0) {
        Slot* slot =
            static_cast<size_t>(slotId) < m_slots.size() ? m_slots[static_cast<size_t>(slotId)] : nullptr;
        if (!slot) {
            Log::Error("{0} has no slot {1} for {2}", object().name(), slotId, weaponId);
            return nullptr;
        }
        parent = &slot->object();
    }
    if (!parent) {
        Log::Error("no body part yet");
        return nullptr;
    }
    if (!weaponTemplate) {
        Log::Error("can't find weapon {0}", weaponId);
        return nullptr;
    }
    CarPartWeapon& weapon = Copy(*weaponTemplate, parent);
    // The copy brings along its template's position and scale, so both are reset to sit at the
    // parent's origin.
    weapon.object().localPosition(Vector2{});
    weapon.object().localScale({1, 1});
    weapon.partId(weaponId);
    weapon.partName(CarHelper::GetWeaponName(weaponId));
    Config* config = Config::Instance();
    // Without a config, or without a row for this id, the weapon keeps its template's values.
    if (const auto* row = config ? config->GetWeaponConfig(weaponId) : nullptr) {
        using Stat = CarHelper::StatType;
        Stat stat = isGadget ? Stat::GadgetLevel : ultimate ? Stat::Ultimate : Stat::Weapon;
        weapon.SetWeaponDamage(CarHelper::GetWeaponDamage(weaponId, m_level, stat));
        float durability = CarHelper::GetWeaponDurability(weaponId, m_level, stat);
        // Only a positive value overrides; at 0 the shield keeps the durability it was copied
        // with. Healing below follows the same rule.
        if (durability > 0 && weapon.shieldBehaviour()) weapon.shieldBehaviour()->SetDurability(durability);
        float healing = CarHelper::GetWeaponHealing(weaponId, m_level, stat);
        if (healing > 0 && weapon.healBehaviour()) weapon.healBehaviour()->SetHeal(healing);
        weapon.SetReloadTime(row->reloadTime);
        weapon.autoAim = row->autoAim;
        weapon.hitDistance = row->hitDistance;
    }
    if (ultimate) {
        weapon.SetIsUltimate(true);
        weapon.InitVisuals();
    }
    // At player number -1 the weapon gets no car, aim target or secondary colour here.
    if (m_playerNumber != -1) {
        weapon.SetCar(this);
        weapon.aimTarget = m_opponentCar;
        for (auto& sprite : weapon.GetWeaponCustomization())
            sprite->SetPartColor(GetSecondaryColor(m_isMirrorMode));
    }
    weapon.mode(m_mode);
    // The cache sorts a weapon once, by what it reports at this moment, so its setup has to be
    // finished before.
    m_weapons.Add(&weapon, ultimate);
    return &weapon;
}

CarPartWeapon* Car::AddPart(CarPartWeapon* weaponTemplate, const std::string& weaponId, int slotId,
                            bool isGadget) {
    return AddWeaponElement(weaponTemplate, weaponId, slotId, false, isGadget);
}

CarPartWeapon* Car::AddUltimate(CarPartWeapon* weaponTemplate, const std::string& weaponId) {
    return AddWeaponElement(weaponTemplate, weaponId, -1, true, false);
}

void Car::ReplaceSecondaryWeapon(const std::string& newSecondaryWeaponId, int newSlotId) {
    // The old weapon goes first: on a car with nothing but a main weapon, removing after adding
    // could take the new one. If the new id is unknown, the car is left without a secondary
    // weapon.
    RemoveSecondaryWeapon();
    if (CarPartWeapon* weapon = CarHelper::GetWeapon(newSecondaryWeaponId))
        AddWeaponElement(weapon, newSecondaryWeaponId, newSlotId, false, true);
}

void Car::RemoveSecondaryWeapon() {
    // Takes the first weapon that isn't the main one and returns at once, because Remove erases
    // list entries and walking on could use an invalid iterator.
    for (auto& weapon : Weapons())
        if (weapon != mainWeapon()) return m_weapons.Remove(weapon);
}

// The sorted lists

void WeaponCache::Add(CarPartWeapon* weapon, bool ultimate) {
    // Each early return narrows where a weapon is listed. An ultimate is only in the complete
    // list, a close weapon gets no button, and a gadget gets a button but isn't ranged. A
    // displayed gun passes them all and ends up in m_all, m_buttons, m_ranged and m_rangedVisible.
    m_allWithUltimate.emplace_back(weapon);
    if (ultimate) {
        m_ultimate = weapon;
        return;
    }
    m_all.emplace_back(weapon);
    if (weapon->IsCloseWeapon()) {
        m_close.emplace_back(weapon);
        return;
    }
    m_buttons.emplace_back(weapon);
    if (weapon->IsGadget()) {
        m_gadgets.emplace_back(weapon);
        return;
    }
    m_ranged.emplace_back(weapon);
    if (weapon->_displayWeapon) m_rangedVisible.emplace_back(weapon);
}

void WeaponCache::Remove(CarPartWeapon* weapon) {
    if (!weapon) return;
    // Both single pointers and the lists let go of the weapon before its object is destroyed, so
    // none is left dangling. The next call of main() then chooses anew.
    if (m_main == weapon) m_main = nullptr;
    if (m_ultimate == weapon) m_ultimate = nullptr;
    for (Weapons* list :
         {&m_allWithUltimate, &m_all, &m_buttons, &m_ranged, &m_gadgets, &m_rangedVisible, &m_close})
        std::erase_if(*list, [weapon](auto& one) { return one == weapon; });
    Destroy(&weapon->object());
}

CarPartWeapon* WeaponCache::main() const {
    // Found on demand and then kept: the first weapon in mounting order that isn't a gadget, so a
    // close weapon can be the main one. With gadgets alone the result is null and the next call
    // searches again.
    if (!m_main)
        for (auto& weapon : m_all)
            if (!weapon->IsGadget()) {
                m_main = weapon;
                break;
            }
    return m_main;
}

CarPartWeapon* WeaponCache::ultimate() const {
    return m_ultimate;
}

// Choosing

void Car::SelectWeapon(int weapon) {
    constexpr int any = 2, both = 3;
    // Drawn once before the loop, so that all weapons follow the same choice.
    if (weapon == any) weapon = Random::Game().Range(0, 2);
    for (auto& one : Weapons()) {
        // Each matching part is set on or off, so a new choice undoes the last: 0 shows Weapon
        // parts, 1 WeaponClose parts, 3 both. Other part types are left alone.
        if (one->_partType == CarPart::PartType::Weapon) one->object().active(weapon == 0 || weapon == both);
        if (one->_partType == CarPart::PartType::WeaponClose)
            one->object().active(weapon == 1 || weapon == both);
    }
}

AudioSources Car::GetCloseWeaponAudioSource() const {
    if (m_playerNumber == 2) return AudioSources::Player2CloseWeapon;
    // An unexpected number is logged and then treated as player 1, so the caller still gets a
    // source.
    if (m_playerNumber != 1) Log::Error("can't find audio source for player {0}", m_playerNumber);
    return AudioSources::Player1CloseWeapon;
}

// Counting

Car::CarAnalytics Car::analytics() {
    CarAnalytics& counted = m_analytics;
    counted.dash = m_dash ? m_dash->usageCount() : 0;
    counted.stomp = m_stomp ? m_stomp->usageCount() : 0;
    // Here -1 means that the car carries nothing of the kind, and 0 that it went unused. The reset
    // is needed because m_analytics outlives the call.
    counted.gadget_used = counted.gadget_ammo_left = -1;
    counted.freeze_used = counted.opponent_frozen = -1;
    counted.stun_used = counted.opponent_stunned = -1;
    counted.shield_used = -1;
    for (auto& weapon : Weapons()) {
        int used = weapon->UsedInFightCount();
        if (weapon != mainWeapon()) {
            // The maximum lifts -1 to 0 before the first addition: gadgets used 3 and 2 times give
            // 5, where plain adding would give 4.
            counted.gadget_used = std::max(counted.gadget_used, 0) + used;
            counted.gadget_ammo_left = std::max(counted.gadget_ammo_left, 0);
            if (weapon->ammo()) counted.gadget_ammo_left += weapon->ammo()->GetCurrentAmmo();
        }
        // These figures are overwritten and not summed, so the last matching weapon counts, and
        // the main weapon can be it.
        if (weapon->HasFreezingEffect()) {
            counted.freeze_used = used;
            counted.opponent_frozen = weapon->BulletHitsInRound();
        }
        if (weapon->HasStunEffect()) {
            counted.stun_used = used;
            counted.opponent_stunned = weapon->BulletHitsInRound();
        }
        if (weapon->shieldBehaviour()) counted.shield_used = weapon->TurnedOnInFight();
    }
    CarPartWeapon* gun = mainWeapon();
    counted.powershot = gun && gun->chargeBehaviour() ? gun->chargeBehaviour()->GetFightUseCount() : -1;
    counted.continuousShot =
        gun && gun->ammo() && gun->ContinuousShoot() ? gun->ContinuousShotUsedNumber() : -1;
    return counted;
}
