/*
 * Runs a countdown and shows its remaining share as fill.
 */
#include "game/arena/hud/ReloadScript.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"

static const Known<ReloadScript> known("ReloadScript");

void ReloadScript::OnFrame() {
    // Also keeps a cooldown of 0 from dividing by zero.
    if (_currentTime <= 0) return;
    _currentTime = std::max(0.0f, _currentTime - Clock::frameTime());
    reloadImage->amount(_currentTime / _maxTime);
}
