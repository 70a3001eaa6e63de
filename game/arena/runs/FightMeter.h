#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/objects/Component.h"
#include "game/core/Order.h"

class Car;

/// Watches fights for those who tune the game, and ends a run whose fight never ends.
class FightMeter : public Component {
public:
    static constexpr int order = Order::hud;

    struct Side {
        std::map<std::string, float> damage;  // received, by what it came from
        float standing = 0;                   // seconds
        float health = 0;
    };

    uint64_t seed = 0;  // of the fight that runs

    /// Adds one to the fight scene.
    static FightMeter& Add();
    const Side& side(int player) const { return m_sides[player - 1]; }

    void OnFixedStep() override;

private:
    Side m_sides[2];
};
