#include "game/core/ObjectUtilities.h"

#include "engine/objects/Known.h"

static const Known<MobileDisable> knownMobileDisable("MobileDisable");
static const Known<ObjectReference> knownObjectReference("ObjectReference");
static const Known<RotationFreezer> knownRotationFreezer("RotationFreezer");
static const Known<DestroyScript> knownDestroyScript("DestroyScript");
static const Known<EmptyComponent> knownEmptyComponent("EmptyComponent");
static const Known<SceneOpener> knownSceneOpener("SceneOpener");

void TransformExtentions::RemoveAllChildren(const Object& parent) {
    for (Object* child : parent.children()) ::Destroy(child);
}

void MobileDisable::OnCreate() {
    for (auto& one : m_ObjectsToDisable) ::Destroy(one);
}
