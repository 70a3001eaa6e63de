/*
 * Emits particles over time and draws them as textured quads. A particle keeps only its state at
 * birth; PlaceOf and Draw work out the rest from its age, so OnLateFrame just drops the dead and
 * lets Emit make new ones through Add. Play and Stop steer emission alone: after Stop the system
 * stays alive until its last particle is gone, and then the listeners are told.
 */
#include "engine/graphics/ParticleSystem.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/OverLife.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"

static const Known<ParticleSystem> known("ParticleSystem");

namespace {

float Any(Vector2 range) {
    return Random::Looks().Range(range.x, range.y);
}

}  // namespace

void ParticleSystem::OnCreate() {
    m_particles.reserve(static_cast<size_t>(std::max(m_most, 0)));
}

void ParticleSystem::OnEnable() {
    if (m_playsAtOnce) Play();
}

// With both flags down OnLateFrame returns at once, so switching off tells no listener.
void ParticleSystem::OnDisable() {
    Clear();
    m_isPlaying = m_isAlive = false;
}

// Does nothing during a round. After Stop it begins a new round while older particles live on.
void ParticleSystem::Play() {
    if (m_isPlaying) return;
    m_isPlaying = m_isAlive = m_isNew = true;
    m_played = m_due = 0;
}

void ParticleSystem::Stop() {
    m_isPlaying = false;
}

void ParticleSystem::Clear() {
    m_particles.clear();
}

void ParticleSystem::OnLateFrame() {
    if (!m_isAlive) return;
    double now = Clock::time();
    // The dead go before Emit runs, because they would still count against `m_most` and keep new
    // ones out.
    std::erase_if(m_particles,
                  [now](const Particle& one) { return now - one.born >= static_cast<double>(one.life); });
    if (m_isPlaying) Emit(Clock::frameTime());
    // Emit may just have ended the last round, so the flag is read again here.
    if (m_isPlaying || !m_particles.empty()) return;
    // Falls before the listeners are told: one that calls Play raises it again, and that must
    // last.
    m_isAlive = false;
    TellStopped();
}

void ParticleSystem::Emit(float frameTime) {
    Vector2 place = object().position().flat();
    // The first frame after Play has no way behind it, so a jump made earlier yields no particles
    // by distance.
    if (m_isNew) m_lastPlace = place;
    Vector2 way = place - m_lastPlace;
    float before = m_played > 0 ? m_played : -1;  // bursts at 0 count
    m_played += frameTime;
    m_isNew = false;
    m_lastPlace = place;

    int inBursts = 0;
    // Each frame covers the times after `before` up to and including `m_played`, so a burst on the
    // border of two frames counts once. A largest count below the smallest is raised to it.
    for (auto& burst : m_bursts)
        if (burst.time > before && burst.time <= m_played)
            inBursts += Random::Looks().Range(burst.minCount, std::max(burst.maxCount, burst.minCount) + 1);
    // Fractions carry over: at 10 a second and frames of 0.016 s, 0.16 is added each time; the
    // seventh frame reaches 1.12, makes one and leaves 0.12.
    m_due += m_rate * m_rateMultiplier * frameTime + m_distanceRate * m_distanceRateMultiplier * way.Length();
    int inTime = static_cast<int>(m_due);
    m_due -= static_cast<float>(inTime);
    // Time, bursts and `m_due` have moved on even when emission is off, so switching it on brings
    // no backlog.
    if (m_emission) {
        for (int i = 0; i < inBursts; ++i) Add(Clock::time(), {});
        // Evenly along the way that the object took in this frame.
        for (int i = 0; i < inTime; ++i) {
            // With four particles these are 0, 0.25, 0.5 and 0.75 of the frame back, in time as
            // well as in place.
            float back = static_cast<float>(i) / static_cast<float>(inTime);
            Add(Clock::time() - static_cast<double>(frameTime * back), way * -back);
        }
    }
    if (m_played < m_duration) return;
    m_isPlaying = m_loops;
    // Back to 0, so that bursts at 0 count again in the next round.
    m_played = 0;
}

void ParticleSystem::Add(double born, Vector2 shift) {
    // At the limit new particles are dropped, not put off.
    if (std::ssize(m_particles) >= m_most) return;
    Random& random = Random::Looks();
    Vector2 start, direction = {0, 1};
    switch (m_shape) {
        case Shape::Point:
            direction = Vector2::FromAngle(random.Range(0.0f, 360.0f));
            break;
        case Shape::Circle:
            start = random.InDisc() * m_radius;
            // The very middle, where a radius of 0 puts every particle, has no way outwards, so
            // chance picks one.
            direction =
                start == Vector2{} ? Vector2::FromAngle(random.Range(0.0f, 360.0f)) : start.Normalized();
            break;
        case Shape::Cone:
            start.x = random.Range(-m_radius, m_radius);
            // 90 degrees is the object's y axis; a spread of 20 gives 70 to 110.
            direction = Vector2::FromAngle(90 + random.Range(-m_spread, m_spread));
            break;
        case Shape::Box:
            start = m_box * Vector2{random.Range(-0.5f, 0.5f), random.Range(-0.5f, 0.5f)};
            break;
    }
    Particle particle = {
        start,         direction * Any(m_speed), born, Any(m_life), Any(m_size), Any(m_angle), Any(m_spin),
        random.Value()};
    // Carried into the world once, at birth, so later moves of the object leave the particle
    // alone. Otherwise it stays in the object's axes, `shift` is not used, and Draw applies the
    // object's matrix.
    if (m_staysInWorld) {
        auto& toWorld = object().toWorld();
        particle.place = toWorld.Point(start) + shift;
        particle.velocity = toWorld.Vector(particle.velocity);
        // The mean scale of both axes: stretched 2 by 8, the determinant is 16 and the size grows
        // by 4. Mirroring makes the determinant negative, hence the absolute value.
        particle.size *= std::sqrt(std::abs(toWorld.Determinant()));
        particle.angle += object().angle();
    }
    m_particles.push_back(particle);
}

