/*
 * Starts sounds from the bank and keeps hold of those that must be reached later. The static calls
 * pack their arguments into a record and hand it to the one controller, which is made at first
 * use. A sound with a slot or a token gets an object of its own and an entry in
 * m_activeAudioSources, under the slot or a private negative key; stops, fades and changes find it
 * there. Short sounds without either, without a loop and without a parent share the objects in
 * m_reused. An entry goes when the sound is stopped or when its observer reports the end of its
 * object.
 */
#include "game/core/audio/AudioController.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "game/core/RandomUtilities.h"
#include "game/core/audio/AudioActionProcessor.h"
#include "game/core/audio/AudioBank.h"
#include "game/core/audio/AudioObjLifeObserver.h"
#include "game/core/audio/SoundUtils.h"

namespace VAudioBank {

// What a token points to: the key under which its sound is found again, and a text for the log.
struct AudioTokenData {
    int audioSourceItemID;
    std::string tokenInfo;
};

AudioToken AudioController::SoundData::GetToken(int key, const std::string& tokenInfo) {
    // The list and the caller share one object, and StopToken compares pointers, so two tokens
    // with the same text still count as two holds.
    return tokens.emplace_back(std::make_shared<AudioTokenData>(key, tokenInfo));
}

static float Factor(float percent) {
    // Only exactly -1 stands for "unchanged"; 0 stays 0 and silences the sound.
    return percent == -1 ? 1 : percent;
}

AudioController* AudioController::instance() {
    if (!s_audioController) InitAudioController();
    return s_audioController;
}

void AudioController::InitAudioController() {
    auto bank = Load<AudioBank>("AudioBank");
    // Nothing is stored on failure, so the next call tries to load, and logs, again.
    if (!bank) return Log::Error("Can't find AudioBank - place AudioBank asset to root of Resources folder!");
    s_audioController = new AudioController;
    s_audioController->m_audioBank = bank;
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
    // A variant is drawn even if the slot turns out to be taken; then it is not used.
    AudioItem* item = GetAudioItem(sound.audioID);
    if (!item) {
        Log::Error("PlaySound: Can't find audioItem with ID = '{0}'", GetAudioIdName(sound.audioID));
        return nullptr;
    }
    if (!item->clip) {
        // The flag silences only the message. Without a clip nothing plays and no token is given.
        if (!m_audioBank->supressEmptyClipsWarning)
            Log::Error("PlaySound: Clip for audioItem with ID = '{0}' is null!",
                       GetAudioIdName(sound.audioID));
        return nullptr;
    }
    int key = sound.audioSourceItemID;
    // UNDEFINED is never used as a key in the map, so a sound without a slot finds nothing here
    // and goes on to start.
    SoundData* playing = Find(key);
    if (!playing) {
        bool isTracked = key != UNDEFINED || needToken;
        // Only sounds that nobody can reach later are dropped as duplicates. One with a slot or a
        // token must start, since its caller may want to stop or fade it.
        if (!isTracked && HasJustBegun(sound.audioID)) return nullptr;
        AudioActionProcessor& started = Start(sound, *item, isTracked);
        if (!isTracked) return nullptr;
        // A token without a slot still needs a key, or Stop could not get from the token to the
        // sound.
        if (key == UNDEFINED) key = getUnicInt();
        playing = &Track(started, key);
    }
    // A taken slot also gives a token: the caller then holds the sound that already plays,
    // whatever id was asked for.
    return needToken ? playing->GetToken(key, info) : nullptr;
}

AudioActionProcessor& AudioController::Start(const SoundEventsInfo::PlaySound& sound, AudioItem& item,
                                             bool isTracked) {
    // Drawn once for each start and kept by Init, because the controller is shared and other
    // sounds may draw from it while this one plays.
    float ownPitch = item.audioSettingsController ? item.audioSettingsController->Initialize(item) : 1;
    auto group = item.overrideAudioMixerGroup ? item.overrideAudioMixerGroup
                                              : (*m_audioBank)[sound.audioID]->audioMixerGroup;
    // These two calls also store the selected values in the item, which UpdateAudioParams reads,
    // so they must run before the factors are set below. With a percent of 0.5, a bank pitch of
    // 1.2 and an own pitch of 1.1, the sound starts at 0.66.
    float volume = Factor(sound.volumePercent) * GetAudioItemVolume(item);
    float pitch = Factor(sound.pitchPercent) * GetAudioItemPitch(item) * ownPitch;
    bool loops = sound.playType == PlayType::LOOP;

    AudioActionProcessor* processor = nullptr;
    // Such sounds can't use the shared objects: a tracked one is destroyed when stopped, one with
    // a parent is attached to it, and a loop does not come free by ending.
    if (loops || isTracked || sound.parent) {
        Object& object =
            SoundUtils::PlayClipAtPoint(item.clip, {}, group, volume, pitch, loops, !sound.parent).object();
        if (sound.parent) object.SetParent(sound.parent);
        processor = &object.Add<AudioActionProcessor>();
    } else {
        processor = &Reused();
        SoundUtils::PlayClip(*processor->Get<AudioSource>(), item.clip, group, volume, pitch);
    }
    // The item must be in place before the factors, which are applied at once. On a reused object
    // the two setters also clear what the last sound left behind.
    processor->Init(item, ownPitch);
    processor->SetVolumePercent(Factor(sound.volumePercent));
    processor->SetPitchPercent(Factor(sound.pitchPercent));
    return *processor;
}

bool AudioController::HasJustBegun(int id) const {
    auto& variants = (*m_audioBank)[id]->audioLinks;
    // Looks at the whole group, so another variant of the same sound counts as well. Only the
    // shared objects are searched: loops, tracked sounds and those with a parent don't hold others
    // back.
    return std::ranges::any_of(m_reused, [&](auto& one) { return one && one->hasJustBegun(variants); });
}

AudioActionProcessor& AudioController::Reused() {
    // An object whose sound is over is taken first, so the list grows only when all of them are
    // busy. References to destroyed objects are cleared out just before a new one is added.
    for (auto& one : m_reused)
        if (one && one->hasEnded()) return *one;
    std::erase_if(m_reused, [](auto& one) { return !one; });
    return *m_reused.emplace_back(&SoundUtils::CreateSource({}, true).object().Add<AudioActionProcessor>());
}

AudioController::SoundData& AudioController::Track(AudioActionProcessor& processor, int key) {
    auto& observer = processor.object().Add<AudioObjLifeObserver>();
    // The observer carries the key, not the entry, because the slot may belong to another sound by
    // the time the object is destroyed.
    observer.audioSourceID = key;
    observer.onDestroy = [this](int ended) { OnAudioObjDestroyed(ended); };
    // Overwrites an entry whose sound has ended but whose observer has not reported yet.
    return m_activeAudioSources[key] = {processor.Get<AudioSource>(), &processor, {}};
}

void AudioController::OnAudioObjDestroyed(int key) {
    // If slot 5 was filled again before the old object reported its end, Find returns the new
    // sound and the entry stays. After StopSound the entry is already gone and erase does nothing.
    if (!Find(key)) m_activeAudioSources.erase(key);
}

float AudioController::GetAudioItemVolume(AudioItem& item) {
    // UpdateAudioParams multiplies by selectedVolume at each update, so a start that skipped this
    // would play with an old value.
    return item.selectedVolume = item.volume;
}

float AudioController::GetAudioItemPitch(AudioItem& item) {
    return item.selectedPitch = item.pitch;
}

AudioItem* AudioController::GetAudioItem(int id) const {
    AudioBank::AudioGroup* group = (*m_audioBank)[id];
    // The bank also gives null for a group without variants, so neither draw below gets an empty
    // list.
    if (!group) return nullptr;
    auto& variants = group->audioLinks;
    if (!group->useWeightedRandomization) return &Random::Looks().Among(variants);
    return VExtensions::WeightedRandom<AudioItem>::GetRandom(variants, Random::Looks());
}

/// A sound leaves its slot in the moment of its end, before its observer hears of it.
AudioController::SoundData* AudioController::Find(int key) {
    // An entry can outlast its source for a while; it then counts as free, so that the slot can be
    // filled at once.
    auto found = m_activeAudioSources.find(key);
    return found != m_activeAudioSources.end() && found->second.audioSource ? &found->second : nullptr;
}

void AudioController::StopSound(const SoundEventsInfo::StopSound& sound) {
    int key = sound.audioSourceItemId;
    // A slot goes before the token's own key. With neither, the key stays UNDEFINED and nothing is
    // found.
    if (key == UNDEFINED && sound.token) key = sound.token->audioSourceItemID;
    SoundData* playing = Find(key);
    if (!playing) return;
    // Giving back a token comes before the check, so the last one ends the sound: with two tokens
    // the first Stop only shortens the list and the second stops. A null token removes nothing,
    // which leaves a held sound playing.
    playing->StopToken(sound.token);
    if (!playing->isCanBeStopped()) return;
    // Ends the fades first, so that none goes on for a sound that is being destroyed.
    playing->audioActionProcessor->StopAllActions();
    Destroy(&playing->audioSource->object());
    // Frees the slot now rather than when the observer reports, so a new sound can take it right
    // away.
    m_activeAudioSources.erase(key);
}

// Changing what plays

void AudioController::FadeVolume(const SoundEventsInfo::FadeVolume& fade) {
    // With nothing in the slot the fade is dropped, and its onComplete is not called. The callback
    // keeps a copy of the record, since the caller's may be gone when the fade ends.
    if (SoundData* sound = Find(fade.audioSourceItemID))
        sound->audioActionProcessor->FadeVolume(fade.endVolumePercent, fade.duration, fade.curve,
                                                [this, fade] { CompleteFade(fade); });
}

void AudioController::FadePitch(const SoundEventsInfo::FadePitch& fade) {
    if (SoundData* sound = Find(fade.audioSourceItemID))
        sound->audioActionProcessor->FadePitch(fade.endPitchPercent, fade.duration, fade.curve,
                                               [this, fade] { CompleteFade(fade); });
}

// Serves both kinds of fade, which name these fields alike.
template <class Fade>
void AudioController::CompleteFade(const Fade& fade) {
    // No token is passed, so a sound that tokens still hold plays on with its faded value.
    if (fade.stopInEnd) StopSound({fade.audioSourceItemID, nullptr});
    if (fade.onComplete) fade.onComplete();
}

void AudioController::ChangePauseState(const SoundEventsInfo::ChangePauseState& state) {
    if (SoundData* sound = Find(state.audioSourceItemID))
        state.isPaused ? sound->audioSource->Pause() : sound->audioSource->Play();
}

// The new factor replaces the one given at the start: 0.5 and then 0.8 plays at 0.8 of the bank's
// volume. Factor is not applied here, so -1 has no special meaning.
void AudioController::UpdateVolumePercent(const SoundEventsInfo::UpdateVolumePercent& volume) {
    if (SoundData* sound = Find(volume.audioSourceItemID))
        sound->audioActionProcessor->SetVolumePercent(volume.volumePercent);
}

void AudioController::UpdatePitchPercent(const SoundEventsInfo::UpdatePitchPercent& pitch) {
    if (SoundData* sound = Find(pitch.audioSourceItemID))
        sound->audioActionProcessor->SetPitchPercent(pitch.pitchPercent);
}

// Acts on the whole mixer and needs no slot, so it works with no sound playing.
void AudioController::UpdateAudioMixerParameter(const SoundEventsInfo::UpdateAudioMixerParameter& parameter) {
    m_audioBank->mainAudioMixer->SetFloat(parameter.audioMixerParameterName, parameter.value);
}

// For the log

std::string AudioController::GetAudioIdName(int id) const {
    // Until SetAudioIdEnum has been called there are no names, and the bare number is logged.
    if (!m_audioIdEnum.nameOf) return std::to_string(id);
    std::string_view name = m_audioIdEnum.nameOf(id);
    // An id that the enum doesn't know has an empty name and is reported as out of range; a known
    // one reads like "Jump (12)".
    return name.empty() ? Format("{0} (id out of {1} range)", id, m_audioIdEnum.name)
                        : Format("{0} ({1})", name, id);
}

std::string AudioController::GetLogStateTrackerState() const {
    std::string state = "StateTrackerStateLog :\n<color=green>";
    for (auto& [key, sound] : m_activeAudioSources) state += sound.GetLogStateTrackerState();
    return state + "</color>";
}

std::string AudioController::SoundData::GetLogStateTrackerState() const {
    // Only sounds held by tokens are listed, which shows who keeps a sound from being stopped.
    if (!audioSource || tokens.empty()) return "";
    std::string state = "\nStateTracker " + audioSource->clip()->assetName() + " :";
    for (const AudioToken& token : tokens)
        state += Format("\n\t{0} :: {1}", token->audioSourceItemID, token->tokenInfo);
    return state;
}

void AudioController::LogStateTrackerState() {
    if (AudioController* own = instance()) Log::Info(own->GetLogStateTrackerState());
}

// What everybody calls

void AudioController::Play(SoundNumber sound, SoundNumber slot, float volumePercent, float pitchPercent,
                           PlayType playType, Object* parent) {
    // The braces fill the record by position, so their order must follow its fields.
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
    // UNDEFINED makes StopSound take the key from the token.
    Stop(UNDEFINED, token);
}

void AudioController::Stop(SoundNumber slot, const AudioToken& token) {
    Stop(SoundEventsInfo::StopSound{slot, token});
}

void AudioController::VolumeFade(SoundNumber slot, float endVolumePercent, float seconds, bool stopInEnd,
                                 const Curve& curve, std::function<void()> completion) {
    // The record has the curve before stopInEnd, the other way round than the parameters.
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
    // Here too the order turns: the record begins with the value.
    SetMixerParameter({value, name});
}

AudioToken AudioController::PlayWithToken(const SoundEventsInfo::PlaySoundWithToken& sound) {
    // Without a bank there is no controller: callers get a null token, and the calls below do
    // nothing.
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
