/*
 * Turns class names into CarClass values, case-sensitive and with Unknown for other text, and
 * finds the first settings entry of a class by a plain search.
 */
#include "game/cars/assembly/CarClassSettings.h"

static const KnownAsset<CarClassSettings> known("CarClassSettings");

CarClass CarClassSettings::GetCarClass(std::string_view text) {
    if (text == "Heavy") return CarClass::Heavy;
    if (text == "Fighter") return CarClass::Fighter;
    return text == "Sharpshooter" ? CarClass::Sharpshooter : CarClass::Unknown;
}

const CarClassSettings::CarClassSetting* CarClassSettings::GetClassSettings(CarClass carClass) const {
    for (auto& setting : m_settingsList)
        if (setting.carClass == carClass) return &setting;
    return nullptr;
}
