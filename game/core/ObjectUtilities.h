#pragma once

#include <functional>
#include <vector>

#include "engine/objects/Component.h"

// Small operations and components that scenes and templates use everywhere.

namespace TransformExtentions {
/// They stay among the children until the end of the frame.
void RemoveAllChildren(const Object& parent);
/// Gives it exactly its parent's rectangle, unscaled and upright.
void FillParent(Object& element);
inline void Destroy(Object* object) {
    ::Destroy(object);
}
}  // namespace TransformExtentions

namespace SceneObjectExtensions {
inline void SetLayerRecursively(Object& object, int layer) {
    object.SetLayerOfAll(layer);
}
inline void SetLayerForChildren(const Object& parent, int layer) {
    for (Object* child : parent.children()) child->SetLayerOfAll(layer);
}
}  // namespace SceneObjectExtensions

/// Ends objects that are there only for whoever builds the scene.
class MobileDisable : public Component {
public:
    void OnCreate() override;
    static void Describe(auto& own) { own("m_ObjectsToDisable", &MobileDisable::m_ObjectsToDisable); }

private:
    std::vector<Ref<Object>> m_ObjectsToDisable;
};

/// Keeps references that others ask for by number.
class ObjectReference : public Component {
public:
    std::vector<Ref<Object>> references;

    /// None beyond the last one.
    Object* GetReference(size_t index) const {
        return index < references.size() ? references[index] : nullptr;
    }
    static void Describe(auto& own) { own("references", &ObjectReference::references); }
};

/// Keeps an object upright, whatever its parent does.
class RotationFreezer : public Component {
public:
    void OnCreate() override { UpdateRotation(); }
    void OnFrame() override { UpdateRotation(); }
    void UpdateRotation() { object().angle(m_freezedRotation.z); }
    static void Describe(auto& own) { own("m_freezedRotation", &RotationFreezer::m_freezedRotation); }

private:
    Vector3 m_freezedRotation;  // degrees; the plane knows only z
};

/// Lets clips and buttons end an object.
class DestroyScript : public Component {
public:
    void DestroyObject() { Destroy(&object()); }
    static void Describe(auto& own) { own("DestroyObject", &DestroyScript::DestroyObject); }
};

/// Somebody to run a routine.
class EmptyComponent : public Component {};

/// Where a scene binds the opening of others.
class SceneOpener : public Component {};

namespace VornholtExtensions {
/// Hands each call on to whoever is set.
struct UpdateCaller {
    std::function<void()> OnUpdate;
    void Update() const {
        if (OnUpdate) OnUpdate();
    }
};
}  // namespace VornholtExtensions

namespace MobileUtilities {
/// A game that runs is always the game itself, never a tool that shows it.
constexpr bool IsOnMobile() {
    return true;
}
}  // namespace MobileUtilities
