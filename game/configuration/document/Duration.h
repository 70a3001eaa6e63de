#pragma once

#include <string>
#include <string_view>

namespace VModules::GameConfiguration::SpecialTypes {

/// A length of time in the balance document.
class Duration {
public:
    enum class Interval { SECOND = 0, MINUTE = 1, HOUR = 2, DAY = 3, WEEK = 4 };

    float secondsValue = 0;

    Duration() = default;
    Duration(float seconds) : secondsValue(seconds) {}
    /// "90 sec", "2 hours", "1.5 d"; throws for anything else.
    explicit Duration(std::string_view text);

    operator float() const { return secondsValue; }
    /// In the largest unit that fits: "1.5 minutes"; "" for less than a second.
    std::string ToString() const;

    static void Describe(auto& duration) { duration("secondsValue", &Duration::secondsValue); }
};

}  // namespace VModules::GameConfiguration::SpecialTypes

namespace VModules::GameConfiguration::ConfigLoader {
using SpecialTypes::Duration;
}
