#pragma once

#include <memory>
#include <string>

#include "engine/network/Https.h"
#include "engine/objects/Asset.h"
#include "game/configuration/document/ConfigData.h"
#include "game/configuration/loading/GameConfigurationTracker.h"
#include "game/configuration/loading/GeneratedFileSettings.h"
#include "game/configuration/loading/VornConfigServerSettings.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Gets the balance document from the configuration service, else the copy that the device kept of it, else
/// the one that the game brings along. Nothing is used or kept that could not be read or allows no fight.
class VornConfigServerDataLoader : public Asset {
public:
    using Document = std::shared_ptr<const ConfigData>;

    /// No document could be had at all.
    Event<> OnConfigDataLoadError;

    /// None when even the game's own copy fails.
    Task<Document> LoadAsync();
    /// Without asking the service.
    Document LoadCachedData();
    Document LoadDefaultData();

    void ClearConfigCache();
    void ClearUserCache();

    std::string GetServerUrl(VornConfigServerSettings::EServerType type) const;
    /// Adds what is wrong with the settings to the errors.
    bool IsValid(std::vector<std::string>& errors) const;

    static void Describe(auto& loader) {
        loader("m_tracker", &VornConfigServerDataLoader::m_tracker);
        loader("m_configServerSettings", &VornConfigServerDataLoader::m_configServerSettings);
        loader("m_fileSettings", &VornConfigServerDataLoader::m_fileSettings);
    }

private:
    /// None when the service didn't help.
    Task<Document> LoadFromService();
    /// The client's id and the newest version; "" for what could not be had.
    Task<std::string> GetClientId(std::string url);
    Task<std::string> GetDataVersion(std::string url);

    /// What the device kept, or none; forgotten when it cannot be read.
    Document LoadKeptData();
    std::string UrlOfConfig(const std::string& dataVersion) const;
    Document Parse(const std::string& text);

    Ref<GameConfigurationTracker> m_tracker;
    Ref<VornConfigServerSettings> m_configServerSettings;
    Ref<GeneratedFileSettings> m_fileSettings;
};

}  // namespace VModules::GameConfiguration::ConfigLoader
