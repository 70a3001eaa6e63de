/*
 * Takes the first platform edge in the list that is closer to the car's predicted position than
 * the distance also kept from death walls, and drives away from it. A car at x 12 near an edge at
 * 10 gets +2 and goes right.
 */
#include "game/bots/actions/NavigatePlatformEdges.h"

#include <cmath>

#include "game/arena/CustomArena.h"
#include "game/arena/props/PlatformEdge.h"
#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"

static const KnownBehaviour<NavigatePlatformEdges> known("NavigatePlatformEdges");

NodeStatus NavigatePlatformEdges::Act() {
    if (!m_context || !m_context->arena) return NodeStatus::Success;
    for (auto& edge : m_context->arena->GetPlatformEdges()) {
        if (!edge) continue;
        float fromEdge = AICommons::PredictedSelfPosition(*m_context).x - edge->object().position().x;
        if (std::abs(fromEdge) >= m_context->desiredDistanceFromDeathWall) continue;
        m_context->botCar->movementDirection(static_cast<float>(Sign(fromEdge)));
        return NodeStatus::Running;
    }
    return NodeStatus::Success;
}
