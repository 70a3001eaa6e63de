#include "game/core/audio/AudioController.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/scenes/Scenes.h"
#include "game/core/RandomUtilities.h"
#include "game/core/audio/AudioActionProcessor.h"
#include "game/core/audio/AudioBank.h"

namespace VAudioBank {

struct AudioTokenData {
    int audioSourceItemID;
    std::string tokenInfo;
};

namespace {

AudioToken Hold(std::vector<AudioToken>& tokens, int key, const std::string& info) {
    tokens.push_back(std::make_shared<AudioTokenData>(key, info));
    return tokens.back();
}

float Factor(float percent) {
    return percent == -1 ? 1 : percent;
}

}  // namespace

AudioController* AudioController::instance() {
    static AudioController* own = nullptr;
    if (own) return own;
    auto bank = Load<AudioBank>("AudioBank");
    if (!bank) {
        Log::Error("Can't find AudioBank - place AudioBank asset to root of Resources folder!");
        return nullptr;
    }
    own = new AudioController;
    own->m_audioBank = bank;
    return own;
}

// Playing

void AudioController::PlaySound(const SoundEventsInfo::PlaySound& sound) {
    PlayTracked(sound, false, "");
}

AudioToken AudioController::PlaySoundWithToken(const SoundEventsInfo::PlaySoundWithToken& sound) {
    return PlayTracked(sound, true, sound.tokenInfo);
}

AudioToken AudioController::PlayTracked(const SoundEventsInfo::PlaySound& sound, bool needToken,
                                        const std::string& info) {
    AudioItem* item = GetAudioItem(sound.audioID);
    if (!item) {
        Log::Error("PlaySound: Can't find audioItem with ID = '{0}'", GetAudioIdName(sound.audioID));
        return nullptr;
    }
    if (!item->clip) {
        if (!m_audioBank->supressEmptyClipsWarning)
            Log::Error("PlaySound: Clip for audioItem with ID = '{0}' is null!",
                       GetAudioIdName(sound.audioID));
        return nullptr;
    }
    int key = sound.audioSourceItemID;
    if (SoundData* playing = Find(key)) return needToken ? Hold(playing->tokens, key, info) : nullptr;

    bool isTracked = key != UNDEFINED || needToken;
    SoundData started = Start(sound, *item, isTracked);
    if (!isTracked) return nullptr;
    if (key == UNDEFINED) key = --m_unicInt;
    SoundData& tracked = m_activeAudioSources[key] = std::move(started);
    return needToken ? Hold(tracked.tokens, key, info) : nullptr;
}

AudioController::SoundData AudioController::Start(const SoundEventsInfo::PlaySound& sound, AudioItem& item,
                                                  bool isTracked) {
    if (item.audioSettingsController) item.audioSettingsController->Initialize(item);
    item.selectedVolume = item.volume;
    item.selectedPitch = item.pitch;

    bool loops = sound.playType == PlayType::LOOP;
    bool isReused = !loops && !isTracked && !sound.parent;
    AudioActionProcessor& processor = ObjectFor(isReused);
    AudioSource& source = *processor.Get<AudioSource>();
    source.clip(item.clip);
    source.group(item.overrideAudioMixerGroup ? item.overrideAudioMixerGroup
                                              : (*m_audioBank)[sound.audioID]->audioMixerGroup);
    source.loop(loops);
    processor.Init(item);
    processor.SetVolumePercent(Factor(sound.volumePercent));
    processor.SetPitchPercent(Factor(sound.pitchPercent));
    source.Play();

    if (sound.parent) source.object().SetParent(sound.parent);
    constexpr float rest = 0.1f;
    if (isReused)
        processor.EndAfter(item.clip->seconds() + rest);
    else if (!loops)
        DestroyAfter(&source.object(), item.clip->seconds() + rest);
    return {&source, &processor, {}};
}

AudioActionProcessor& AudioController::ObjectFor(bool isReused) {
    if (isReused)
        for (auto& one : m_reused)
            if (one && one->hasEnded()) return *one;
    Object& object = CreateObject("TempAudio");
    object.Add<AudioSource>();
    auto& processor = object.Add<AudioActionProcessor>();
    // Outlives scenes, unless it gets a parent.
    Scenes::MakePersistent(object);
    if (isReused) {
        std::erase_if(m_reused, [](auto& one) { return !one; });
        m_reused.push_back(&processor);
    }
    return processor;
}

AudioItem* AudioController::GetAudioItem(int id) const {
    AudioBank::AudioGroup* group = (*m_audioBank)[id];
    if (!group) return nullptr;
    auto& variants = group->audioLinks;
    if (!group->useWeightedRandomization)
        return &variants[static_cast<size_t>(Random::Looks().Range(0, static_cast<int>(variants.size())))];
    return VExtensions::WeightedRandom<AudioItem>::GetRandom(variants, Random::Looks());
}

/// Sounds that are over have left their slot.
AudioController::SoundData* AudioController::Find(int key) {
    std::erase_if(m_activeAudioSources, [](auto& sound) { return !sound.second.audioSource; });
    auto found = m_activeAudioSources.find(key);
    return found == m_activeAudioSources.end() ? nullptr : &found->second;
}

void AudioController::StopSound(const SoundEventsInfo::StopSound& sound) {
    int key = sound.audioSourceItemId;
    if (key == UNDEFINED && sound.token) key = sound.token->audioSourceItemID;
    SoundData* playing = Find(key);
    if (!playing) return;
    if (!playing->tokens.empty()) {
        std::erase(playing->tokens, sound.token);
        if (!playing->tokens.empty()) return;
    }
    playing->audioActionProcessor->StopAllActions();
    Destroy(&playing->audioSource->object());
    m_activeAudioSources.erase(key);
}

// Changing what plays

void AudioController::FadeVolume(const SoundEventsInfo::FadeVolume& fade) {
    if (SoundData* sound = Find(fade.audioSourceItemID))
        sound->audioActionProcessor->FadeVolume(fade.endVolumePercent, fade.duration, fade.curve,
                                                [this, fade] { CompleteFade(fade); });
}

void AudioController::FadePitch(const SoundEventsInfo::FadePitch& fade) {
    if (SoundData* sound = Find(fade.audioSourceItemID))
        sound->audioActionProcessor->FadePitch(fade.endPitchPercent, fade.duration, fade.curve,
                                               [this, fade] { CompleteFade(fade); });
}

template <class Fade>
void AudioController::CompleteFade(const Fade& fade) {
    if (fade.stopInEnd) StopSound({fade.audioSourceItemID, nullptr});
    if (fade.onComplete) fade.onComplete();
}

void AudioController::ChangePauseState(const SoundEventsInfo::ChangePauseState& state) {
    if (SoundData* sound = Find(state.audioSourceItemID))
        state.isPaused ? sound->audioSource->Pause() : sound->audioSource->Play();
}

void AudioController::UpdateVolumePercent(const SoundEventsInfo::UpdateVolumePercent& volume) {
    if (SoundData* sound = Find(volume.audioSourceItemID))
        sound->audioActionProcessor->SetVolumePercent(volume.volumePercent);
}

void AudioController::UpdatePitchPercent(const SoundEventsInfo::UpdatePitchPercent& pitch) {
    if (SoundData* sound = Find(pitch.audioSourceItemID))
        sound->audioActionProcessor->SetPitchPercent(pitch.pitchPercent);
}

void AudioController::UpdateAudioMixerParameter(const SoundEventsInfo::UpdateAudioMixerParameter& parameter) {
    m_audioBank->mainAudioMixer->SetFloat(parameter.audioMixerParameterName, parameter.value);
}

// For the log

std::string AudioController::GetAudioIdName(int id) const {
    if (!m_audioIdEnum.nameOf) return std::to_string(id);
    std::string_view name = m_audioIdEnum.nameOf(id);
    return name.empty() ? Format("{0} (id out of {1} range)", id, m_audioIdEnum.name)
                        : Format("{0} ({1})", name, id);
}

std::string AudioController::GetLogStateTrackerState() const {
    std::string state = "StateTrackerStateLog :\n<color=green>";
    for (auto& [key, sound] : m_activeAudioSources) {
        if (!sound.audioSource || sound.tokens.empty()) continue;
        state += "\nStateTracker " + sound.audioSource->clip()->assetName() + " :";
        for (const AudioToken& token : sound.tokens)
            state += Format("\n\t{0} :: {1}", token->audioSourceItemID, token->tokenInfo);
    }
    return state + "</color>";
}

void AudioController::LogStateTrackerState() {
    if (AudioController* own = instance()) Log::Info(own->GetLogStateTrackerState());
}

// What everybody calls

void AudioController::Play(SoundNumber sound, SoundNumber slot, float volumePercent, float pitchPercent,
                           PlayType playType, Object* parent) {
    Play({sound, slot, volumePercent, pitchPercent, playType, parent});
}

AudioToken AudioController::PlayWithToken(SoundNumber sound, const std::string& tokenInfo, SoundNumber slot,
                                          float volumePercent, float pitchPercent, PlayType playType,
                                          Object* parent) {
    return PlayWithToken({{sound, slot, volumePercent, pitchPercent, playType, parent}, tokenInfo});
}

void AudioController::Stop(SoundNumber slot) {
    Stop(slot, nullptr);
}

void AudioController::Stop(const AudioToken& token) {
    Stop(UNDEFINED, token);
}

void AudioController::Stop(SoundNumber slot, const AudioToken& token) {
    Stop(SoundEventsInfo::StopSound{slot, token});
}

void AudioController::VolumeFade(SoundNumber slot, float endVolumePercent, float seconds, bool stopInEnd,
                                 const Curve& curve, std::function<void()> completion) {
    VolumeFade({slot, endVolumePercent, seconds, curve, stopInEnd, std::move(completion)});
}

void AudioController::PitchFade(SoundNumber slot, float endPitchPercent, float seconds, bool stopInEnd,
                                const Curve& curve, std::function<void()> completion) {
    PitchFade({slot, endPitchPercent, seconds, curve, stopInEnd, std::move(completion)});
}

void AudioController::SetPause(SoundNumber slot, bool paused) {
    SetPause({slot, paused});
}

void AudioController::SetVolumePercent(SoundNumber slot, float percent) {
    SetVolumePercent({slot, percent});
}

void AudioController::SetPitchPercent(SoundNumber slot, float percent) {
    SetPitchPercent({slot, percent});
}

void AudioController::SetMixerParameter(const std::string& name, float value) {
    SetMixerParameter({value, name});
}

AudioToken AudioController::PlayWithToken(const SoundEventsInfo::PlaySoundWithToken& sound) {
    AudioController* own = instance();
    return own ? own->PlaySoundWithToken(sound) : nullptr;
}

void AudioController::Play(const SoundEventsInfo::PlaySound& sound) {
    if (AudioController* own = instance()) own->PlaySound(sound);
}

void AudioController::Stop(const SoundEventsInfo::StopSound& sound) {
    if (AudioController* own = instance()) own->StopSound(sound);
}

void AudioController::VolumeFade(const SoundEventsInfo::FadeVolume& fade) {
    if (AudioController* own = instance()) own->FadeVolume(fade);
}

void AudioController::PitchFade(const SoundEventsInfo::FadePitch& fade) {
    if (AudioController* own = instance()) own->FadePitch(fade);
}

void AudioController::SetPause(const SoundEventsInfo::ChangePauseState& state) {
    if (AudioController* own = instance()) own->ChangePauseState(state);
}

void AudioController::SetVolumePercent(const SoundEventsInfo::UpdateVolumePercent& volume) {
    if (AudioController* own = instance()) own->UpdateVolumePercent(volume);
}

void AudioController::SetPitchPercent(const SoundEventsInfo::UpdatePitchPercent& pitch) {
    if (AudioController* own = instance()) own->UpdatePitchPercent(pitch);
}

void AudioController::SetMixerParameter(const SoundEventsInfo::UpdateAudioMixerParameter& parameter) {
    if (AudioController* own = instance()) own->UpdateAudioMixerParameter(parameter);
}

}  // namespace VAudioBank
