#pragma once

#include <string>

#include "engine/objects/Asset.h"
#include "engine/objects/Component.h"

class CurrencyVisualSettings;
class Sprite;

namespace Components {

/// The settings "RewardVisualSettings": the pictures of a `RewardIcon`.
class RewardVisualSettings : public Asset {
public:
    CurrencyVisualSettings& currencySettings() const { return *m_currencySettings; }
    Ref<Sprite> shardIcon() const { return m_shardIcon; }

    static void Describe(auto& settings) {
        settings.Needed("m_currencySettings", &RewardVisualSettings::m_currencySettings);
        settings.Needed("m_shardIcon", &RewardVisualSettings::m_shardIcon);
    }

private:
    Ref<CurrencyVisualSettings> m_currencySettings;
    Ref<Sprite> m_shardIcon;
};

/// Fills its rectangle with the first thing in a reward of the balance data. A ready one is the template
/// "economy/reward-icon".
class RewardIcon : public Component {
public:
    const std::string& rewardId() const { return m_rewardId; }
    void rewardId(const std::string& id) { SetReward(id, {}); }
    /// A box lies at `pivot` in the rectangle.
    void SetReward(const std::string& rewardId, Vector2 pivot);
    void UpdateVisual();

    static void Describe(auto& icon) {
        icon.Needed("m_settings", &RewardIcon::m_settings);
        icon("m_rewardId", &RewardIcon::m_rewardId);
        icon("m_forcePivot", &RewardIcon::m_forcePivot);
        icon("m_prefersBox", &RewardIcon::m_prefersBox);
    }

private:
    void ShowImage(Ref<Sprite> sprite);

    Ref<RewardVisualSettings> m_settings;
    std::string m_rewardId;
    Vector2 m_forcePivot;
    bool m_prefersBox = false;  // where all rewards begin with gold, the box tells them apart
};

}  // namespace Components

using Components::RewardIcon;
