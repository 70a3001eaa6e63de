/*
 * Builds up a weapon's charge over time and turns it into shot values and particle effects.
 * OnChargeStart resets the charge, repeated UpdateCharge calls fill it towards 1, and OnChargeEnd
 * stops the filling but leaves the value in place for the shot. Interpolated values go through
 * GetChargeValue, while OnSuccessfulAttack looks at the raw charge.
 */
#include "game/cars/weapons/WeaponChargeBehaviour.h"

#include <algorithm>

#include "engine/graphics/ParticleSystem.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "game/cars/body/Car.h"

static const Known<WeaponChargeBehaviour> known("WeaponChargeBehaviour");

std::string_view WeaponChargeBehaviour::ChargeableParameter::stringName() const {
    return EnumName(type);
}

void WeaponChargeBehaviour::OnAuthored() {
    // Emptied first, so that a second run doesn't list the same particle systems twice.
    m_chargeParticles.clear();
    if (!m_chargeFx) return;
    for (auto* particles : m_chargeFx->GetAllBelow<ParticleSystem>(true))
        m_chargeParticles.emplace_back(particles);
}

void WeaponChargeBehaviour::Init() {
    m_chargeCountDuringFight = 0;
    if (!m_chargeFx) return;
    m_chargeFx->active(true);
    StopChargingFx();
}

void WeaponChargeBehaviour::Car(::Car* value) {
    m_car = value;
}

// Charging

void WeaponChargeBehaviour::OnChargeStart() {
    m_charge = 0;
    m_isCharging = true;
    StartChargingFx();
}

void WeaponChargeBehaviour::OnChargeEnd() {
    m_isCharging = false;
    StopChargingFx();
}

void WeaponChargeBehaviour::UpdateCharge() {
    // A duration of 0 would divide by zero below, so the charge then stays where it is.
    if (!IsCharging() || m_chargeDuration <= 0 || !m_car) return;
    // With a duration of 2, a step of 0.5 adds 0.25, so four such steps fill the charge.
    m_charge = std::min(1.0f, m_charge + m_car->CarDeltaTime() / m_chargeDuration);
}

void WeaponChargeBehaviour::OnSuccessfulAttack() {
    // Strictly above: with a threshold of 0.1, a charge of exactly that doesn't count.
    if (m_charge > m_chargeThreshold) ++m_chargeCountDuringFight;
}

void WeaponChargeBehaviour::StartChargingFx() {
    for (auto& particles : m_chargeParticles)
        if (particles) particles->Play();
}
void WeaponChargeBehaviour::StopChargingFx() {
    for (auto& particles : m_chargeParticles)
        if (particles) particles->Stop();
}

// What follows the charge

float WeaponChargeBehaviour::GetChargeValue() const {
    if (m_binaryCharge) return m_charge >= 1 ? 1 : 0;
    return Clamp01(m_charge);
}

const WeaponChargeBehaviour::ChargeableParameter* WeaponChargeBehaviour::GetParameter(
    ParameterType type) const {
    for (auto& parameter : m_parameters)
        if (parameter.type == type) return &parameter;
    return nullptr;
}

bool WeaponChargeBehaviour::CanCharge(ParameterType type) const {
    const ChargeableParameter* parameter = GetParameter(type);
    return m_canCharge && parameter && parameter->enabled;
}

float WeaponChargeBehaviour::GetValue(const ChargeableParameter& parameter) const {
    // From min 10 to max 30, a charge of 0.5 gives 20, or 10 if the charge is binary. `enabled`
    // plays no part here; CanCharge tests it.
    return Lerp(parameter.min, parameter.max, GetChargeValue());
}
float WeaponChargeBehaviour::GetValue(ParameterType type) const {
    const ChargeableParameter* parameter = GetParameter(type);
    return parameter ? GetValue(*parameter) : -1;
}
float WeaponChargeBehaviour::GetMinSpeed() const {
    const ChargeableParameter* speed = GetParameter(ParameterType::Speed);
    return speed ? speed->min : -1;
}
float WeaponChargeBehaviour::GetMaxSpeed() const {
    const ChargeableParameter* speed = GetParameter(ParameterType::Speed);
    return speed ? speed->max : -1;
}
