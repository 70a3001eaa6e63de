#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/graphics/Sprite.h"

/// How a machine likes to fight.
enum class CarClass { Unknown = 0, Fighter = 1, Sharpshooter = 2, Heavy = 3 };

/// The settings "CarClassSettings": how menus show each class of machines.
class CarClassSettings : public Asset {
public:
    struct CarClassSetting {
        CarClass carClass = CarClass::Unknown;
        std::string nameId;  // key of its text
        Color classColor;
        Ref<Sprite> icon;
        static void Describe(auto& setting) {
            setting("carClass", &CarClassSetting::carClass);
            setting("nameId", &CarClassSetting::nameId);
            setting("classColor", &CarClassSetting::classColor);
            setting("icon", &CarClassSetting::icon);
        }
    };

    static CarClass GetCarClass(std::string_view text);
    /// None for a class without an entry.
    const CarClassSetting* GetClassSettings(CarClass carClass) const;
    const CarClassSetting* GetClassSettings(std::string_view carClass) const {
        return GetClassSettings(GetCarClass(carClass));
    }

    static void Describe(auto& settings) { settings("m_settingsList", &CarClassSettings::m_settingsList); }

private:
    std::vector<CarClassSetting> m_settingsList;
};
