/*
 * Finds the variants of a sound by its id, through a map that the first look-up fills from the
 * loaded groups, and draws the random pitch of ASCRandomPitch.
 */
#include "game/core/audio/AudioBank.h"

#include "engine/base/Random.h"

namespace VAudioBank {

static const KnownAsset<AudioBank> known("AudioBank");
static const KnownAsset<ASCRandomPitch> knownRandomPitch("ASCRandomPitch");
static const KnownAsset<ASCChangePitchOverTime> knownPitchOverTime("ASCChangePitchOverTime");

float ASCRandomPitch::Initialize(const AudioItem&) {
    // Limits entered the wrong way round, such as 1.1 and 0.9, still give a proper range.
    return Random::Looks().Range(std::min(m_minPitchPercent, m_maxPitchPercent),
                                 std::max(m_minPitchPercent, m_maxPitchPercent));
}

AudioBank::AudioGroup* AudioBank::operator[](int id) {
    FillDictionary();
    auto found = m_audiosDictionary.find(id);
    return found == m_audiosDictionary.end() || found->second->audioLinks.empty() ? nullptr : found->second;
}

void AudioBank::FillDictionary() {
    if (!m_audiosDictionary.empty()) return;
    // The map points into audioGroups, which must not grow or shrink afterwards. Of two groups
    // with one ID the later wins.
    for (AudioGroup& group : audioGroups) m_audiosDictionary[static_cast<int>(group.ID)] = &group;
}

}  // namespace VAudioBank
