#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/core/Order.h"

class BotContext;
class Car;

/// Watches fights for those who tune the game, and ends a run whose fight never ends.
class FightMeter : public Component {
public:
    static constexpr int order = Order::hud;

    struct Side {
        std::map<std::string, float> damage;  // received, by what it came from
        int hits = 0;                         // by the opponent; a beam or a cloud is one while it lasts
        int dodges = 0;
        float standing = 0;  // seconds
        Vector2 spot;        // which it has not left for `onSpot` seconds
        float onSpot = 0;
        float longestOnSpot = 0;
        float aloft = 0;  // seconds since a wheel last touched the ground
        float longestAloft = 0;
        int jumps = 0;
        int stompsBefore = 0;  // the latest jump
        int mostStomps = 0;    // out of one jump
        float inBand = 0;      // seconds in which its bot was where it wanted to be
        float health = 0;
        bool isBeingHit = false;
    };

    /// Adds one to the fight scene.
    static FightMeter& Add();
    /// Gives the run's next fight a seed of its own, by which `--fight` plays it again alone.
    void SeedFight(size_t foughtBefore);
    uint64_t seed() const { return m_seed; }
    const Side& side(int player) const { return m_sides[player - 1]; }

    void OnFirstRun() override;
    void OnFixedStep() override;

private:
    static void WatchCar(Car& car, Side& side, float dt);
    static void WatchMoves(Car& car, Side& side);
    static void WatchBot(const BotContext& bot, Side& side, float dt);

    std::vector<Ref<BotContext>> m_bots;
    Side m_sides[2];
    uint64_t m_seed = 0;
};
