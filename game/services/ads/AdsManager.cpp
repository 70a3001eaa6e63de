#include "game/services/ads/AdsManager.h"

#include "engine/base/Log.h"
#include "game/player/Player.h"

static const Known<AdsManager> known("AdsManager");

void AdsManager::Setup() {
    Log::In("ads").Info("Initialized: {0}", false);
}

bool AdsManager::IsAdAvailable(AdType) {
    return false;
}

void AdsManager::OnNoAdsPurchased() {
    Player::ads().noAdsPurchased = true;
    Player::Save();
    EventManager::Raise(GameEvents::NoAdsPurchased());
}
