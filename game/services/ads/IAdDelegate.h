#pragma once

#include <string>

enum class AdType { Interstitial = 0, RewardedAd = 1 };
enum class AdState { Started = 0, Failed = 1, Succeeded = 2, Rewarded = 3 };

/// What the service says a video was worth. The game's rewards are its own.
struct AdReward {
    std::string name;
    int amount = 0;
    std::string placement;

    static void Describe(auto& reward) {
        reward("name", &AdReward::name);
        reward("amount", &AdReward::amount);
        reward("placement", &AdReward::placement);
    }
};

/// Why an ad is asked for.
struct AdAnalytics {
    std::string reason;
    std::string type;

    static void Describe(auto& analytics) {
        analytics("reason", &AdAnalytics::reason);
        analytics("type", &AdAnalytics::type);
    }
};

/// Hears how its ad goes: `Started` inside the request, later `Failed` or `Succeeded`, and after that
/// `Rewarded` for a video that was watched to its end. It may be destroyed meanwhile.
class IAdDelegate {
public:
    virtual ~IAdDelegate();
    virtual void AdStateChanged(AdState state, const AdReward& reward) = 0;
};
