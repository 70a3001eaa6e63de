#pragma once

#include "engine/objects/Component.h"

/// Lets a repeating picture follow a scrolled content by a part of its way.
class Parallax : public Component {
public:
    void OnLateFrame() override;

    /// After the scroll view has moved.
    static constexpr int order = 1;

    static void Describe(auto& layer) {
        layer.Needed("m_content", &Parallax::m_content);
        layer("m_share", &Parallax::m_share);
        layer("m_period", &Parallax::m_period);
    }

private:
    Ref<Object> m_content;
    float m_share = 1;
    float m_period = 1280;  // after which the picture repeats
};
