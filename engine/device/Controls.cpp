/*
 * Loads the controls on first use and keeps the result for good, a null one included.
 */
#include "engine/device/Controls.h"

static const KnownAsset<Controls> known("Controls");

const Controls* Controls::Own() {
    static const Ref<Controls> own = Load<Controls>("Controls");
    return own;
}