void ParticleSystem::TellStopped() {
    // Whoever hears it may move or end this very object.
    Object* parent = object().parent();
    for (Object* one : {&object(), parent}) {
        if (!one) continue;
        // The size is read anew at each step, since a listener may add or remove components.
        for (size_t i = 0; i < one->components().size(); ++i) {
            Component* component = one->components()[i].get();
            auto* listener = component->isAlive() ? dynamic_cast<ParticlesEnd*>(component) : nullptr;
            if (listener) listener->OnParticlesStopped();
        }
    }
}

/// Where it has flown to and how fast it is now. Nothing has to be moved from frame to frame.
Vector2 ParticleSystem::PlaceOf(const Particle& particle, float age, Vector2& velocity) const {
    // Apart from the rest because the formulas below divide by the drag. Steady gravity makes the
    // way the mean of first and present speed times the age.
    if (m_drag <= 0) {
        velocity = particle.velocity + m_gravity * age;
        return particle.place + (particle.velocity + velocity) * (age / 2);
    }
    // Exact solution for a drag in proportion to speed. `braked` is the sum of `left` over the
    // age; speed tends to gravity / drag, so gravity 10 with drag 2 ends at 5.
    float left = std::exp(-m_drag * age);
    float braked = (1 - left) / m_drag;
    velocity = particle.velocity * left + m_gravity * braked;
    return particle.place + particle.velocity * braked + m_gravity * ((age - braked) / m_drag);
}

Box ParticleSystem::bounds() const {
    Box box;
    Matrix place = m_staysInWorld ? Matrix() : object().toWorld();
    Vector2 velocity;
    for (auto& particle : m_particles)
        box.Add(place.Point(PlaceOf(particle, static_cast<float>(Clock::time() - particle.born), velocity)));
    return box;
}

// Overlays have no camera, so particles are not drawn there.
bool ParticleSystem::IsSeenBy(const Camera* camera) const {
    return camera && !m_particles.empty() && camera->Shows(object().layer());
}

void ParticleSystem::Draw(Painter& painter) {
    // Shared by all systems, so it is emptied before use and after each send.
    static Mesh mesh;
    mesh.Clear();
    Matrix place = m_staysInWorld ? Matrix() : object().toWorld();
    const Texture* texture = nullptr;
    auto send = [&] {
        Paint paint = PaintWith(texture);
        paint.adds = m_adds;
        painter.Draw(mesh, paint, place);
        mesh.Clear();
    };
    for (auto& particle : m_particles) {
        auto age = static_cast<float>(Clock::time() - particle.born);
        float share = age / particle.life;
        Color color = OverLife(m_colors, particle.look, Color{}) * OverLife(m_colorOverLife, share, Color{});
        Vector2 size = Vector2{1, 1} * (particle.size * OverLife(m_sizeOverLife, share));
        if (color.a <= 0 || size.x <= 0 || m_sprites.empty()) continue;
        // Spreads `look` anew, so that the picture hardly follows the colour: 0.5 gives 498, and
        // of four sprites number 2.
        auto picture = static_cast<size_t>(particle.look * 997) % m_sprites.size();
        const Sprite* sprite = m_sprites[picture];
        if (!sprite) continue;
        // The corners gathered so far belong to the former texture and must go out before it
        // changes. The first send carries an empty mesh.
        if (&sprite->texture() != texture) send();
        texture = &sprite->texture();

        Vector2 velocity;
        Vector2 middle = PlaceOf(particle, age, velocity);
        float angle = particle.angle + particle.spin * age;
        // Stretched particles point along their flight, in place of their own angle and spin. A
        // stretch of 0.5 at speed 4 makes them three times as long.
        if (m_stretch > 0) {
            angle = velocity.Angle();
            size.x *= 1 + m_stretch * velocity.Length();
        }
        Vector2 x = Vector2::FromAngle(angle);
        for (size_t i = 0; i < 4; ++i) {
            Vector2 corner = sprite->corners()[i] * size;
            mesh.corners.push_back(
                {middle + x * corner.x + x.Left() * corner.y, sprite->textureCorners()[i], color, {}});
        }
        mesh.CloseQuad();
    }
    send();
}
