#pragma once

#include "engine/ui/Graphic.h"

/// Any texture in the interface, for example a picture taken by a camera.
class RawImage : public Graphic {
public:
    Texture* texture() const override { return m_texture; }
    void texture(Ref<Texture> value);
    /// The part of the texture that is shown; beyond 0 to 1 it repeats.
    Box part() const { return m_part; }
    void part(Box value);

protected:
    void Build(GraphicMesh& mesh) override;

private:
    Ref<Texture> m_texture;
    Box m_part = {{0, 0}, {1, 1}};
};
