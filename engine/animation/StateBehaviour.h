#pragma once

#include <memory>
#include <string_view>
#include <typeinfo>

#include "engine/objects/ValueType.h"

class Animator;

/// Code that lives with a state of an animation machine. Each animator has a set of its own, so that fields
/// may refer to objects by paths seen from the animator. It describes its fields like a component, makes
/// itself known with `static const KnownStateBehaviour<Flight> known("Flight");` and stands in the machine's
/// state:
///
///     "Flying": { "clip": "points/fly", "Flight": { "m_id": "heartFly" } }
class StateBehaviour : public Living {
public:
    virtual void OnStateEntered(Animator& animator) {}
    /// `loops` is how often the clip has played: 1.25 is the second loop's first quarter. It goes on growing
    /// when a clip that does not loop has ended.
    virtual void OnStateUpdated(Animator& animator, float loops) {}
    virtual void OnStateLeft(Animator& animator) {}

    /// By which `Animator::Behaviour` tells several of one class apart.
    virtual std::string_view id() const { return {}; }
};

class StateBehaviours {
public:
    struct Class {
        std::unique_ptr<StateBehaviour> (*make)();
        void* (*own)(StateBehaviour* behaviour);
        Description description;
    };
    static void Add(std::string_view name, Class own);
    /// Null for an unknown name.
    static const Class* Named(std::string_view name);
    static std::string Nearest(std::string_view name);
};

template <class T>
class KnownStateBehaviour {
public:
    explicit KnownStateBehaviour(std::string_view name) {
        StateBehaviours::Add(name,
                             {[]() -> std::unique_ptr<StateBehaviour> { return std::make_unique<T>(); },
                              [](StateBehaviour* behaviour) -> void* { return static_cast<T*>(behaviour); },
                              Description::Make<T>()});
    }
};
