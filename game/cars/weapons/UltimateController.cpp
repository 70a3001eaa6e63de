/*
 * Keeps for each player id a meter and the state of the ultimate it pays for, spread over maps
 * with the same keys. InitUltimate has to come first, since GetFill reads some of them with at(),
 * which throws on a missing key. UpdateUltimates then either adds to the meter or runs the clock
 * of an active ultimate; OnStartUltimate switches from the first to the second and OnStopUltimate
 * switches back.
 */
#include "game/cars/weapons/UltimateController.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"

static const Known<UltimateController> known("UltimateController");

// The players' cars

void UltimateController::InitUltimate(int playerId, float storedValue) {
    // Overwrites what an earlier call left. The cooldown stays 0 until SetUltimateCooldown, which
    // must come before the ultimate starts, or GetFill has nothing to divide by.
    m_ultimateValues[playerId] = storedValue;
    m_ultimateCooldown[playerId] = 0;
    m_timeOnCooldown[playerId] = 0;
    m_carHasUltimate[playerId] = true;
    m_activeUltimates[playerId] = false;
}

bool UltimateController::HasUltimate(int playerId) const {
    auto found = m_carHasUltimate.find(playerId);
    return found != m_carHasUltimate.end() && found->second;
}

void UltimateController::SetUltimateAvailability(int playerId, bool available) {
    m_carHasUltimate[playerId] = available;
}
void UltimateController::SetUltimateCooldown(int playerId, float seconds) {
    m_ultimateCooldown[playerId] = seconds;
}
void UltimateController::ClearUltimateValue(int playerId) {
    m_ultimateValues[playerId] = 0;
}

void UltimateController::OnRestart() {
    // OnStopUltimate writes to the map being walked. The key exists already, so nothing is
    // inserted and the loop stays valid.
    for (auto& [playerId, isActive] : m_activeUltimates) OnStopUltimate(playerId);
}

// The meter

void UltimateController::UpdateUltimates(int playerId, float dt) {
    if (!HasUltimate(playerId)) return;
    // Filling and running down exclude each other. At 2 a second an empty meter takes 50 s to
    // reach 100.
    if (!m_activeUltimates[playerId]) return GainUltimateValue(playerId, m_addValuePerSecond * dt);
    m_timeOnCooldown[playerId] += dt;
    if (m_timeOnCooldown[playerId] > m_ultimateCooldown[playerId]) OnStopUltimate(playerId);
}

void UltimateController::GainUltimateValue(int playerId, float value) {
    if (!isRoundActive || !HasUltimate(playerId) || m_activeUltimates[playerId]) return;
    // Capped: 95 plus 10 gives 100, and the rest is lost.
    m_ultimateValues[playerId] = std::min(m_ultimateValues[playerId] + value, m_maxUltimateValue);
}

void UltimateController::OnStartUltimate(int playerId) {
    m_ultimateValues[playerId] = 0;
    m_activeUltimates[playerId] = true;
}

void UltimateController::OnStopUltimate(int playerId) {
    m_activeUltimates[playerId] = false;
    m_timeOnCooldown[playerId] = 0;
}

// Read by buttons and bots

bool UltimateController::IsUltimateReady(int playerId) const {
    return HasUltimate(playerId) && GetUltimateValue(playerId) >= m_maxUltimateValue;
}

float UltimateController::GetUltimateValue(int playerId) const {
    auto found = m_ultimateValues.find(playerId);
    return HasUltimate(playerId) && found != m_ultimateValues.end() ? found->second : 0;
}

float UltimateController::GetFill(int playerId) const {
    if (!HasUltimate(playerId)) return 0;
    auto active = m_activeUltimates.find(playerId);
    if (active == m_activeUltimates.end() || !active->second)
        return m_maxUltimateValue > 0 ? GetUltimateValue(playerId) / m_maxUltimateValue : 0;
    // At work the fill runs backwards: 1 s into a cooldown of 4 leaves 0.75.
    float cooldown = m_ultimateCooldown.at(playerId);
    if (cooldown != 0) return 1 - m_timeOnCooldown.at(playerId) / cooldown;
    Log::Error("cooldown 0");
    return 0;
}
