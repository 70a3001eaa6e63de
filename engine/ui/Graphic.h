#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "engine/ui/GraphicMesh.h"

class Canvas;
class Material;
class Texture;

/// Base of all that is seen on a canvas. Its shape is made when something in it changed, never because it
/// moves, fades or is clipped. On its own it is a plain rectangle in its colour.
class Graphic : public Component {
public:
    Color color() const { return m_color; }
    void color(Color value);
    /// None means the one that suits the class.
    Ref<Material> material() const { return m_material; }
    void material(Ref<Material> value);
    /// Whether pointers stop here. An invisible graphic takes them too.
    bool takesInput() const { return m_takesInput; }
    void takesInput(bool value) { m_takesInput = value; }
    /// Whether clipping rectangles around it count.
    bool maskable() const { return m_maskable; }
    void maskable(bool value);

    /// Multiplies the colour when drawn: what controls do to a graphic leaves its own colour alone.
    Color tint() const { return m_tint; }
    void tint(Color value) { m_tint = value; }

    /// The nearest canvas above, or none.
    Canvas* canvas() const;
    const GraphicMesh& mesh();

    /// What the mesh's texture coordinates mean; none is plain white.
    virtual Texture* texture() const { return nullptr; }

    // To be called by derived classes and whoever changes what they read
    void ShapeChanged();
    void LayoutChanged();

    void OnEnable() override;
    void OnDisable() override;
    void OnParentChanged() override;
    void OnRectChanged() override;

    static void Describe(auto& graphic) {
        graphic("color", &Graphic::color, &Graphic::color);
        graphic("material", &Graphic::material, &Graphic::material);
        graphic("takesInput", &Graphic::m_takesInput);
        graphic("maskable", &Graphic::maskable, &Graphic::maskable);
    }

protected:
    /// Fills an empty mesh. Without any triangles the graphic draws nothing but still takes input.
    virtual void Build(GraphicMesh& mesh);

private:
    Color m_color;
    Color m_tint;
    Ref<Material> m_material;
    bool m_takesInput = true;
    bool m_maskable = true;
    bool m_isShapeStale = true;
    GraphicMesh m_mesh;
};
