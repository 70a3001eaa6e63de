#include "game/garage/screens/widgets/ShownCar.h"

#include <cmath>

#include "engine/scenes/Scenes.h"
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
    Vector2 steps = seen.Size() * (renderer.canvas()->root().scaleFactor() / step);
    renderer.textureSize(Vector2{std::ceil(steps.x), std::ceil(steps.y)} * step);
}

}  // namespace

Car& ShownCar::Spawn(GameplayToUI& renderer, std::string_view carId, int level) {
    Destroy(renderer.contentToRender());
    Car& car = *CarHelper::SpawnPresetCar(carId, true, level, false);
    Scenes::Move(car.object(), *renderer.object().scene());
    car.mode(GameplayElementMode::UI);
    car.EnableShadow();
    CarHelper::RemovePhysicsComponents(car.object());
    car.object().SetLayerOfAll(GameplayToUI::layer());
    renderer.contentToRender(&car.object());
    renderer.removeContentAfterUsing(true);
    FitTexture(renderer);
    return car;
}
