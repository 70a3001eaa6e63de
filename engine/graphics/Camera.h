#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Picture;

/// Shows a part of the world, looking along the z axis without perspective.
class Camera : public Component {
public:
    enum class Clear {
        Color,
        Depth,    ///< Draws over what was there.
        Nothing,  ///< The same; kept apart for those who ask.
    };

    Camera();

    /// Half the visible height in world units.
    float size() const { return m_size; }
    void size(float value) { m_size = value; }
    /// Half the visible width and height, for a view that doesn't follow the picture's shape. None ends it.
    void halfView(std::optional<Vector2> value) { m_halfView = value; }
    Vector2 halfView() const;
    /// Only what lies at these distances along z is seen; near may be negative.
    float nearPlane() const { return m_near; }
    void nearPlane(float value) { m_near = value; }
    float farPlane() const { return m_far; }
    void farPlane(float value) { m_far = value; }

    Clear clear() const { return m_clear; }
    void clear(Clear value) { m_clear = value; }
    Color background() const { return m_background; }
    void background(Color value) { m_background = value; }

    /// One bit for each layer of objects that it shows; at first all but those that are off the screen.
    uint32_t mask() const { return m_mask; }
    void mask(uint32_t value) { m_mask = value; }
    bool Shows(int layer) const { return m_mask >> (layer & 31) & 1; }

    /// Lower ones draw first.
    int drawingOrder() const { return m_drawingOrder; }
    void drawingOrder(int value) { m_drawingOrder = value; }
    /// None is the screen.
    Ref<Picture> target() const { return m_target; }
    void target(Ref<Picture> value) { m_target = value; }
    /// Takes up to four samples for each pixel of a target that it clears.
    bool smoothsEdges() const { return m_smoothsEdges; }
    void smoothsEdges(bool value) { m_smoothsEdges = value; }

    /// Draws once at once, even if it is off.
    void Render();

    /// Size of its picture in pixels.
    int pixelWidth() const;
    int pixelHeight() const;
    /// The visible part of the world.
    Box view() const;
    /// Carries -1 to 1 across the picture into the world.
    Matrix viewToWorld() const;

    // Screen points are pixels from the lower left; view points go from 0 to 1.
    Vector2 ScreenToWorld(Vector2 screen) const;
    Vector2 WorldToScreen(Vector2 world) const;
    Vector2 WorldToView(Vector2 world) const;
    Vector2 ViewToWorld(Vector2 view) const;

    /// The first one on that is tagged "MainCamera", otherwise the first that draws on the screen, or none.
    static Camera* main();
    /// All that are on, in the order in which they draw.
    static const std::vector<Camera*>& all();

    static void Describe(auto& camera) {
        camera("size", &Camera::m_size);
        camera("near", &Camera::m_near);
        camera("far", &Camera::m_far);
        camera("clear", &Camera::m_clear);
        camera("background", &Camera::m_background);
        camera("shows", &Camera::ShownLayers, &Camera::ShownLayers);
        camera("drawingOrder", &Camera::m_drawingOrder);
    }

private:
    std::vector<std::string> ShownLayers() const;
    void ShownLayers(const std::vector<std::string>& names);

    float m_size = 5;
    std::optional<Vector2> m_halfView;
    float m_near = -1000;
    float m_far = 1000;
    Clear m_clear = Clear::Color;
    Color m_background = {0.09f, 0.106f, 0.2f, 1};
    uint32_t m_mask;
    int m_drawingOrder = 0;
    Ref<Picture> m_target;
    bool m_smoothsEdges = false;
};
