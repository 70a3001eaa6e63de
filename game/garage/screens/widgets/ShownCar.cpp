/*
 * Places a posing machine in a renderer and keeps the renderer's texture as sharp as the screen
 * needs. `Spawn` builds the machine and hands it over, then `Fit` sizes the texture and enters the
 * renderer in `all`. The frame work goes through that list and sizes the texture again when the
 * screen has changed.
 */
#include "game/garage/screens/widgets/ShownCar.h"

#include <cmath>
#include <vector>

#include "engine/device/Screen.h"
#include "engine/graphics/Renderer.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Frame.h"
#include "engine/ui/Canvas.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/ui/live/GameplayToUI.h"

namespace {

/// As many pixels as are seen, in steps, so that machines can hand their textures on to each other.
void FitTexture(GameplayToUI& renderer) {
    constexpr float step = 128;
    Box seen = renderer.contentRectWithPadding();
    if (seen.isEmpty() || !renderer.canvas()) return;
    // 300 by 200 units at a scale of 1.5 are 450 by 300 pixels, or 3.5 by 2.3 steps; rounded up to
    // 4 by 3, that makes a texture of 512 by 384.
    Vector2 steps = seen.Size() * (renderer.canvas()->root().scaleFactor() / step);
    renderer.textureSize(Vector2{std::ceil(steps.x), std::ceil(steps.y)} * step);
}

struct Fitted {
    Ref<GameplayToUI> renderer;
    Vector2 screen;  // for which its texture was made
};
std::vector<Fitted> all;

void Fit(GameplayToUI& renderer) {
    FitTexture(renderer);
    // Drops renderers that are gone and the earlier entry of this one, so it is listed once
    // however often it gets a new machine.
    std::erase_if(all, [&](const Fitted& one) { return !one.renderer || one.renderer == &renderer; });
    all.push_back({&renderer, Screen::size()});
}

// Once the window was enlarged, machines would look coarse.
const FrameWork follow(
    Stage::Picture,
    [] {
        for (auto& [renderer, screen] : all) {
            // A renderer that is off keeps its old screen size here, so it is fitted once it is on
            // again.
            if (!renderer || !renderer->isOn() || screen == Screen::size()) continue;
            screen = Screen::size();
            FitTexture(*renderer);
        }
    },
    Renderer::place - 2);

}  // namespace

Car& ShownCar::Spawn(GameplayToUI& renderer, std::string_view carId, int level) {
    Destroy(renderer.contentToRender());
    Car& car = *CarHelper::SpawnPresetCar(carId, true, level, false);
    Scenes::Move(car.object(), *renderer.object().scene());
    car.mode(GameplayElementMode::UI);
    car.EnableShadow();
    CarHelper::RemovePhysicsComponents(car.object());
    // This reaches what hangs below the machine now; whatever is added later needs the layer set
    // for itself.
    car.object().SetLayerOfAll(GameplayToUI::layer());
    renderer.contentToRender(&car.object());
    renderer.removeContentAfterUsing(true);
    Fit(renderer);
    return car;
}
