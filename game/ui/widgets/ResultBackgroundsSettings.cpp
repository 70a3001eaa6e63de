/*
 * Looks up a template by type and status and swaps a parent's children for a stretched copy of it.
 */
#include "game/ui/widgets/ResultBackgroundsSettings.h"

#include "engine/ui/Rectangle.h"
#include "game/core/ObjectUtilities.h"

static const KnownAsset<ResultBackgroundsSettings> known("ResultBackgroundsSettings");

Object* ResultBackgroundsSettings::GetTemplate(Type type, Status status) const {
    // The first set of a type wins; later duplicates are not reached.
    for (const BackgroundsSet& set : m_backgrounds)
        if (set.type == type) return status == Status::Won ? set.wonTemplate : set.defeatTemplate;
    return nullptr;
}

Object* ResultBackgroundsSettings::AddToParent(Object& parent, Type type, Status status) const {
    // Comes before the look-up, so a missing template leaves no old background.
    for (Object* child : parent.children()) Destroy(child);
    Object* original = GetTemplate(type, status);
    if (!original) return nullptr;
    Object& copy = Copy(*original, &parent);
    TransformExtentions::FillParent(copy);
    return &copy;
}
