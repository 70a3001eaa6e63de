/*
 * Shows the campaign number on its button and plays a change from the last seen campaign to the
 * current one. Init starts the animation, and its clip calls OnNumberChange to swap the number.
 */
#include "game/garage/screens/campaign/PowerRoadPlate.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/core/audio/AudioController.h"
#include "game/core/audio/AudioIds.h"
#include "game/player/Player.h"

static const Known<PowerRoadPlate> known("PowerRoadPlate");

void PowerRoadPlate::Init(bool allowUpdate) {
    auto& progress = Player::progress();
    // Ids start at zero: a last seen id of 3 shows 4, and the glow shows 5.
    m_powerRoadNumber->text(std::to_string(progress.lastSeenCampaignId + 1LL));
    if (progress.currentCampaignId == progress.lastSeenCampaignId) return;
    m_powerRoadGlow->text(std::to_string(progress.lastSeenCampaignId + 2LL));
    if (!allowUpdate) return;
    m_campaignButtonAnimator->SetBool("updatingPowerRoad", true);
    // Saved as the animation starts, so the next Init finds no change to play.
    progress.lastSeenCampaignId = progress.currentCampaignId;
    Player::Save();
}

void PowerRoadPlate::OnNumberChange() {
    m_campaignButtonAnimator->SetBool("updatingPowerRoad", false);
    m_powerRoadNumber->text(std::to_string(Player::progress().currentCampaignId + 1LL));
    AudioController::Play(AudioIds::PowerRoadUnlocking);
}
