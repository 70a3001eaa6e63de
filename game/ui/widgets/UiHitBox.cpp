/*
 * Makes the invisible, mesh-less hit area known by name.
 */
#include "game/ui/widgets/UiHitBox.h"

#include "engine/objects/Known.h"

static const Known<UiHitBox> known("UiHitBox");
