#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/objects/Component.h"

/// Changes the shape or the colours of the graphics on its object.
class MeshEffect : public Component {
public:
    /// `box` is the graphic's rectangle.
    virtual void Change(Mesh& mesh, const Box& box) = 0;

    void OnEnable() override { ShapeChanged(); }
    void OnDisable() override { ShapeChanged(); }

protected:
    void ShapeChanged();
};
