/*
 * Registers the small scene components under their names and holds the operations on objects that
 * are not inline in the header.
 */
#include "game/core/ObjectUtilities.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

static const Known<MobileDisable> knownMobileDisable("MobileDisable");
static const Known<ObjectReference> knownObjectReference("ObjectReference");
static const Known<RotationFreezer> knownRotationFreezer("RotationFreezer");
static const Known<DestroyScript> knownDestroyScript("DestroyScript");
static const Known<EmptyComponent> knownEmptyComponent("EmptyComponent");
static const Known<SceneOpener> knownSceneOpener("SceneOpener");

void TransformExtentions::RemoveAllChildren(const Object& parent) {
    // Destroyed children stay in the list until the end of the frame, so it can be walked while
    // they are being ended.
    for (Object* child : parent.children()) ::Destroy(child);
}

void TransformExtentions::FillParent(Object& element) {
    element.localScale({1, 1});
    element.localAngle(0);
    Rectangle& rect = element.MakeRect();
    rect.anchorMin({0, 0});
    // Anchors on the parent's opposite corners with zero offsets keep the edges together.
    rect.anchorMax({1, 1});
    rect.offsetMin({0, 0});
    rect.offsetMax({0, 0});
}

void MobileDisable::OnCreate() {
    for (auto& one : m_ObjectsToDisable) ::Destroy(one);
}
