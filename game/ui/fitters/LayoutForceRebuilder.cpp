/*
 * Hands its object to the layout for a rebuild whenever it is called.
 */
#include "game/ui/fitters/LayoutForceRebuilder.h"

#include "engine/objects/Known.h"
#include "engine/ui/Layout.h"

static const Known<LayoutForceRebuilder> known("LayoutForceRebuilder");

void LayoutForceRebuilder::Rebuild() {
    Layout::Rebuild(object());
}
