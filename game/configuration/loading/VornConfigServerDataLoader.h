#pragma once

#include "engine/time/Task.h"
#include "game/configuration/loading/ADataLoader.h"
#include "game/configuration/loading/GeneratedFileSettings.h"
#include "game/configuration/loading/VornConfigServerSettings.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Gets the balance document from the configuration service, else the copy that the device kept of it, else
/// the one that the game brings along. Nothing is used or kept that could not be read or allows no fight.
class VornConfigServerDataLoader : public ADataLoader {
public:
    /// No document could be had at all.
    Event<> OnConfigDataLoadError;

    /// None when even the game's own copy fails.
    Task<Document> LoadAsync();
    // Without asking the service, and so complete at once
    Task<Document> LoadCachedDataAsync() { return Task<Document>::Done(TryLoadCachedConfig()); }
    Task<Document> LoadDefaultDataAsync() { return Task<Document>::Done(TryLoadDefaultConfig()); }

    void ClearConfigCache();
    void ClearUserCache();
    std::string GetServerUrl(VornConfigServerSettings::EServerType type) const {
        return m_configServerSettings->UrlOf(type);
    }
    bool IsValid(std::vector<std::string>& errors) const override;

    static void Describe(auto& loader) {
        ADataLoader::Describe(loader);
        loader("m_configServerSettings", &VornConfigServerDataLoader::m_configServerSettings);
        loader("m_fileSettings", &VornConfigServerDataLoader::m_fileSettings);
    }

private:
    // None when the service didn't help
    Task<Document> LoginToVornServer();
    Task<Document> LoadConfigData(std::string clientId, std::string dataVersion);
    Task<Document> LoadConfigFromServer(std::string clientId, std::string dataVersion);
    Document OnGameConfig(const std::string& text, const std::string& dataVersion);

    Document TryLoadCachedConfig();
    /// What the device kept, or none; forgotten when it cannot be read.
    Document LoadKeptData();
    Document TryLoadDefaultConfig();

    Ref<VornConfigServerSettings> m_configServerSettings;
    Ref<GeneratedFileSettings> m_fileSettings;
};

}  // namespace VModules::GameConfiguration::ConfigLoader
