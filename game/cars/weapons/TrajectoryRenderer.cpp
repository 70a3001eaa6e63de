/*
 * Borrows dots from the arena's pool while enabled and lays them along the path of a shot under
 * constant gravity. OnEnable fetches and tints them, UpdatePositions moves whatever m_points
 * holds, and OnDisable gives them back.
 */
#include "game/cars/weapons/TrajectoryRenderer.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "game/arena/ArenaController.h"
#include "game/cars/weapons/TrajectoryPoint.h"

static const Known<TrajectoryRenderer> known("TrajectoryRenderer");

void TrajectoryRenderer::OnAuthored() {
    m_pointsCount = std::max(m_pointsCount, 0);
}
void TrajectoryRenderer::OnEnable() {
    CreatePoints();
}
void TrajectoryRenderer::OnDisable() {
    RemovePoints();
}

// Runs from 0 to 1: of 18 points, index 0 gives 0 and index 17 gives 1. A single point lies in the
// middle, which also avoids dividing by 0.
float TrajectoryRenderer::GetPercent(int index, int count) {
    return count > 1 ? static_cast<float>(index) / static_cast<float>(count - 1) : 0.5f;
}

void TrajectoryRenderer::CreatePoints() {
    Pool* pool = ArenaController::m_instance ? ArenaController::m_instance->m_pool.get() : nullptr;
    if (!pool || !m_pointTemplate) return;
    for (int i = 0; i < m_pointsCount; ++i) {
        auto* point = pool->Get<TrajectoryPoint>(m_pointTemplate);
        // Keeps the dots it already has when the pool gives no more; UpdatePositions goes by their
        // real number.
        if (!point) return;
        point->Color(Lerp(m_firstPointColor, m_lastPointColor, GetPercent(i, m_pointsCount)));
        m_points.emplace_back(point);
    }
}

void TrajectoryRenderer::RemovePoints() {
    for (auto& point : m_points)
        if (point && point->poolObject()->currentPoolStatus() == PoolObject::Status::OnScene)
            point->RemoveToPool();
    m_points.clear();
}

void TrajectoryRenderer::UpdatePositions(const Parameters& parameters) {
    // Without a fan both directions are the same, so taking turns changes nothing.
    bool hasEdges = m_accountForAngle && parameters.coneAngle > 0;
    float edge = hasEdges ? parameters.coneAngle / 2 : 0;
    Vector2 directions[] = {parameters.direction.Turned(-edge), parameters.direction.Turned(edge)};
    int count = static_cast<int>(m_points.size());
    for (int i = 0; i < count; ++i) {
        TrajectoryPoint* point = m_points[static_cast<size_t>(i)];
        if (!point) continue;
        // The dots of two lines take turns.
        float time = GetPercent(m_accountForAngle ? i / 2 : i, count) * m_trajectorySimulationTime;
        // Start plus speed times t plus gravity times t squared over 2: at speed 10 and gravity
        // -10, a level shot is 10 ahead and 5 down after 1 s.
        point->object().position(parameters.sourcePosition + directions[i % 2] * parameters.speed * time +
                                 parameters.gravity * (time * time / 2));
        point->object().active(true);
    }
}
