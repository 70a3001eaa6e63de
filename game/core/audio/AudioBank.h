#pragma once

#include <map>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/Sound.h"
#include "engine/objects/Asset.h"
#include "game/core/audio/AudioIds.h"

namespace VAudioBank {

struct AudioItem;

/// Shapes volume and pitch of sounds while they play. All sounds that name the same settings share it.
class BasicAudioSettingsController : public Asset {
public:
    /// Before each sound. Gives what its pitch is multiplied by until its end.
    virtual float Initialize(const AudioItem& item) = 0;
    virtual float GetAudioVolumePercent(float audioPlayPercent, float totalTimeFromStart) const = 0;
    virtual float GetAudioPitchPercent(float audioPlayPercent, float totalTimeFromStart) const = 0;
};

/// A little higher or lower each time.
class ASCRandomPitch : public BasicAudioSettingsController {
public:
    float Initialize(const AudioItem& item) override;
    float GetAudioVolumePercent(float, float) const override { return 1; }
    float GetAudioPitchPercent(float, float) const override { return 1; }

    static void Describe(auto& controller) {
        controller("m_minPitchPercent", &ASCRandomPitch::m_minPitchPercent);
        controller("m_maxPitchPercent", &ASCRandomPitch::m_maxPitchPercent);
    }

private:
    float m_minPitchPercent = 1;
    float m_maxPitchPercent = 1;
};

/// Follows a curve over the seconds that the sound has played.
class ASCChangePitchOverTime : public BasicAudioSettingsController {
public:
    float Initialize(const AudioItem&) override { return 1; }
    float GetAudioVolumePercent(float, float) const override { return 1; }
    float GetAudioPitchPercent(float, float totalTimeFromStart) const override {
        return m_curve.At(totalTimeFromStart);
    }

    static void Describe(auto& controller) { controller("m_curve", &ASCChangePitchOverTime::m_curve); }

private:
    Curve m_curve;
};

/// One variant of a sound.
struct AudioItem {
    Ref<Sound> clip;
    float volume = 1;
    float pitch = 1;
    int randomizationWeight = 1;
    Ref<AudioMixerGroup> overrideAudioMixerGroup;
    Ref<BasicAudioSettingsController> audioSettingsController;

    // As played last
    float selectedVolume = 1;
    float selectedPitch = 1;

    int GetWeight() const { return randomizationWeight; }

    static void Describe(auto& item) {
        item("clip", &AudioItem::clip);
        item("volume", &AudioItem::volume);
        item("pitch", &AudioItem::pitch);
        item("randomizationWeight", &AudioItem::randomizationWeight);
        item("overrideAudioMixerGroup", &AudioItem::overrideAudioMixerGroup);
        item("audioSettingsController", &AudioItem::audioSettingsController);
    }
};

/// What is heard for each sound id, content/settings/AudioBank.json.
class AudioBank : public Asset {
public:
    struct AudioGroup {
        AudioIds ID = AudioIds::None;
        Ref<AudioMixerGroup> audioMixerGroup;
        bool useWeightedRandomization = false;
        std::vector<AudioItem> audioLinks;  // the variants

        static void Describe(auto& group) {
            group("ID", &AudioGroup::ID);
            group("audioMixerGroup", &AudioGroup::audioMixerGroup);
            group("useWeightedRandomization", &AudioGroup::useWeightedRandomization);
            group("audioLinks", &AudioGroup::audioLinks);
        }
    };

    Ref<AudioMixer> mainAudioMixer;
    std::vector<AudioGroup> audioGroups;
    bool supressEmptyClipsWarning = false;

    /// None for an id without variants.
    AudioGroup* operator[](int id);
    /// Once, at the first look-up at the latest.
    void FillDictionary();

    static void Describe(auto& bank) {
        bank("mainAudioMixer", &AudioBank::mainAudioMixer);
        bank("audioGroups", &AudioBank::audioGroups);
        bank("supressEmptyClipsWarning", &AudioBank::supressEmptyClipsWarning);
    }

private:
    std::map<int, AudioGroup*> m_audiosDictionary;
};

}  // namespace VAudioBank
