/*
 * Writes the same number to both labels, and skips a label that the scene has not bound.
 */
#include "game/garage/screens/road/PlayerPosition.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<PlayerPosition> known("PlayerPosition");

void PlayerPosition::Init(int number) {
    if (m_positionText) m_positionText->text(std::to_string(number));
    if (m_positionTextVIP) m_positionTextVIP->text(std::to_string(number));
}
