#pragma once

#include <string>
#include <typeinfo>

#include "engine/objects/ValueType.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// What every row of the balance document has: a key within its section, and fields that can be asked for by
/// name.
struct ABaseConfigClass {
    std::string id;

    virtual ~ABaseConfigClass() = default;
    virtual const Description& description() const = 0;

    /// The value of a field other than the id. Throws when it is not exactly a T, or when the row has no such
    /// field and T is a plain number or truth value; otherwise false.
    template <class T>
    bool TryGetValue(std::string_view name, T& value) const {
        const void* own = ValueOf(name, typeid(T), std::is_arithmetic_v<T>);
        if (own) value = *static_cast<const T*>(own);
        return own != nullptr;
    }

    static void Describe(auto& row) { row("id", &ABaseConfigClass::id); }

private:
    const void* ValueOf(std::string_view name, const std::type_info& type, bool isRequired) const;
};

/// Base of the row class R.
template <class R>
struct ConfigRow : ABaseConfigClass {
    const Description& description() const override;  // made once, beside the document's own
};

}  // namespace VModules::GameConfiguration::ConfigLoader
