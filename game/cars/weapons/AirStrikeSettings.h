/*
 * Holds the tuning values of an air strike as plain data. AirStrike has them from its template and
 * puts a copy into the description of a shot, from where WeaponProjectile offers them to others.
 * The getters check nothing, and numbers that are not set stay 0.
 */
#pragma once

#include "game/core/Ranges.h"

/// How the rockets of an air strike come down.
struct AirStrikeSettings {
    float SpawnHeight() const { return m_spawnHeight; }
    float BeamStateDuration() const { return m_beamStateDuration; }
    float DurationBetweenBeamAndRocket() const { return m_durationBetweenBeamAndRocket; }
    const Ranges::RangeFloat& SpawnEnemyOffsetRange() const { return m_spawnEnemyOffsetRange; }
    float MaxSlopeInDegrees() const { return m_maxSlopeAngle; }

    float m_spawnHeight = 0;
    float m_beamStateDuration = 0;  // seconds that the marker shows
    float m_durationBetweenBeamAndRocket = 0;
    Ranges::RangeFloat m_spawnEnemyOffsetRange;  // ahead of the opponent
    float m_maxSlopeAngle = 0;                   // from straight down

    // A field left out here is not reached through Describe and keeps its default.
    static void Describe(auto& settings) {
        settings("m_spawnHeight", &AirStrikeSettings::m_spawnHeight);
        settings("m_beamStateDuration", &AirStrikeSettings::m_beamStateDuration);
        settings("m_durationBetweenBeamAndRocket", &AirStrikeSettings::m_durationBetweenBeamAndRocket);
        settings("m_spawnEnemyOffsetRange", &AirStrikeSettings::m_spawnEnemyOffsetRange);
        settings("m_maxSlopeAngle", &AirStrikeSettings::m_maxSlopeAngle);
    }
};
