#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "game/cars/assembly/CarsStatsHelper.h"
#include "game/cars/assembly/ProgressionHelper.h"

/// The icon and the name of something that levels bring.
struct CarStatVisual {
    using List = std::vector<CarStatVisual>;

    ProgressionHelper::StatType stat = ProgressionHelper::StatType::Stars;
    Ref<Sprite> sprite;
    std::string localizationKey;
    std::string text;  // in the player's language

    /// Without icon and name when the list has none.
    static CarStatVisual In(const List& list, ProgressionHelper::StatType stat);
    /// None for what is no weapon.
    static std::optional<CarStatVisual> OfWeapon(ProgressionHelper::StatType stat,
                                                 const std::string& weaponId);
    /// Of a machine's gadget or ultimate; none for other stats.
    static std::optional<CarStatVisual> OfUnlock(ProgressionHelper::StatType stat,
                                                 const CarsStatsHelper::MachinePresets& preset);

    static void Describe(auto& visual) {
        visual("stat", &CarStatVisual::stat);
        visual("sprite", &CarStatVisual::sprite);
        visual("localizationKey", &CarStatVisual::localizationKey);
    }
};
