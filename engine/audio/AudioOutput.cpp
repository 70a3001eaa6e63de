#include "engine/audio/AudioOutput.h"

#include <alc.h>
#include <alext.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <future>
#include <thread>
#include <unordered_map>

#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "engine/time/Task.h"

namespace {

/// Music and effects together would pass full scale without it. The device limits the few moments that still
/// would.
constexpr float masterGain = 0.6f;

/// In seconds. From a jingle on, sounds are read by worker threads. Long ones are kept only while they play,
/// and are heard as soon as their beginning was read.
constexpr float jingle = 2, longSound = 6, beginning = 4;
/// What is stopped fades for so many seconds; cut in the middle of a wave it would click.
constexpr float fade = 0.3f;
/// The device takes its time to follow, so a voice stays silent for so long before it is free.
constexpr float silence = 0.2f;

struct Samples {
    struct Part {
        ALuint buffer = 0;
        Task<ALuint> reading;

        bool isReading() const { return reading && !reading.isDone(); }
        void TakeRead() {
            if (reading && reading.isDone()) buffer = std::exchange(reading, {}).Result();
        }
    };
    Part first, rest;  // short sounds have no rest
    int users = 0;
    bool isWanted = false;  // somebody asked for them in this frame

    bool isReading() const { return first.isReading() || rest.isReading(); }
    void TakeRead() {
        first.TakeRead();
        rest.TakeRead();
    }
    void Forget() {
        for (Part* part : {&first, &rest}) alDeleteBuffers(1, &part->buffer);
    }
};

struct Voice {
    ALuint source = 0;
    AudioSource* owner = nullptr;  // none for what rings out or fades
    Samples* samples = nullptr;    // none: the voice is free
    bool hasRest = false;          // of its samples
    unsigned since = 0;
    bool loops = false;
    float gain = 0;
    float pitch = 0;
    bool isPaused = false;
    float left = INFINITY;  // seconds until it has faded

    bool isFading() const { return left < INFINITY; }
};

struct State {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::array<Voice, AudioOutput::voices> voices;
    unsigned started = 0;
    std::unordered_map<Ref<Sound>, Samples> samples;
    std::vector<AudioSource*> playing;  // or paused; null where one has ended
    bool wasPaused = false;
};

State& Shared() {
    static State* state = new State;
    return *state;
}

void Connect(ALCdevice* device, const ALCint* attributes) {
    State& state = Shared();
    state.device = device;
    state.context = alcCreateContext(device, attributes);
    alcMakeContextCurrent(state.context);
    alListenerf(AL_GAIN, masterGain);
    for (Voice& voice : state.voices) {
        alGenSources(1, &voice.source);
        alSourcef(voice.source, AL_MAX_GAIN, 100);  // otherwise nothing gets louder than its clip
        alSourcei(voice.source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
        alSourcei(voice.source, AL_SOURCE_RELATIVE, AL_TRUE);
    }
}

/// From any thread.
ALuint Read(const Sound& sound, int64_t first, int64_t count) {
    std::string bytes = sound.Read(first, count);
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, sound.channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, bytes.data(),
                 static_cast<ALsizei>(bytes.size()), sound.rate());
    return buffer;
}

/// How many samples are enough to begin with.
int64_t BeginningOf(const Sound& sound) {
    return sound.seconds() < longSound ? sound.samples()
                                       : static_cast<int64_t>(beginning * static_cast<float>(sound.rate()));
}

/// None while a worker still reads their beginning.
Samples* SamplesOf(const Ref<Sound>& sound) {
    Samples& samples = Shared().samples[sound];
    samples.isWanted = true;
    if (!samples.first.buffer && !samples.first.reading) {
        int64_t end = BeginningOf(*sound), all = sound->samples();
        auto readLater = [own = sound.get()](int64_t first, int64_t count) {
            return Workers::Run([=] { return Read(*own, first, count); });
        };
        if (sound->seconds() < jingle)
            samples.first.buffer = Read(*sound, 0, all);
        else
            samples.first.reading = readLater(0, end);
        if (end < all) samples.rest.reading = readLater(end, all - end);
    }
    samples.TakeRead();
    return samples.first.buffer ? &samples : nullptr;
}

void AwaitReading() {
    for (auto& [sound, samples] : Shared().samples)
        while (samples.isReading()) std::this_thread::yield();
}

void Release(Voice& voice) {
    alSourceRewind(voice.source);
    alSourcei(voice.source, AL_BUFFER, 0);
    --voice.samples->users;
    voice.samples = nullptr;
    voice.owner = nullptr;
}

void AddRest(Voice& voice) {
    voice.samples->TakeRead();
    ALuint rest = voice.samples->rest.buffer;
    if (!rest) return;
    alSourceQueueBuffers(voice.source, 1, &rest);
    voice.hasRest = true;
    ALint now = 0;
    alGetSourcei(voice.source, AL_SOURCE_STATE, &now);
    if (now == AL_STOPPED) alSourcePlay(voice.source);  // the beginning is over already, so it comes again
}

void ForgetLongSounds() {
    auto& all = Shared().samples;
    for (auto entry = all.begin(); entry != all.end();) {
        auto& [sound, samples] = *entry;
        samples.TakeRead();
        bool isNeeded = std::exchange(samples.isWanted, false) || samples.users || samples.isReading() ||
                        (sound && sound->seconds() < longSound);
        if (!isNeeded) samples.Forget();
        entry = isNeeded ? std::next(entry) : all.erase(entry);
    }
}

/// Without these, machines without a sound card get lines of errors from the system's libraries. They are
/// read once, when sound is first asked for.
void ChooseDrivers() {
    if (!std::filesystem::exists("/dev/snd")) setenv("ALSOFT_DRIVERS", "pulse,null", 0);
}

}  // namespace

