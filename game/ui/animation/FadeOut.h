#pragma once

#include "engine/objects/Object.h"
#include "engine/time/Task.h"

/// The way out: a panel plays its own closing, all else lets touches through, fades and shrinks to `scale`.
/// Then it is switched off, and otherwise as before.
Task<> FadeOut(Ref<Object> object, float scale = 1);

/// For what was made only to fade: it is destroyed afterwards.
Task<> FadeAway(Ref<Object> object);
