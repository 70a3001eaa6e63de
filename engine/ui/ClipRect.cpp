/*
 * Makes ClipRect known to the engine under its name.
 */
#include "engine/ui/ClipRect.h"

#include "engine/objects/Known.h"

static const Known<ClipRect> known("ClipRect");