struct AudioWork {
    const FrameWork moveOn{Stage::Input, AudioOutput::MoveOn};
    const FrameWork follow{Stage::EndOfFrame, AudioOutput::Follow};
};
static const AudioWork work;

void AudioOutput::OpenDuring(const std::function<void()>& work) {
    Close();
    ChooseDrivers();
    auto opening = std::async(std::launch::async, [] {
        const ALCint attributes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
        if (ALCdevice* device = alcOpenDevice(nullptr)) Connect(device, attributes);
    });
    work();
    opening.get();
    if (!Shared().device) Log::Info("there is no sound device; everything stays silent");
}

void AudioOutput::OpenBuffer(int rate) {
    Close();
    ChooseDrivers();
    auto open = reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(
        alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
    const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                                 ALC_STEREO_SOFT,
                                 ALC_FORMAT_TYPE_SOFT,
                                 ALC_FLOAT_SOFT,
                                 ALC_FREQUENCY,
                                 rate,
                                 0};
    Connect(open(nullptr), attributes);
}

void AudioOutput::Close() {
    State& state = Shared();
    if (!state.device) return;
    for (Voice& voice : state.voices) {
        if (voice.owner) voice.owner->m_voice = -1;
        if (voice.samples) Release(voice);
        alDeleteSources(1, &voice.source);
    }
    AwaitReading();
    for (auto& [sound, samples] : state.samples) {
        samples.TakeRead();
        samples.Forget();
    }
    state.samples.clear();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(std::exchange(state.context, nullptr));
    alcCloseDevice(std::exchange(state.device, nullptr));
}

