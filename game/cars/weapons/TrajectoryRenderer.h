/*
 * Declares the preview of a shot: its owner enables the component and then passes fresh Parameters
 * as the aim changes. Enabling fills m_points and disabling empties it, so UpdatePositions on a
 * disabled renderer moves nothing.
 */
#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "game/core/Pool.h"

class TrajectoryPoint;

/// Shows with dots where a charged shot will fly, as long as it is switched on.
class TrajectoryRenderer : public Component {
public:
    // Speed and gravity are those of the shot itself, already charged and scaled by the weapon's
    // drop.
    struct Parameters {
        Vector2 sourcePosition;
        Vector2 direction;
        float speed = 0;
        Vector2 gravity;
        // Whole width of the fan: 30 turns the edges by -15 and 15.
        float coneAngle = 0;
    };

    void UpdatePositions(const Parameters& parameters);
    static float GetPercent(int index, int count);

    void OnAuthored() override;
    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& trajectory) {
        trajectory("m_pointTemplate", &TrajectoryRenderer::m_pointTemplate);
        trajectory("m_pointsCount", &TrajectoryRenderer::m_pointsCount);
        trajectory("m_trajectorySimulationTime", &TrajectoryRenderer::m_trajectorySimulationTime);
        trajectory("m_firstPointColor", &TrajectoryRenderer::m_firstPointColor);
        trajectory("m_lastPointColor", &TrajectoryRenderer::m_lastPointColor);
        trajectory("m_accountForAngle", &TrajectoryRenderer::m_accountForAngle);
    }

private:
    void CreatePoints();
    void RemovePoints();

    Ref<PoolObject> m_pointTemplate;
    int m_pointsCount = 18;
    float m_trajectorySimulationTime = 1.8f;
    Color m_firstPointColor = {1, 1, 1, 0.4f};
    Color m_lastPointColor = {1, 1, 1, 0.05f};
    bool m_accountForAngle = false;  // a line at each edge of the fan
    // Borrowed from the pool, thus given back before the list is cleared.
    std::vector<Ref<TrajectoryPoint>> m_points;
};
