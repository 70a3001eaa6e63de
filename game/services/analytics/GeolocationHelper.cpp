#include "game/services/analytics/GeolocationHelper.h"

#include "engine/objects/Known.h"

static const Known<GeolocationHelper> known("GeolocationHelper");
