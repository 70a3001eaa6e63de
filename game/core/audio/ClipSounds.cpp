/*
 * Hands a sound named in a clip's call on to `AudioController::Play`.
 */
#include "game/core/audio/ClipSounds.h"

#include "engine/objects/Known.h"
#include "game/core/audio/AudioController.h"

static const Known<ClipSounds> known("ClipSounds");

void ClipSounds::PlaySound(AudioIds sound) {
    AudioController::Play(sound);
}
