#pragma once

#include <algorithm>
#include <vector>

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Sprite.h"

/// Ground with a closed curve as its outline: a filling that repeats in world units and a strip along the
/// edge. Points run clockwise, so that the top goes from left to right. Segment i leads from point i to the
/// next one; the last closes the shape.
class SplineShape : public Drawable {
public:
    enum class TangentMode { Linear, Continuous, Broken };

    struct Point {
        Vector3 position;
        Vector3 left;   ///< From the point towards the segment before.
        Vector3 right;  ///< From the point towards its own segment.
        TangentMode mode = TangentMode::Linear;
        int sprite = 0;  ///< Which edge its segment wears.

        static void Describe(auto& point) {
            point("position", &Point::position);
            point("left", &Point::left);
            point("right", &Point::right);
            point("mode", &Point::mode);
            point("sprite", &Point::sprite);
        }
    };

    int pointCount() const { return static_cast<int>(m_points.size()); }
    Vector3 position(int index) const { return At(index).position; }
    void position(int index, Vector3 value);
    Vector3 leftTangent(int index) const { return At(index).left; }
    void leftTangent(int index, Vector3 value);
    Vector3 rightTangent(int index) const { return At(index).right; }
    void rightTangent(int index, Vector3 value);
    TangentMode tangentMode(int index) const { return At(index).mode; }
    void tangentMode(int index, TangentMode value);
    int spriteIndex(int index) const { return At(index).sprite; }
    void spriteIndex(int index, int value);
    /// The new point gets this index, no tangents and the first edge.
    void InsertPoint(int index, Vector3 position);

    /// Only the look changes: both must be of one height.
    void ReplaceEdge(Ref<Sprite> old, Ref<Sprite> other) { std::ranges::replace(m_edges, old, other); }

    /// How far outside the curve the collider runs, in heights of the edge picture: 0.5 is its upper rim.
    float colliderOffset() const { return m_colliderOffset; }
    void colliderOffset(float value) { m_colliderOffset = value; }
    /// Gives the polygon collider on the same object the present outline. After the start nothing else does.
    void RebuildCollider();
    /// The curve, moved outwards by so many heights of the edge picture, without crossings. In the object's
    /// own coordinates.
    std::vector<Vector2> Outline(float offset) const;

    Box bounds() const override;
    void Draw(Painter& painter) override;
    void OnCreate() override { RebuildCollider(); }

    static void Describe(auto& shape) {
        Drawable::Describe(shape);
        shape("points", &SplineShape::m_points);
        shape("filling", &SplineShape::m_filling);
        shape("edges", &SplineShape::m_edges);
        shape("color", &SplineShape::m_color);
        shape("colliderOffset", &SplineShape::m_colliderOffset);
    }

private:
    /// A point on the curve, cut into straight pieces.
    struct Sample {
        Vector2 place;
        int sprite;
    };

    const Point& At(int index) const { return m_points.at(static_cast<size_t>(index)); }
    Point& Change(int index);
    float EdgeHeight() const;
    bool WearsEdge(const Sample& sample) const;
    std::vector<Sample> Samples() const;
    void BuildMeshes() const;

    std::vector<Point> m_points;
    Ref<Sprite> m_filling;
    std::vector<Ref<Sprite>> m_edges;
    Color m_color;
    float m_colliderOffset = 0.5f;

    mutable bool m_isStale = true;
    mutable Box m_box;
    mutable Matrix m_builtAt;
    mutable Mesh m_fillingMesh;
    mutable std::vector<Mesh> m_edgeMeshes;  // as many as there are edges
};
