/*
 * Animates a beam through two shares of its length: the head, up to which it is drawn, and the
 * tail, up to which it is gone. Appear and Disappear each start one clock and stop the other,
 * UpdateBeam advances them, and SetPoints turns them into line points. SetPoints moves no clock,
 * so UpdateBeam has to come first in each frame.
 */
#include "game/cars/shots/BeamRenderer.h"

#include <algorithm>

#include "engine/graphics/LineRenderer.h"
#include "engine/objects/Known.h"

static const Known<BeamRenderer> known("BeamRenderer");

void BeamRenderer::OnAuthored() {
    // SetPoints divides by the count less one, so fewer than two points cannot work.
    m_pointsCount = std::max(m_pointsCount, 2);
}

void BeamRenderer::OnCreate() {
    m_baseBeamWidths.clear();
    for (auto& ray : m_rays) m_baseBeamWidths.push_back(ray->startWidth());
}

void BeamRenderer::Appear() {
    if (m_appearingTime) return;
    m_disappearingTime.reset();
    m_appearingTime = 0;
}

void BeamRenderer::Disappear() {
    if (m_disappearingTime) return;
    m_appearingTime.reset();
    m_disappearingTime = 0;
}

void BeamRenderer::Clear() {
    m_appearingTime.reset();
    m_disappearingTime.reset();
}

void BeamRenderer::UpdateBeam(float dt) {
    if (m_appearingTime) {
        *m_appearingTime += dt;
        // No running clock means fully drawn, so the head stays at 1 from here on.
        if (*m_appearingTime > m_appearingDuration) m_appearingTime.reset();
    }
    // This clock is held at its end rather than dropped, so the beam stays gone until Appear or
    // Clear.
    if (m_disappearingTime) m_disappearingTime = std::min(*m_disappearingTime + dt, m_disappearingDuration);
}

static float Share(const Curve& curve, float time, float duration) {
    // A duration of 0 counts as finished and also avoids a division by zero.
    return curve.At(duration > 0 ? Clamp01(time / duration) : 1);
}

float BeamRenderer::AppearingPercent() const {
    return m_appearingTime ? Share(m_appearingCurve, *m_appearingTime, m_appearingDuration) : 1;
}
float BeamRenderer::DisappearingPercent() const {
    return m_disappearingTime ? Share(m_disappearingCurve, *m_disappearingTime, m_disappearingDuration) : 0;
}

void BeamRenderer::SetPoints(Vector2 start, Vector2 end) {
    float head = AppearingPercent();
    // The tail never passes the head, or the beam would be drawn backwards.
    float tail = std::min(DisappearingPercent(), head);
    for (auto& ray : m_rays) {
        ray->pointCount(m_pointsCount);
        for (int i = 0; i < m_pointsCount; ++i) {
            float share = static_cast<float>(i) / static_cast<float>(m_pointsCount - 1);
            // With a tail of 0.5, a head of 1 and three points, the points lie at 0.5, 0.75 and 1
            // of the way.
            ray->point(i, Lerp(start, end, Lerp(tail, head, share)));
        }
    }
    if (!m_endEffect) return;
    m_endEffect->active(head >= 1);
    m_endEffect->position(end);
}

void BeamRenderer::SetWidthIncrease(float value) {
    // The increase is added to the widths kept by OnCreate, so repeated calls do not add up.
    // Nothing changes if the two lists do not match.
    if (m_baseBeamWidths.size() != m_rays.size()) return;
    for (size_t i = 0; i < m_rays.size(); ++i) {
        m_rays[i]->startWidth(m_baseBeamWidths[i] + value);
        m_rays[i]->endWidth(m_baseBeamWidths[i] + value);
    }
}
