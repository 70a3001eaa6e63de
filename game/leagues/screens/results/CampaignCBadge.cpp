/*
 * Fills a badge and switches it between hidden and shown through one animator flag. Init hides it
 * again, so Show must come after it.
 */
#include "game/leagues/screens/results/CampaignCBadge.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

static const Known<CampaignCBadge> known("CampaignCBadge");

void CampaignCBadge::Init(Ref<Sprite> picture, std::string_view title) {
    m_image->sprite(picture);
    m_title->text(title);
    m_animator->SetBool("Shown", false);
}

void CampaignCBadge::Show() {
    m_animator->SetBool("Shown", true);
}
