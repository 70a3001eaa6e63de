/*
 * Registers the TutorialController type by name through one static object.
 */
#include "game/garage/TutorialController.h"

#include "engine/objects/Known.h"

static const Known<TutorialController> known("TutorialController");
