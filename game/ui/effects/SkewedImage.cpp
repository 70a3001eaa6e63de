/*
 * Builds the plain image's mesh and then leans it within the object's box by two angles; setting
 * an angle to its present value reports no change.
 */
#include "game/ui/effects/SkewedImage.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Shear.h"

static const Known<SkewedImage> known("SkewedImage");

void SkewedImage::skewX(float value) {
    if (std::exchange(m_skew.x, value) != value) ShapeChanged();
}

void SkewedImage::skewY(float value) {
    if (std::exchange(m_skew.y, value) != value) ShapeChanged();
}

void SkewedImage::Build(Mesh& mesh) {
    Image::Build(mesh);
    Shear::Lean(mesh, object().rect()->box(), m_skew);
}
