/*
 * Writes the stage number into its label exactly as given, without an offset.
 */
#include "game/garage/screens/campaign/CampaignCProgress.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<CampaignCProgress> known("CampaignCProgress");

void CampaignCProgress::Init(int stageNumber) {
    m_stageNumber->text(std::to_string(stageNumber));
}
