#pragma once

#include <functional>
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

/// Hands over what a video has earned, and shows nothing. It outlives the screen that offered it.
using AdPrize = std::function<void()>;

/// A component that offers something for the video of a button below it.
class IAdOffer {
public:
    virtual ~IAdOffer() = default;
    virtual AdPrize LatePrize() const = 0;
};

/// Hears how its ad goes: `Started` inside the request, later `Failed` or `Succeeded`, and after that
/// `Rewarded` for a video that was watched to its end. It may be destroyed meanwhile.
class IAdDelegate {
public:
    virtual ~IAdDelegate();
    virtual void AdStateChanged(AdState state, const AdReward& reward) = 0;
    /// Is asked for with the video, and handed over if this delegate is gone when the service tells of the
    /// reward.
    virtual AdPrize LatePrize() const { return nullptr; }
};
