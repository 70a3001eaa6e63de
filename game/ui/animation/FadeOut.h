#pragma once

#include "engine/objects/Object.h"
#include "engine/time/Task.h"

/// The way out for what is about to be destroyed or switched off: a panel plays its own closing, all else
/// lets touches through, fades and shrinks to `scale`. At the end it is as before, so take it away at once.
Task<> FadeOut(Ref<Object> object, float scale = 1);

/// For what was made only to fade: it is destroyed afterwards.
Task<> FadeAway(Ref<Object> object);
