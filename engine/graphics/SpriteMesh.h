#pragma once

#include "engine/graphics/Mesh.h"

class Sprite;

/// Shapes of pictures. `unit` is the length of one picture unit.
namespace SpriteMesh {

/// A part, given in picture units, where it stands in the picture: in world units from the pivot.
void AddPart(Mesh& mesh, const Sprite& sprite, const Box& part, const Color& color);

/// Keeps the borders and stretches what is between them. A box narrower than both borders shrinks them.
void AddSliced(Mesh& mesh, const Sprite& sprite, const Box& box, float unit, const Color& color,
               bool hasCenter = true);
/// Repeats the picture, or one part of it, from the lower left corner and cuts the last row and column.
void AddTiled(Mesh& mesh, const Sprite& sprite, const Box& box, float unit, const Color& color,
              const Box* onlyPart = nullptr);

/// Whether a shape is made only of upright quads in one colour each, as these functions add them.
bool IsUpright(const Mesh& mesh);
/// What such a shape shows of the picture's parts that hide, or of its others.
void AddShownParts(Mesh& mesh, const Sprite& sprite, const Mesh& shape, bool hides);

}  // namespace SpriteMesh
