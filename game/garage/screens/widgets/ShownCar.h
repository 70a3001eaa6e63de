#pragma once

#include <string_view>

class Car;
class GameplayToUI;

/// Live machines in menus.
namespace ShownCar {

/// Replaces what the renderer shows by the player's machine at a level. It only poses, belongs to the
/// renderer's scene and ends with the renderer.
Car& Spawn(GameplayToUI& renderer, std::string_view carId, int level);

}  // namespace ShownCar
