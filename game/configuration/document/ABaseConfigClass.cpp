/*
 * Looks up a row's field by name in the row's description, checks its type and returns its address
 * for TryGetValue to copy from.
 */
#include "game/configuration/document/ABaseConfigClass.h"

#include <stdexcept>

using VModules::GameConfiguration::ConfigLoader::ABaseConfigClass;

const void* ABaseConfigClass::ValueOf(std::string_view name, const std::type_info& type,
                                      bool isRequired) const {
    // The id is treated like an unknown name: it throws if the value is required and gives null
    // otherwise.
    const Field* field = name == "id" ? nullptr : description().FieldNamed(name);
    if (!field) {
        if (isRequired) throw std::out_of_range("\"" + id + "\" has no field \"" + std::string(name) + "\"");
        return nullptr;
    }
    // The types must be identical, as the caller casts the address straight to T. An int field
    // asked for as a float throws instead of being converted.
    if (field->type->type() != type)
        throw std::invalid_argument("\"" + std::string(name) + "\" of \"" + id + "\" is a " +
                                    field->type->name());
    // Fields count from the row class, whose only base is this one.
    return field->Address(static_cast<const void*>(this));
}
