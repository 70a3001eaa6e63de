#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Description.h"

/// What the nodes of a tree share. Derive a component with typed fields; numbers that it describes can be
/// named in trees.
class Blackboard : public Component {};

/// A number in a tree: a constant such as 0.5, or the name of a described field of the blackboard.
class MemoryVariable {
public:
    MemoryVariable(float constant = 0) : m_constant(constant) {}
    explicit MemoryVariable(std::string entry) : m_entry(std::move(entry)) {}

    /// An entry that the blackboard doesn't have is an exception.
    float Get(const Blackboard* blackboard) const;

    const std::string& entry() const { return m_entry; }
    float constant() const { return m_constant; }

private:
    float m_constant = 0;
    std::string m_entry;
};

template <>
const ValueType& TypeOf<MemoryVariable>();
