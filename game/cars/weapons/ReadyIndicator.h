#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class SpriteRenderer;

/// A lamp on a weapon that is lit while it is ready.
class ReadyIndicator : public Component {
public:
    void UpdateReadiness(bool ready);

    static void Describe(auto& indicator) {
        indicator("m_glowIcon", &ReadyIndicator::m_glowIcon);
        indicator("m_icon", &ReadyIndicator::m_icon);
    }

private:
    Ref<SpriteRenderer> m_glowIcon;
    Ref<SpriteRenderer> m_icon;
    Color m_iconColor;  // while it isn't ready
    bool m_inited = false;
    bool m_ready = false;
};
