#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Asset.h"
#include "game/configuration/document/ConfigData.h"
#include "game/configuration/loading/GameConfigurationTracker.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Base of the settings that know where to get the balance document.
class ADataLoader : public Asset {
public:
    using Document = std::shared_ptr<const ConfigData>;

    /// Adds what is wrong with the settings to the errors.
    virtual bool IsValid(std::vector<std::string>& errors) const = 0;
    /// Lets analytics know which variant is played.
    void SetCurrentConfig(const std::string& name) { m_tracker->SetCurrentConfig(name); }

    static void Describe(auto& loader) { loader.Needed("m_tracker", &ADataLoader::m_tracker); }

protected:
    Ref<GameConfigurationTracker> m_tracker;
};

}  // namespace VModules::GameConfiguration::ConfigLoader
