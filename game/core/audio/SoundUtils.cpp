/*
 * Creates objects that play a sound. `PlayClipAtPoint` joins `CreateSource` and `PlayClip` and
 * adds the looping and the timed removal, both of which the two steps leave to their caller.
 */
#include "game/core/audio/SoundUtils.h"

#include "engine/scenes/Scenes.h"

namespace VAudioBank::SoundUtils {

AudioSource& PlayClipAtPoint(Ref<Sound> clip, Vector3 position, Ref<AudioMixerGroup> group, float volume,
                             float pitch, bool loop, bool persistent) {
    AudioSource& source = CreateSource(position, persistent);
    source.loop(loop);
    PlayClip(source, clip, group, volume, pitch);
    constexpr float rest = 0.1f;
    // The length is read from the clip, so a sound that doesn't loop needs one. The returned
    // reference mustn't be used once the object is gone.
    if (!loop) DestroyAfter(&source.object(), clip->seconds() + rest);
    return source;
}

AudioSource& CreateSource(Vector3 position, bool persistent) {
    auto& source = Create<AudioSource>("TempAudio");
    source.object().position(position);
    if (persistent) Scenes::MakePersistent(source.object());
    return source;
}

void PlayClip(AudioSource& source, Ref<Sound> clip, Ref<AudioMixerGroup> group, float volume, float pitch) {
    source.clip(clip);
    source.group(group);
    source.volume(volume);
    source.pitch(pitch);
    source.Play();
}

}  // namespace VAudioBank::SoundUtils
