#pragma once

#include <functional>
#include <string>

#include "engine/base/Value.h"
#include "engine/outside/Outside.h"

/// Collects a few events of its own. It knows numbers and texts.
class SecondAnalytics : public Outside<SecondAnalytics> {
public:
    /// The status when all is well.
    static constexpr const char* available = "Available";

    /// Answers later, on the main thread.
    virtual void CheckDependencies(std::function<void(const std::string& status)> reply) = 0;
    virtual void LogEvent(const std::string& name, const ValueMap& parameters) = 0;
};
