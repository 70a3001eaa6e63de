/*
 * Loads the ads settings, picks the application key for the running platform and checks whether
 * the values are complete. Describe links each stored name to its field, private ids included. The
 * checks collect messages in a list that the caller passes in, so one run can report several
 * problems.
 */
#include "game/services/ads/AdsModuleSettings.h"

#include "engine/base/Blank.h"
#include "engine/device/DeviceFacts.h"

namespace VModules::Ads {

void AdsModuleSettings::Describe(auto& settings) {
    using Own = AdsModuleSettings;
    settings("m_IOSAppId", &Own::m_IOSAppId);
    settings("m_AndroidAppId", &Own::m_AndroidAppId);
    settings("debugMode", &Own::debugMode);
    settings("handleApplicationPauseAutomatically", &Own::handleApplicationPauseAutomatically);
    settings("shouldTrackNetworkState", &Own::shouldTrackNetworkState);
    settings("adColonySettings", &Own::adColonySettings);
    settings("adMobSettings", &Own::adMobSettings);
    settings("appLovinSettings", &Own::appLovinSettings);
    settings("facebookSettings", &Own::facebookSettings);
    settings("fyberSettings", &Own::fyberSettings);
    settings("hyprMXSettings", &Own::hyprMXSettings);
    settings("pangleSettings", &Own::pangleSettings);
    settings("furtherNetworkSettings", &Own::furtherNetworkSettings);
    settings("vungleSettings", &Own::vungleSettings);
    settings("myTargetSettings", &Own::myTargetSettings);
    // Needed, unlike the rest: AdsModule calls the tracker at every show without checking that
    // there is one.
    settings.Needed("adsModuleTracker", &Own::adsModuleTracker);
}

static const KnownAsset<AdsModuleSettings> known("AdsModuleSettings");

bool AdMobSettings::IsValid(std::vector<std::string>& errors) const {
    // An absent adapter needs no id, and one id is enough for a present one: Android filled in and
    // iOS blank passes. The message is added to those already in the list.
    if (!isAdapterPresent || !IsBlank(m_IOSAppId) || !IsBlank(m_AndroidAppId)) return true;
    errors.emplace_back("AdMod AppId has to be set for at least 1 platform");
    return false;
}

Ref<AdsModuleSettings> AdsModuleSettings::Load() {
    return ::Load<AdsModuleSettings>("Ads/Settings");
}

std::string AdsModuleSettings::applicationKey() const {
    const std::string& platform = DeviceFacts::Own().platform;
    return platform == "Android" ? m_AndroidAppId : platform == "iPhone" ? m_IOSAppId : "";
}

// Clears the list first, so messages the caller had in it are lost.
bool AdsModuleSettings::IsValid(std::vector<std::string>& errors) const {
    errors.clear();
    if (IsBlank(m_IOSAppId) && IsBlank(m_AndroidAppId))
        errors.emplace_back("AppId needs to be set for at least 1 platform");
    const AAdAdapterSettings* networks[] = {
        &adColonySettings, &adMobSettings,  &appLovinSettings,       &facebookSettings, &fyberSettings,
        &hyprMXSettings,   &pangleSettings, &furtherNetworkSettings, &vungleSettings,   &myTargetSettings};
    // The returned values are not used, as the list decides: a network that finds a fault must add
    // a message, or the settings still pass.
    for (auto* network : networks) network->IsValid(errors);
    return errors.empty();
}

}  // namespace VModules::Ads
