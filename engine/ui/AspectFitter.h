#pragma once

#include "engine/objects/Component.h"

/// Keeps a rectangle's proportions. In its parent it lies where its pivot is.
class AspectFitter : public Component {
public:
    enum class Mode { None, HeightFromWidth, WidthFromHeight, FitInParent, CoverParent };

    Mode mode() const { return m_mode; }
    void mode(Mode value);
    /// Width to height.
    float ratio() const { return m_ratio; }
    void ratio(float value);

    void OnEnable() override;
    void OnRectChanged() override;

    static void Describe(auto& fitter) {
        fitter("mode", &AspectFitter::mode, &AspectFitter::mode);
        fitter("ratio", &AspectFitter::ratio, &AspectFitter::ratio);
    }

private:
    void Fit();

    Mode m_mode = Mode::None;
    float m_ratio = 1;
    bool m_isFitting = false;
};
