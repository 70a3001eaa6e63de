/*
 * Copies pivot and size from the sprite to the rectangle once, at creation.
 */
#include "standins/ads/AsDrawn.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"

static const Known<AsDrawn> known("AsDrawn");

void AsDrawn::OnCreate() {
    auto* image = Get<Image>();
    // Without a picture the rectangle stays as it is.
    if (!image || !image->sprite()) return;
    object().MakeRect().pivot(image->sprite()->pivot());
    object().rect()->size(image->sprite()->size());
}
