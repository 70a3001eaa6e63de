/*
 * A medal needs its place label and its fitter, while ribbon and shadows are optional. It keeps
 * neither the place nor the flags as values, so whoever makes a new copy must set both again.
 */
#pragma once

#include "engine/objects/Component.h"

class AspectFitter;
class Label;

/// A medal with a place on it.
class RankIcon : public Component {
public:
    /// Counted from 0; "-" below that.
    void SetPosition(int place);
    void SetVisibilities(bool showRibbon, bool showShadow);
    AspectFitter& fitter() const;

    static void Describe(auto& icon) {
        icon.Needed("m_place", &RankIcon::m_place);
        icon.Needed("m_fitter", &RankIcon::m_fitter);
        icon("m_ribbon", &RankIcon::m_ribbon);
        icon("m_mainShadow", &RankIcon::m_mainShadow);
        icon("m_ribbonShadow", &RankIcon::m_ribbonShadow);
    }

private:
    Ref<Label> m_place;
    Ref<AspectFitter> m_fitter;
    Ref<Object> m_ribbon;
    Ref<Object> m_mainShadow;
    Ref<Object> m_ribbonShadow;
};
