/*
 * Turns a fixed point, or one that moves with an object, into a position on the screen, through
 * the canvas if there is one and else through the camera. The last result is kept: a fixed point
 * is worked out once, and a followed object that has ended leaves its last place behind.
 */
#include "game/economy/screens/flying/PositionWrapper.h"

#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace ResourcesTransition {

PositionWrapper::PositionWrapper(Vector2 worldPoint, Camera* camera)
    : m_camera(camera ? camera : Camera::main()), m_localSpaceOffset(worldPoint) {}

PositionWrapper::PositionWrapper(Vector2 worldPoint, Canvas& canvas) : PositionWrapper(worldPoint) {
    m_canvas = &canvas;
}

PositionWrapper::PositionWrapper(Object& followed, Vector2 localOffset, Camera* camera)
    : PositionWrapper(localOffset, camera) {
    m_transform = &followed;
    if (auto* canvas = followed.rect() ? followed.GetAbove<Canvas>() : nullptr) m_canvas = &canvas->root();
}

PositionWrapper::PositionWrapper(Rectangle& followed, Vector2 localOffset, Canvas* canvas)
    : PositionWrapper(followed.object(), localOffset) {
    // Replaces the root canvas that the constructor above may have found.
    if (canvas) m_canvas = canvas;
}

Vector2 PositionWrapper::viewportPosition() {
    if (!m_transform && m_lastCachedViewportPosition) return *m_lastCachedViewportPosition;
    const Vector2 world = m_transform ? m_transform->toWorld().Point(m_localSpaceOffset) : m_localSpaceOffset;
    if (m_canvas) {
        // In a box from -500 to 500, a local x of 250 gives (250 + 500) / 1000 = 0.75.
        const Box box = m_canvas->object().rect()->box();
        m_lastCachedViewportPosition =
            (m_canvas->object().toWorld().Inverse().Point(world) - box.min) / box.Size();
    } else if (m_camera) {
        m_lastCachedViewportPosition = m_camera->WorldToView(world);
    }
    // The middle of the screen, when there is neither a canvas nor a camera.
    return m_lastCachedViewportPosition.value_or(Vector2(0.5f, 0.5f));
}

}  // namespace ResourcesTransition
