/*
 * Takes the screen once on enabling, at a fraction of its size, and blurs that picture: some
 * passes at once, then one every few frames. Two pictures of equal size hand the image back and
 * forth, and each pass ends in the one that is shown. After the last pass the second picture is
 * freed, which also ends the work per frame.
 */
#include "game/ui/effects/BlurredBackground.h"

#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/objects/Known.h"
#include "game/ui/effects/Screenshot.h"

static const Known<BlurredBackground> known("BlurredBackground");

void BlurredBackground::OnAuthored() {
    // One is a divisor and another a modulus, so none of them may be zero.
    for (int* number :
         {&m_downScale, &m_initialBlurSteps, &m_animatedBlurSteps, &m_framesPerAnimatedBlurStep})
        *number = std::max(*number, 1);
}

void BlurredBackground::OnEnable() {
    RawImage* image = Get<RawImage>();
    Camera* camera = Camera::main();
    image->enabled(camera);
    if (!camera) return;
    auto part = [this](int pixels) {
        return static_cast<int>(std::lround(static_cast<float>(pixels) / static_cast<float>(m_downScale)));
    };
    m_picture = std::make_unique<Picture>(part(camera->pixelWidth()), part(camera->pixelHeight()));
    m_scratch = std::make_unique<Picture>(m_picture->width(), m_picture->height());
    // Off while the cameras draw, so that the image cannot end up in its own picture.
    image->enabled(false);
    DrawScreenInto(*m_picture);
    image->enabled(true);
    for (int i = 0; i < m_initialBlurSteps; ++i) BlurStep();
    image->texture(m_picture.get());
    m_currentAnimatedStep = 0;
}

void BlurredBackground::OnDisable() {
    m_picture = nullptr;
    m_scratch = nullptr;
}

/// Across and then upwards.
void BlurredBackground::BlurStep() {
    Material material = *m_blurMaterial;
    Vector2 pixel = Vector2{1, 1} / m_picture->size();
    material.Set("_MainTexPixelSize", Color{pixel.x, pixel.y, 0, 0});
    material.Set("_Direction", Color{1, 0, 0, 0});
    m_scratch->Draw(*m_picture, &material);
    material.Set("_Direction", Color{0, 1, 0, 0});
    m_picture->Draw(*m_scratch, &material);
}

void BlurredBackground::OnFrame() {
    // With 3 frames per step this runs 1, 2, 0, and a pass falls on the 0.
    m_currentFrameStep = (m_currentFrameStep + 1) % m_framesPerAnimatedBlurStep;
    if (m_currentFrameStep != 0 || !m_scratch) return;
    if (m_currentAnimatedStep < m_animatedBlurSteps) {
        ++m_currentAnimatedStep;
        BlurStep();
    }
    if (m_currentAnimatedStep >= m_animatedBlurSteps) m_scratch = nullptr;
}
