#pragma once

#include <string>

#include "engine/objects/Asset.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Where the configuration service answers, and as whom the game asks it.
class VornConfigServerSettings : public Asset {
public:
    enum class EServerType { DEVELOPMENT = 0, PRODUCTION = 1 };

    int requestTimeout = 4;  // seconds
    std::string selectedServerAppId;
    EServerType selectedServerType = EServerType::DEVELOPMENT;
    // "" where no service runs
    std::string productionAddress;
    std::string demonstrationAddress;

    static void Describe(auto& settings) {
        settings("requestTimeout", &VornConfigServerSettings::requestTimeout);
        settings("selectedServerAppId", &VornConfigServerSettings::selectedServerAppId);
        settings("selectedServerType", &VornConfigServerSettings::selectedServerType);
        settings("productionAddress", &VornConfigServerSettings::productionAddress);
        settings("demonstrationAddress", &VornConfigServerSettings::demonstrationAddress);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
