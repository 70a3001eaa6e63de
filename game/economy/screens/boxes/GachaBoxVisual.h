#pragma once

#include <vector>

#include "engine/objects/Component.h"

class AspectFitter;
class Image;

namespace Gacha {

class GachaBox;

/// The picture of a box, wherever one is drawn.
class GachaBoxVisual : public Component {
public:
    /// A copy of the box's picture below `parent`, in its own size. None, with an error line, for a box
    /// without one.
    static GachaBoxVisual* Create(const GachaBox& box, Object& parent);
    /// Likewise, but in place of all that was there, and as large as fits.
    static GachaBoxVisual* Fill(const GachaBox& box, Object& place, float shadow = 0, float glow = 0);

    void FitInParent();
    /// From 0 to 1.
    float shadow() const { return m_shadow; }
    void shadow(float alpha);
    float glow() const { return m_glow; }
    void glow(float alpha);
    /// Sparkles.
    bool effect() const { return m_effect; }
    void effect(bool isOn);

    /// While it is opened: how far the lid has flown up, how much light comes out, and how hard what is on
    /// the lid rattles, from -1 to 1.
    void Pose(float lid, float light, float rattle);

    void OnFirstRun() override { Apply(); }
    void OnLateFrame() override { Apply(); }

    static void Describe(auto& visual) {
        visual("m_shadow", &GachaBoxVisual::m_shadow);
        visual("m_shadowImage", &GachaBoxVisual::m_shadowImage);
        visual("m_glow", &GachaBoxVisual::m_glow);
        visual("m_glowImage", &GachaBoxVisual::m_glowImage);
        visual("m_effect", &GachaBoxVisual::m_effect);
        visual("m_effectObjects", &GachaBoxVisual::m_effectObjects);
        visual.Needed("m_fitter", &GachaBoxVisual::m_fitter);
        visual.Needed("m_lid", &GachaBoxVisual::m_lid);
        visual.Needed("m_crest", &GachaBoxVisual::m_crest);
        visual.Needed("m_inside", &GachaBoxVisual::m_inside);
        visual.Needed("m_light", &GachaBoxVisual::m_light);
    }

private:
    void Apply();
    static void UpdateSprite(Image* image, float alpha, float& previous);

    float m_shadow = 0;
    Ref<Image> m_shadowImage;
    float m_glow = 0;
    Ref<Image> m_glowImage;
    bool m_effect = false;
    std::vector<Ref<Object>> m_effectObjects;
    Ref<AspectFitter> m_fitter;
    Ref<Object> m_lid;
    Ref<Object> m_crest;
    Ref<Object> m_inside;
    Ref<Object> m_light;
    float m_lidLift = 0;
    float m_previousShadow = -1;
    float m_previousGlow = -1;
};

}  // namespace Gacha

using Gacha::GachaBoxVisual;
