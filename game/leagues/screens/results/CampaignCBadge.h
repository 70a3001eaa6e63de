/*
 * A picture with a title whose appearance is left to an animator. Init prepares it unseen, and
 * Show lets it appear later, when its turn comes.
 */
#pragma once

#include <string_view>

#include "engine/objects/Component.h"

class Animator;
class Image;
class Label;
class Sprite;

/// A badge that is stamped onto the plate of a round.
class CampaignCBadge : public Component {
public:
    void Init(Ref<Sprite> picture, std::string_view title);
    // Repeating it changes nothing until the next Init.
    void Show();

    static void Describe(auto& badge) {
        badge.Needed("m_animator", &CampaignCBadge::m_animator);
        badge.Needed("m_image", &CampaignCBadge::m_image);
        badge.Needed("m_title", &CampaignCBadge::m_title);
    }

private:
    Ref<Animator> m_animator;
    Ref<Image> m_image;
    Ref<Label> m_title;
};
