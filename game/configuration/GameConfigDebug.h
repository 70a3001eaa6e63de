#pragma once

#include <exception>
#include <string_view>

namespace VModules::GameConfiguration {

/// The log lines of everything that gets the balance document.
struct GameConfigDebug {
    static void Log(std::string_view message);
    static void LogError(std::string_view message);
    static void LogException(const std::exception& problem);
};

}  // namespace VModules::GameConfiguration

using VModules::GameConfiguration::GameConfigDebug;
