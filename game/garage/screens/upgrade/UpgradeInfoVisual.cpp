/*
 * Fills the panel that describes a machine at its present level. Init reads the preset and the
 * level once and hands them to the lines for power, health and main weapon, then to the evolution
 * slots and the rank. The slots are gathered once in OnAuthored and reused by each Init, so they
 * are switched on and off but not created here.
 */
#include "game/garage/screens/upgrade/UpgradeInfoVisual.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/weapons/AmmoSystem.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/configuration/Config.h"
#include "game/core/localization/Localization.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/screens/upgrade/CarPowerInfo.h"
#include "game/garage/screens/upgrade/CarSettingLine.h"
#include "game/garage/screens/upgrade/EvolutionVisual.h"
#include "game/ui/widgets/PlayerLevel.h"

static const Known<UpgradeInfoVisual> known("UpgradeInfoVisual");

using StatType = ProgressionHelper::StatType;
using WeaponStat = CarsStatsHelper::WeaponStat;

namespace {

/// The bullets of a shot, or else of a magazine.
int ShotCount(const CarPartWeapon& weapon) {
    // A weapon that fires several bullets at once shows that number: 5 bullets give 5. With one
    // bullet or fewer the size of the magazine is shown, if the weapon has an AmmoSystem.
    const auto* ammo = weapon.Get<AmmoSystem>();
    return weapon._bulletsCount <= 1 && ammo ? ammo->GetMaxAmmo() : weapon._bulletsCount;
}

}  // namespace

void UpgradeInfoVisual::OnAuthored() {
    if (!m_evolutionContainer) return;
    // Replaces whatever the list held with the slots found under the container, whose number
    // limits how many evolutions can be shown.
    auto placed = m_evolutionContainer->GetAllBelow<EvolutionVisual>(true);
    m_evoVisuals.assign(placed.begin(), placed.end());
}

void UpgradeInfoVisual::Init(const std::string& carId, const CarStatVisual::List& statVisuals,
                             bool isUpgrade) {
    const auto* preset = Config::Instance()->GetPresetSettings(carId);
    // Without a preset the panel keeps what it showed before.
    if (!preset) return;
    int level = CarsManager::GetCarLevel(carId);
    // The level counts from 0, the line from 1.
    if (m_powerLine) m_powerLine->Set(level + 1, isUpgrade);
    if (m_hpLine)
        m_hpLine->Set(0, Localization::GetText(LocalizationAlias::CAR_UPGRADE_HEALTH),
                      CarHelper::GetCarHealth(carId, level), 0, WeaponStat::Durability, isUpgrade,
                      CarStatVisual::In(statVisuals, StatType::HP).sprite);
    if (m_mainWeaponLine) SetMainWeapon(preset->mainWeapon, level, isUpgrade);
    SetEvolutions(*preset, statVisuals, isUpgrade);
    SetRankInfo(carId);
}

void UpgradeInfoVisual::SetMainWeapon(const std::string& weaponId, int level, bool isUpgrade) {
    const CarPartWeapon* weapon = CarHelper::GetWeapon(weaponId);
    // The line is hidden if the machine's weapon can't be found, and comes back with the next
    // machine that has one.
    m_mainWeaponLine->object().active(weapon);
    if (!weapon) return;
    const auto& row = *Config::Instance()->GetWeaponConfig(weaponId);
    WeaponStat valueType = CarsStatsHelper::GetNonzeroStat(row);
    // The weapon has a level of its own, which is looked up from the machine's level first.
    float value = CarsStatsHelper::GetWeaponStatAtLevel(
        row, ProgressionHelper::GetStatAtLevel(level, StatType::Weapon));
    // A count makes sense next to damage alone; for other stats 0 is passed.
    int count = valueType == WeaponStat::Damage ? ShotCount(*weapon) : 0;
    m_mainWeaponLine->Set(0, CarHelper::GetWeaponName(weaponId), value, count, valueType, isUpgrade,
                          weapon->_bottomSprite);
}

void UpgradeInfoVisual::SetEvolutions(const CarsStatsHelper::MachinePresets& preset,
                                      const CarStatVisual::List& statVisuals, bool isUpgrade) {
    std::optional<CarStatVisual> candidates[] = {CarStatVisual::OfUnlock(StatType::GadgetUnlock, preset),
                                                 CarStatVisual::OfUnlock(StatType::Ultimate, preset),
                                                 CarStatVisual::In(statVisuals, StatType::Dash),
                                                 CarStatVisual::In(statVisuals, StatType::Stomp)};
    std::vector<EvolutionVisual::UnlockInfo> infos;
    for (const auto& one : candidates) {
        // Turns the unlock level into one that counts from 0, so 5 becomes 4. A missing candidate
        // gets 0 and is dropped below, together with anything that is there from the first level
        // on.
        int level = one ? ProgressionHelper::GetUnlockLevelForStat(one->stat) - 1 : 0;
        if (level < 1) continue;
        infos.push_back({one->stat, level, ProgressionHelper::GetStatAtLevel(level, StatType::Stars),
                         one->sprite, one->text});
    }
    // The candidates are listed by kind, while the slots show them in the order in which they are
    // reached.
    std::ranges::sort(infos, {}, &EvolutionVisual::UnlockInfo::level);
    for (size_t i = 0; i < m_evoVisuals.size(); ++i) {
        // Slots beyond the last unlock are hidden; unlocks beyond the last slot are left out.
        m_evoVisuals[i]->object().active(i < infos.size());
        if (i < infos.size()) m_evoVisuals[i]->Init(infos[i], preset, isUpgrade);
    }
}

void UpgradeInfoVisual::SetRankInfo(const std::string& carId) {
    int reputation = CarsManager::GetCarReputation(carId);
    const auto* rank = Config::Instance()->GetCarReputationProgressData(reputation);
    if (!rank) return;
    // Compares addresses, so the rank has to point into the progression itself and not to a copy.
    bool isLast = rank == &Config::MachineReputationProgression().back();
    // For the last rank this points past the end, so it may be read only when isLast is false.
    const auto* next = rank + 1;
    if (m_carLevel) m_carLevel->SetLevel(rank->level);
    m_reputationText->text(isLast ? std::to_string(rank->reputation)
                                  : Format("{0}/{1}", reputation, next->reputation));
    // A double, so that the division below isn't done in whole numbers. If the rank starts at 100
    // and the next at 200, a reputation of 150 gives 0.5.
    double start = rank->reputation;
    if (m_reputationProgress)
        m_reputationProgress->value(
            isLast ? 1 : static_cast<float>((reputation - start) / (next->reputation - start)));
}
