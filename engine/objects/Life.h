#pragma once

#include <span>

#include "engine/objects/Component.h"
#include "engine/objects/Known.h"

/// Runs the handlers of all components: creation, enabling, first runs, steps, frames and the end.
class Life {
public:
    /// Creates and enables all that is active below these objects. Rethrows the first failure of an
    /// `OnCreate` when everything is done.
    static void Begin(std::span<Object* const> roots);
    /// After an object's switch, parent or scene changed: follows what is active in the tree now.
    static void ActiveChanged(Object& object);
    static void EnabledChanged(Component& component);
    static void Added(Component& component);

    static void Destroy(Object& object);
    static void Destroy(Component& component);
    static void DestroyAfter(Object& object, float seconds);
    /// The destruction stage; also runs when a scene closes.
    static void EndDestroyed();

    static void FirstRuns();
    static void FixedSteps();
    static void Frames();
    static void LateFrames();

    /// Logs an exception in a handler with object, class and handler.
    static void Report(const Component& component, const char* handler);

    static void SetScene(Object& object, Scene* scene);

    /// Grows when something drawn comes, goes or may have changed its place in the tree.
    static inline unsigned drawnVersion = 1;

private:
    struct Making;
    static bool MarkActive(Object& object, bool parentIsActive);
    static void Create(Component& component);
    static void SwitchOn(Component& component);
    static void SwitchOff(Component& component);
    static void Forget(Component& component);
    static void SwitchOffBelow(Object& object);
    static void Gather(Object& object, std::vector<Ref<Component>>& components);
    static void Doom(Object& object);
    static void End(Object& object);
    static void EndComponent(Component& component);
    static void Unlink(Object& object);
    template <class H>
    static void Pass(unsigned handler, const char* name, H call);
};
