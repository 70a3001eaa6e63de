/*
 * Shows the picture and the description of a badge, both looked up by its type in the badges list.
 * A type that is not listed leaves the description empty.
 */
#include "game/leagues/screens/results/BadgeWithDescription.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/leagues/screens/results/BadgesList.h"

static const Known<BadgeWithDescription> known("BadgeWithDescription");

Ref<Sprite> BadgeWithDescription::GetSprite(BadgeType type) const {
    return m_badgesList->GetBadgeInfo(type).sprite;
}

void BadgeWithDescription::UpdateDescription(const Badge& badge) {
    m_badgeIcon->sprite(GetSprite(badge.type));
    m_description->text(m_badgesList->GetBadgeInfo(badge.type).description());
    // The key icons and the value start hidden, whatever key counts the badge carries.
    for (Object* keys : {m_regularKeyIcon.get(), m_specialKeyIcon.get(), &m_value->object()})
        keys->active(false);
}
