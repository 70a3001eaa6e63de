/*
 * Draws the line as one strip: each call rebuilds the ribbon from the points, then hands the mesh
 * to the painter.
 */
#include "engine/graphics/LineRenderer.h"

#include "engine/graphics/Ribbon.h"
#include "engine/objects/Known.h"

static const Known<LineRenderer> known("LineRenderer");

void LineRenderer::pointCount(int value) {
    m_points.resize(static_cast<size_t>(std::max(value, 0)));
}

Box LineRenderer::bounds() const {
    Box box;
    float reach = std::max(m_startWidth, m_endWidth) / 2;
    // Half the larger width goes around each point: widths 0.2 and 0.6 add 0.3 on each side.
    for (Vector2 point : m_points) box.Add(Box{point - Vector2{reach, reach}, point + Vector2{reach, reach}});
    return box;
}

void LineRenderer::Draw(Painter& painter) {
    static std::vector<RibbonPoint> ribbon;
    static Mesh mesh;
    ribbon.clear();
    mesh.Clear();
    for (size_t i = 0; i < m_points.size(); ++i) {
        // Goes by index, not by distance: five points give 0, 0.25, 0.5, 0.75 and 1. A lone point
        // divides by 1 instead of 0.
        float along = static_cast<float>(i) / static_cast<float>(std::max<size_t>(m_points.size() - 1, 1));
        ribbon.push_back({m_points[i], Lerp(m_startWidth, m_endWidth, along),
                          Lerp(m_startColor, m_endColor, along), along});
    }
    AddRibbon(mesh, ribbon, m_sprite);
    Paint paint = PaintWith(m_sprite ? &m_sprite->texture() : nullptr);
    paint.adds = m_adds;
    painter.Draw(mesh, paint);
}
