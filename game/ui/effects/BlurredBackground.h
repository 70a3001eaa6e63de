#pragma once

#include <memory>

#include "engine/graphics/Material.h"
#include "engine/graphics/Picture.h"
#include "engine/ui/RawImage.h"

/// Shows on its raw image what was on the screen when it was enabled, and blurs it more over the next frames.
class BlurredBackground : public Component {
public:
    void OnAuthored() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    static void Describe(auto& background) {
        background("m_blurMaterial", &BlurredBackground::m_blurMaterial);
        background("m_downScale", &BlurredBackground::m_downScale);
        background("m_initialBlurSteps", &BlurredBackground::m_initialBlurSteps);
        background("m_animatedBlurSteps", &BlurredBackground::m_animatedBlurSteps);
        background("m_framesPerAnimatedBlurStep", &BlurredBackground::m_framesPerAnimatedBlurStep);
    }

private:
    void BlurStep();

    Ref<Material> m_blurMaterial;
    int m_downScale = 4;
    int m_initialBlurSteps = 1;
    int m_animatedBlurSteps = 10;
    int m_framesPerAnimatedBlurStep = 1;

    std::unique_ptr<Picture> m_picture;
    std::unique_ptr<Picture> m_scratch;  // as long as it gets blurrier
    int m_currentAnimatedStep = 0;
    int m_currentFrameStep = 0;
};
