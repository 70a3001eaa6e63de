/*
 * Turns a watched video into an event without data, so a listener has to know for itself which box
 * it concerns.
 */
#include "game/economy/screens/opening/AdditionalReward.h"

#include "engine/objects/Known.h"
#include "game/economy/boxes/BoxEvents.h"

static const Known<AdditionalReward> known("AdditionalReward");

void AdditionalReward::AdditionalRewardAdWatched(const AdReward&) {
    EventManager::Raise(GameEvents::AdditionalRewardClaimed());
}
