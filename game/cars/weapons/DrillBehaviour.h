#pragma once

#include "engine/objects/Component.h"

class Car;
class Collider;
enum class AudioIds;
enum class AudioSources;

/// Makes a weapon a drill: for a while after each attack it hurts the car that it touches.
class DrillBehaviour : public Component {
public:
    void OnAttack() { _drillActiveTimeCurrent = _drillActiveTime; }
    void OnWeaponTriggerStay(Collider& other, AudioIds sound, AudioSources audioSource);
    /// Whether it did damage in this step.
    bool UpdateDrill(float dt, float damage, AudioSources audioSource);

    static void Describe(auto& drill) { drill("_drillActiveTime", &DrillBehaviour::_drillActiveTime); }

private:
    float _drillActiveTime = 3;
    float _drillActiveTimeCurrent = 0;
    Ref<Car> _targetCar;
    float _doingDamageToCar = 0;  // seconds that the last touch still counts
};
