#pragma once

#include "engine/objects/Component.h"
#include "game/core/audio/AudioIds.h"

/// Lets the clips of its object be heard: `"calls": [[0.1, "PlaySound", "BoxDrops"]]`.
class ClipSounds : public Component {
public:
    void PlaySound(AudioIds sound);

    static void Describe(auto& sounds) { sounds("PlaySound", &ClipSounds::PlaySound); }
};
