#pragma once

#include "engine/audio/AudioMixer.h"
#include "engine/audio/Sound.h"
#include "engine/objects/Component.h"

/// Plays a sound. Everything may change while it plays. Without a device, or when too many sounds play at
/// once and the oldest had to give way, its position still moves on and it ends in its time.
class AudioSource : public Component {
public:
    Ref<Sound> clip() const { return m_clip; }
    /// Stops what plays.
    void clip(Ref<Sound> value);
    /// The mixer group it is heard through, or none.
    Ref<AudioMixerGroup> group() const { return m_group; }
    void group(Ref<AudioMixerGroup> value) { m_group = value; }
    /// From 0 to 1.
    float volume() const { return m_volume; }
    void volume(float value) { m_volume = value; }
    /// 2 is an octave higher and half as long.
    float pitch() const { return m_pitch; }
    void pitch(float value) { m_pitch = value; }
    bool loop() const { return m_loop; }
    void loop(bool value) { m_loop = value; }

    /// Goes on after a pause, otherwise starts from the beginning.
    void Play();
    void Pause();
    void Stop();
    bool isPlaying() const;
    /// In samples of the clip.
    int64_t position() const;
    void position(int64_t value);

    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& source) {
        source("clip", &AudioSource::clip, &AudioSource::clip);
        source("group", &AudioSource::m_group);
        source("volume", &AudioSource::m_volume);
        source("pitch", &AudioSource::m_pitch);
        source("loop", &AudioSource::m_loop);
        source("playsAtStart", &AudioSource::m_playsAtStart);
        source("Play", &AudioSource::Play);
        source("Pause", &AudioSource::Pause);
        source("Stop", &AudioSource::Stop);
    }

private:
    friend class AudioOutput;

    Ref<Sound> m_clip;
    Ref<AudioMixerGroup> m_group;
    float m_volume = 1;
    float m_pitch = 1;
    bool m_loop = false;
    bool m_playsAtStart = false;

    enum class State { Stopped, Playing, Paused };
    State m_state = State::Stopped;
    double m_position = 0;
    int m_voice = -1;
};
