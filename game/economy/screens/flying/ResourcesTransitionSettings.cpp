/*
 * Finds how a resource flies and makes the random choices for it: sizes, speeds and templates by
 * weight. It also turns an amount into a number of particles.
 */
#include "game/economy/screens/flying/ResourcesTransitionSettings.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "game/core/RandomUtilities.h"

namespace ResourcesTransition {

using Settings = ResourcesTransitionSettings;

static const KnownAsset<Settings> known("ResourcesTransitionSettings");

Settings::Key Settings::Key::FromCurrency(Currency currency) {
    // The subtype is the enum's name, so an entry in the asset must spell it the same way to be
    // found.
    return {ResourceType::Currency, std::string(EnumName(currency))};
}

std::string Settings::ResourceSettings::humanReadableName() const {
    return Format("{0}: {1}", EnumName(m_key.type()), m_key.subType());
}

int Settings::ResourceSettings::GetParticlesCount(int realCount) const {
    if (realCount == 0) return 0;
    // With a ratio of 0.1 and a maximum of 100, an amount of 5 gives 1 particle, 250 gives 25 and
    // 5000 gives 100. A maximum of 0 or less gives none.
    const float wished = std::max(1.0f, m_particlesRatio * static_cast<float>(realCount));
    return static_cast<int>(std::min(wished, static_cast<float>(std::max(0, m_maxParticlesCount))));
}

float Settings::ResourceSettings::randomScalePercent() const {
    return RandomUtilities::GaussianRandomRange(m_minScalePercent, m_maxScalePercent);
}

float Settings::ResourceSettings::randomSpeedPercent() const {
    return RandomUtilities::GaussianRandomRange(m_minSpeedPercent, m_maxSpeedPercent);
}

PoolObject* Settings::ResourceSettings::RandomObject(const std::vector<WeightedObject>& choices,
                                                     float& summaryWeight) {
    auto weight = [](const WeightedObject& one) { return one.weight; };
    // Summed on the first draw and then kept, so weights changed later do not alter the sum.
    if (summaryWeight < 0) summaryWeight = RandomUtilities::GetSummaryWeight(choices, weight);
    auto* choice = RandomUtilities::WeightedRandom(choices, summaryWeight, weight);
    return choice ? choice->original.get() : nullptr;
}

const Settings::ResourceSettings* Settings::GetSettings(const Key& key) const {
    // The first entry with the key wins if there are several.
    auto found = std::ranges::find(m_settings, key, &ResourceSettings::key);
    return found == m_settings.end() ? nullptr : &*found;
}

}  // namespace ResourcesTransition
