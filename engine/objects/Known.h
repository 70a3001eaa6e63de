#pragma once

#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/ValueType.h"

/// What the engine knows of a component class.
class Class {
public:
    enum Handler : unsigned {
        FixedStep = 1,
        Frame = 2,
        LateFrame = 4,
        RectChanged = 8,
        Contacts = 16,
        Triggers = 32,
        ChildrenChanged = 64,
        Drawn = 128,  // counts for the order of drawing
    };

    std::string name;
    const std::type_info* type = nullptr;
    Description description;
    int order = 0;
    unsigned handlers = 0;
    Component* (*make)() = nullptr;
    /// The component as its own class sees it, which fields and methods start from.
    void* (*own)(Component* component) = nullptr;

    /// Throws for a class that nobody made known.
    static const Class& Of(const std::type_info& type);
    static const Class* Named(std::string_view name);
    static std::vector<const Class*> All();

    // Kept by the engine: who gets handlers now, in the order of enabling.
    mutable std::vector<Component*> on;

private:
    template <class T>
    friend class Known;
    static Class& New(std::string_view name, const std::type_info& type);
};

/// Makes a component class known to content and code: `static const Known<Stomp> known("Stomp");` in its
/// .cpp.
template <class T>
class Known {
public:
    explicit Known(std::string_view name) {
        Class& own = Class::New(name, typeid(T));
        own.order = T::order;
        own.make = []() -> Component* { return new T; };
        own.own = [](Component* component) -> void* { return static_cast<T*>(component); };
        own.handlers =
            (Handles(&T::OnFixedStep, &Component::OnFixedStep) ? Class::FixedStep : 0) |
            (Handles(&T::OnFrame, &Component::OnFrame) ? Class::Frame : 0) |
            (Handles(&T::OnLateFrame, &Component::OnLateFrame) ? Class::LateFrame : 0) |
            (Handles(&T::OnRectChanged, &Component::OnRectChanged) ? Class::RectChanged : 0) |
            (Handles(&T::OnChildrenChanged, &Component::OnChildrenChanged) ? Class::ChildrenChanged : 0) |
            (Handles(&T::OnContactBegin, &Component::OnContactBegin) ||
                     Handles(&T::OnContactStay, &Component::OnContactStay) ||
                     Handles(&T::OnContactEnd, &Component::OnContactEnd)
                 ? Class::Contacts
                 : 0) |
            (Handles(&T::OnTriggerEnter, &Component::OnTriggerEnter) ||
                     Handles(&T::OnTriggerStay, &Component::OnTriggerStay) ||
                     Handles(&T::OnTriggerExit, &Component::OnTriggerExit)
                 ? Class::Triggers
                 : 0) |
            (requires { typename T::IsDrawn; } ? Class::Drawn : 0);
        own.description = Description::Make<T>();
    }

private:
    /// An inherited handler still has the type of a member of Component.
    template <class Own, class Inherited>
    static constexpr bool Handles(Own, Inherited) {
        return !std::is_same_v<Own, Inherited>;
    }
};
