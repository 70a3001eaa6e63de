#pragma once

#include <optional>

#include "engine/base/Numbers.h"
#include "engine/base/Value.h"

namespace VModules::Analytics {

/// A value that has waited in the queue is a text, whatever it was.
inline std::optional<double> NumberIn(const Value& value) {
    return ParseNumber<double>(value.Text());
}

}  // namespace VModules::Analytics
