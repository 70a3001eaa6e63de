#pragma once

#include <string_view>
#include <vector>

#include "engine/time/Routine.h"
#include "game/leagues/CompetitiveLeagueController.h"

class Label;

/// Writes the time that a league has left into the label, as {0} of the pattern, and at last that it is over.
/// What stands around the time leaves with it.
Routine CountLeagueDown(Component& owner, Ref<Label> label, CompetitiveLeagueController::League league,
                        std::string_view pattern, std::vector<Ref<Object>> around = {});
