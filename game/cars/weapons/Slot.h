#pragma once

#include <string>

#include "engine/objects/Component.h"

enum class SlotType { Weapon = 0, Gadget = 1, Disabled = 2 };

/// A place on a car where a weapon is mounted.
class Slot : public Component {
public:
    std::string installedWeaponId;
    SlotType type = SlotType::Weapon;
    int unlocksAt = -1;  // car level, counted from 0

    /// What balance rows call 0 disabled, 1 weapon, 2 gadget.
    static SlotType getTypeFromInt(int value);
    void setTypeFromInt(int value) { type = getTypeFromInt(value); }

    static void Describe(auto& slot) {
        slot("installedWeaponId", &Slot::installedWeaponId);
        slot("type", &Slot::type);
        slot("unlocksAt", &Slot::unlocksAt);
    }
};
