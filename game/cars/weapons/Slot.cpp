/*
 * Turns the slot numbers of balance rows into SlotType by a switch, since the enum counts
 * differently: 0 becomes Disabled, itself 2.
 */
#include "game/cars/weapons/Slot.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"

static const Known<Slot> known("Slot");

SlotType Slot::getTypeFromInt(int value) {
    switch (value) {
        case 0:
            return SlotType::Disabled;
        case 1:
            return SlotType::Weapon;
        case 2:
            return SlotType::Gadget;
    }
    Log::Error("unsupported slot type {0}", value);
    return SlotType::Gadget;
}
