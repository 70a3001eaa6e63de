#pragma once

#include "engine/ui/Graphic.h"

class TrailRenderer;

/// Draws the trail on its object as a graphic: tinted like one, and with widths in the object's own units.
class UiTrailRenderer : public Graphic {
public:
    Texture* texture() const override;
    void Draw(Painter& painter, const Matrix& place) override;

    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& trail) {
        Graphic::Describe(trail);
        trail("m_scale", &UiTrailRenderer::m_scale);
    }

protected:
    void Build(Mesh& mesh) override;

private:
    float m_scale = 1;  // of the whole ribbon, around the object
    Ref<TrailRenderer> m_trailRenderer;
    float m_widthMultiplier = 1;  // the trail's own
};
