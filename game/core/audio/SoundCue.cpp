/*
 * Forwards the sound named by a clip event to `AudioController::Play`.
 */
#include "game/core/audio/SoundCue.h"

#include "engine/objects/Known.h"
#include "game/core/audio/AudioController.h"

static const Known<SoundCue> known("SoundCue");

void SoundCue::Play(AudioIds sound) {
    AudioController::Play(sound);
}
