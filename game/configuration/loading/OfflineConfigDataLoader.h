#pragma once

#include "game/configuration/loading/ADataLoader.h"
#include "game/configuration/loading/GeneratedFileSettings.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Gets one of several balance documents that the game brings along, to try them out without a service.
class OfflineConfigDataLoader : public ADataLoader {
public:
    Ref<GeneratedFileSettings> fileSettings;

    /// The variant of this device. None, with an error line, when it can't be had.
    Document Load();
    bool IsValid(std::vector<std::string>& errors) const override;

    static void Describe(auto& loader) {
        ADataLoader::Describe(loader);
        loader("fileSettings", &OfflineConfigDataLoader::fileSettings);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
