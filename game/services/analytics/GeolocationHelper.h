#pragma once

#include "game/core/Service.h"

/// Knows the country that the player is in.
class GeolocationHelper : public Service<GeolocationHelper> {};
