#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/base/Vector.h"

/// A repeatable source of random draws with arithmetic of its own, so that every machine draws the same.
class Random {
public:
    explicit Random(uint64_t seed = 1) { Seed(seed); }

    /// Draws that decide something in the game, made only on the main thread.
    static Random& Game();
    /// Draws for particles, shakes and other looks: with or without a picture the game stays the same.
    static Random& Looks();

    void Seed(uint64_t seed);
    uint32_t Next();

    /// From a up to, not including, b; a when b is not above it.
    int Range(int a, int b);
    /// From a to b, both included.
    float Range(float a, float b);
    /// From 0 to 1, both included.
    float Value() { return Range(0.0f, 1.0f); }
    /// One of the items, of which there must be some.
    auto& Among(auto& items) { return items[static_cast<size_t>(Range(0, static_cast<int>(items.size())))]; }
    /// Evenly spread over the unit disc.
    Vector2 InDisc();

private:
    uint64_t m_state = 0;
};
