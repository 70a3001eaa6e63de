#pragma once

#include "engine/objects/Component.h"
#include "game/core/audio/AudioIds.h"

/// Lets clips play sounds: `[0.2, "#SoundCue.Play", "LevelUp"]`.
class SoundCue : public Component {
public:
    void Play(AudioIds sound);

    static void Describe(auto& cue) { cue("Play", &SoundCue::Play); }
};
