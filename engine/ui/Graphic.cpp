/*
 * Builds the mesh of a graphic when it is asked for and paints it with texture, material and tint.
 * A stale mesh is built anew by Build and then passed through the effects on the same object that
 * are on, in component order. The box it was built for is kept, so that OnRectChanged can tell
 * whether the shape still fits.
 */
#include "engine/ui/Graphic.h"

#include "engine/graphics/Painter.h"
#include "engine/objects/Known.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Rectangle.h"

void Graphic::color(Color value) {
    if (m_color == value) return;
    m_color = value;
    ShapeChanged();
}

Canvas* Graphic::canvas() const {
    return object().GetAbove<Canvas>();
}

const Mesh& Graphic::mesh() {
    if (!m_isStale) return m_mesh;
    m_isStale = false;
    m_mesh.Clear();
    if (!object().rect()) return m_mesh;
    m_box = object().rect()->box();
    Build(m_mesh);
    for (auto& component : object().components()) {
        auto* effect = component->isOn() ? dynamic_cast<MeshEffect*>(component.get()) : nullptr;
        if (effect) effect->Change(m_mesh, m_box);
    }
    return m_mesh;
}

void Graphic::mesh(const Mesh& value) {
    m_mesh = value;
    m_isStale = false;
}

void Graphic::Build(Mesh& mesh) {
    // A fully transparent colour adds nothing to draw.
    if (m_color.a > 0) mesh.AddQuad(object().rect()->box(), {{0, 0}, {1, 1}}, m_color);
}

void Graphic::Draw(Painter& painter, const Matrix& place) {
    painter.Draw(mesh(), {texture(), m_material.get(), m_tint}, place);
}

void Graphic::OnEnable() {
    OnRectChanged();
}

void Graphic::OnRectChanged() {
    // A stale mesh takes the current box when it is next built, so only a fresh one is compared.
    if (!m_isStale && object().rect() && object().rect()->box() != m_box) ShapeChanged();
}

static const Known<Graphic> known("Graphic");