void AudioOutput::Pause(bool isPaused) {
    State& state = Shared();
    // The first frame after a pause lasts as long as the pause did.
    state.wasPaused = true;
    if (!state.device || !alcIsExtensionPresent(state.device, "ALC_SOFT_pause_device")) return;
    auto change = reinterpret_cast<LPALCDEVICEPAUSESOFT>(
        alcGetProcAddress(state.device, isPaused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT"));
    change(state.device);
}

std::vector<float> AudioOutput::Render(int samples) {
    Follow();
    AwaitReading();  // to hear the same each time
    Follow();
    static const auto render =
        reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
    std::vector<float> rendered(static_cast<size_t>(samples) * 2);
    render(Shared().device, rendered.data(), samples);
    return rendered;
}

// What plays

void AudioOutput::Begin(AudioSource& source) {
    source.m_hasBegun = false;
    Shared().playing.push_back(&source);
}

void AudioOutput::End(AudioSource& source, bool ringsOut) {
    State& state = Shared();
    std::replace(state.playing.begin(), state.playing.end(), &source, static_cast<AudioSource*>(nullptr));
    if (source.m_voice < 0) return;
    Voice& voice = state.voices[static_cast<size_t>(std::exchange(source.m_voice, -1))];
    voice.owner = nullptr;
    if (voice.isPaused)
        Release(voice);
    else if (!ringsOut)
        voice.left = fade;
}

void AudioOutput::MoveOn() {
    State& state = Shared();
    double passed = std::exchange(state.wasPaused, false) ? 0 : static_cast<double>(Clock::realFrameTime());
    for (size_t i = 0; i < state.playing.size(); ++i) {
        AudioSource* source = state.playing[i];
        if (!source || !source->isPlaying() || !source->m_hasBegun) continue;
        if (!source->m_clip) {
            source->Stop();
            continue;
        }
        auto end = static_cast<double>(source->m_clip->samples());
        source->m_position +=
            passed * source->m_clip->rate() * static_cast<double>(std::max(source->m_pitch, 0.0f));
        if (source->m_position < end) continue;
        if (source->m_loop) {
            source->m_position = std::fmod(source->m_position, end);
            continue;
        }
        source->m_state = AudioSource::State::Stopped;
        source->m_position = 0;
        End(*source, true);
    }
    std::erase(state.playing, nullptr);
    // In long frames a fade takes longer, instead of becoming a cut.
    for (Voice& voice : state.voices) voice.left -= std::min(static_cast<float>(passed), fade / 3);
}

void AudioOutput::Follow() {
    State& state = Shared();
    for (AudioSource* source : state.playing)
        if (source) source->m_hasBegun = true;
    if (!state.device) return;
    for (Voice& voice : state.voices) {
        if (!voice.samples || voice.owner) continue;
        ALint now = 0;
        alGetSourcei(voice.source, AL_SOURCE_STATE, &now);
        if (now != AL_PLAYING || voice.left < -silence)
            Release(voice);
        else if (voice.isFading())
            alSourcef(voice.source, AL_GAIN, voice.gain * std::max(voice.left / fade, 0.0f));
    }
    for (AudioSource* source : state.playing)
        if (source && source->m_clip && !source->m_gaveWay) Hear(*source);
    ForgetLongSounds();
}

void AudioOutput::Hear(AudioSource& source) {
    State& state = Shared();
    bool isNew = source.m_voice < 0;
    if (isNew) {
        if (!source.isPlaying()) return;
        Samples* samples = SamplesOf(source.m_clip);
        if (!samples) return;
        source.m_voice = FindVoice();
        source.m_gaveWay = source.m_voice < 0;
        if (source.m_gaveWay) return;
        Voice& voice = state.voices[static_cast<size_t>(source.m_voice)];
        voice = {.source = voice.source, .owner = &source, .samples = samples, .since = ++state.started};
        ++samples->users;
        alSourceQueueBuffers(voice.source, 1, &samples->first.buffer);
        voice.hasRest = BeginningOf(*source.m_clip) == source.m_clip->samples();
        alSourcei(voice.source, AL_LOOPING, AL_FALSE);
        // However late it is heard, it begins at its beginning. A loop may begin high up in a wave, and the
        // device fades in only what doesn't begin at 0.
        if (source.m_loop && !source.m_hasJumped) source.position(1);
    }
    Voice& voice = state.voices[static_cast<size_t>(source.m_voice)];
    if (!voice.hasRest) AddRest(voice);
    float gain = std::max(source.m_volume, 0.0f) * (source.m_group ? source.m_group->gain() : 1);
    float pitch = std::max(source.m_pitch, 0.01f);
    if (gain != voice.gain || isNew) alSourcef(voice.source, AL_GAIN, voice.gain = gain);
    if (pitch != voice.pitch) alSourcef(voice.source, AL_PITCH, voice.pitch = pitch);
    bool loops = source.m_loop && voice.hasRest;
    if (loops != voice.loops) alSourcei(voice.source, AL_LOOPING, voice.loops = loops);
    bool isThere = voice.hasRest || source.position() < BeginningOf(*source.m_clip);
    if (isThere && std::exchange(source.m_hasJumped, false))
        alSourcei(voice.source, AL_SAMPLE_OFFSET, static_cast<ALint>(source.m_position));
    bool isPaused = !source.isPlaying();
    if (isPaused != voice.isPaused || isNew) {
        voice.isPaused = isPaused;
        isPaused ? alSourcePause(voice.source) : alSourcePlay(voice.source);
    }
}

/// A free voice, or that of the oldest sound that doesn't loop, or -1.
int AudioOutput::FindVoice() {
    State& state = Shared();
    Voice* oldest = nullptr;
    for (Voice& voice : state.voices) {
        if (!voice.samples) return static_cast<int>(&voice - state.voices.data());
        if (!voice.loops && (!oldest || voice.since < oldest->since)) oldest = &voice;
    }
    if (!oldest) return -1;
    if (oldest->owner) {
        oldest->owner->m_voice = -1;
        oldest->owner->m_gaveWay = true;
    }
    Release(*oldest);
    return static_cast<int>(oldest - state.voices.data());
}
