#pragma once

#include "engine/graphics/Material.h"
#include "engine/objects/Component.h"

class Image;
class Sprite;
class SpriteRenderer;

/// Lays a scrolling pattern, such as a camouflage, over a picture, as far as a mask allows. Works on a car in
/// the arena and on its picture in menus; the renderer's material is "pattern".
class MaskedTiled : public Component {
public:
    /// Shows on an image what `source` shows on a car.
    void InitUi(Image* image, const MaskedTiled& source);
    void Reinit();

    void OnCreate() override { Reinit(); }
    void OnFrame() override;

    static void Describe(auto& tiled) {
        tiled("m_renderer", &MaskedTiled::m_renderer);
        tiled("m_uiRenderer", &MaskedTiled::m_uiRenderer);
        tiled("m_mainSprite", &MaskedTiled::m_mainSprite);
        tiled("m_maskSprite", &MaskedTiled::m_maskSprite);
        tiled("m_tileSprite", &MaskedTiled::m_tileSprite);
        tiled("m_offset", &MaskedTiled::m_offset);
        tiled("m_scale", &MaskedTiled::m_scale);
        tiled("m_offsetSpeed", &MaskedTiled::m_offsetSpeed);
        tiled("m_defaultRandomOffset", &MaskedTiled::m_defaultRandomOffset);
        tiled("m_defaultMinRandomOffset", &MaskedTiled::m_defaultMinRandomOffset);
        tiled("m_defaultMaxRandomOffset", &MaskedTiled::m_defaultMaxRandomOffset);
    }

private:
    void Init();
    void UpdateOffset();
    Material& GetMaterial();

    Ref<SpriteRenderer> m_renderer;
    Ref<Image> m_uiRenderer;  // counts when both are set
    Ref<Sprite> m_mainSprite;
    Ref<Sprite> m_maskSprite;  // where the pattern shows
    Ref<Sprite> m_tileSprite;  // the pattern
    Vector2 m_offset;
    Vector2 m_scale = {1, 1};
    Vector2 m_offsetSpeed;
    bool m_defaultRandomOffset = false;
    Vector2 m_defaultMinRandomOffset;
    Vector2 m_defaultMaxRandomOffset;
    Ref<Material> m_material;  // its own, also while another one covers it

    // The shader's properties, looked up once
    Property m_mainTex = "_MainTex";
    Property m_maskTex = "_MaskTex";
    Property m_tileTex = "_TileTex";
    Property m_inverseMainMatrix = "_InverseMainMatrix";
    Property m_maskMatrix = "_MaskMatrix";
    Property m_tileMatrix = "_TileMatrix";
    Property m_offsetId = "_TileOffset";
    Property m_scaleId = "_TileScale";
};
