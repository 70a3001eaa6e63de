#pragma once

#include "engine/objects/Component.h"

/// Scales its rectangle as a whole so that it fits into its parent's.
class ScaleToParentFitter : public Component {
public:
    float minScale() const { return m_minScale; }
    void minScale(float value);
    float maxScale() const { return m_maxScale; }
    void maxScale(float value);
    Rectangle& rectTransform() const { return object().MakeRect(); }

    /// Both fit it anew.
    void SetDirty();
    void Invalidate() { SetDirty(); }

    void OnEnable() override { UpdateRect(); }
    void OnDisable() override;
    void OnRectChanged() override { SetDirty(); }
    void OnParentChanged() override { SetDirty(); }

    static void Describe(auto& fitter) {
        fitter("m_minScale", &ScaleToParentFitter::m_minScale);
        fitter("m_maxScale", &ScaleToParentFitter::m_maxScale);
    }

private:
    void UpdateRect();

    float m_minScale = 0;
    float m_maxScale = 1;
};
