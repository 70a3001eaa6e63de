#include "game/economy/screens/flying/FlyingTask.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "game/core/RandomUtilities.h"

namespace ResourcesTransition {

using RandomUtilities::GaussianRandomRange;

FlyingTask::FlyingTask(Stage stage, const Settings& settings, int count, PositionWrapper start,
                       PositionWrapper end, std::function<void()> callback)
    : m_stage(stage),
      m_settings(settings),
      m_end(std::move(end)),
      m_referenceResolutionLength(stage.canvas.reference().Length()),
      m_callback(std::move(callback)) {
    const Vector2 from = OnCanvas(start);
    const float distance = (OnCanvas(m_end) - from).Length();
    const float scatter = settings.m_groupingInPercentOfScreen * m_referenceResolutionLength;
    for (int left = settings.GetParticlesCount(count); left > 0; --left) {
        PoolObject* object = Take(settings.m_particleVisuals, stage.particlesLayer, from);
        if (!object) continue;
        const float scale = GaussianRandomRange(settings.m_minScalePercent, settings.m_maxScalePercent);
        object->object().localScale({scale, scale});
        const float speed = settings.m_averageSpeedInPercentOfScreenPerSecond * m_referenceResolutionLength *
                            GaussianRandomRange(settings.m_minSpeedPercent, settings.m_maxSpeedPercent);
        m_particles.push_back(
            {object, from, Random::Looks().InDisc() * scatter, speed, speed > 0 ? distance / speed : 0});
    }
    Take(settings.m_startEffects, stage.effectsLayer, from);
}

bool FlyingTask::Update(float seconds) {
    const Vector2 target = OnCanvas(m_end);
    const float claimDistance = m_referenceResolutionLength * m_settings.m_claimDistanceInPercentOfScreen;
    for (Particle& particle : m_particles) {
        if (!particle.Update(seconds, target, claimDistance)) continue;
        Take(m_settings.m_endEffects, m_stage.effectsLayer, particle.position);
        m_stage.pool.RemoveToPool(std::exchange(particle.object, nullptr));
    }
    std::erase_if(m_particles, [](const Particle& particle) { return !particle.object; });
    if (!m_particles.empty()) return true;
    if (auto callback = std::exchange(m_callback, nullptr)) callback();
    return false;
}

bool FlyingTask::Particle::Update(float seconds, Vector2 target, float claimDistance) {
    const float distance = (target - position).Length();
    if (duration <= 0 || distance <= 0) return true;
    time += seconds;
    const Vector2 homing = (target - position) * (maxVelocity / distance);
    const Vector2 step = (velocity + (homing - velocity) * Clamp01(time / duration)) * seconds;
    // A long frame must not carry it past its target, to and fro.
    position = time >= duration && step.Length() > distance ? target : position + step;
    object->object().localPosition(position);
    return distance < claimDistance;
}

Vector2 FlyingTask::OnCanvas(PositionWrapper& point) const {
    return (point.viewportPosition() - Vector2(0.5f, 0.5f)) * m_stage.canvas.object().rect()->size();
}

PoolObject* FlyingTask::Take(const std::vector<ResourcesTransitionSettings::WeightedObject>& choices,
                             Object& layer, Vector2 position) const {
    PoolObject* original = Settings::RandomObject(choices);
    if (!original) return nullptr;
    PoolObject* copy = m_stage.pool.Get(original);
    copy->object().SetParent(&layer, Keep::Values);
    copy->object().localScale(original->object().localScale());
    copy->object().localPosition(position);
    copy->object().active(true);
    return copy;
}

}  // namespace ResourcesTransition
