/*
 * Holds points, two widths, two colours and an optional sprite, which drawing turns into one strip
 * whose width and colour run from the first point to the last. The list is sized through the
 * count, then its points are set by index.
 */
#pragma once

#include <span>
#include <vector>

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Sprite.h"

/// A line through some points of the world.
class LineRenderer : public Drawable {
public:
    int pointCount() const { return static_cast<int>(m_points.size()); }
    // Points that remain keep their places, and a negative count empties the line.
    void pointCount(int value);
    // An index outside the list throws std::out_of_range; a negative one turns into a huge size_t
    // and throws too.
    Vector2 point(int index) const { return m_points.at(static_cast<size_t>(index)); }
    void point(int index, Vector2 value) { m_points.at(static_cast<size_t>(index)) = value; }

    float startWidth() const { return m_startWidth; }
    void startWidth(float value) { m_startWidth = value; }
    float endWidth() const { return m_endWidth; }
    void endWidth(float value) { m_endWidth = value; }

    Box bounds() const override;
    void Draw(Painter& painter) override;

    static void Describe(auto& line) {
        Drawable::Describe(line);
        line("sprite", &LineRenderer::m_sprite);
        line("points", &LineRenderer::m_points);
        line("startWidth", &LineRenderer::m_startWidth);
        line("endWidth", &LineRenderer::m_endWidth);
        line("startColor", &LineRenderer::m_startColor);
        line("endColor", &LineRenderer::m_endColor);
        line("adds", &LineRenderer::m_adds);
    }

private:
    Ref<Sprite> m_sprite;
    std::vector<Vector2> m_points;
    float m_startWidth = 0.1f;
    float m_endWidth = 0.1f;
    Color m_startColor;
    Color m_endColor;
    bool m_adds = false;
};
