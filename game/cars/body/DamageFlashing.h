#pragma once

#include "engine/objects/Component.h"
#include "game/cars/body/Car.h"

class DamageFlashingSettings;

/// Makes a hurt car flash, and stay so for as long as it is hurt. However the hits fall, it never flashes
/// more than twice a second.
class DamageFlashing : public Component {
public:
    void ApplyDamage(float damage, Car::DamageType damageType);
    bool instantFlashed() const { return m_instantCounter.Started(); }
    bool continuousFlashed() const;

    void OnCreate() override;
    void OnFrame() override;

    static void Describe(auto& flashing) { flashing("m_settings", &DamageFlashing::m_settings); }

private:
    class Counter {
    public:
        Counter() = default;
        explicit Counter(float maxDuration) : m_maxDuration(maxDuration) {}
        void Start() { m_duration = 0; }
        bool Started() const { return m_duration >= 0 && m_duration <= m_maxDuration; }
        void Advance(float dt) {
            if (Started()) m_duration += dt;
        }

    private:
        float m_maxDuration = 0;
        float m_duration = -1;
    };

    Ref<DamageFlashingSettings> m_settings;
    Counter m_instantCounter;
    Counter m_continuousCounter;
    float m_time = 0;
    float m_lastStart = -1;  // of a flash
    float m_startBefore = -1;
    bool m_previousFlashed = false;
};
