/*
 * Draws the chosen part of a texture across the object's whole rectangle, and reports a new shape
 * only when that part differs.
 */
#include "engine/ui/RawImage.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

void RawImage::part(Box value) {
    if (m_part == value) return;
    m_part = value;
    ShapeChanged();
}

void RawImage::Build(Mesh& mesh) {
    mesh.AddQuad(object().rect()->box(), m_part, color());
}

static const Known<RawImage> known("RawImage");
