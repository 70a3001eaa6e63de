#pragma once

#include <optional>

#include "engine/objects/Object.h"

class Camera;
class Canvas;
class Rectangle;

namespace ResourcesTransition {

/// A point of the world or of a canvas, fixed or on an object. Once that has ended, it stays where it was.
class PositionWrapper {
public:
    /// Seen through the main camera unless another is given.
    explicit PositionWrapper(Vector2 worldPoint, Camera* camera = nullptr);
    PositionWrapper(Vector2 worldPoint, Canvas& canvas);
    /// An object of the interface is seen on its canvas, any other through the camera.
    explicit PositionWrapper(Object& followed, Vector2 localOffset = {}, Camera* camera = nullptr);
    /// On the canvas above it unless another is given.
    PositionWrapper(Rectangle& followed, Vector2 localOffset, Canvas* canvas = nullptr);

    /// From 0 to 1 over the screen.
    Vector2 viewportPosition();

private:
    Ref<Camera> m_camera;
    Ref<Canvas> m_canvas;
    Ref<Object> m_transform;
    Vector2 m_localSpaceOffset;  // or the fixed point
    std::optional<Vector2> m_lastCachedViewportPosition;
};

}  // namespace ResourcesTransition
