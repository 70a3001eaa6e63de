#pragma once

#include <vector>

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Sprite.h"

/// A ribbon along the way that the object took. Off, it neither grows nor shows.
class TrailRenderer : public Drawable {
public:
    /// Seconds until a piece of it has gone.
    float length() const { return m_length; }
    void length(float value) { m_length = value; }
    float widthMultiplier() const { return m_widthMultiplier; }
    void widthMultiplier(float value) { m_widthMultiplier = value; }

    void Clear();

    /// Its present shape in world coordinates, for whoever draws it elsewhere.
    void Bake(Mesh& mesh) const;
    Ref<Sprite> sprite() const { return m_sprite; }

    Box bounds() const override;
    void Draw(Painter& painter) override;
    void OnEnable() override;
    void OnLateFrame() override;

    static void Describe(auto& trail) {
        Drawable::Describe(trail);
        trail("sprite", &TrailRenderer::m_sprite);
        trail("length", &TrailRenderer::m_length);
        trail("widths", &TrailRenderer::m_widths);
        trail("widthMultiplier", &TrailRenderer::m_widthMultiplier);
        trail("colors", &TrailRenderer::m_colors);
        trail("leastStep", &TrailRenderer::m_leastStep);
        trail("adds", &TrailRenderer::m_adds);
        trail("Clear", &TrailRenderer::Clear);
    }

private:
    struct Point {
        Vector2 place;
        double time;
    };

    Ref<Sprite> m_sprite;
    float m_length = 0.3f;
    std::vector<float> m_widths = {1, 0};  // from the object to the end
    float m_widthMultiplier = 1;
    std::vector<Color> m_colors = {Color{}, Color{1, 1, 1, 0}};
    float m_leastStep = 0.1f;
    bool m_adds = false;

    std::vector<Point> m_points;  // oldest first
};
