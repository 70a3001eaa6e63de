/*
 * Draws a ribbon along the path the object has taken lately. Each late frame drops points that are
 * too old and records the present place once it is far enough from the last one; drawing turns the
 * points into a ribbon whose width and colour follow their age.
 */
#include "engine/graphics/TrailRenderer.h"

#include "engine/graphics/OverLife.h"
#include "engine/graphics/Ribbon.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"

static const Known<TrailRenderer> known("TrailRenderer");

void TrailRenderer::Clear() {
    m_points.clear();
}

// Otherwise the ribbon would stretch from where the object was before it was switched off.
void TrailRenderer::OnEnable() {
    Clear();
}

void TrailRenderer::OnLateFrame() {
    double now = Clock::time();
    std::erase_if(m_points,
                  [&](const Point& point) { return now - point.time > static_cast<double>(m_length); });
    Vector2 place = object().position().flat();
    if (m_points.empty() || Distance(m_points.back().place, place) >= m_leastStep)
        m_points.push_back({place, now});
}

void TrailRenderer::Bake(Mesh& mesh) const {
    static std::vector<RibbonPoint> ribbon;
    ribbon.clear();
    auto add = [&](Vector2 place, double time) {
        // Runs from 0 for a new point to 1 at the end of its time: with a length of 2 seconds, a
        // point half a second old has 0.25. A length of zero counts as fully aged, which avoids
        // the division.
        float age = m_length > 0 ? static_cast<float>(Clock::time() - time) / m_length : 1;
        ribbon.push_back({place, OverLife(m_widths, age) * m_widthMultiplier,
                          OverLife(m_colors, age, Color{}), Clamp01(age)});
    };
    Vector2 head = object().position().flat();
    // The newest point may lag behind by up to the least step, so the ribbon is joined to the
    // object itself.
    if (!m_points.empty() && m_points.back().place != head) add(head, Clock::time());
    for (size_t i = m_points.size(); i-- > 0;) add(m_points[i].place, m_points[i].time);
    AddRibbon(mesh, ribbon, m_sprite);
}

Box TrailRenderer::bounds() const {
    float widest = 0;
    for (float width : m_widths) widest = std::max(widest, width);
    // Half the width, as the ribbon lies on both sides of its line.
    Vector2 reach = Vector2{1, 1} * (widest * m_widthMultiplier / 2);
    Box box;
    if (m_points.empty()) return box;
    box.Add(object().position().flat());
    for (auto& point : m_points) box.Add(point.place);
    return {box.min - reach, box.max + reach};
}

void TrailRenderer::Draw(Painter& painter) {
    static Mesh mesh;
    mesh.Clear();
    Bake(mesh);
    Paint paint = PaintWith(m_sprite ? &m_sprite->texture() : nullptr);
    paint.adds = m_adds;
    // No matrix is passed, because the points are already recorded positions and must not move
    // along with the object.
    painter.Draw(mesh, paint);
}
