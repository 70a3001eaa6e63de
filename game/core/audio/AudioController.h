#pragma once

#include <map>
#include <string>

#include "engine/objects/ValueType.h"
#include "game/core/audio/AudioIds.h"
#include "game/core/audio/SoundEventsInfo.h"

class AudioSource;

namespace VAudioBank {

class AudioActionProcessor;
class AudioBank;
struct AudioItem;

/// Plays the game's sounds: `AudioController::Play(AudioIds::MachineJump)`. A sound in a slot, such as the
/// music, can be stopped, paused, faded and held by tokens. Without its bank everything stays silent.
class AudioController {
public:
    using PlayType = SoundEventsInfo::PlayType;

    static constexpr int UNDEFINED = -1;  // no slot

    /// A slot that is taken keeps its sound. Percents are factors of the bank's values, -1 changes nothing.
    /// With a parent the sound ends with it, otherwise it outlives scenes.
    static void Play(SoundNumber sound, SoundNumber slot = UNDEFINED, float volumePercent = -1,
                     float pitchPercent = -1, PlayType playType = PlayType::NORMAL, Object* parent = nullptr);
    /// The sound goes on until the last token is given back to `Stop`. None when nothing can be heard.
    static AudioToken PlayWithToken(SoundNumber sound, const std::string& tokenInfo = "",
                                    SoundNumber slot = UNDEFINED, float volumePercent = -1,
                                    float pitchPercent = -1, PlayType playType = PlayType::NORMAL,
                                    Object* parent = nullptr);
    /// Does nothing while tokens hold the sound.
    static void Stop(SoundNumber slot);
    static void Stop(const AudioToken& token);
    static void Stop(SoundNumber slot, const AudioToken& token);

    static void VolumeFade(SoundNumber slot, float endVolumePercent, float seconds, bool stopInEnd = false,
                           const Curve& curve = {}, std::function<void()> completion = nullptr);
    static void PitchFade(SoundNumber slot, float endPitchPercent, float seconds, bool stopInEnd = false,
                          const Curve& curve = {}, std::function<void()> completion = nullptr);
    static void SetPause(SoundNumber slot, bool paused);
    static void SetVolumePercent(SoundNumber slot, float percent);
    static void SetPitchPercent(SoundNumber slot, float percent);
    /// In decibels, for example "MusicVolume"; 0 is full volume and -80 silence.
    static void SetMixerParameter(const std::string& name, float value);
    template <class E>
        requires std::is_enum_v<E>
    static void SetMixerParameter(E name, float value) {
        SetMixerParameter(std::string(EnumName(name)), value);
    }

    // The same by records
    static void Play(const SoundEventsInfo::PlaySound& sound);
    static AudioToken PlayWithToken(const SoundEventsInfo::PlaySoundWithToken& sound);
    static void Stop(const SoundEventsInfo::StopSound& sound);
    static void VolumeFade(const SoundEventsInfo::FadeVolume& fade);
    static void PitchFade(const SoundEventsInfo::FadePitch& fade);
    static void SetPause(const SoundEventsInfo::ChangePauseState& state);
    static void SetVolumePercent(const SoundEventsInfo::UpdateVolumePercent& volume);
    static void SetPitchPercent(const SoundEventsInfo::UpdatePitchPercent& pitch);
    static void SetMixerParameter(const SoundEventsInfo::UpdateAudioMixerParameter& parameter);

    /// Names sounds in log lines.
    template <class E>
    static void SetAudioIdEnum() {
        if (AudioController* own = instance())
            own->m_audioIdEnum = {[](int id) { return EnumName(static_cast<E>(id)); },
                                  ValueTypes::NameOf(typeid(E))};
    }
    static void LogStateTrackerState();

    /// None while there is no bank.
    static AudioController* instance();

    void PlaySound(const SoundEventsInfo::PlaySound& sound);
    AudioToken PlaySoundWithToken(const SoundEventsInfo::PlaySoundWithToken& sound);
    void StopSound(const SoundEventsInfo::StopSound& sound);
    void FadeVolume(const SoundEventsInfo::FadeVolume& fade);
    void FadePitch(const SoundEventsInfo::FadePitch& fade);
    void ChangePauseState(const SoundEventsInfo::ChangePauseState& state);
    void UpdateVolumePercent(const SoundEventsInfo::UpdateVolumePercent& volume);
    void UpdatePitchPercent(const SoundEventsInfo::UpdatePitchPercent& pitch);
    void UpdateAudioMixerParameter(const SoundEventsInfo::UpdateAudioMixerParameter& parameter);

    /// One of the sound's variants; none for a sound that the bank doesn't have.
    AudioItem* GetAudioItem(int id) const;
    /// The variant's own, which it remembers as selected.
    static float GetAudioItemVolume(AudioItem& item);
    static float GetAudioItemPitch(AudioItem& item);
    /// Frees the key, unless another sound has it by now.
    void OnAudioObjDestroyed(int key);

    std::string GetAudioIdName(int id) const;
    std::string GetLogStateTrackerState() const;
    AudioBank& audioBank() const { return *m_audioBank; }

private:
    /// A sound that can be reached by its key: its slot, or a number of its own.
    struct SoundData {
        Ref<AudioSource> audioSource;
        Ref<AudioActionProcessor> audioActionProcessor;
        std::vector<AudioToken> tokens;  // that hold it

        AudioToken GetToken(int key, const std::string& tokenInfo);
        void StopToken(const AudioToken& token) { std::erase(tokens, token); }
        bool isCanBeStopped() const { return tokens.empty(); }
        std::string GetLogStateTrackerState() const;
    };
    struct AudioIdEnum {
        std::string_view (*nameOf)(int id) = nullptr;
        std::string name;
    };

    static void InitAudioController();
    /// Sounds without a slot get -3, -4 …
    static int getUnicInt() { return --s_unicInt; }

    /// Plays, and goes or plays other sounds when it is over.
    AudioActionProcessor& Start(const SoundEventsInfo::PlaySound& sound, AudioItem& item, bool isTracked);
    /// Seven hits in the same moment are no more than one, only too loud.
    bool HasJustBegun(int id) const;
    /// One whose sound is over. Shots and blows come too often to make a new object each time.
    AudioActionProcessor& Reused();
    SoundData& Track(AudioActionProcessor& processor, int key);
    template <class Fade>
    void CompleteFade(const Fade& fade);
    AudioToken PlayTracked(const SoundEventsInfo::PlaySound& sound, bool needToken, const std::string& info);
    SoundData* Find(int key);

    Ref<AudioBank> m_audioBank;
    std::map<int, SoundData> m_activeAudioSources;
    std::vector<Ref<AudioActionProcessor>> m_reused;
    AudioIdEnum m_audioIdEnum;

    static inline AudioController* s_audioController = nullptr;
    static inline int s_unicInt = -2;
};

}  // namespace VAudioBank

using VAudioBank::AudioController;
