#include "game/cars/effects/SparklesController.h"

#include "engine/objects/Known.h"

static const Known<SparklesController> known("SparklesController");

void SparklesController::Add(const SparklesSpawnInfo&) {}
