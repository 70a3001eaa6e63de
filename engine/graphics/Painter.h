#pragma once

#include <span>

#include "engine/graphics/Mesh.h"

class Camera;
class Material;
class Texture;

/// What triangles are drawn with. Neighbours with the same texture and look go out in one call; colours,
/// tints and clipping break nothing.
struct Paint {
    const Texture* texture = nullptr;    ///< None is plain white.
    const Material* material = nullptr;  ///< None is the plain picture.
    Color tint;                          ///< Multiplies the corners' colours.
    bool adds = false;                   ///< Light is added to what lies behind.
    bool hides = false;  ///< Nothing shines through, so drivers may leave out what lies behind.
};

/// Takes triangles from whoever is drawn, in the order in which they are to be seen.
class Painter {
public:
    /// Draws a shape; `place` carries its corners into the world. In overlays, which no camera sees, the
    /// world is the screen, in pixels from its lower left corner.
    virtual void Draw(std::span<const Corner> corners, std::span<const uint16_t> triangles,
                      const Paint& paint, const Matrix& place = {}) = 0;
    void Draw(const Mesh& mesh, const Paint& paint, const Matrix& place = {}) {
        Draw(mesh.corners, mesh.triangles, paint, place);
    }

    // For canvases, which draw everything below themselves. Both last until they are changed or the canvas
    // is done.
    /// Cuts off what lies outside a box, whose axes are carried into the world by `axes`. Null ends it.
    virtual void Clip(const Box* box, const Matrix& axes = {}) = 0;
    /// Multiplies the opacity of all that follows.
    virtual void Fade(float alpha) = 0;

    /// None for overlays.
    virtual const Camera* camera() const = 0;

protected:
    ~Painter() = default;
};
