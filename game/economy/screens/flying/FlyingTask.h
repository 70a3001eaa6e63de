#pragma once

#include <functional>

#include "game/economy/screens/flying/PositionWrapper.h"
#include "game/economy/screens/flying/ResourcesTransitionSettings.h"

namespace ResourcesTransition {

/// One swarm on its way: each particle scatters, then homes in on the end, wherever that is by now.
class FlyingTask {
public:
    using Settings = ResourcesTransitionSettings::ResourceSettings;

    /// Where it flies. Both layers have their origin in the middle of the canvas.
    struct Stage {
        Canvas& canvas;
        Pool& pool;
        Object& particlesLayer;
        Object& effectsLayer;
    };

    FlyingTask(Stage stage, const Settings& settings, int count, PositionWrapper start, PositionWrapper end,
               std::function<void()> callback);

    /// False once all have arrived and the callback was told.
    bool Update(float seconds);

private:
    struct Particle {
        Ref<PoolObject> m_object;
        Vector2 m_position;
        Vector2 m_velocity;  // with which it scatters
        float m_maxVelocity;
        float m_duration;
        float m_time = 0;

        /// True when it has arrived.
        bool Update(float seconds, Vector2 target, float claimDistance);
    };

    Vector2 OnCanvas(PositionWrapper& point) const;
    PoolObject* Take(PoolObject* original, Object& layer, Vector2 position) const;

    Stage m_stage;
    const Settings& m_settings;
    PositionWrapper m_end;
    float m_referenceResolutionLength;
    std::vector<Particle> m_particles;
    std::function<void()> m_callback;
};

}  // namespace ResourcesTransition
