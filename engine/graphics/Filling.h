#pragma once

#include <span>

#include "engine/graphics/Mesh.h"

/// Covers the inside of a closed outline with triangles. The outline may be hollow and may cross itself;
/// what it encloses twice stays free. Texture coordinates are left to the caller.
void FillOutline(Mesh& mesh, std::span<const Vector2> outline, const Color& color);
