#pragma once

#include <vector>

#include "engine/graphics/Drawable.h"

/// Thin lines over the world, for developers.
class DebugLines : public Drawable {
public:
    /// Is seen in this frame, and for so many real seconds more.
    static void Show(Vector2 from, Vector2 to, Color color, float seconds = 0);

    Box bounds() const override;
    void Draw(Painter& painter) override;
    void OnLateFrame() override;

private:
    struct Line {
        Vector2 from, to;
        Color color;
        double end;
    };

    std::vector<Line> m_lines;
    Mesh m_mesh;
};
