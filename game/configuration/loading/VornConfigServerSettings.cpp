#include "game/configuration/loading/VornConfigServerSettings.h"

#include "engine/base/Blank.h"
#include "engine/device/DeviceFacts.h"
#include "engine/network/Https.h"

namespace VModules::GameConfiguration::ConfigLoader {

static const KnownAsset<VornConfigServerSettings> known("VornConfigServerSettings");

std::string VornConfigServerSettings::UrlOf(EServerType type) const {
    const std::string& address = type == EServerType::PRODUCTION ? productionAddress : demonstrationAddress;
    return address.empty() ? "" : address + "/configuration-feeder";
}

std::string VornConfigServerSettings::UrlOfConfig(const std::string& dataVersion) const {
    return url() + "/config?coordinate.appId=" + Https::Encode(selectedServerAppId) +
           "&protocolVersion=2.0&coordinate.appVersion=" + Https::Encode(DeviceFacts::Own().version) +
           "&coordinate.dataVersion=" + Https::Encode(dataVersion);
}

bool VornConfigServerSettings::IsValid(std::vector<std::string>& errors) const {
    const size_t before = errors.size();
    if (serverOptions.empty()) errors.emplace_back("At least 1 server option has to be set");
    if (IsBlank(selectedServerAppId))
        errors.emplace_back("the selected server option has to have 'appId' defined");
    return errors.size() == before;
}

}  // namespace VModules::GameConfiguration::ConfigLoader
