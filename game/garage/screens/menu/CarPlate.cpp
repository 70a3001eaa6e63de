/*
 * Draws one place of a team, either as a machine with level and upgrade mark or as an empty plate.
 * A new id leads to Redraw, which rebuilds the model; index, count and currency changes refresh
 * just the mark. The health methods pass straight through to slider and animator and keep no state
 * of their own.
 */
#include "game/garage/screens/menu/CarPlate.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Slider.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/configuration/Config.h"
#include "game/core/EventManager.h"
#include "game/core/ObjectUtilities.h"
#include "game/economy/rewards/Reward.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/screens/upgrade/UpgradeCarWindowOpener.h"
#include "game/ui/widgets/CarLevelIcon.h"

static const Known<CarPlate> known("CarPlate");

void CarPlate::OnEnable() {
    Listen(this, &CarPlate::OnCurrencyVisualUpdate);
    UpdateUpgradeMark();
}

void CarPlate::carId(const std::string& value) {
    m_carId = value;
    Redraw();
}

// An id without settings counts as an empty place, and so does any id while there is no
// configuration.
bool CarPlate::hasValidCar() const {
    return Config::Instance() && Config::Instance()->GetCarSettings(m_carId);
}

void CarPlate::index(int value) {
    m_index = value;
    // Index 0 reads "1".
    m_indexText->text(std::to_string(value + 1));
    UpdateUpgradeMark();
}

void CarPlate::platesCount(int value) {
    m_platesCount = value;
    UpdateUpgradeMark();
}

void CarPlate::Redraw() {
    // Comes before the check, so that a plate that has become empty doesn't keep its old model.
    TransformExtentions::RemoveAllChildren(*m_carBoundingBox);
    m_active->active(hasValidCar());
    m_innactive->active(!hasValidCar());
    if (!hasValidCar()) return;
    int level = CarsManager::GetCarLevel(m_carId);
    m_carLevelIcon->InitLevelIcon(level, Rewards::RarityOfCar(m_carId));
    CarHelper::SpawnUiCar(*m_carBoundingBox->rect(), m_carId, true, level, AspectFitter::Mode::FitInParent,
                          Alignment::LowerCenter, false, false);
    UpdateUpgradeMark();
}

void CarPlate::UpdateUpgradeMark() {
    if (!hasValidCar()) return;
    // The mark shows once the shards suffice, but it jumps only if the upgrade could be made now.
    // With enough shards and another condition unmet, it stands still.
    m_upgradeMark->active(UpgradeManager::HasShardsForUpgrade(m_carId));
    m_upgradeMarkAnimator->SetBool(
        "jumping", UpgradeManager::CanUpgrade(m_carId) == UpgradeManager::UpgradeStatus::Success);
}

void CarPlate::OnUpgradeButton() {
    if (hasValidCar()) {
        // Set before the window opens, so that an upgrade made there can redraw the model and
        // level here.
        m_upgradeOpener->updateUi([this] { Redraw(); });
        m_upgradeOpener->Show(m_carId);
    } else if (m_onSelectCar) {
        m_onSelectCar();
    }
}

// Health

Rectangle& CarPlate::healthBar() const {
    return *m_healthSlider->object().rect();
}

float CarPlate::healthPercent() const {
    return m_healthSlider->value();
}

void CarPlate::healthPercent(float value) {
    m_healthSlider->value(value);
}

bool CarPlate::showHealth() const {
    return m_healthSlider->object().active();
}

void CarPlate::showHealth(bool value) {
    m_healthSlider->object().active(value);
}

void CarPlate::PlayHealthRefill() {
    m_healthAnimator->SetTrigger("Refill");
}
