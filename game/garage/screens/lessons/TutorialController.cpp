#include "game/garage/screens/lessons/TutorialController.h"

#include "engine/objects/Known.h"

static const Known<TutorialController> known("TutorialController");
