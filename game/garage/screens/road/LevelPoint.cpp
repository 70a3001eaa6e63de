/*
 * Writes a threshold on a road marker and switches between its two looks, reached or still ahead.
 */
#include "game/garage/screens/road/LevelPoint.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<LevelPoint> known("LevelPoint");

void LevelPoint::SetRep(int threshold) {
    experienceText->text(std::to_string(threshold));
}

void LevelPoint::SetReached(bool isReached) {
    m_ahead->active(!isReached);
    m_reached->active(isReached);
}
