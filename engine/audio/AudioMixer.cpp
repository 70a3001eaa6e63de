/*
 * Finds groups by path and turns the decibels along that path into one factor. `OnAuthored` lists
 * the parameters that the groups name, and `SetFloat` changes only those. `gain` reads them afresh
 * at each call, so a change needs no new lookup of groups.
 */
#include "engine/audio/AudioMixer.h"

#include <cmath>

#include "engine/base/Log.h"

static const KnownAsset<AudioMixer> known("AudioMixer");
static const LoadedBy<AudioMixerGroup> loader(AudioMixerGroup::Find);

void AudioMixer::OnAuthored() {
    auto gather = [&](auto& self, const std::map<std::string, Group>& groups) -> void {
        for (auto& [name, group] : groups) {
            // Groups that name the same parameter share one entry.
            if (!group.parameter.empty()) m_parameters[group.parameter] = 0;
            self(self, group.groups);
        }
    };
    gather(gather, m_groups);
}

void AudioMixer::SetFloat(const std::string& parameter, float decibels) {
    auto found = m_parameters.find(parameter);
    if (found == m_parameters.end())
        Log::Warning("the mixer {0} has no parameter \"{1}\"", assetName(), parameter);
    else
        found->second = decibels;
}

float AudioMixer::GetFloat(const std::string& parameter) const {
    auto found = m_parameters.find(parameter);
    return found == m_parameters.end() ? 0 : found->second;
}

AudioMixerGroup* AudioMixerGroup::Find(const std::string& path) {
    size_t end = std::min(path.find('/'), path.size());
    Ref<AudioMixer> mixer = Load<AudioMixer>(path.substr(0, end));
    // A path without a slash names only the mixer and gives null.
    if (!mixer || end == path.size()) return nullptr;
    auto group = std::make_unique<AudioMixerGroup>();
    group->m_mixer = mixer;
    const std::map<std::string, AudioMixer::Group>* groups = &mixer->m_groups;
    while (end < path.size()) {
        size_t begin = end + 1;
        end = std::min(path.find('/', begin), path.size());
        auto found = groups->find(path.substr(begin, end - begin));
        if (found == groups->end()) return nullptr;
        // Points into the mixer's own maps, so it holds only while their entries stay in place.
        group->m_way.push_back(&found->second);
        groups = &found->second.groups;
    }
    return group.release();
}

float AudioMixerGroup::gain() const {
    constexpr float silence = -80;
    float sum = 0;
    for (const AudioMixer::Group* group : m_way) {
        float own = group->volume + (group->parameter.empty() ? 0 : m_mixer->GetFloat(group->parameter));
        // One silent group silences the whole path, even if another at +20 would lift the sum
        // above -80.
        if (own <= silence) return 0;
        sum += own;
    }
    // Decibels add where factors multiply: -6 and -3 give -9, which is about 0.355.
    return sum <= silence ? 0 : std::pow(10.0f, sum / 20);
}
