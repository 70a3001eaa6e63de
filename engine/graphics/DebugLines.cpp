/*
 * Draws coloured line segments through one persistent component that the first Show creates. Show
 * stamps each line with an end time, Draw turns the lines into quads of constant width on the
 * screen, and OnLateFrame drops those whose time has passed.
 */
#include "engine/graphics/DebugLines.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/SortingLayers.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"

static const Known<DebugLines> known("DebugLines");

static constexpr float widthInPixels = 3;

void DebugLines::Show(Vector2 from, Vector2 to, Color color, float seconds) {
    static Ref<DebugLines> lines;
    if (!lines) {
        lines = &Create<DebugLines>("DebugLines");
        Scenes::MakePersistent(lines->object());
        lines->sortingLayer(SortingLayers::Named("Interface"));
        lines->sortingOrder(-1);
    }
    lines->m_lines.push_back({from, to, color, Clock::realTime() + static_cast<double>(seconds)});
}

void DebugLines::OnLateFrame() {
    // The comparison is strict, so a line of 0 seconds stays until realTime() has moved past the
    // moment of its Show.
    std::erase_if(m_lines, [](const Line& line) { return line.end < Clock::realTime(); });
}

Box DebugLines::bounds() const {
    Box box;
    for (const Line& line : m_lines) {
        box.Add(line.from);
        box.Add(line.to);
    }
    return box;
}

void DebugLines::Draw(Painter& painter) {
    const Camera& camera = *painter.camera();
    // With a halfView().y of 5 and 1000 pixels, 3 * 5 / 1000 gives 0.015 units to each side, at
    // any zoom 3 pixels in all.
    float halfWidth = widthInPixels * camera.halfView().y / static_cast<float>(camera.pixelHeight());
    m_mesh.Clear();
    for (const Line& line : m_lines) {
        Vector2 side = (line.to - line.from).Normalized().Left() * halfWidth;
        for (Vector2 corner : {line.from - side, line.from + side, line.to + side, line.to - side})
            m_mesh.corners.push_back({corner, {}, line.color, {}});
        m_mesh.CloseQuad();
    }
    painter.Draw(m_mesh, {});
}
