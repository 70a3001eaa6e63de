#include "engine/audio/AudioOutput.h"

#include <alc.h>
#include <alext.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <future>
#include <thread>

#include "engine/audio/AudioSource.h"
#include "engine/audio/Voice.h"
#include "engine/base/Log.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

namespace {

/// Music and effects together would pass full scale without it. The device limits the few moments that still
/// would.
constexpr float masterGain = 0.6f;

struct State {
    ALCcontext* context = nullptr;
    std::future<ALCcontext*> opening;  // in place of a device that was lost
    double nextTry = INFINITY;         // when there was none
    std::array<Voice, AudioOutput::voices> voices;
    unsigned started = 0;
    std::vector<AudioSource*> playing;  // or paused; null where one has ended
    bool wasPaused = false;

    ALCdevice* device() const { return alcGetContextsDevice(context); }
};

State& Shared() {
    static State* state = new State;
    return *state;
}

/// From any thread, since it takes its time. None on a machine without sound.
ALCcontext* Open() {
    const ALCint attributes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    ALCdevice* device = alcOpenDevice(nullptr);
    ALCcontext* context = device ? alcCreateContext(device, attributes) : nullptr;
    if (device && !context) alcCloseDevice(device);
    return context;
}

void Connect(ALCcontext* context) {
    Shared().context = context;
    if (!context) return;
    alcMakeContextCurrent(context);
    alListenerf(AL_GAIN, masterGain);
    for (Voice& voice : Shared().voices) voice.Open();
}

/// Read once, when sound is first asked for.
void ChooseDrivers() {
    // Otherwise machines without a sound card get lines of errors from the system's libraries. The driver
    // that plays to nobody is no way out: it hangs when the clock is set back.
    if (!std::filesystem::exists("/dev/snd")) setenv("ALSOFT_DRIVERS", "pulse", 0);
    setenv("ALSOFT_CONF", (Content::folder() + "/device/sound.conf").c_str(), 0);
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
    auto opening = std::async(std::launch::async, Open);
    work();
    Connect(opening.get());
    if (!Shared().context) Log::Info("there is no sound device; everything stays silent");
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
    Connect(alcCreateContext(open(nullptr), attributes));
}

void AudioOutput::Close() {
    State& state = Shared();
    if (state.opening.valid()) Connect(state.opening.get());
    state.nextTry = INFINITY;
    if (!state.context) return;
    for (Voice& voice : state.voices) {
        if (voice.owner) voice.owner->m_voice = nullptr;
        voice.Close();
    }
    Voice::ForgetSounds();
    ALCdevice* device = state.device();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(std::exchange(state.context, nullptr));
    alcCloseDevice(device);
}

bool AudioOutput::IsOpen() {
    State& state = Shared();
    if (state.context) {
        ALCint isConnected = 0;
        alcGetIntegerv(state.device(), ALC_CONNECTED, 1, &isConnected);
        if (isConnected) return true;
        Log::Info("the sound device is gone; the game looks for another");
        Close();
        state.nextTry = 0;
    }
    if (state.opening.valid()) {
        if (state.opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
        Connect(state.opening.get());
        // What plays has moved on meanwhile.
        for (AudioSource* source : state.playing)
            if (source) source->m_hasJumped = true;
    } else if (Clock::realTime() >= state.nextTry) {
        constexpr double pause = 2;
        state.nextTry = Clock::realTime() + pause;
        state.opening = std::async(std::launch::async, Open);
    }
    return state.context;
}

void AudioOutput::Pause(bool isPaused) {
    State& state = Shared();
    // The first frame after a pause lasts as long as the pause did.
    state.wasPaused = true;
    if (!state.context || !alcIsExtensionPresent(state.device(), "ALC_SOFT_pause_device")) return;
    auto change = reinterpret_cast<LPALCDEVICEPAUSESOFT>(
        alcGetProcAddress(state.device(), isPaused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT"));
    // Cut in the middle of a wave it would click, and the device takes its time to follow.
    alListenerf(AL_GAIN, isPaused ? 0 : masterGain);
    if (isPaused) std::this_thread::sleep_for(std::chrono::milliseconds(200));
    change(state.device());
}

std::vector<float> AudioOutput::Render(int samples) {
    Follow();
    static const auto render =
        reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
    std::vector<float> rendered(static_cast<size_t>(samples) * 2);
    render(Shared().device(), rendered.data(), samples);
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
    if (source.m_voice) std::exchange(source.m_voice, nullptr)->Leave(ringsOut);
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
}

void AudioOutput::Follow() {
    State& state = Shared();
    for (AudioSource* source : state.playing)
        if (source) source->m_hasBegun = true;
    if (!IsOpen()) return;
    for (Voice& voice : state.voices)
        if (voice.since && !voice.owner) voice.Fade(Clock::realFrameTime());
    for (AudioSource* source : state.playing)
        if (source && source->m_clip && !source->m_gaveWay) Hear(*source);
}

void AudioOutput::Hear(AudioSource& source) {
    Voice*& voice = source.m_voice;
    const bool isPaused = !source.isPlaying();
    if (voice && (isPaused || voice->loops() != source.m_loop || voice->hasStalled()))
        source.m_hasJumped = true;
    // One voice fades, and another goes on where the sound is.
    if (voice && source.m_hasJumped) std::exchange(voice, nullptr)->Leave(false);
    if (isPaused) return;
    if (!voice) {
        voice = FindVoice();
        source.m_gaveWay = !voice;
        if (source.m_gaveWay) return;
        voice->owner = &source;
        voice->since = ++Shared().started;
        voice->Begin(source.m_clip, source.m_hasJumped ? source.position() : 0, source.m_loop);
        source.m_hasJumped = false;
    }
    const float gain = std::max(source.m_volume, 0.0f) * (source.m_group ? source.m_group->gain() : 1);
    const bool hasBegun = voice->Follow(gain, std::max(source.m_pitch, 0.01f));
    // However late it is heard, it begins at its beginning.
    if (hasBegun && source.m_loop) source.m_position = static_cast<double>(voice->first());
}

/// A free voice, or that of the oldest sound that doesn't loop, or none.
Voice* AudioOutput::FindVoice() {
    State& state = Shared();
    Voice* oldest = nullptr;
    for (Voice& voice : state.voices) {
        if (!voice.since) return &voice;
        if (!voice.loops() && (!oldest || voice.since < oldest->since)) oldest = &voice;
    }
    if (!oldest) return nullptr;
    if (oldest->owner) {
        oldest->owner->m_voice = nullptr;
        oldest->owner->m_gaveWay = true;
    }
    oldest->Release();
    return oldest;
}
