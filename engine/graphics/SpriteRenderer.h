#pragma once

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Sprite.h"

/// Shows a picture at the object's place in the world.
class SpriteRenderer : public Drawable {
public:
    enum class Mode {
        Simple,
        Sliced,  ///< Keeps its borders and stretches what is between them to `size`.
        Tiled,   ///< Repeats itself over `size`.
    };

    Ref<Sprite> sprite() const { return m_sprite; }
    void sprite(Ref<Sprite> value) { m_sprite = value; }
    Color color() const { return m_color; }
    void color(Color value) { m_color = value; }
    Mode mode() const { return m_mode; }
    void mode(Mode value) { m_mode = value; }
    /// In the object's units; counts unless the mode is simple.
    Vector2 size() const { return m_size; }
    void size(Vector2 value) { m_size = value; }

    Box bounds() const override;
    void Draw(Painter& painter) override;

    static void Describe(auto& sprite) {
        Drawable::Describe(sprite);
        sprite("sprite", &SpriteRenderer::m_sprite);
        sprite("color", &SpriteRenderer::m_color);
        sprite("mode", &SpriteRenderer::m_mode);
        sprite("size", &SpriteRenderer::m_size);
    }

private:
    Box OwnBox() const;

    Ref<Sprite> m_sprite;
    Color m_color;
    Mode m_mode = Mode::Simple;
    Vector2 m_size = {1, 1};
};
