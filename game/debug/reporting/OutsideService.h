#pragma once

#include <string>

#include "engine/network/Https.h"

/// How suites reach the developers' own services, none of whose hosts or accounts are part of the game.
namespace OutsideService {

/// From an environment variable; "" when it isn't set.
std::string Setting(const char* variable);
/// No frame runs meanwhile. Throws when no right answer has come after ten seconds.
HttpsReply Ask(HttpsRequest request);

}  // namespace OutsideService
