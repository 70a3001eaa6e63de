/*
 * Covers the screen with a picture of itself until nobody needs it. Hold draws the picture, shows
 * it in a persistent copy of a template and returns a shared handle. When the last copy of the
 * handle goes, Leave waits for the screen to settle and plays the clip. Until that fading begins,
 * further calls of Hold share the same picture through m_latest.
 */
#include "game/ui/effects/Afterimage.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RawImage.h"
#include "game/ui/canvases/CanvasManager.h"
#include "game/ui/effects/Screenshot.h"

static const Known<Afterimage> known("Afterimage");

Ref<Afterimage> Afterimage::m_latest;

std::shared_ptr<void> Afterimage::Hold() {
    if (m_latest && !m_latest->m_isFading) return m_latest->Keep();
    const Camera* camera = Camera::main();
    if (!Renderer::isStarted() || !camera) return nullptr;
    auto picture = std::make_unique<Picture>(camera->pixelWidth(), camera->pixelHeight());
    DrawScreenInto(*picture);
    Object& object = Copy(*Load<Object>("ui/afterimage"));
    Scenes::MakePersistent(object);
    // One that still fades is not in the new picture and goes on above it.
    if (m_latest) object.Get<Canvas>()->sortingOrder(m_latest->Get<Canvas>()->sortingOrder() - 1);
    object.GetBelow<RawImage>()->texture(picture.get());
    m_latest = object.Get<Afterimage>();
    // The image was given only a plain pointer, so the component keeps the picture alive.
    m_latest->m_picture = std::move(picture);
    return m_latest->Keep();
}

bool Afterimage::takesTouches() {
    return m_latest && m_latest->Get<CanvasGroup>()->takesInput();
}

std::shared_ptr<void> Afterimage::Keep() {
    if (auto hold = m_hold.lock()) return hold;
    // A new holder may come while Leave still waits; stopping it keeps the picture up.
    m_leaving.Stop();
    // The handle doesn't own the component: its deleter only starts the leaving, if the component
    // still exists.
    std::shared_ptr<void> hold(this, [self = Ref<Afterimage>(this)](void*) {
        if (self) self->m_leaving = self->Leave();
    });
    m_hold = hold;
    return hold;
}

Routine Afterimage::Leave() {
    // A screen still fills up in its first frames, and a window that has waited for its turn opens now.
    constexpr int steadyFrames = 3;
    Ref<Scene> top;
    for (int frame = 0; frame < steadyFrames; ++frame) {
        co_await NextFrame();
        if (top == CanvasManager::topActiveScene()) continue;
        top = CanvasManager::topActiveScene();
        // The loop raises this to 1 at once, so two more frames without a change must follow.
        frame = 0;
    }
    m_isFading = true;
    Get<ClipPlayer>()->Play();
}
