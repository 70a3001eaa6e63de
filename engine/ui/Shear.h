#pragma once

#include "engine/ui/MeshEffect.h"

/// Leans a graphic: x moves its upper edge sideways, y lifts its right edge. In degrees.
class Shear : public MeshEffect {
public:
    Vector2 angles() const { return m_angles; }
    void angles(Vector2 value);

    void Change(Mesh& mesh, const Box& box) override { Lean(mesh, box, m_angles); }
    static void Lean(Mesh& mesh, const Box& box, Vector2 angles);

    static void Describe(auto& shear) { shear("angles", &Shear::angles, &Shear::angles); }

private:
    Vector2 m_angles;
};
