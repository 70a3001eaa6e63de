#pragma once

#include <memory>
#include <string_view>
#include <type_traits>

#include "engine/objects/ValueType.h"

class BehaviourConstraint;
class BehaviourNode;
class BehaviourService;

/// What behaviour trees may be built of. `Base` is a node, a constraint or a service.
template <class Base>
struct BehaviourClass {
    std::unique_ptr<Base> (*make)();
    void* (*own)(Base* made);
    Description description;

    static void Add(std::string_view name, BehaviourClass own);
    /// Null for an unknown name.
    static const BehaviourClass* Named(std::string_view name);
    static std::string Nearest(std::string_view name);
};

/// `static const KnownBehaviour<WaitAction> known("WaitAction");` for nodes, constraints and services.
template <class T>
class KnownBehaviour {
public:
    explicit KnownBehaviour(std::string_view name) {
        using Base = std::conditional_t<std::is_base_of_v<BehaviourNode, T>, BehaviourNode,
                                        std::conditional_t<std::is_base_of_v<BehaviourService, T>,
                                                           BehaviourService, BehaviourConstraint>>;
        BehaviourClass<Base>::Add(
            name, {[]() -> std::unique_ptr<Base> { return std::make_unique<T>(); },
                   [](Base* made) -> void* { return static_cast<T*>(made); }, Description::Make<T>()});
    }
};
