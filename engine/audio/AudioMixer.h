#pragma once

#include <map>
#include <string>

#include "engine/objects/Asset.h"

/// Groups within groups, in which sounds are made louder and softer together.
/// content/settings/AudioMixer.json:
///
///     { "AudioMixer": { "groups": {
///         "Music": { "volume": -6, "parameter": "MusicVolume" },
///         "Sounds": { "parameter": "SoundVolume", "groups": { "Interface": { "volume": -3 } } } } } }
///
/// All volumes are decibels; -80 and below is silence. A parameter is 0 at the start and is added to its
/// group's own volume.
class AudioMixer : public Asset {
public:
    struct Group {
        float volume = 0;
        std::string parameter;
        std::map<std::string, Group> groups;

        static void Describe(auto& group) {
            group("volume", &Group::volume);
            group("parameter", &Group::parameter);
            group("groups", &Group::groups);
        }
    };

    /// Counts at once for every sound in its groups. An unknown name is ignored with a warning.
    void SetFloat(const std::string& parameter, float decibels);
    /// 0 for an unknown name.
    float GetFloat(const std::string& parameter) const;

    void OnAuthored() override;

    static void Describe(auto& mixer) { mixer("groups", &AudioMixer::m_groups); }

private:
    friend class AudioMixerGroup;

    std::map<std::string, Group> m_groups;
    std::map<std::string, float, std::less<>> m_parameters;
};

/// One group of a mixer, by its path: `Load<AudioMixerGroup>("AudioMixer/Sounds/Interface")`.
class AudioMixerGroup : public Asset {
public:
    /// What sounds in this group are multiplied by, with all groups around it.
    float gain() const;

    /// None when the mixer has no such group.
    static AudioMixerGroup* Find(const std::string& path);

private:
    Ref<AudioMixer> m_mixer;
    std::vector<const AudioMixer::Group*> m_way;  // from the outermost group to this one
};
