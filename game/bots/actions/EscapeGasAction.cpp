/*
 * Goes through the gas clouds and lets the first one that calls for action steer the car.
 * EscapeFrom looks at distances along x alone. With the default 15 and 10, a cloud more than 25
 * away is ignored; closer in, the car heads for the opponent if that leads away from the gas, and
 * otherwise waits outside 15 or backs off inside it.
 */
#include "game/bots/actions/EscapeGasAction.h"

#include <cmath>

#include "game/bots/AICommons.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/GrenadeExplosion.h"

static const KnownBehaviour<EscapeGasAction> known("EscapeGasAction");

NodeStatus EscapeGasAction::Escape() {
    if (!m_context->dangerMetaManager || m_context->botCar->HasSyphonsActive()) return NodeStatus::Success;
    for (GrenadeExplosion* cloud : m_context->dangerMetaManager->GetGasClouds()) {
        // Own clouds and those stuck to a target are left out.
        if (!cloud || cloud->playerId == m_context->botCar->playerNumber() || cloud->IsStuckToTarget())
            continue;
        if (EscapeFrom(*cloud) == NodeStatus::Running) return NodeStatus::Running;
    }
    return NodeStatus::Success;
}

NodeStatus EscapeGasAction::EscapeFrom(const GrenadeExplosion& cloud) {
    Vector2 own = AICommons::PredictedSelfPosition(*m_context);
    float fromCloud = own.x - cloud.object().position().x;
    float distance = std::abs(fromCloud);
    if (distance > m_minGasDistance + m_safeDistanceToStopNearGas) return NodeStatus::Success;
    int toOpponent = Sign(AICommons::SignedDistanceToOpponent(*m_context));
    int side = Sign(fromCloud);
    // The opponent lies in the cloud's direction, so driving on would lead into the gas; the car
    // stands until the cloud is gone or things change.
    if (toOpponent != side && distance > m_minGasDistance) {
        m_context->AddDebugOutput("move", "waiting for gas");
        m_context->botCar->movementDirection(0);
        return NodeStatus::Running;
    }
    int direction = toOpponent;
    if (toOpponent != side) {
        bool isAtWall = AICommons::DistanceToClosestWallSquared(*m_context, own) <
                        m_minGasDistance + m_safeDistanceToStopNearGas;
        // Away from the cloud, unless a wall leaves no room there; then it goes through the gas to
        // the other side.
        direction = isAtWall ? -side : side;
    }
    m_context->AddDebugOutput("move", "from gas cloud");
    m_context->botCar->movementDirection(static_cast<float>(direction));
    AICommons::Dash(*m_context, true, direction);
    return NodeStatus::Running;
}
