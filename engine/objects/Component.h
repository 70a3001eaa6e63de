#pragma once

#include "engine/objects/Object.h"
#include "engine/objects/Ref.h"

class Class;
struct Contact;

/// A part of an object's behaviour. Override the handlers you need, publicly; a class pays only for those.
/// A class describes its fields and methods in `static void Describe(auto& fields)`, a derived one calls its
/// base's description first, and makes itself known in its own .cpp with `static const Known<Stomp>
/// known("Stomp");` (Known.h).
class Component : public Living {
public:
    /// The place in the order of steps and frames, lower first; equal places run by class name.
    static constexpr int order = 0;

    virtual ~Component() = default;

    Object& object() const { return *m_object; }

    /// The own switch. Off also stops handlers, but not routines.
    bool enabled() const { return m_enabled; }
    void enabled(bool value);
    /// Whether it gets its handlers: itself and everything above it is on.
    bool isOn() const { return m_isOn; }

    const Class& ownClass() const { return *m_class; }

    // Shortcuts to the object
    template <class T>
    T* Get() const {
        return m_object->Get<T>();
    }

    /// For whoever must forget this component: is called once, after its next `OnDisable` or at its end.
    void WhenSwitchedOff(void (*forget)(Component&)) { m_forget = forget; }

    // Life
    /// Once for each template, scene and settings file, after reading and before any copy, for inactive parts
    /// too. May run again on a template that is built from another one.
    virtual void OnAuthored() {}
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    /// Once, while on, before the first step or frame.
    virtual void OnFirstRun() {}
    virtual void OnDestroy() {}

    // Time
    virtual void OnFixedStep() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}

    // Tree
    virtual void OnParentChanged() {}
    /// A child of the own object was added, removed, moved among the others, or switched on or off.
    virtual void OnChildrenChanged() {}
    /// The size of the own interface rectangle or its place in the parent changed.
    virtual void OnRectChanged() {}

    // Physics, for colliders on this very object
    virtual void OnContactBegin(const Contact& contact) {}
    virtual void OnContactStay(const Contact& contact) {}
    virtual void OnContactEnd(const Contact& contact) {}
    virtual void OnTriggerEnter(const Contact& contact) {}
    virtual void OnTriggerStay(const Contact& contact) {}
    virtual void OnTriggerExit(const Contact& contact) {}

protected:
    Component() = default;

    /// For the engine's own components: called inside the call that destroys this one, before any reference
    /// to it tests false for others to see.
    virtual void OnDoomed() {}

private:
    friend class Object;
    friend class Class;
    friend class Life;
    friend class TreeReader;

    Object* m_object = nullptr;
    const Class* m_class = nullptr;
    void (*m_forget)(Component&) = nullptr;
    unsigned m_onSince = 0;     // number of the pass in which it was switched on
    unsigned m_onSequence = 0;  // moment of enabling, for a fixed order within a class
    bool m_enabled = true;
    bool m_isCreated = false;
    bool m_isOn = false;
    bool m_hasRun = false;
};

template <class T>
T* Object::Cast(Component* component) {
    if (!component->isAlive()) return nullptr;
    if constexpr (std::is_same_v<T, Component>)
        return component;
    else
        return dynamic_cast<T*>(component);
}

// Making and ending objects

/// A new active object in the parent's scene, or in the active one.
Object& CreateObject(std::string_view name, Object* parent = nullptr);

/// A new object with one component: how code makes a service.
template <class T>
T& Create(std::string_view name, Object* parent = nullptr) {
    return CreateObject(name, parent).Add<T>();
}

/// Copies a template or a living object with all below it. The copy is called "name(Clone)", keeps its local
/// place, and has run `OnCreate` and `OnEnable` when the call returns, if it is active.
Object& Copy(const Object& original, Object* parent = nullptr);

/// Copies the object a component belongs to and returns that component's copy.
template <class T>
T& Copy(const T& original, Object* parent = nullptr) {
    const Component& component = original;
    size_t index = 0;
    auto parts = component.object().components();
    while (parts[index].get() != &component) ++index;
    return dynamic_cast<T&>(*Copy(component.object(), parent).components()[index]);
}

/// References test false at once; `OnDisable`, `OnDestroy` and the end of memory follow in the destruction
/// stage of the frame. Null is ignored.
void Destroy(Object* object);
void Destroy(Component* component);
/// Counts scaled seconds, for inactive objects too.
void DestroyAfter(Object* object, float seconds);
