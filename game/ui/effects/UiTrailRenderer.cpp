/*
 * Has the trail renderer bake its ribbon into a graphic's mesh, then moves the corners into the
 * object's own space and tints them. The trail's own width is kept aside from enabling to
 * disabling, and is zero except during a bake.
 */
#include "game/ui/effects/UiTrailRenderer.h"

#include "engine/graphics/TrailRenderer.h"
#include "engine/objects/Known.h"

static const Known<UiTrailRenderer> known("UiTrailRenderer");

void UiTrailRenderer::OnEnable() {
    Graphic::OnEnable();
    m_trailRenderer = Get<TrailRenderer>();
    if (!m_trailRenderer) return;
    m_widthMultiplier = m_trailRenderer->widthMultiplier();
    // It has to stay on to follow the object, and the canvas would draw it a second time.
    m_trailRenderer->widthMultiplier(0);
}

void UiTrailRenderer::OnDisable() {
    if (m_trailRenderer) m_trailRenderer->widthMultiplier(m_widthMultiplier);
}

Texture* UiTrailRenderer::texture() const {
    return m_trailRenderer && m_trailRenderer->sprite() ? &m_trailRenderer->sprite()->texture() : nullptr;
}

void UiTrailRenderer::Draw(Painter& painter, const Matrix& place) {
    // The trail changes without telling the graphic, so each draw asks for a new mesh.
    ShapeChanged();
    Graphic::Draw(painter, place);
}

void UiTrailRenderer::Build(Mesh& mesh) {
    if (!m_trailRenderer || !m_trailRenderer->isOn()) return;
    // Going to own space divides by the scale, so it is multiplied in first: width 2 at scale 3
    // bakes as 6 and ends as 2.
    m_trailRenderer->widthMultiplier(m_widthMultiplier * std::max(object().scale().x, object().scale().y));
    m_trailRenderer->Bake(mesh);
    m_trailRenderer->widthMultiplier(0);
    Matrix toOwn = object().toWorld().Inverse();
    for (Corner& corner : mesh.corners) {
        corner.place = toOwn.Point(corner.place) * m_scale;
        corner.color = corner.color * color();
    }
}
