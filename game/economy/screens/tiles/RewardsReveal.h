#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

/// Brings in a row of rewards, one after another: each grows, and its amount counts up.
class RewardsReveal : public Component {
public:
    /// For the clip that has kept the row out of sight until now.
    void Reveal();

    static void Describe(auto& row) {
        row("m_apart", &RewardsReveal::m_apart);
        row("m_flips", &RewardsReveal::m_flips);
        row("Reveal", &RewardsReveal::Reveal);
    }

private:
    Routine BringIn(Ref<Object> reward, float delay);

    float m_apart = 0.12f;  // seconds
    bool m_flips = false;   // they turn in around their upright axis
};
