#pragma once

#include <vector>

#include "engine/objects/Component.h"

/// Fades parts of the fight's screen as far as the debug menu says, except in a game for everybody.
class ElementHider : public Component {
public:
    static void SetAlpha(float alpha);
    static float GetAlpha() { return s_alpha; }
    /// Only when the last setting was a change.
    void UpdateTransparency();

    void OnFirstRun() override { UpdateTransparency(); }

    static void Describe(auto& hider) { hider("m_elements", &ElementHider::m_elements); }

private:
    std::vector<Ref<Object>> m_elements;
    static inline float s_alpha = 1;
    static inline float s_previousAlpha = 1;
};
