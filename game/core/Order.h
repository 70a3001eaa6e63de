#pragma once

/// Who comes before whom within one step or frame. A class names its place: `static constexpr int order =
/// Order::cars;`. Everybody else has 0.
namespace Order {
constexpr int clock = -700;
constexpr int arena = -600;
constexpr int controls = -500;
constexpr int cars = -400;
constexpr int weapons = -300;
constexpr int areaEffects = -200;
constexpr int platforms = -100;
constexpr int ground = 100;
constexpr int camera = 200;
constexpr int hud = 300;
constexpr int worldStep = 1000;
}  // namespace Order
