/*
 * Keeps the numbers of a healing gadget for others to read; it heals nobody itself.
 */
#pragma once

#include "engine/objects/Component.h"

/// Makes a weapon a healing gadget.
class HealBehaviour : public Component {
public:
    float GetDuration() const { return m_duration; }
    float GetHealing() const { return m_healAmount; }
    // Replaces the amount from the template and takes any value as it is, with no lower limit.
    void SetHeal(float value) { m_healAmount = value; }
    bool SpawnInCarCentre() const { return m_spawnInCarCentre; }

    static void Describe(auto& heal) {
        heal("m_duration", &HealBehaviour::m_duration);
        heal("m_spawnInCarCentre", &HealBehaviour::m_spawnInCarCentre);
        heal("m_healAmount", &HealBehaviour::m_healAmount);
    }

private:
    float m_duration = 0;
    bool m_spawnInCarCentre = true;
    float m_healAmount = 0;
};
