#pragma once

#include "engine/objects/Component.h"
#include "game/core/EventManager.h"

class Label;

/// A player has a new score in a deathmatch.
struct PlayerScored : GameEvent {
    PlayerScored(int playerIndex, int totalScore) : playerIndex(playerIndex), totalScore(totalScore) {}
    int playerIndex;
    int totalScore;
};

/// Shows one player's score.
class ScoreElement : public Component {
public:
    void OnPlayerScored(const PlayerScored& score);

    void OnCreate() override;
    void OnEnable() override;

    static void Describe(auto& element) { element("playerIndex", &ScoreElement::playerIndex); }

private:
    int playerIndex = 1;
    Ref<Label> m_text;
};
