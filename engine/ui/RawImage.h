#pragma once

#include "engine/graphics/Texture.h"
#include "engine/ui/Graphic.h"

/// Any texture in the interface, for example a picture taken by a camera.
class RawImage : public Graphic {
public:
    Texture* texture() const override { return m_texture; }
    void texture(Ref<Texture> value) { m_texture = value; }
    /// The part of the texture that is shown.
    Box part() const { return m_part; }
    void part(Box value);

    static void Describe(auto& image) {
        Graphic::Describe(image);
        image("texture", &RawImage::m_texture);
    }

protected:
    void Build(Mesh& mesh) override;

private:
    Ref<Texture> m_texture;
    Box m_part = {{0, 0}, {1, 1}};
};
