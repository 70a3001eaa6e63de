/*
 * Flies one swarm from start to end. The constructor takes the particles from the pool; each
 * Update moves them, swaps the arrived ones for an end effect and, once none is left, runs the
 * callback. Positions count from the middle of the canvas, and the settings' parts of the screen
 * become lengths through the reference resolution. The stage's objects and the settings are held
 * by reference, so they must outlive the task.
 */
#include "game/economy/screens/flying/FlyingTask.h"

#include "engine/base/Random.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace ResourcesTransition {

FlyingTask::FlyingTask(Stage stage, const Settings& settings, int count, PositionWrapper start,
                       PositionWrapper end, std::function<void()> callback)
    : m_stage(stage),
      m_settings(settings),
      m_end(std::move(end)),
      m_referenceResolutionLength(stage.canvas.reference().Length()),
      m_callback(std::move(callback)) {
    const Vector2 from = OnCanvas(start);
    const float distance = (OnCanvas(m_end) - from).Length();
    const float scatter = settings.groupingInPercentOfScreen() * m_referenceResolutionLength;
    for (int left = settings.GetParticlesCount(count); left > 0; --left) {
        PoolObject* object = Take(settings.randomStartParticleVisual(), stage.particlesLayer, from);
        // If no particle can be made, the first Update finds the list empty and runs the callback
        // at once.
        if (!object) continue;
        const float scale = settings.randomScalePercent();
        object->object().localScale({scale, scale});
        const float speed = settings.averageSpeedInPercentOfScreenPerSecond() * m_referenceResolutionLength *
                            settings.randomSpeedPercent();
        // The duration is fixed here from the distance at the start: 600 units at 1200 a second
        // give 0.5 seconds. A speed of 0 gives 0, which counts as arrived.
        m_particles.push_back(
            {object, from, Random::Looks().InDisc() * scatter, speed, speed > 0 ? distance / speed : 0});
    }
    Take(settings.randomStartEffect(), stage.effectsLayer, from);
}

bool FlyingTask::Update(float seconds) {
    const Vector2 target = OnCanvas(m_end);
    const float claimDistance = m_referenceResolutionLength * m_settings.claimDistanceInPercentOfScreen();
    for (Particle& particle : m_particles) {
        if (!particle.Update(seconds, target, claimDistance)) continue;
        Take(m_settings.randomEndEffect(), m_stage.effectsLayer, particle.m_position);
        // The emptied reference marks the particle for the erase below, since erasing inside the
        // loop would invalidate it.
        m_stage.pool.RemoveToPool(std::exchange(particle.m_object, nullptr));
    }
    std::erase_if(m_particles, [](const Particle& particle) { return !particle.m_object; });
    if (!m_particles.empty()) return true;
    // Cleared before the call, so the callback runs once at most.
    if (auto callback = std::exchange(m_callback, nullptr)) callback();
    return false;
}

bool FlyingTask::Particle::Update(float seconds, Vector2 target, float claimDistance) {
    const float distance = (target - m_position).Length();
    if (m_duration <= 0 || distance <= 0) return true;
    m_time += seconds;
    const Vector2 homing = (target - m_position) * (m_maxVelocity / distance);
    // Blends from scattering to homing: halfway through, a scatter of (100, 0) and a homing of (0,
    // 400) give (50, 200). From the full duration on, only homing is left.
    const Vector2 step = (m_velocity + (homing - m_velocity) * Clamp01(m_time / m_duration)) * seconds;
    // A long frame must not carry it past its target, to and fro.
    m_position = m_time >= m_duration && step.Length() > distance ? target : m_position + step;
    m_object->object().localPosition(m_position);
    // The distance is from before this step, so a particle that has just come into range is
    // claimed on the next update.
    return distance < claimDistance;
}

Vector2 FlyingTask::OnCanvas(PositionWrapper& point) const {
    // On a canvas of 1000 by 600, the view point (0.75, 0.5) becomes (250, 0).
    return (point.viewportPosition() - Vector2(0.5f, 0.5f)) * m_stage.canvas.object().rect()->size();
}

PoolObject* FlyingTask::Take(PoolObject* original, Object& layer, Vector2 position) const {
    if (!original) return nullptr;
    PoolObject* copy = m_stage.pool.Get(original);
    copy->object().SetParent(&layer, Keep::Values);
    // A copy from the pool may still have the scale and place of its last use, so both are set
    // anew.
    copy->object().localScale(original->object().localScale());
    copy->object().localPosition(position);
    copy->object().active(true);
    return copy;
}

}  // namespace ResourcesTransition
