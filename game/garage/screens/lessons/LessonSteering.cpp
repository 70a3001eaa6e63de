/*
 * Checks the player's wheel control once, on the first run; an empty list hides the object.
 */
#include "game/garage/screens/lessons/LessonSteering.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "game/cars/control/PlayerCarController.h"

static const Known<LessonSteering> known("LessonSteering");

void LessonSteering::OnFirstRun() {
    object().active(std::ranges::count(m_shownFor, PlayerCarController::ChosenWheelControl()) > 0);
}
