#pragma once

#include <optional>
#include <string_view>
#include <utility>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/cars/assembly/CarsStatsHelper.h"

class Animator;
class Image;
class Label;
class Sprite;

/// A line with one value of a machine, which flashes when an upgrade has changed it.
class CarSettingLine : public Component {
public:
    /// A `count` of 2 or more says how often the value comes.
    void Set(int humanReadableUnlockLevel, std::string_view name, float value, int count,
             CarsStatsHelper::WeaponStat valueType, bool isUpgrade, Ref<Sprite> icon);
    void Upgrade();

    static void Describe(auto& line) {
        line("m_iconVisual", &CarSettingLine::m_iconVisual);
        line.Needed("m_name", &CarSettingLine::m_name);
        line.Needed("m_value", &CarSettingLine::m_value);
        line.Needed("m_nextValue", &CarSettingLine::m_nextValue);
        line.Needed("m_animator", &CarSettingLine::m_animator);
    }

private:
    Routine CountUp(float from, float to, int count, CarsStatsHelper::WeaponStat valueType);

    Ref<Image> m_iconVisual;
    Ref<Label> m_name;
    Ref<Label> m_value;
    Ref<Label> m_nextValue;  // the flash shows this one
    Ref<Animator> m_animator;
    std::optional<float> m_previousValue;
    std::optional<int> m_previousCount;
    Routine m_counting;
};
