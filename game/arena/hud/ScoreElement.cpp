/*
 * Starts its label at 0 and rewrites it when a score event names its player.
 */
#include "game/arena/hud/ScoreElement.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<ScoreElement> known("ScoreElement");

void ScoreElement::OnCreate() {
    m_text = Get<Label>();
    m_text->text("0");
}

void ScoreElement::OnEnable() {
    Listen(this, &ScoreElement::OnPlayerScored);
}

void ScoreElement::OnPlayerScored(const PlayerScored& score) {
    // The event carries the total, so nothing is added up here.
    if (score.playerIndex == playerIndex) m_text->text(std::to_string(score.totalScore));
}
