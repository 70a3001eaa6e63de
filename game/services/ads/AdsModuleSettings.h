/*
 * Defines the settings that the ads module starts from, with a small struct for each ad network's
 * adapter. The networks share a base that holds the presence flag and a check that passes by
 * default, and AdMob replaces that check with one for its ids. Every level describes its own
 * fields by name, and AdsModuleSettings gathers the networks into one asset.
 */
#pragma once

#include <string>
#include <vector>

#include "game/services/ads/AdsModuleTracker.h"

namespace VModules::Ads {

/// How the service's adapter for one ad network is built. Most have nothing more to set.
struct AAdAdapterSettings {
    virtual ~AAdAdapterSettings() = default;

    bool isAdapterPresent = false;

    /// Adds what is wrong to the list.
    virtual bool IsValid(std::vector<std::string>& errors) const { return true; }

    // Static, so not virtual: a struct with fields of its own hides this function and has to call
    // it, or its isAdapterPresent would go undescribed.
    static void Describe(auto& network) {
        network("isAdapterPresent", &AAdAdapterSettings::isAdapterPresent);
    }
};

struct AdColonySettings : AAdAdapterSettings {
    bool m_AddAllOrientationsSupport = true;
    bool m_AddVibrationPermission = true;

    static void Describe(auto& network) {
        AAdAdapterSettings::Describe(network);
        network("m_AddAllOrientationsSupport", &AdColonySettings::m_AddAllOrientationsSupport);
        network("m_AddVibrationPermission", &AdColonySettings::m_AddVibrationPermission);
    }
};

struct AdMobSettings : AAdAdapterSettings {
    std::string m_IOSAppId;
    std::string m_AndroidAppId;

    // The only network here with a check of its own, because its adapter needs an id for at least
    // one platform.
    bool IsValid(std::vector<std::string>& errors) const override;

    static void Describe(auto& network) {
        AAdAdapterSettings::Describe(network);
        network("m_IOSAppId", &AdMobSettings::m_IOSAppId);
        network("m_AndroidAppId", &AdMobSettings::m_AndroidAppId);
    }
};

struct VungleSettings : AAdAdapterSettings {
    bool m_removeStatusBar = true;

    static void Describe(auto& network) {
        AAdAdapterSettings::Describe(network);
        network("m_removeStatusBar", &VungleSettings::m_removeStatusBar);
    }
};

// These add no fields, so they use the base's Describe and its check, which always passes.
struct AppLovinSettings : AAdAdapterSettings {};
struct FacebookSettings : AAdAdapterSettings {};
struct FyberSettings : AAdAdapterSettings {};
struct HyprMXSettings : AAdAdapterSettings {};
struct MyTargetSettings : AAdAdapterSettings {};
struct PangleSettings : AAdAdapterSettings {};

/// What the ads module starts from: "Ads/Settings".
class AdsModuleSettings : public Asset {
public:
    // Not enough by itself: the module turns on adapter debugging only in a debug build.
    bool debugMode = true;
    bool handleApplicationPauseAutomatically = true;
    bool shouldTrackNetworkState = true;
    AdColonySettings adColonySettings;
    AdMobSettings adMobSettings;
    AppLovinSettings appLovinSettings;
    FacebookSettings facebookSettings;
    FyberSettings fyberSettings;
    HyprMXSettings hyprMXSettings;
    PangleSettings pangleSettings;
    // Uses the base type directly, as there is nothing to set but the presence of the adapter.
    AAdAdapterSettings furtherNetworkSettings;
    VungleSettings vungleSettings;
    MyTargetSettings myTargetSettings;
    Ref<AdsModuleTracker> adsModuleTracker;

    static Ref<AdsModuleSettings> Load();

    /// Empty on anything but a phone.
    std::string applicationKey() const;
    /// Whether a build for a real service would have all that it needs.
    bool IsValid(std::vector<std::string>& errors) const;

    // A template whose body is in the .cpp file, so it can be instantiated only there, where the
    // asset is registered.
    static void Describe(auto& settings);

private:
    // Private, so that other code goes through applicationKey(), which chooses between the two ids
    // by platform.
    std::string m_IOSAppId;
    std::string m_AndroidAppId;
};

}  // namespace VModules::Ads
