/*
 * Makes CanvasGroup known to the engine under its name.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/objects/Known.h"

static const Known<CanvasGroup> known("CanvasGroup");
