#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/base/Guid.h"
#include "engine/base/OrderedMap.h"

/// One value of any plain type, which it keeps apart: 5 as int is not 5 as float.
class Value {
public:
    enum class Type { None, Bool, Int32, Int64, Float, Double, Text, Guid };

    Value() = default;
    Value(bool value) : m_value(value) {}
    Value(int32_t value) : m_value(value) {}
    Value(int64_t value) : m_value(value) {}
    Value(float value) : m_value(value) {}
    Value(double value) : m_value(value) {}
    Value(std::string value) : m_value(std::move(value)) {}
    Value(std::string_view value) : m_value(std::string(value)) {}
    Value(const char* value) : m_value(std::string(value)) {}
    Value(const ::Guid& value) : m_value(value) {}
    template <class E>
        requires std::is_enum_v<E>
    Value(E value) : Value(static_cast<std::underlying_type_t<E>>(value)) {}
    /// Other whole numbers and pointers would turn into something unexpected.
    template <class T>
    Value(T) = delete;

    Type type() const { return static_cast<Type>(m_value.index()); }

    /// Null when it has another type.
    template <class T>
    const T* Get() const {
        return std::get_if<T>(&m_value);
    }
    /// As shown to people and sent to services: "" for none, "True", "0.1", a GUID with its hyphens.
    std::string Text() const;

    bool operator==(const Value&) const = default;

private:
    std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, ::Guid> m_value;
};

using ValueMap = OrderedMap<Value>;
