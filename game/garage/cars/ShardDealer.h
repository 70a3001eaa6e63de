#pragma once

#include "game/garage/cars/CarsManager.h"

namespace Cars {

/// Picks the machines for the dynamic shards of one reward, and repeats none while there are others.
class ShardDealer {
public:
    using Groups = std::map<Rarity, CarsManager::CarsGroup>;

    /// With `allowRepeat` a rarity that has run out gives a machine again instead of stepping down.
    ShardDealer(Groups groups, bool allowRepeat) : m_groups(std::move(groups)), m_allowRepeat(allowRepeat) {}

    /// None when there is no machine of this rarity or below.
    std::optional<std::string> Pick(Rarity rarity, std::optional<float> chanceOfOwned);

private:
    std::optional<std::string> PickAny(Rarity rarity);
    std::optional<std::string> PickPreferring(Rarity rarity, bool useOwned);

    Groups m_groups;
    bool m_allowRepeat;
};

}  // namespace Cars
