/*
 * A view of one badge at a time, with its text and the widgets for its keys. It keeps no badge
 * itself: each call looks the type up again in the shared list.
 */
#pragma once

#include "engine/objects/Component.h"
#include "game/leagues/screens/results/Badge.h"

class BadgesList;
class Image;
class Label;
class Sprite;

/// The large badge that is shown while its keys are counted.
class BadgeWithDescription : public Component {
public:
    Ref<Sprite> GetSprite(BadgeType type) const;
    // Replaces the badge shown before and hides the key widgets again.
    void UpdateDescription(const Badge& badge);

    static void Describe(auto& badge) {
        using Own = BadgeWithDescription;
        badge.Needed("m_badgeIcon", &Own::m_badgeIcon);
        badge.Needed("m_regularKeyIcon", &Own::m_regularKeyIcon);
        badge.Needed("m_specialKeyIcon", &Own::m_specialKeyIcon);
        badge.Needed("m_description", &Own::m_description);
        badge.Needed("m_value", &Own::m_value);
        badge.Needed("m_badgesList", &Own::m_badgesList);
    }

private:
    Ref<Image> m_badgeIcon;
    Ref<Object> m_regularKeyIcon;
    Ref<Object> m_specialKeyIcon;
    Ref<Label> m_description;
    Ref<Label> m_value;
    // Source of both the pictures and the texts.
    Ref<BadgesList> m_badgesList;
};
