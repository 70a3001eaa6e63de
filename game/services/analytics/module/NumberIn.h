#pragma once

#include <charconv>
#include <cmath>
#include <optional>

#include "engine/base/Value.h"

namespace VModules::Analytics {

/// A value that has waited in the queue is a text, whatever it was.
inline std::optional<double> NumberIn(const Value& value) {
    std::string text = value.Text();
    double number = 0;
    auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (problem != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) return {};
    return number;
}

}  // namespace VModules::Analytics
