#pragma once

#include "game/core/EventManager.h"
#include "game/core/Singleton.h"

enum class AdType { Interstitial = 0, RewardedAd = 1 };

namespace GameEvents {
/// The player has bought the ads off.
struct NoAdsPurchased : GameEvent {};
}  // namespace GameEvents

/// Shows ads. No service delivers any yet.
class AdsManager : public Singleton<AdsManager> {
public:
    /// Starts the service.
    static void Setup();
    static bool IsAdAvailable(AdType type);
    static void OnNoAdsPurchased();
};
