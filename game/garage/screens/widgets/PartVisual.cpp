/*
 * Puts a scaled-down copy of a weapon's prefab below its object, in place of the one before.
 */
#include "game/garage/screens/widgets/PartVisual.h"

#include "engine/base/Log.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/CarWeapons.h"
#include "game/core/ObjectUtilities.h"

static const Known<PartVisual> known("PartVisual");

void PartVisual::updateVisual(const std::string& partId, bool available) {
    TransformExtentions::RemoveAllChildren(object());
    if (partId.empty()) return;
    Ref<CarWeapons> weapons = Load<CarWeapons>("Car Weapons");
    CarPartWeapon* weapon = weapons ? weapons->getById(partId) : nullptr;
    // A missing asset and an unknown id both end here, with the old preview already gone.
    if (!weapon) return Log::Error("no prefab for name {0}", partId);
    Object& preview = Copy(weapon->object(), &object());
    preview.localPosition(Vector3());
    preview.localAngle(0);
    preview.localScale({0.5f, 0.5f});
    if (available) return;
    // The preview is a copy, so fading its sprites leaves the prefab's colours as they are.
    for (SpriteRenderer* part : preview.GetAllBelow<SpriteRenderer>())
        part->color(part->color().WithAlpha(0.32f));
}
