#pragma once

#include "engine/objects/Component.h"

struct GraphicMesh;

/// Changes the shape or the colours of the graphic on its object.
class MeshEffect : public Component {
public:
    /// `box` is the graphic's rectangle.
    virtual void Change(GraphicMesh& mesh, const Box& box) = 0;

    void OnEnable() override { ShapeChanged(); }
    void OnDisable() override { ShapeChanged(); }

protected:
    void ShapeChanged();
};
