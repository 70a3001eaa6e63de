/*
 * Turns a whole number into decimal text for its label.
 */
#include "game/ui/widgets/PlayerLevel.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<PlayerLevel> known("PlayerLevel");

void PlayerLevel::SetLevel(int level) {
    m_level->text(std::to_string(level));
}
