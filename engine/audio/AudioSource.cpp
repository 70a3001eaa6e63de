/*
 * Keeps the state and position of one sound and tells `AudioOutput` when it begins and ends;
 * `AudioOutput` advances the position and finds a voice.
 */
#include "engine/audio/AudioSource.h"

#include <algorithm>

#include "engine/audio/AudioOutput.h"
#include "engine/objects/Known.h"

static const Known<AudioSource> known("AudioSource");

AudioSource::~AudioSource() {
    // Takes this source out of the list in `AudioOutput`, which holds bare pointers.
    Stop();
}

void AudioSource::clip(Ref<Sound> value) {
    if (value == m_clip) return;
    Stop();
    m_clip = value;
}

void AudioSource::Play() {
    if (!m_clip || !m_clip->samples() || !enabled() || !object().isActiveInTree()) return;
    // A paused source is still in that list and keeps its position, so only its state changes.
    if (m_state != State::Paused) {
        Stop();
        m_gaveWay = false;
        AudioOutput::Begin(*this);
    }
    m_state = State::Playing;
}

void AudioSource::Pause() {
    if (m_state == State::Playing) m_state = State::Paused;
}

void AudioSource::Stop() {
    if (m_state == State::Stopped) return;
    m_state = State::Stopped;
    m_position = 0;
    AudioOutput::End(*this);
}

void AudioSource::position(int64_t value) {
    if (!m_clip || m_state == State::Stopped) return;
    // With 1000 samples, 5000 becomes 999.
    m_position = static_cast<double>(std::clamp<int64_t>(value, 0, m_clip->samples() - 1));
    m_hasJumped = true;
}

void AudioSource::OnEnable() {
    if (m_playsAtStart) Play();
}

void AudioSource::OnDisable() {
    Stop();
}
