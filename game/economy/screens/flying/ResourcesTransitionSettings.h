#pragma once

#include <string>
#include <vector>

#include "engine/objects/Asset.h"
#include "game/core/Pool.h"
#include "game/terms/Currency.h"

namespace ResourcesTransition {

enum class ResourceType { Currency = 0, Shard = 1 };

/// How each resource looks and moves while it flies.
class ResourcesTransitionSettings : public Asset {
public:
    struct Key {
        ResourceType m_type = ResourceType::Currency;
        std::string m_subType = "Gems";

        static Key FromCurrency(Currency currency);
        static Key FromShard(std::string carId) { return {ResourceType::Shard, std::move(carId)}; }
        bool operator==(const Key&) const = default;

        static void Describe(auto& key) {
            key("m_type", &Key::m_type);
            key("m_subType", &Key::m_subType);
        }
    };
    struct WeightedObject {
        Ref<PoolObject> original;
        float weight = 1;

        static void Describe(auto& choice) {
            choice("template", &WeightedObject::original);
            choice("weight", &WeightedObject::weight);
        }
    };
    /// "Percent of screen" is a part, from 0 to 1, of the canvas's diagonal.
    struct ResourceSettings {
        Key m_key;
        int m_maxParticlesCount = 100;
        float m_particlesRatio = 1;             // particles for each unit of the amount
        float m_groupingInPercentOfScreen = 0;  // how fast they scatter at first
        float m_averageSpeedInPercentOfScreenPerSecond = 1;
        float m_claimDistanceInPercentOfScreen = 0.1f;
        float m_minScalePercent = 1;
        float m_maxScalePercent = 1;
        float m_minSpeedPercent = 1;
        float m_maxSpeedPercent = 1;
        std::vector<WeightedObject> m_startEffects;
        std::vector<WeightedObject> m_particleVisuals;
        std::vector<WeightedObject> m_endEffects;

        int GetParticlesCount(int realCount) const;
        /// None of none.
        static PoolObject* RandomObject(const std::vector<WeightedObject>& choices);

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
    };

    /// None for a resource that does not fly.
    const ResourceSettings* GetSettings(const Key& key) const;

    static void Describe(auto& settings) { settings("m_settings", &ResourcesTransitionSettings::m_settings); }

private:
    std::vector<ResourceSettings> m_settings;
};

}  // namespace ResourcesTransition
