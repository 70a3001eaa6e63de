/*
 * Declares a tile with two looks, open and locked, for one thing that an evolution brings. The
 * caller describes the thing in an UnlockInfo and calls Init() again after an upgrade; the tile
 * itself keeps what it showed last. Parts not described as needed may be missing and are skipped.
 */
#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/objects/Component.h"
#include "game/cars/assembly/CarsStatsHelper.h"
#include "game/cars/assembly/ProgressionHelper.h"

class Animator;
class Image;
class Label;
class Sprite;

/// A tile for something that an evolution unlocks: with its value, or locked with the stars that it needs.
class EvolutionVisual : public Component {
public:
    struct UnlockInfo {
        ProgressionHelper::StatType stat;
        int level = 0;  // that unlocks it, counted from 0
        int stars = 0;  // at that level
        Ref<Sprite> icon;
        std::string text;
    };

    // The machine's level is read from CarsManager by the preset's uniqId, so it has to be up to
    // date before the call. `isUpgrade` only permits the flash; the contents are set either way.
    void Init(const UnlockInfo& info, const CarsStatsHelper::MachinePresets& carPreset, bool isUpgrade);

    static void Describe(auto& tile) {
        tile("m_name", &EvolutionVisual::m_name);
        tile.Needed("m_nameLockedText", &EvolutionVisual::m_nameLockedText);
        tile.Needed("m_nameLocked", &EvolutionVisual::m_nameLocked);
        tile("m_icon", &EvolutionVisual::m_icon);
        tile("m_inactiveIcon", &EvolutionVisual::m_inactiveIcon);
        tile.Needed("m_lockedInfo", &EvolutionVisual::m_lockedInfo);
        tile("m_stars", &EvolutionVisual::m_stars);
        tile("m_value", &EvolutionVisual::m_value);
        tile("m_nextValue", &EvolutionVisual::m_nextValue);
        tile.Needed("m_animator", &EvolutionVisual::m_animator);
    }

private:
    void SetInfo(const UnlockInfo& info, bool unlocked);
    void SetValue(std::optional<float> value);

    Ref<Label> m_name;
    Ref<Label> m_nameLockedText;
    Ref<Object> m_nameLocked;
    Ref<Image> m_icon;
    Ref<Image> m_inactiveIcon;
    Ref<Object> m_lockedInfo;
    std::vector<Ref<Image>> m_stars;
    Ref<Label> m_value;
    Ref<Label> m_nextValue;  // the flash shows this one
    Ref<Animator> m_animator;
    // Empty until the first Init(), which therefore doesn't flash.
    std::optional<float> m_previousValue;
    // Set together with m_previousValue, whose presence stands for both.
    std::optional<bool> m_previousUnlocked;
};
