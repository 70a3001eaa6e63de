#include "engine/audio/Voice.h"

#include <al.h>
#include <alext.h>

#include <algorithm>
#include <unordered_map>
#include <utility>

namespace {

/// In seconds. From a jingle on, sounds are read by worker threads.
constexpr float jingle = 2, longSound = 6, pieceLength = 4;
constexpr size_t piecesAhead = 3;
constexpr float fade = 0.3f;
/// The device takes its time to follow, so a voice stays silent for so long before it is free.
constexpr float silence = 0.2f;

struct Kept {
    ALuint buffer = 0;
    Task<std::string> reading;
};

std::unordered_map<Ref<Sound>, Kept>& All() {
    static auto* all = new std::unordered_map<Ref<Sound>, Kept>;
    return *all;
}

ALuint MakeBuffer(const Sound& sound, const std::string& samples) {
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, sound.channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(),
                 static_cast<ALsizei>(samples.size()), sound.rate());
    return buffer;
}

Task<std::string> ReadLater(const Sound& sound, int64_t first, int64_t count) {
    return Workers::Run([&sound, first, count] { return sound.Read(first, count); });
}

/// None while a worker still reads it.
ALuint KeptBuffer(const Ref<Sound>& sound) {
    auto& [buffer, reading] = All()[sound];
    if (buffer) return buffer;
    if (sound->seconds() < jingle) return buffer = MakeBuffer(*sound, sound->Read(0, sound->samples()));
    if (!reading) reading = ReadLater(*sound, 0, sound->samples());
    if (reading.isDone()) buffer = MakeBuffer(*sound, std::exchange(reading, {}).Result());
    return buffer;
}

}  // namespace

void Voice::Open() {
    alGenSources(1, &m_source);
    alSourcef(m_source, AL_MAX_GAIN, 100);  // otherwise nothing gets louder than its clip
    alSourcei(m_source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
    alSourcei(m_source, AL_SOURCE_RELATIVE, AL_TRUE);
}

void Voice::Close() {
    Release();
    alDeleteSources(1, &m_source);
}

void Voice::ForgetSounds() {
    for (auto& [sound, kept] : All()) alDeleteBuffers(1, &kept.buffer);
    All().clear();
}

void Voice::Begin(const Ref<Sound>& sound, int64_t first, bool loops) {
    m_sound = sound;
    m_loops = loops;
    // A loop may begin high up in a wave, and the device fades in only what doesn't begin at 0.
    m_first = std::max<int64_t>(first, loops ? 1 : 0);
    m_next = std::max<int64_t>(m_first - 1, 0);
}

bool Voice::isLong() const {
    return m_sound && m_sound->seconds() >= longSound;
}

bool Voice::Is(ALint state) const {
    ALint now = 0;
    alGetSourcei(m_source, AL_SOURCE_STATE, &now);
    return now == state;
}

bool Voice::Follow(float gain, float pitch) {
    if (gain != m_gain) alSourcef(m_source, AL_GAIN, m_gain = gain);
    if (pitch != m_pitch) alSourcef(m_source, AL_PITCH, m_pitch = pitch);
    if (isLong()) AddPieces();
    if (m_hasBegun || !Prepare()) return false;
    alSourcePlay(m_source);
    return m_hasBegun = true;
}

/// False while its beginning is still being read.
bool Voice::Prepare() {
    if (!isLong()) {
        const ALuint buffer = KeptBuffer(m_sound);
        if (!buffer) return false;
        alSourceQueueBuffers(m_source, 1, &buffer);
        alSourcei(m_source, AL_LOOPING, m_loops);
    }
    if (isLong() && m_pieces.empty()) return false;
    alSourcei(m_source, AL_SAMPLE_OFFSET,
              static_cast<ALint>(isLong() ? std::min<int64_t>(m_first, 1) : m_first));
    return true;
}

/// Deletes what was heard and adds what was read meanwhile.
void Voice::AddPieces() {
    ALint heard = 0;
    alGetSourcei(m_source, AL_BUFFERS_PROCESSED, &heard);
    const auto end = m_pieces.begin() + heard;
    alSourceUnqueueBuffers(m_source, heard, m_pieces.data());
    alDeleteBuffers(heard, m_pieces.data());
    m_pieces.erase(m_pieces.begin(), end);
    while (!m_reading || m_reading.isDone()) {
        if (m_reading) {
            m_pieces.push_back(MakeBuffer(*m_sound, std::exchange(m_reading, {}).Result()));
            alSourceQueueBuffers(m_source, 1, &m_pieces.back());
        }
        if (m_loops && m_next == m_sound->samples()) m_next = 0;
        const auto most = static_cast<int64_t>(pieceLength * static_cast<float>(m_sound->rate()));
        const int64_t count = std::min(most, m_sound->samples() - m_next);
        if (count == 0 || m_pieces.size() == piecesAhead) return;
        m_reading = ReadLater(*m_sound, m_next, count);
        m_next += count;
    }
}

bool Voice::hasStalled() const {
    return m_hasBegun && isLong() && (m_loops || m_reading || m_next < m_sound->samples()) && Is(AL_STOPPED);
}

void Voice::Leave(bool ringsOut) {
    owner = nullptr;
    if (!m_hasBegun)
        Release();
    else if (!ringsOut)
        m_left = fade;
}

void Voice::Fade(float seconds) {
    // In long frames it takes longer, instead of becoming a cut.
    m_left -= std::min(seconds, fade / 3);
    if (!Is(AL_PLAYING) || m_left < -silence)
        Release();
    else if (m_left < INFINITY)
        alSourcef(m_source, AL_GAIN, m_gain * std::max(m_left / fade, 0.0f));
}

void Voice::Release() {
    alSourceRewind(m_source);
    alSourcei(m_source, AL_BUFFER, 0);
    alSourcei(m_source, AL_LOOPING, AL_FALSE);
    alDeleteBuffers(static_cast<ALsizei>(m_pieces.size()), m_pieces.data());
    const ALuint source = m_source;
    *this = {};
    m_source = source;
}
