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

std::shared_ptr<void> Afterimage::Hold() {
    static std::weak_ptr<void> held;
    if (!held.expired()) return held.lock();
    const Camera* camera = Camera::main();
    if (!Renderer::isStarted() || !camera) return nullptr;
    auto picture = std::make_unique<Picture>(camera->pixelWidth(), camera->pixelHeight());
    DrawScreenInto(*picture);

    Object& object = Copy(*Load<Object>("ui/afterimage"));
    Scenes::MakePersistent(object);
    object.GetBelow<RawImage>()->texture(picture.get());
    object.Get<Afterimage>()->m_picture = std::move(picture);
    std::shared_ptr<void> hold(&object, [fade = Ref<ClipPlayer>(object.Get<ClipPlayer>())](void*) {
        if (fade) fade->Play();
    });
    held = hold;
    return hold;
}
