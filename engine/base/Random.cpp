/*
 * Makes repeatable draws from one 64-bit state: Seed sets it, Next advances it and gives 32 bits,
 * and the ranges scale those by multiplication.
 */
#include "engine/base/Random.h"

Random& Random::Game() {
    static Random random(0x9e3779b97f4a7c15);
    return random;
}

Random& Random::Looks() {
    static Random random(0xd1b54a32d192ed03);
    return random;
}

void Random::Seed(uint64_t seed) {
    m_state = seed * 0x9e3779b97f4a7c15 + 0x632be59bd9b4e019;
    Next();
}

// A linear congruence whose upper bits are mixed by a shift that they choose themselves.
uint32_t Random::Next() {
    uint64_t old = m_state;
    m_state = old * 6364136223846793005u + 1442695040888963407u;
    uint32_t mixed = static_cast<uint32_t>(((old >> 18) ^ old) >> 27);
    uint32_t turn = static_cast<uint32_t>(old >> 59);
    // The masked left shift becomes 0 for a turn of 0, where a shift by 32 would be undefined.
    return mixed >> turn | mixed << (-turn & 31);
}

int Random::Range(int a, int b) {
    if (b <= a) return a;
    uint64_t span = static_cast<uint64_t>(static_cast<int64_t>(b) - a);
    return static_cast<int>(a + static_cast<int64_t>(Next() * span >> 32));
}

float Random::Range(float a, float b) {
    constexpr uint32_t steps = 1u << 24;
    // There are steps + 1 outcomes, so that b itself can come up.
    uint32_t step = static_cast<uint32_t>((static_cast<uint64_t>(Next()) * (steps + 1)) >> 32);
    return step == steps ? b : a + (b - a) * (static_cast<float>(step) / steps);
}

Vector2 Random::InDisc() {
    // The root evens out the area: a quarter of the draws fall within radius 0.5.
    float radius = std::sqrt(Value());
    return Vector2::FromAngle(Range(0.0f, 360.0f)) * radius;
}
