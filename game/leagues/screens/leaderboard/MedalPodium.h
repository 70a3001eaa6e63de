#pragma once

#include "engine/objects/Component.h"

class RankIconWrapper;

/// Shows with medals which places get one reward.
class MedalPodium : public Component {
public:
    /// Counted from 1.
    void Init(int first, int last);
    /// A medal needs nothing but its place, which `Init` gives it.
    void InitMedal(Rectangle&, int) {}

    static void Describe(auto& podium) {
        podium("m_singleGroup", &MedalPodium::m_singleGroup);
        podium("m_doubleGroup", &MedalPodium::m_doubleGroup);
        podium.Needed("m_signleIcon", &MedalPodium::m_signleIcon);
        podium.Needed("m_doubleLeft", &MedalPodium::m_doubleLeft);
        podium.Needed("m_doubleRight", &MedalPodium::m_doubleRight);
    }

private:
    Ref<Object> m_singleGroup;
    Ref<Object> m_doubleGroup;
    Ref<RankIconWrapper> m_signleIcon;
    Ref<RankIconWrapper> m_doubleLeft;
    Ref<RankIconWrapper> m_doubleRight;
};
