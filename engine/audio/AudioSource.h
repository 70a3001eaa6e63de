#pragma once

#include "engine/audio/AudioMixer.h"
#include "engine/audio/Sound.h"
#include "engine/objects/Component.h"

class Voice;

/// Plays a sound. Everything may change while it plays. Its position follows the game's real time, so it
/// moves on and ends alike whether somebody hears it or not.
class AudioSource : public Component {
public:
    ~AudioSource() override;

    Ref<Sound> clip() const { return m_clip; }
    /// Stops what plays.
    void clip(Ref<Sound> value);
    /// The part of the mixer through which it is heard, or none.
    Ref<AudioMixerGroup> group() const { return m_group; }
    void group(Ref<AudioMixerGroup> value) { m_group = value; }
    float volume() const { return m_volume; }
    void volume(float value) { m_volume = value; }
    /// 2 is an octave higher and half as long.
    float pitch() const { return m_pitch; }
    void pitch(float value) { m_pitch = value; }
    bool loop() const { return m_loop; }
    void loop(bool value) { m_loop = value; }

    /// Goes on after a pause, otherwise starts from the beginning. Nothing while it is switched off.
    void Play();
    void Pause();
    void Stop();
    bool isPlaying() const { return m_state == State::Playing; }
    /// In samples of the clip.
    int64_t position() const { return static_cast<int64_t>(m_position); }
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

    enum class State { Stopped, Playing, Paused };

    Ref<Sound> m_clip;
    Ref<AudioMixerGroup> m_group;
    float m_volume = 1;
    float m_pitch = 1;
    bool m_loop = false;
    bool m_playsAtStart = false;
    State m_state = State::Stopped;
    double m_position = 0;
    bool m_hasBegun = false;   // at the end of the frame in which it was told to
    bool m_hasJumped = false;  // somebody set the position
    bool m_gaveWay = false;    // to a newer sound, for good
    Voice* m_voice = nullptr;
};
