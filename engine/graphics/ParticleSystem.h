#pragma once

#include <vector>

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Sprite.h"

/// Components with this interface hear when the particles on their own object or on one right below have
/// ended: none is left and none will come.
class ParticlesEnd {
public:
    virtual void OnParticlesStopped() = 0;

protected:
    ~ParticlesEnd() = default;
};

/// Smoke, sparks, dust. Ranges are [smallest, largest]; one number stands for both. Lists are spread evenly:
/// `colors` over what a particle may be born with, those over life from birth to death. Sizes are multiples
/// of the picture's own.
class ParticleSystem : public Drawable {
public:
    enum class Shape {
        Point,   ///< In all directions.
        Circle,  ///< From within `radius`, outwards.
        Cone,    ///< Along the object's y axis, up to `spread` degrees to each side, from within `radius`.
        Box,     ///< From within `box`, along the object's y axis.
    };

    struct Burst {
        float time = 0;
        int minCount = 10;
        int maxCount = 10;
        static void Describe(auto& burst) {
            burst("time", &Burst::time);
            burst("min", &Burst::minCount);
            burst("max", &Burst::maxCount);
        }
    };

    void Play();
    /// Makes no new ones; the living ones finish.
    void Stop();
    /// Ends the living ones at once.
    void Clear();
    bool isPlaying() const { return m_isPlaying; }
    /// Playing, or some still live.
    bool isAlive() const { return m_isAlive; }
    int count() const { return static_cast<int>(m_particles.size()); }

    /// Off keeps playing but makes no new ones.
    bool emission() const { return m_emission; }
    void emission(bool value) { m_emission = value; }
    /// Particles a second.
    float rate() const { return m_rate; }
    void rate(float value) { m_rate = value; }
    float rateMultiplier() const { return m_rateMultiplier; }
    void rateMultiplier(float value) { m_rateMultiplier = value; }
    float distanceRateMultiplier() const { return m_distanceRateMultiplier; }
    void distanceRateMultiplier(float value) { m_distanceRateMultiplier = value; }
    std::vector<Burst>& bursts() { return m_bursts; }

    Box bounds() const override;
    bool IsSeenBy(const Camera* camera) const override;
    void Draw(Painter& painter) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    static void Describe(auto& particles) {
        Drawable::Describe(particles);
        particles("sprites", &ParticleSystem::m_sprites);
        particles("adds", &ParticleSystem::m_adds);
        particles("playsAtOnce", &ParticleSystem::m_playsAtOnce);
        particles("loops", &ParticleSystem::m_loops);
        particles("duration", &ParticleSystem::m_duration);
        particles("most", &ParticleSystem::m_most);
        particles("emission", &ParticleSystem::m_emission);
        particles("rate", &ParticleSystem::m_rate);
        particles("distanceRate", &ParticleSystem::m_distanceRate);
        particles("rateMultiplier", &ParticleSystem::m_rateMultiplier);
        particles("distanceRateMultiplier", &ParticleSystem::m_distanceRateMultiplier);
        particles("bursts", &ParticleSystem::m_bursts);
        particles("shape", &ParticleSystem::m_shape);
        particles("radius", &ParticleSystem::m_radius);
        particles("spread", &ParticleSystem::m_spread);
        particles("box", &ParticleSystem::m_box);
        particles("life", &ParticleSystem::m_life);
        particles("speed", &ParticleSystem::m_speed);
        particles("size", &ParticleSystem::m_size);
        particles("angle", &ParticleSystem::m_angle);
        particles("spin", &ParticleSystem::m_spin);
        particles("colors", &ParticleSystem::m_colors);
        particles("sizeOverLife", &ParticleSystem::m_sizeOverLife);
        particles("colorOverLife", &ParticleSystem::m_colorOverLife);
        particles("gravity", &ParticleSystem::m_gravity);
        particles("drag", &ParticleSystem::m_drag);
        particles("stretch", &ParticleSystem::m_stretch);
        particles("staysInWorld", &ParticleSystem::m_staysInWorld);
        particles("Play", &ParticleSystem::Play);
        particles("Stop", &ParticleSystem::Stop);
        particles("Clear", &ParticleSystem::Clear);
    }

private:
    struct Particle {
        Vector2 place;  // at its birth
        Vector2 velocity;
        double born;
        float life;
        float size;
        float angle;
        float spin;
        float look;  // from 0 to 1, chooses colour and picture
    };

    void Emit(float frameTime);
    void Add(double born, Vector2 shift);
    void TellStopped();
    Vector2 PlaceOf(const Particle& particle, float age, Vector2& velocity) const;

    std::vector<Ref<Sprite>> m_sprites;
    bool m_adds = false;
    bool m_playsAtOnce = true;
    bool m_loops = false;
    float m_duration = 1;
    int m_most = 100;
    bool m_emission = true;
    float m_rate = 0;
    float m_distanceRate = 0;
    float m_rateMultiplier = 1;
    float m_distanceRateMultiplier = 1;
    std::vector<Burst> m_bursts;
    Shape m_shape = Shape::Point;
    float m_radius = 0;
    float m_spread = 20;
    Vector2 m_box = {1, 1};
    Vector2 m_life = {1, 1};
    Vector2 m_speed = {1, 1};
    Vector2 m_size = {1, 1};
    Vector2 m_angle;
    Vector2 m_spin;
    std::vector<Color> m_colors;
    std::vector<float> m_sizeOverLife;
    std::vector<Color> m_colorOverLife;
    Vector2 m_gravity;
    float m_drag = 0;
    float m_stretch = 0;
    bool m_staysInWorld = true;

    std::vector<Particle> m_particles;
    bool m_isPlaying = false;
    bool m_isAlive = false;
    bool m_isNew = false;  // has not seen a frame since it was started
    float m_played = 0;    // seconds in the present round
    float m_due = 0;       // parts of a particle that are still to come
    Vector2 m_lastPlace;
};
