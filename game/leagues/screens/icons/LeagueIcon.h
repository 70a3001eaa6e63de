#pragma once

#include "engine/objects/Component.h"

class AspectFitter;

/// The emblem of a style of league, which knows its proportions.
class LeagueIcon : public Component {
public:
    AspectFitter& fitter() const;
    void UpdateVisual();
    void ForceUpdateVisual() { UpdateVisual(); }

    void OnEnable() override { UpdateVisual(); }

    static void Describe(auto& icon) {
        icon("m_ratioWithoutShadow", &LeagueIcon::m_ratioWithoutShadow);
        icon.Needed("m_fitter", &LeagueIcon::m_fitter);
    }

private:
    float m_ratioWithoutShadow = 1;
    Ref<AspectFitter> m_fitter;
};
