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
};

/// Takes triangles from whoever is drawn, in the order in which they are to be seen.
class Painter {
public:
    /// Draws a shape that stands at `place` in the present space.
    virtual void Draw(const Mesh& mesh, const Paint& paint, const Matrix& place = {}) = 0;
    virtual void Draw(std::span<const Corner> corners, std::span<const uint16_t> triangles,
                      const Paint& paint, const Matrix& place = {}) = 0;

    /// The space that follows stands in, carried into the world of the camera: an interface draws in the axes
    /// of its canvas. Overlays draw on the pixels of the screen, from its lower left corner.
    virtual void space(const Matrix& toWorld) = 0;
    virtual const Matrix& space() const = 0;
    /// Cuts off what lies outside, along the axes of the present space. Null ends it.
    virtual void clip(const Box* box) = 0;

    /// None for overlays.
    virtual const Camera* camera() const = 0;

protected:
    ~Painter() = default;
};
