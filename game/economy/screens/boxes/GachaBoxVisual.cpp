/*
 * Copies a box's own picture below a parent and shows its shadow, glow and sparkles from three
 * stored values. The setters store a value and call Apply, which also runs on the first run and in
 * each late frame, so a value changed without its setter still reaches the images. Pose is
 * separate: it writes straight to the lid, crest, inside and light.
 */
#include "game/economy/screens/boxes/GachaBoxVisual.h"

#include "engine/objects/Known.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "game/core/ObjectUtilities.h"
#include "game/economy/boxes/GachaBox.h"

namespace Gacha {

static const Known<GachaBoxVisual> known("GachaBoxVisual");

GachaBoxVisual* GachaBoxVisual::Create(const GachaBox& box, Object& parent) {
    if (box.visual().box) return &Copy(*box.visual().box, &parent);
    box.LogError("No picture");
    return nullptr;
}

GachaBoxVisual* GachaBoxVisual::Fill(const GachaBox& box, Object& place, float shadow, float glow) {
    TransformExtentions::RemoveAllChildren(place);
    GachaBoxVisual* picture = Create(box, place);
    if (!picture) return nullptr;
    picture->FitInParent();
    picture->shadow(shadow);
    picture->glow(glow);
    return picture;
}

void GachaBoxVisual::FitInParent() {
    m_fitter->mode(AspectFitter::Mode::FitInParent);
}

void GachaBoxVisual::shadow(float alpha) {
    m_shadow = alpha;
    Apply();
}

void GachaBoxVisual::glow(float alpha) {
    m_glow = alpha;
    Apply();
}

void GachaBoxVisual::effect(bool isOn) {
    m_effect = isOn;
    Apply();
}

void GachaBoxVisual::Pose(float lid, float light, float rattle) {
    constexpr float openAngle = 46, openLift = 34;
    m_lid->localAngle(lid * openAngle);
    // Adds only the change since the last call, so the lid's resting position need not be stored:
    // going from lid 0.5 to 1 adds 34 - 17 = 17.
    m_lid->rect()->anchoredPosition(m_lid->rect()->anchoredPosition() +
                                    Vector2(0, lid * openLift - m_lidLift));
    m_lidLift = lid * openLift;
    m_inside->active(lid > 0);
    m_light->active(light > 0);
    // The width stays at 0.8 or more while the height follows the light: 0.3 gives a scale of 0.8
    // by 0.3.
    m_light->localScale({std::max(light, 0.8f), light});
    m_crest->localAngle(6 * rattle);
    m_crest->localScale({1, 1 + 0.25f * std::abs(rattle)});
}

void GachaBoxVisual::Apply() {
    UpdateSprite(m_shadowImage, m_shadow, m_previousShadow);
    UpdateSprite(m_glowImage, m_glow, m_previousGlow);
    for (Object* effect : m_effectObjects) effect->active(m_effect);
}

void GachaBoxVisual::UpdateSprite(Image* image, float alpha, float& previous) {
    // The exchange stores the new alpha and compares the old one. The stored value starts at -1,
    // so the first alpha from 0 to 1 is written even when it is 0.
    if (!image || std::exchange(previous, alpha) == alpha) return;
    image->color(image->color().WithAlpha(alpha));
}

}  // namespace Gacha
