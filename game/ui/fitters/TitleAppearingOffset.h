#pragma once

#include "engine/objects/Component.h"

/// Lets a clip move a title from one height of its parent to another, whatever size the parent has.
class TitleAppearingOffset : public Component {
public:
    void OnLateFrame() override;

    static void Describe(auto& offset) {
        offset("m_startTopOffset", &TitleAppearingOffset::m_startTopOffset);
        offset("m_endTopOffset", &TitleAppearingOffset::m_endTopOffset);
        offset("m_startAnchor", &TitleAppearingOffset::m_startAnchor);
        offset("m_endAnchor", &TitleAppearingOffset::m_endAnchor);
        offset("m_time", &TitleAppearingOffset::m_time);
        offset("m_titleTransform", &TitleAppearingOffset::m_titleTransform);
    }

private:
    float m_startTopOffset = 0;
    float m_endTopOffset = 0;
    float m_startAnchor = 0;
    float m_endAnchor = 0;
    float m_time = 0;  // from 0 to 1, driven by a clip
    Ref<Object> m_titleTransform;
};
