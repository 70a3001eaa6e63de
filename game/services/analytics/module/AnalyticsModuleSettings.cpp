/*
 * Ties the settings' fields to their names in the stored asset and checks whether the keys needed
 * for the services are filled in.
 */
#include "game/services/analytics/module/AnalyticsModuleSettings.h"

#include "engine/base/Blank.h"

namespace VModules::Analytics {

// The strings name the fields in the stored data, so a member renamed in code should keep its old
// string here.
void AnalyticsModuleSettings::Describe(auto& settings) {
    using Own = AnalyticsModuleSettings;
    settings("maxSessionPauseTime", &Own::maxSessionPauseTime);
    settings("amplitudeApiKey", &Own::amplitudeApiKey);
    settings("enableAmplitudeLogs", &Own::enableAmplitudeLogs);
    settings("trackCarrier", &Own::trackCarrier);
    settings("trackAdvertisingId", &Own::trackAdvertisingId);
    settings("trackCity", &Own::trackCity);
    settings("trackIPAddress", &Own::trackIPAddress);
    settings("trackIDFV", &Own::trackIDFV);
    settings("trackIDFA", &Own::trackIDFA);
    settings("trackCountry", &Own::trackCountry);
    settings("enableFacebook", &Own::enableFacebook);
    settings("facebookAppId", &Own::facebookAppId);
    settings("enableFirebaseAndroid", &Own::enableFirebaseAndroid);
    settings("enableFirebaseIOS", &Own::enableFirebaseIOS);
    settings("adjustAppToken", &Own::adjustAppToken);
    // The one field marked as needed: AnalyticsModule::GetTrackers throws unless the list holds an
    // AnalyticsModuleTracker.
    settings.Needed("trackers", &Own::trackers);
}

static const KnownAsset<AnalyticsModuleSettings> known("AnalyticsModuleSettings");

bool AnalyticsModuleSettings::IsValid(std::vector<std::string>& errors) const {
    // Emptied first, so that the result speaks of this check alone and not of what the caller's
    // list held before. Both faults can be reported together.
    errors.clear();
    if (IsBlank(amplitudeApiKey)) errors.emplace_back("Invalid Amplitude key.");
    // A blank id counts only while Facebook is enabled.
    if (enableFacebook && IsBlank(facebookAppId)) errors.emplace_back("Invalid Facebook App Id.");
    return errors.empty();
}

}  // namespace VModules::Analytics
