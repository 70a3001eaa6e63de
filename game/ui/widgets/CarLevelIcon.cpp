/*
 * Writes a zero-based level into a label, so 0 shows as 1; the rarity changes nothing.
 */
#include "game/ui/widgets/CarLevelIcon.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<CarLevelIcon> known("CarLevelIcon");

void CarLevelIcon::InitLevelIcon(int level, Cars::Rarity) {
    m_text->text(std::to_string(level + 1));
}
