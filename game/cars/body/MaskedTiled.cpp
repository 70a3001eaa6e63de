/*
 * Feeds a masked, scrolling pattern into a renderer's own material. Reinit has Init hand over
 * textures and matrices, then may shift the pattern at random; OnFrame moves the offset and writes
 * it again. InitUi copies another instance's setup onto an image and takes the same path. The
 * three sprites must be set by then, since Init dereferences them.
 */
#include "game/cars/body/MaskedTiled.h"

#include "engine/base/Random.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/SpriteExtention.h"
#include "game/core/TimeController.h"

static const Known<MaskedTiled> known("MaskedTiled");

void MaskedTiled::InitUi(Image* image, const MaskedTiled& source) {
    m_uiRenderer = image;
    m_mainSprite = source.m_mainSprite;
    m_maskSprite = source.m_maskSprite;
    m_tileSprite = source.m_tileSprite;
    m_offset = source.m_offset;
    m_scale = source.m_scale;
    m_offsetSpeed = source.m_offsetSpeed;
    m_defaultRandomOffset = source.m_defaultRandomOffset;
    m_defaultMinRandomOffset = source.m_defaultMinRandomOffset;
    m_defaultMaxRandomOffset = source.m_defaultMaxRandomOffset;
    Reinit();
}

void MaskedTiled::Reinit() {
    // OnCreate may come before InitUi has supplied an image. With no renderer m_material stays
    // null, and OnFrame does nothing.
    if (!m_renderer && !m_uiRenderer) return;
    Init();
    if (!m_defaultRandomOffset) return;
    Random& random = Random::Looks();
    // Added to the current offset, so another Reinit shifts it further. The material gets the
    // shift at the next OnFrame, as Init has already written the offset.
    m_offset.x += Lerp(m_defaultMinRandomOffset.x, m_defaultMaxRandomOffset.x, random.Value());
    m_offset.y += Lerp(m_defaultMinRandomOffset.y, m_defaultMaxRandomOffset.y, random.Value());
}

void MaskedTiled::Init() {
    if (m_uiRenderer)
        m_uiRenderer->sprite(m_mainSprite);
    else
        m_renderer->sprite(m_mainSprite);
    Material& material = GetMaterial();
    m_material = &material;
    material.Set(m_mainTex, &m_mainSprite->texture());
    material.Set(m_maskTex, &m_maskSprite->texture());
    material.Set(m_tileTex, &m_tileSprite->texture());
    material.Set(m_inverseMainMatrix, SpriteExtention::GetTextureToSpriteMatrix(*m_mainSprite).Inverse());
    material.Set(m_maskMatrix, SpriteExtention::GetTextureToSpriteMatrix(*m_maskSprite));
    material.Set(m_tileMatrix, SpriteExtention::GetTextureToSpriteMatrix(*m_tileSprite));
    UpdateOffset();
}

Material& MaskedTiled::GetMaterial() {
    return m_uiRenderer ? m_uiRenderer->ownMaterial() : m_renderer->ownMaterial();
}

void MaskedTiled::OnFrame() {
    if (!m_material) return;
    TimeController* clock = GameComponentsLocator::Get<TimeController>();
    m_offset += m_offsetSpeed * (clock ? clock->DeltaTime() : Clock::frameTime());
    UpdateOffset();
}

void MaskedTiled::UpdateOffset() {
    m_material->Set(m_offsetId, m_offset);
    m_material->Set(m_scaleId, m_scale);
}
