/*
 * Gives each of the three relays a `Known` entry under its class name.
 */
#include "game/garage/screens/upgrade/EvolveRelays.h"

#include "engine/objects/Known.h"

static const Known<StarsGroupEvolve> knownStars("StarsGroupEvolve");
static const Known<StarEvolve> knownStar("StarEvolve");
static const Known<UnlockGroupInfo> knownUnlock("UnlockGroupInfo");
