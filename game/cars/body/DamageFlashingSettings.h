/*
 * Holds the material and the timing that DamageFlashing reads for its flashes.
 */
#pragma once

#include "engine/objects/Asset.h"

class Material;

/// How hit cars flash.
class DamageFlashingSettings : public Asset {
public:
    Ref<Material> flashMaterial;
    // Seconds, counted anew from each hit. At 0 no flash shows while time runs, since the counter
    // advances before it is read.
    float maxInstantFlashDuration = 0;
    float maxContinuousFlashDuration = 0;
    float maxContinuousFlashFrequency = 0;  // blinks a second

    static void Describe(auto& settings) {
        settings("flashMaterial", &DamageFlashingSettings::flashMaterial);
        settings("maxInstantFlashDuration", &DamageFlashingSettings::maxInstantFlashDuration);
        settings("maxContinuousFlashDuration", &DamageFlashingSettings::maxContinuousFlashDuration);
        settings("maxContinuousFlashFrequency", &DamageFlashingSettings::maxContinuousFlashFrequency);
    }
};
