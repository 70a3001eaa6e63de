#pragma once

#include <string>
#include <utility>

#include "engine/base/Blank.h"

/// The id of a machine, as a field of its own kind.
class CarId {
public:
    CarId(std::string id = "") : m_id(std::move(id)) {}

    const std::string& id() const { return m_id; }
    void id(std::string value) { m_id = std::move(value); }
    /// Also when it holds nothing but white space.
    bool isEmpty() const { return IsBlank(m_id); }
    const std::string& ToString() const { return m_id; }

    static void Describe(auto& car) { car("m_id", &CarId::m_id); }

private:
    std::string m_id;
};
