#include "game/cars/effects/MachineShadow.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"
#include "engine/physics/Physics.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"

static const Known<MachineShadow> known("MachineShadow");

static RayHit FindGround(Vector2 start, Vector2 down) {
    static const uint32_t layers = Layers::Mask({"ArenaSurface"});
    constexpr float farthest = 30;
    return Physics::Ray(start, down, farthest, layers);
}

/// From one side of the machine to the other, so that a single stone doesn't tilt it.
static float Slope(const RayHit& ground, Vector2 start, Vector2 down) {
    constexpr float reach = 1.5f, steepest = 40;
    Vector2 side = down.Left() * reach;
    float own = (-ground.normal.Left()).Angle();
    RayHit left = FindGround(start - side, down), right = FindGround(start + side, down);
    if (!left || !right) return own;
    float wide = (right.point - left.point).Angle();
    return std::abs(AngleBetween(own, wide)) < steepest ? wide : own;
}

void MachineShadow::OnLateFrame() {
    ArenaController* arena = ArenaController::instance();
    Car* car = arena ? arena->GetOwnCar(m_playerIndex) : nullptr;
    RayHit ground;
    Vector2 start, down = {0, -1};
    if (car) {
        start = car->position().flat();
        // On the inside of a loop the ground is where the wheels are.
        if (Vector2 wheels = car->_downVector(); wheels.y > -0.5f) down = wheels;
        ground = FindGround(start, down);
    }
    Get<SpriteRenderer>()->enabled(static_cast<bool>(ground));
    if (!ground) return;
    constexpr float standing = 2, highest = 16, smallest = 0.3f;
    float size = Lerp(1, smallest, Clamp01((ground.distance - standing) / (highest - standing)));
    float slope = Slope(ground, start, down);
    object().position(ground.point);
    object().angle(slope);
    // Where the ground is steep it bends, and a long shadow would leave it.
    object().localScale({size * std::max(0.5f, std::abs(std::cos(slope * toRadians))), size});
}
