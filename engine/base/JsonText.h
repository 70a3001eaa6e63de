#pragma once

#include <string>
#include <string_view>

#include "engine/base/Value.h"

/// JSON without a document in between, for maps that are written often. Numbers with a fraction keep their
/// point, GUIDs become texts.
std::string JsonText(const ValueMap& map);
std::string JsonText(const Value& value);
