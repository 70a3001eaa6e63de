/*
 * Renders each camera without a target of its own into the given picture, one over another, and
 * puts back the settings it changed on them.
 */
#include "game/ui/effects/Screenshot.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Picture.h"
#include "engine/scenes/Scenes.h"
#include "game/ui/live/GameplayToUI.h"

void DrawScreenInto(Picture& picture) {
    // A screen that opened in this very frame has not drawn its machines yet.
    for (GameplayToUI* live : FindAll<GameplayToUI>())
        if (!live->mainTexture()) live->ForceUpdate();
    bool isFilled = false;
    for (Camera* camera : Camera::all()) {
        if (camera->target()) continue;
        auto clear = camera->clear();
        Color background = camera->background();
        // Only the first camera wipes the colour. Later ones clear depth alone, or they would
        // erase what is already drawn.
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
