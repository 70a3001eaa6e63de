#pragma once

#include "engine/objects/Component.h"

class Animator;
class Label;

/// The campaign's number on its button. A change is played once.
class PowerRoadPlate : public Component {
public:
    /// Without `allowUpdate` a change stays unseen, and the old number stands.
    void Init(bool allowUpdate);

    // Called by its clips
    void OnNumberChange();
    void OnNumberChangeEnded() {}

    static void Describe(auto& own) {
        own.Needed("m_powerRoadNumber", &PowerRoadPlate::m_powerRoadNumber);
        own.Needed("m_powerRoadGlow", &PowerRoadPlate::m_powerRoadGlow);
        own.Needed("m_campaignButtonAnimator", &PowerRoadPlate::m_campaignButtonAnimator);
        own("m_campaignProgress", &PowerRoadPlate::m_campaignProgress);
        own("m_campaignProgressBack", &PowerRoadPlate::m_campaignProgressBack);
        own("OnNumberChange", &PowerRoadPlate::OnNumberChange);
        own("OnNumberChangeEnded", &PowerRoadPlate::OnNumberChangeEnded);
    }

private:
    Ref<Label> m_powerRoadNumber;
    Ref<Label> m_powerRoadGlow;
    Ref<Animator> m_campaignButtonAnimator;
    Ref<Object> m_campaignProgress;
    Ref<Object> m_campaignProgressBack;
};
