#pragma once

#include <string>
#include <vector>

#include "engine/objects/Asset.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Where the configuration service answers, and as whom the game asks it.
class VornConfigServerSettings : public Asset {
public:
    enum class EServerType { DEVELOPMENT = 0, PRODUCTION = 1 };

    /// One of the entries to choose from.
    struct ConfigServerData {
        std::string serverName;
        std::string appId;
        EServerType serverType = EServerType::DEVELOPMENT;

        bool operator==(const ConfigServerData& other) const {
            return appId == other.appId && serverType == other.serverType;
        }
        static void Describe(auto& data) {
            data("serverName", &ConfigServerData::serverName);
            data("appId", &ConfigServerData::appId);
            data("serverType", &ConfigServerData::serverType);
        }
    };

    int requestTimeout = 4;  // seconds
    std::vector<ConfigServerData> serverOptions;
    int selectedIndex = 0;
    std::string selectedServerAppId;
    EServerType selectedServerType = EServerType::DEVELOPMENT;
    // "" where no service runs
    std::string productionAddress;
    std::string demonstrationAddress;

    /// Where the service of that type answers, and the selected one; "" where none runs.
    std::string UrlOf(EServerType type) const;
    std::string url() const { return UrlOf(selectedServerType); }
    /// Of the document in this version; "0.0.0" asks which is the newest.
    std::string UrlOfConfig(const std::string& dataVersion) const;

    /// Adds what is wrong to the errors.
    bool IsValid(std::vector<std::string>& errors) const;

    static void Describe(auto& settings) {
        settings("requestTimeout", &VornConfigServerSettings::requestTimeout);
        settings("serverOptions", &VornConfigServerSettings::serverOptions);
        settings("selectedIndex", &VornConfigServerSettings::selectedIndex);
        settings("selectedServerAppId", &VornConfigServerSettings::selectedServerAppId);
        settings("selectedServerType", &VornConfigServerSettings::selectedServerType);
        settings("productionAddress", &VornConfigServerSettings::productionAddress);
        settings("demonstrationAddress", &VornConfigServerSettings::demonstrationAddress);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
