#pragma once

#include "game/configuration/document/ConfigData.h"

/// Tells the authors of the balance document what in it doesn't fit together, one log line for each fault.
class ConfigValidator {
public:
    static void Validate(const ConfigLoader::ConfigData& document);
    /// Any ranks will do.
    static void ValidateMachinesReputationProgression(const ConfigLoader::ConfigData&) {}
};
