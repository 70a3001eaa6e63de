/*
 * Plays its clip while the width is below a limit, checking at enabling and at each resize.
 */
#include "game/ui/widgets/NarrowPose.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

static const Known<NarrowPose> known("NarrowPose");

void NarrowPose::OnEnable() {
    ClipPlayer::OnEnable();
    OnRectChanged();
}

void NarrowPose::OnRectChanged() {
    bool isNarrow = object().MakeRect().size().x < m_below;
    // Leaves a clip that already fits the width alone.
    if (isNarrow == isPlaying()) return;
    isNarrow ? Play() : Stop();
}
