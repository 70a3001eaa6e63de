/*
 * Declares the panel with a machine's present values, which UpgradeCarWindow refills after each
 * change of machine or level. Init is the single way in, and the private setters each fill one
 * part of it.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/cars/assembly/CarsStatsHelper.h"
#include "game/garage/screens/upgrade/CarStatVisual.h"

class CarPowerInfo;
class CarSettingLine;
class EvolutionVisual;
class Label;
class PlayerLevel;
class Slider;

/// What a machine has now: power, health, main weapon, what evolutions bring, and its rank.
class UpgradeInfoVisual : public Component {
public:
    /// After an upgrade, what has changed flashes.
    void Init(const std::string& carId, const CarStatVisual::List& statVisuals, bool isUpgrade);

    // Collects the evolution slots below the container; without it Init has just the slots listed
    // in m_evoVisuals by Describe.
    void OnAuthored() override;

    static void Describe(auto& info) {
        info("m_powerLine", &UpgradeInfoVisual::m_powerLine);
        info.Needed("m_evolutionContainer", &UpgradeInfoVisual::m_evolutionContainer);
        info("m_evoVisuals", &UpgradeInfoVisual::m_evoVisuals);
        info("m_hpLine", &UpgradeInfoVisual::m_hpLine);
        info("m_mainWeaponLine", &UpgradeInfoVisual::m_mainWeaponLine);
        info("m_carLevel", &UpgradeInfoVisual::m_carLevel);
        info.Needed("m_reputationText", &UpgradeInfoVisual::m_reputationText);
        info("m_reputationProgress", &UpgradeInfoVisual::m_reputationProgress);
    }

private:
    // Expects m_mainWeaponLine to be set; Init checks that before the call.
    void SetMainWeapon(const std::string& weaponId, int level, bool isUpgrade);
    void SetEvolutions(const CarsStatsHelper::MachinePresets& preset, const CarStatVisual::List& statVisuals,
                       bool isUpgrade);
    // Leaves the rank as it was if no progression row fits the reputation.
    void SetRankInfo(const std::string& carId);

    Ref<CarPowerInfo> m_powerLine;
    Ref<Object> m_evolutionContainer;
    // Filled in the order in which the unlocks are reached; spare slots are hidden.
    std::vector<Ref<EvolutionVisual>> m_evoVisuals;
    Ref<CarSettingLine> m_hpLine;
    Ref<CarSettingLine> m_mainWeaponLine;
    Ref<PlayerLevel> m_carLevel;  // shows the rank
    // Reputation out of what the next rank needs, or a single number at the last rank.
    Ref<Label> m_reputationText;
    Ref<Slider> m_reputationProgress;
};
