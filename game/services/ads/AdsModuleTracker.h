/*
 * Declares a tracker for ads, with the event names, property keys and counters that go with it.
 * Initialize switches the listeners on through SetListeners, and RemoveListeners uses the same
 * method to switch them off. Start, end, failure and click have one handler for each ad type,
 * while a reward has a single handler without a type. The counters live in AdsModuleUserData,
 * whose Describe ties each of them to a text name.
 */
#pragma once

#include <optional>
#include <string>

#include "game/core/tracking/AScriptableTracker.h"

namespace VModules::Ads {

/// The names of its events.
struct AnalyticsEvents_Ads {
    static constexpr const char* STARTED = "ADS_AD_STARTED";
    static constexpr const char* OVER = "ADS_AD_OVER";
    static constexpr const char* WATCHED = "ADS_AD_WATCHED";
    static constexpr const char* FAILED = "ADS_AD_FAILED";
    static constexpr const char* CLICKED = "ADS_AD_CLICKED";
    static constexpr const char* REWARDED = "ADS_AD_REWARDED";
};

/// The keys of its user properties.
struct UserData_AdsModule {
    static constexpr const char* STARTED = "ads_started";
    static constexpr const char* ENDED = "ads_ended";
    static constexpr const char* WATCHED = "ads_watched";
    static constexpr const char* CLICKED = "ads_clicked";
    static constexpr const char* MODULE_VERSION = "ads_module_version";
};

/// How many ads of both kinds this device has seen.
class AdsModuleUserData : public AUserData {
public:
    int adsStartedCount = 0;
    int adsEndedCount = 0;
    int adsRewardedCount = 0;
    int adsClickedCount = 0;

    bool IsValid() const override;
    void Populate(ValueMap& properties) const override;
    std::string ToString() const override;

    // The names are texts of their own: renaming a member leaves them as they are, and changing a
    // text changes the name the counter is described under. The fields of the base come first.
    static void Describe(auto& data) {
        AUserData::Describe(data);
        data("adsStartedCount", &AdsModuleUserData::adsStartedCount);
        data("adsEndedCount", &AdsModuleUserData::adsEndedCount);
        data("adsRewardedCount", &AdsModuleUserData::adsRewardedCount);
        data("adsClickedCount", &AdsModuleUserData::adsClickedCount);
    }

protected:
    const ValueType& ownType() const override;
};

/// Tells analytics how each ad went, and keeps their session open while one shows.
class AdsModuleTracker : public AScriptableTracker<AdsModuleUserData> {
public:
    enum class EAdType { INTERSTITIAL = 0, REWARDED = 1 };

    std::string playerPrefsKey() const override { return "AdsModule_Analytics_UserData"; }
    void Initialize() override { AddListeners(); }
    void Forget() override;

    /// Adding them again changes nothing.
    void AddListeners() { SetListeners(true); }
    void RemoveListeners() { SetListeners(false); }
    /// Of the ad that comes next.
    void SetPlacement(const std::optional<std::string>& placement);

private:
    static const char* GetAdTypeString(EAdType type);

    void SetListeners(bool areOn);
    // The ad type is a template argument, so a handler without parameters still knows which kind
    // of ad it is for.
    template <EAdType type>
    void OnAdStarted();
    template <EAdType type>
    void OnAdEnded();
    template <EAdType type>
    void OnAdFailed(const std::string& error);
    template <EAdType type>
    void OnAdClicked();
    void OnAdRewarded();
    // Takes a pointer to a member, so that one method can serve any of the four counters, for
    // example &AdsModuleUserData::adsClickedCount.
    int Count(int AdsModuleUserData::* counter);
    ValueMap EventData(EAdType type) const;

    Value m_placement = "";
};

}  // namespace VModules::Ads
