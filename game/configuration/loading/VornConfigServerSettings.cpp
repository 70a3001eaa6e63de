#include "game/configuration/loading/VornConfigServerSettings.h"

namespace VModules::GameConfiguration::ConfigLoader {

static const KnownAsset<VornConfigServerSettings> known("VornConfigServerSettings");

bool VornConfigServerSettings::IsValid(std::vector<std::string>& errors) const {
    const size_t before = errors.size();
    if (serverOptions.empty()) errors.emplace_back("At least 1 server option has to be set");
    if (selectedServerAppId.find_first_not_of(" \t\r\n") == std::string::npos)
        errors.emplace_back("the selected server option has to have 'appId' defined");
    return errors.size() == before;
}

}  // namespace VModules::GameConfiguration::ConfigLoader
