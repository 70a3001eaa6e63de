/*
 * Each frame sets the size delta to the reference's size times both shares: 200 by 80 at 0.5 and 1
 * gives 100 by 80.
 */
#include "game/ui/fitters/ReferenceFitter.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

static const Known<ReferenceFitter> known("ReferenceFitter");

void ReferenceFitter::OnFrame() {
    if (!reference || !reference->rect()) return;
    object().MakeRect().sizeDelta(reference->rect()->size() * Vector2{widthPercent, heightPercent});
}
