#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/objects/Component.h"

class Canvas;
class Painter;

/// Base of all that is seen on a canvas. Its shape is made when something in it changed, never because it
/// moves, fades or is clipped. On its own it is a plain rectangle in its colour.
class Graphic : public Component {
public:
    Color color() const { return m_color; }
    void color(Color value);
    /// Multiplies the colour when drawn: what controls do to a graphic leaves its own colour alone.
    Color tint() const { return m_tint; }
    void tint(Color value) { m_tint = value; }
    /// None means the one that suits the class.
    Ref<Material> material() const { return m_material.get(); }
    void material(Ref<Material> value) { m_material.Set(value); }
    /// A copy that only this one uses, made on first use.
    Material& ownMaterial() { return m_material.Own(usualShader()); }

    /// Whether pointers stop here. An invisible graphic takes them too.
    bool takesInput() const { return m_takesInput; }
    void takesInput(bool value) { m_takesInput = value; }
    /// Whether the clipping rectangles around it count.
    bool maskable() const { return m_maskable; }
    void maskable(bool value) { m_maskable = value; }

    /// The nearest canvas above, or none.
    Canvas* canvas() const;

    /// What the shape's texture coordinates mean; none is plain white.
    virtual Texture* texture() const { return nullptr; }
    const Mesh& mesh();
    /// Replaces the shape until something in the graphic changes.
    void mesh(const Mesh& value);

    /// To be called when something changed that `Build` reads.
    void ShapeChanged() { m_isStale = true; }

    /// By its canvas. `place` carries the shape into the world.
    virtual void Draw(Painter& painter, const Matrix& place);

    void OnEnable() override;
    void OnRectChanged() override;

    static void Describe(auto& graphic) {
        graphic("color", &Graphic::color, &Graphic::color);
        graphic("material", &Graphic::SharedMaterial, &Graphic::material);
        graphic("takesInput", &Graphic::m_takesInput);
        graphic("maskable", &Graphic::m_maskable);
    }

protected:
    /// Fills an empty shape in the object's own coordinates. Without any triangles the graphic draws nothing
    /// but still takes input.
    virtual void Build(Mesh& mesh);
    virtual const char* usualShader() const { return "sprite"; }

private:
    Ref<Material> SharedMaterial() const { return m_material.shared(); }

    Color m_color;
    Color m_tint;
    MaterialPlace m_material;
    bool m_takesInput = true;
    bool m_maskable = true;
    bool m_isStale = true;
    Box m_box;  // for which the shape was made
    Mesh m_mesh;
};
