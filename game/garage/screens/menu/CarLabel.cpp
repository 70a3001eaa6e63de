#include "game/garage/screens/menu/CarLabel.h"

#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"

static const Known<CarLabel> known("CarLabel");

void CarLabel::Set(const std::string& carId) {
    m_carNameText->text(CarHelper::GetCarName(carId));
    m_carPower->text(std::to_string(Cars::CarsManager::GetCarLevel(carId) + 1));
    const auto* preset = Config::Instance()->GetPresetSettings(carId);
    auto rarity = Cars::CarsManager::GetRarity(preset ? preset->rarity : "");
    m_levelPlate->sprite(m_rarityPlates[static_cast<size_t>(rarity)]);
    m_levelPlate->object().active(Player::progress().PlayerHasUnlockedCar(carId));
}

void CarLabel::SetOpacity(float opacity) {
    m_canvasGroup->alpha(opacity);
}
