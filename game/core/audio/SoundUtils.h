#pragma once

#include "engine/audio/AudioSource.h"

/// Objects that play one sound.
namespace VAudioBank::SoundUtils {

/// A new one, which goes by itself unless it loops. A persistent one outlives scenes.
AudioSource& PlayClipAtPoint(Ref<Sound> clip, Vector3 position, Ref<AudioMixerGroup> group, float volume,
                             float pitch, bool loop, bool persistent);

// Its two steps, for whoever plays one sound after the other with the same object
AudioSource& CreateSource(Vector3 position, bool persistent);
void PlayClip(AudioSource& source, Ref<Sound> clip, Ref<AudioMixerGroup> group, float volume, float pitch);

}  // namespace VAudioBank::SoundUtils
