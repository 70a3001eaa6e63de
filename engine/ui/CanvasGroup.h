#pragma once

#include "engine/objects/Component.h"

/// Fades and silences everything below its object. Groups inside groups multiply.
class CanvasGroup : public Component {
public:
    float alpha() const { return m_alpha; }
    void alpha(float value) { m_alpha = value; }
    /// Controls below it react.
    bool interactable() const { return m_interactable; }
    void interactable(bool value) { m_interactable = value; }
    /// Graphics below it take pointers, rather than letting them through.
    bool takesInput() const { return m_takesInput; }
    void takesInput(bool value) { m_takesInput = value; }

    static void Describe(auto& group) {
        group("alpha", &CanvasGroup::m_alpha);
        group("interactable", &CanvasGroup::m_interactable);
        group("takesInput", &CanvasGroup::m_takesInput);
    }

private:
    float m_alpha = 1;
    bool m_interactable = true;
    bool m_takesInput = true;
};
