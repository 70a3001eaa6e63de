/*
 * Gives each module its own logger type whose lines start with a coloured prefix. The prefix is a
 * template argument, so `AnalyticsDebug`, `AdsDebug` and `UserConsentDebug` share the code but are
 * separate types without any state.
 */
#pragma once

#include <exception>

#include "engine/base/Log.h"
#include "engine/base/LongLines.h"

/// The log lines of a module, which all begin alike.
template <const char* prefix>
struct ModuleLog {
    // The text is formatted first and then handed on as an argument, so braces within a logged
    // value aren't part of the outer pattern. The leading colons are needed because `Log` alone
    // means this method here.
    static void Log(std::string_view text, const auto&... arguments) {
        ::Log::Info("{0}{1}", prefix, Format(text, arguments...));
    }
    /// For whole records and maps, which would flood the terminal.
    static void LogLong(std::string_view text, const auto&... arguments) {
        // Must be alive while the line is written, so it stands before the call and ends with the
        // method.
        LongLines longLines;
        Log(text, arguments...);
    }
    static void LogWarning(std::string_view text, const auto&... arguments) {
        ::Log::Warning("{0}{1}", prefix, Format(text, arguments...));
    }
    static void LogError(std::string_view text, const auto&... arguments) {
        ::Log::Error("{0}{1}", prefix, Format(text, arguments...));
    }
    // The message goes in as an argument, since it may contain braces that are no placeholders.
    static void LogException(const std::exception& problem) { LogError("{0}", problem.what()); }
};

namespace VModules::Analytics {
// A template can take the array's address as its argument because the array has static storage.
// The same name is used again below, which works as each one has its own namespace.
inline constexpr char logPrefix[] = "<color=#00B6FF>[Analytics Module] </color>";
using AnalyticsDebug = ModuleLog<logPrefix>;
}  // namespace VModules::Analytics

namespace VModules::Ads {
inline constexpr char logPrefix[] = "<color=#03E271>[Ads Module] </color>";
using AdsDebug = ModuleLog<logPrefix>;
}  // namespace VModules::Ads

namespace VModules::UserConsent {
inline constexpr char logPrefix[] = "<color=#DB8C83>[User Consent] </color>";
using UserConsentDebug = ModuleLog<logPrefix>;
}  // namespace VModules::UserConsent
