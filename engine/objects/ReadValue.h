#pragma once

#include "engine/objects/ValueType.h"

/// What the JSON says, or a failure that names its place.
template <class V>
V ReadValue(const Json& json, Reader& reader) {
    V value = {};
    TypeOf<V>().Read(&value, json, reader);
    return value;
}
