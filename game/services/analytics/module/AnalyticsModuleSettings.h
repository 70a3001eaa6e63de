#pragma once

#include <string>
#include <vector>

#include "game/core/tracking/AScriptableTracker.h"

namespace VModules::Analytics {

/// What the analytics module starts from: "Analytics/Settings".
class AnalyticsModuleSettings : public Asset {
public:
    float maxSessionPauseTime = 300;  // seconds; a longer pause ends the module's session
    std::string amplitudeApiKey;
    bool enableAmplitudeLogs = false;
    bool trackCarrier = false;
    bool trackAdvertisingId = true;
    bool trackCity = true;
    bool trackIPAddress = true;
    bool trackIDFV = true;
    bool trackIDFA = true;
    bool trackCountry = true;
    bool enableFacebook = true;
    std::string facebookAppId;
    bool enableFirebaseAndroid = false;
    bool enableFirebaseIOS = false;
    std::string adjustAppToken;
    std::vector<Ref<AScriptableTracker<>>> trackers;

    bool isFirebaseEnabled() const { return enableFirebaseAndroid; }
    /// Whether a build for the real services would have all that it needs.
    bool IsValid(std::vector<std::string>& errors) const;

    static void Describe(auto& settings);
};

}  // namespace VModules::Analytics
