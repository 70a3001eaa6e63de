#include "game/bots/actions/MoveFromWallAction.h"

#include <cmath>

#include "game/arena/CustomArena.h"
#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"

static const KnownBehaviour<MoveFromWallAction> known("MoveFromWallAction");

NodeStatus MoveFromWallAction::Act() {
    if (m_walls.empty()) m_walls = {m_context->arena->_deathwallLeft, m_context->arena->_deathwallRight};
    for (auto& wall : m_walls)
        if (wall && wall->isActiveInTree() && ActOn(*wall)) return NodeStatus::Running;
    return NodeStatus::Success;
}

bool MoveFromWallAction::ActOn(const Object& wall) {
    constexpr float worthHealing = 50;
    Car& car = *m_context->botCar;
    float toWall = wall.position().x - AICommons::PredictedSelfPosition(*m_context).x;
    if (std::abs(toWall) >= m_context->desiredDistanceFromDeathWall) return false;
    bool heals = car.HasSyphonsActive();
    if (heals && car._health() >= car._maxHealth() - worthHealing) return false;
    car.movementDirection(static_cast<float>(heals ? Sign(toWall) : Sign(-toWall)));
    m_context->AddDebugOutput("move", heals ? "healing wall!!" : "from wall");
    return true;
}
