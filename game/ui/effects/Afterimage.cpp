#include "game/ui/effects/Afterimage.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/RawImage.h"
#include "game/ui/effects/Screenshot.h"

static const Known<Afterimage> known("Afterimage");

Ref<Afterimage> Afterimage::m_latest;

std::shared_ptr<void> Afterimage::Hold() {
    if (m_latest) return m_latest->Keep();
    const Camera* camera = Camera::main();
    if (!Renderer::isStarted() || !camera) return nullptr;
    auto picture = std::make_unique<Picture>(camera->pixelWidth(), camera->pixelHeight());
    DrawScreenInto(*picture);
    Afterimage& image = Make("ui/afterimage");
    image.object().GetBelow<RawImage>()->texture(picture.get());
    image.m_picture = std::move(picture);
    return image.Keep();
}

std::shared_ptr<void> Afterimage::HoldDark() {
    return (m_latest ? *m_latest : Make("ui/dark")).Keep();
}

Afterimage& Afterimage::Make(const char* templateName) {
    Object& object = Copy(*Load<Object>(templateName));
    Scenes::MakePersistent(object);
    m_latest = object.Get<Afterimage>();
    return *m_latest;
}

std::shared_ptr<void> Afterimage::Keep() {
    if (auto hold = m_hold.lock()) return hold;
    m_leaving.Stop();
    std::shared_ptr<void> hold(this, [self = Ref<Afterimage>(this)](void*) {
        if (self) self->m_leaving = self->Leave();
    });
    m_hold = hold;
    return hold;
}

Routine Afterimage::Leave() {
    // A window that has waited for its turn opens now, and out of this picture.
    constexpr int moment = 4;
    for (int frame = 0; frame < moment; ++frame) co_await NextFrame();
    m_latest = nullptr;
    Get<ClipPlayer>()->Play();
}
