#pragma once

#include <vector>

#include "game/arena/modes/GameModeManager.h"

class Label;

/// Says who has won a fight and why. It decides nothing.
class FightVerdict : public Component {
public:
    /// While the cars still stand in the arena. Without one it says nothing.
    void Tell(const GameModeManager::State& state);

    static void Describe(auto& verdict) {
        verdict("m_winners", &FightVerdict::m_winners);
        verdict("m_reasons", &FightVerdict::m_reasons);
    }

private:
    std::vector<Ref<Label>> m_winners;
    std::vector<Ref<Label>> m_reasons;
};
