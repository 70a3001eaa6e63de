#pragma once

#include <optional>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"

class LineRenderer;

/// Draws a beam between two points: it grows from its start and later runs out towards its end.
class BeamRenderer : public Component {
public:
    void Appear();
    void Disappear();
    void Clear();
    void UpdateBeam(float dt);
    void SetPoints(Vector2 start, Vector2 end);
    void SetWidthIncrease(float value);

    /// The part that is already drawn, and the part that is already gone.
    float AppearingPercent() const;
    float DisappearingPercent() const;
    float DisappearingDuration() const { return m_disappearingDuration; }

    void OnAuthored() override;
    void OnCreate() override;

    static void Describe(auto& beam) {
        beam("m_rays", &BeamRenderer::m_rays);
        beam("m_pointsCount", &BeamRenderer::m_pointsCount);
        beam("m_appearingDuration", &BeamRenderer::m_appearingDuration);
        beam("m_appearingCurve", &BeamRenderer::m_appearingCurve);
        beam("m_disappearingDuration", &BeamRenderer::m_disappearingDuration);
        beam("m_disappearingCurve", &BeamRenderer::m_disappearingCurve);
        beam("m_endEffect", &BeamRenderer::m_endEffect);
    }

private:
    std::vector<Ref<LineRenderer>> m_rays;
    int m_pointsCount = 2;
    float m_appearingDuration = 0.1f;
    Curve m_appearingCurve;
    float m_disappearingDuration = 0.1f;
    Curve m_disappearingCurve;
    Ref<Object> m_endEffect;
    std::vector<float> m_baseBeamWidths;
    std::optional<float> m_appearingTime;
    std::optional<float> m_disappearingTime;
};
