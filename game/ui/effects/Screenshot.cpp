#include "game/ui/effects/Screenshot.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Picture.h"

void DrawScreenInto(Picture& picture) {
    bool isFilled = false;
    for (Camera* camera : Camera::all()) {
        if (camera->target()) continue;
        auto clear = camera->clear();
        Color background = camera->background();
        camera->clear(isFilled ? Camera::Clear::Depth : Camera::Clear::Color);
        camera->background(Camera::main()->background());
        camera->target(&picture);
        camera->Render();
        camera->target(nullptr);
        camera->background(background);
        camera->clear(clear);
        isFilled = true;
    }
}
