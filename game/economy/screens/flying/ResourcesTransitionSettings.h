/*
 * Describes, as an asset, how each resource flies, with one entry for each key. A flight asks
 * GetSettings for its entry, then reads fixed values from it and draws random ones. The entries
 * are handed out by pointer into the list, so the list must not change while a swarm still uses
 * one.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/objects/Asset.h"
#include "game/core/Pool.h"
#include "game/terms/Currency.h"

namespace ResourcesTransition {

// Keeps a currency and a shard apart even if their subtypes are spelled alike.
enum class ResourceType { Currency = 0, Shard = 1 };

/// How each resource looks and moves while it flies.
class ResourcesTransitionSettings : public Asset {
public:
    struct Key {
        ResourceType m_type = ResourceType::Currency;
        // The name of the currency, or the car's id for a shard.
        std::string m_subType = "Gems";

        static Key FromCurrency(Currency currency);
        static Key FromShard(std::string carId) { return {ResourceType::Shard, std::move(carId)}; }
        ResourceType type() const { return m_type; }
        const std::string& subType() const { return m_subType; }
        // Compares both fields, and GetSettings relies on it to find an entry.
        bool operator==(const Key&) const = default;

        static void Describe(auto& key) {
            key("m_type", &Key::m_type);
            key("m_subType", &Key::m_subType);
        }
    };
    // One choice of a random draw. Its weight counts against the sum of its list, so the weights
    // need not add up to 1.
    struct WeightedObject {
        Ref<PoolObject> original;
        float weight = 1;

        static void Describe(auto& choice) {
            // Stored under another name than the member's, as "template" is a reserved word in
            // C++.
            choice("template", &WeightedObject::original);
            choice("weight", &WeightedObject::weight);
        }
    };
    /// "Percent of screen" is a part, from 0 to 1, of the canvas's diagonal.
    class ResourceSettings {
    public:
        const Key& key() const { return m_key; }
        /// Such as "Currency: Gold".
        std::string humanReadableName() const;
        int GetParticlesCount(int realCount) const;
        // Multiplied by the reference length and by a random factor for each particle: 0.5 on a
        // length of 2000 with a factor of 1.2 gives 1200 units a second.
        float averageSpeedInPercentOfScreenPerSecond() const {
            return m_averageSpeedInPercentOfScreenPerSecond;
        }
        float groupingInPercentOfScreen() const { return m_groupingInPercentOfScreen; }
        // On a length of 2000, 0.1 claims a particle that is less than 200 units from its target.
        float claimDistanceInPercentOfScreen() const { return m_claimDistanceInPercentOfScreen; }

        // Each call draws anew; none of an empty list.
        float randomScalePercent() const;
        float randomSpeedPercent() const;
        // The draws are const but fill in the sum of weights, which is why those sums are mutable.
        PoolObject* randomStartEffect() const {
            return RandomObject(m_startEffects, m_startEffectsSummaryWeight);
        }
        PoolObject* randomStartParticleVisual() const {
            return RandomObject(m_particleVisuals, m_particleVisualsSummaryWeight);
        }
        PoolObject* randomEndEffect() const { return RandomObject(m_endEffects, m_endEffectsSummaryWeight); }

        // The three sums of weights are left out, since the first draw works them out from the
        // lists.
        static void Describe(auto& resource) {
            using Own = ResourceSettings;
            resource("m_key", &Own::m_key);
            resource("m_maxParticlesCount", &Own::m_maxParticlesCount);
            resource("m_particlesRatio", &Own::m_particlesRatio);
            resource("m_groupingInPercentOfScreen", &Own::m_groupingInPercentOfScreen);
            resource("m_averageSpeedInPercentOfScreenPerSecond",
                     &Own::m_averageSpeedInPercentOfScreenPerSecond);
            resource("m_claimDistanceInPercentOfScreen", &Own::m_claimDistanceInPercentOfScreen);
            resource("m_minScalePercent", &Own::m_minScalePercent);
            resource("m_maxScalePercent", &Own::m_maxScalePercent);
            resource("m_minSpeedPercent", &Own::m_minSpeedPercent);
            resource("m_maxSpeedPercent", &Own::m_maxSpeedPercent);
            resource("m_startEffects", &Own::m_startEffects);
            resource("m_particleVisuals", &Own::m_particleVisuals);
            resource("m_endEffects", &Own::m_endEffects);
        }

    private:
        // Each list must come with its own sum, because the sum is reused for later draws from
        // that list.
        static PoolObject* RandomObject(const std::vector<WeightedObject>& choices, float& summaryWeight);

        Key m_key;
        // A ceiling for one swarm, which also holds when the ratio asks for more.
        int m_maxParticlesCount = 100;
        float m_particlesRatio = 1;             // particles for each unit of the amount
        float m_groupingInPercentOfScreen = 0;  // how fast they scatter at first
        float m_averageSpeedInPercentOfScreenPerSecond = 1;
        float m_claimDistanceInPercentOfScreen = 0.1f;
        // The drawn scale replaces that of the particle's template instead of multiplying it;
        // effects keep their template's scale.
        float m_minScalePercent = 1;
        float m_maxScalePercent = 1;
        // A factor on the average speed. Equal limits of 1 leave that speed as it is.
        float m_minSpeedPercent = 1;
        float m_maxSpeedPercent = 1;
        // May be empty, in which case no effect is shown and the swarm flies all the same.
        std::vector<WeightedObject> m_startEffects;
        // If this is empty, no particle is made and the flight ends on its first update.
        std::vector<WeightedObject> m_particleVisuals;
        std::vector<WeightedObject> m_endEffects;
        // Negative until the first draw
        mutable float m_startEffectsSummaryWeight = -1;
        // One for each list, as their totals differ.
        mutable float m_particleVisualsSummaryWeight = -1;
        mutable float m_endEffectsSummaryWeight = -1;
    };

    /// None for a resource that does not fly.
    const ResourceSettings* GetSettings(const Key& key) const;

    static void Describe(auto& settings) { settings("m_settings", &ResourcesTransitionSettings::m_settings); }

private:
    // Swarms in flight hold references to these entries, so adding or removing one meanwhile could
    // leave them dangling.
    std::vector<ResourceSettings> m_settings;
};

}  // namespace ResourcesTransition
