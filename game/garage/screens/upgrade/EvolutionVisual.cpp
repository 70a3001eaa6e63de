/*
 * Fills a tile for one unlock of a machine. Init() reads the machine's current level, compares it
 * with the level that unlocks the thing and works out a value only when it is reached. SetInfo()
 * then switches between the open and the locked parts, and SetValue() fills or hides the numbers.
 * What was shown is remembered, so that a later call for an upgrade can flash the tile if
 * something changed.
 */
#include "game/garage/screens/upgrade/EvolutionVisual.h"

#include "engine/animation/Animator.h"
#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cars/moves/Stomp.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"

static const Known<EvolutionVisual> known("EvolutionVisual");

namespace {

using StatType = ProgressionHelper::StatType;

std::optional<float> WeaponValue(const std::string& weaponId, StatType stat, int carLevel) {
    const auto* weapon = Config::Instance()->GetWeaponConfig(weaponId);
    if (!weapon) return {};
    return CarsStatsHelper::GetWeaponStatAtLevel(*weapon, ProgressionHelper::GetStatAtLevel(carLevel, stat));
}

std::optional<float> ValueOf(StatType stat, const CarsStatsHelper::MachinePresets& preset, int carLevel) {
    switch (stat) {
        case StatType::GadgetUnlock:
            // The value follows the gadget's level stat, not the stat of its unlock.
            return WeaponValue(preset.secondaryWeapon, StatType::GadgetLevel, carLevel);
        case StatType::Ultimate:
            return WeaponValue(preset.ultimate, stat, carLevel);
        case StatType::Stomp:
            return Gameplay::Cars::SpecialMovements::Stomp::GetDamageAtLevel(carLevel);
        default:
            return {};
    }
}

void ShowIcon(Image* image, Ref<Sprite> icon, bool isShown) {
    if (!image) return;
    image->sprite(icon);
    // Without a sprite the image stays hidden, even in the state that would show it.
    image->object().active(isShown && icon);
}

}  // namespace

void EvolutionVisual::Init(const UnlockInfo& info, const CarsStatsHelper::MachinePresets& carPreset,
                           bool isUpgrade) {
    int carLevel = CarsManager::GetCarLevel(carPreset.uniqId);
    bool unlocked = carLevel >= info.level;
    std::optional<float> value = unlocked ? ValueOf(info.stat, carPreset, carLevel) : std::nullopt;
    SetInfo(info, unlocked);
    SetValue(value);
    // Having no value is remembered as 0. Something without a value thus goes from 0 to 0 when it
    // is unlocked, and only the comparison of the locked state starts the flash.
    const bool hasChanged =
        m_previousValue && (m_previousValue != value.value_or(0) || m_previousUnlocked != unlocked);
    if (hasChanged && isUpgrade) m_animator->SetTrigger("Upgraded");
    m_previousValue = value.value_or(0);
    m_previousUnlocked = unlocked;
}

void EvolutionVisual::SetInfo(const UnlockInfo& info, bool unlocked) {
    if (m_name) {
        m_name->text(info.text);
        m_name->object().active(unlocked);
    }
    m_nameLockedText->text(info.text);
    m_nameLocked->active(!unlocked);
    ShowIcon(m_icon, info.icon, unlocked);
    ShowIcon(m_inactiveIcon, info.icon, !unlocked);
    m_lockedInfo->active(!unlocked);
    int place = 0;
    // With 3 stars the places 0 to 2 are shown and the later ones hidden.
    for (auto& star : m_stars) star->object().active(place++ < info.stars);
}

void EvolutionVisual::SetValue(std::optional<float> value) {
    for (Label* label : {m_value.get(), m_nextValue.get()}) {
        if (!label) continue;
        label->object().active(value.has_value());
        label->text(ShortestText(value.value_or(0)));
    }
}
