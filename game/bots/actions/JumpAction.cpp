/*
 * Names JumpAction for behaviour trees; its Act sits in the header.
 */
#include "game/bots/actions/JumpAction.h"

static const KnownBehaviour<JumpAction> known("JumpAction");
