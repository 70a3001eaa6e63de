#pragma once

#include <map>

#include "engine/objects/Component.h"

/// Both players' ultimate meters. They fill with time and with hits while a fight runs, and an ultimate at
/// work fills nothing.
class UltimateController : public Component {
public:
    bool isRoundActive = false;

    /// Once for each player of a fight scene.
    void InitUltimate(int playerId, float storedValue);
    void SetUltimateAvailability(int playerId, bool available);
    /// How long the player's ultimate is at work.
    void SetUltimateCooldown(int playerId, float seconds);

    void OnRoundStarted() { isRoundActive = true; }
    void OnRoundEnded() { isRoundActive = false; }
    /// Ends what is at work; what was gathered stays.
    void OnRestart();
    void ClearUltimateValue(int playerId);

    void UpdateUltimates(int playerId, float dt);
    void GainUltimateValue(int playerId, float value);
    void OnStartUltimate(int playerId);
    void OnStopUltimate(int playerId);

    bool IsUltimateReady(int playerId) const;
    /// The full part of the meter, or what is left of the ultimate at work.
    float GetFill(int playerId) const;
    float GetUltimateValue(int playerId) const;

    static void Describe(auto& ultimates) {
        ultimates("m_maxUltimateValue", &UltimateController::m_maxUltimateValue);
        ultimates("m_addValuePerSecond", &UltimateController::m_addValuePerSecond);
    }

private:
    bool HasUltimate(int playerId) const;

    std::map<int, float> m_ultimateValues;
    std::map<int, float> m_ultimateCooldown;
    std::map<int, float> m_timeOnCooldown;
    std::map<int, bool> m_carHasUltimate;
    std::map<int, bool> m_activeUltimates;
    float m_maxUltimateValue = 100;
    float m_addValuePerSecond = 2;
};
