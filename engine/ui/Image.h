#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"

/// A picture in the interface.
class Image : public Graphic {
public:
    enum class Type {
        Natural,  ///< Sliced if the picture has borders, otherwise simple.
        Simple,   ///< Stretched as a whole.
        Sliced,   ///< Keeps its borders and stretches what is between them.
        Tiled,    ///< Repeats itself.
        Filled,   ///< Shows only `amount` of itself.
    };
    enum class Fill {
        FromLeft,
        FromRight,
        FromBottom,
        FromTop,
        Clockwise,  ///< Around the centre, from `startAngle` on.
        CounterClockwise,
    };

    Ref<Sprite> sprite() const { return m_sprite; }
    void sprite(Ref<Sprite> value);
    /// Shown instead of the own sprite while it is set: how a control looks pressed.
    Ref<Sprite> cover() const { return m_cover; }
    void cover(Ref<Sprite> value);

    Type type() const { return m_type; }
    void type(Type value);
    Fill fill() const { return m_fill; }
    void fill(Fill value);
    /// From 0 to 1.
    float amount() const { return m_amount; }
    void amount(float value);
    /// Degrees from the upper middle, clockwise.
    float startAngle() const { return m_startAngle; }
    void startAngle(float value);

    /// Shrinks the picture within the rectangle instead of distorting it; it lies where the pivot is.
    bool keepsAspect() const { return m_keepsAspect; }
    void keepsAspect(bool value);
    /// Sliced pictures may leave out what is between the borders.
    bool fillsCenter() const { return m_fillsCenter; }
    void fillsCenter(bool value);

    /// The size at which the picture is seen as it was drawn.
    Vector2 nativeSize() const;
    void SetNativeSize();

    Texture* texture() const override;
    /// A large one leaves out what is empty in it, and spares the driver what it hides.
    void Draw(Painter& painter, const Matrix& place) override;

    static void Describe(auto& image) {
        Graphic::Describe(image);
        image("sprite", &Image::sprite, &Image::sprite);
        image("type", &Image::type, &Image::type);
        image("fill", &Image::fill, &Image::fill);
        image("amount", &Image::amount, &Image::amount);
        image("startAngle", &Image::startAngle, &Image::startAngle);
        image("keepsAspect", &Image::keepsAspect, &Image::keepsAspect);
        image("fillsCenter", &Image::fillsCenter, &Image::fillsCenter);
        image("SetNativeSize", &Image::SetNativeSize);
    }

protected:
    void Build(Mesh& mesh) override;

private:
    Sprite* Shown() const { return m_cover ? m_cover.get() : m_sprite.get(); }
    void BuildFilled(Mesh& mesh, const Sprite& sprite, const Box& box) const;

    Ref<Sprite> m_sprite;
    Ref<Sprite> m_cover;
    Type m_type = Type::Natural;
    Fill m_fill = Fill::FromLeft;
    float m_amount = 1;
    float m_startAngle = 0;
    bool m_keepsAspect = false;
    bool m_fillsCenter = true;
};
