/*
 * Shifts com by the arena's _centerOfMass once, on the first run; without an arena the body is
 * left alone.
 */
#include "game/cars/body/SetCenterOfMass.h"

#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "game/arena/ArenaController.h"

static const Known<SetCenterOfMass> known("SetCenterOfMass");

void SetCenterOfMass::OnFirstRun() {
    if (ArenaController* arena = ArenaController::m_instance)
        rb->centerOfMass(com + Vector2{0, arena->_centerOfMass});
}
