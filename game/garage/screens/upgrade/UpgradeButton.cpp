/*
 * Fills one button of the upgrades bar with its level, one stat change, the price and the stars of
 * an evolution. Changes become an icon and a text: weapons show a name or a gain, health shows a
 * gain, and the rest comes from the given list. An inactive button gets no price and passes no
 * clicks on. The active one reports clicks to the bar until Shrink() is called.
 */
#include "game/garage/screens/upgrade/UpgradeButton.h"

#include "engine/animation/Animator.h"
#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/garage/screens/upgrade/StatInfoVisual.h"
#include "game/garage/screens/upgrade/UpgradesBar.h"
#include "game/garage/screens/widgets/StarsBar.h"
#include "game/ui/fitters/LayoutForceRebuilder.h"

static const Known<UpgradeButton> known("UpgradeButton");

namespace {

using StatType = ProgressionHelper::StatType;

/// A weapon's name when it is new, otherwise what it gains.
std::optional<CarStatVisual> WeaponChange(const ProgressionHelper::StatChange& change,
                                          const std::string& weaponId) {
    auto visual = CarStatVisual::OfWeapon(change.type, weaponId);
    // A gadget or an ultimate at level 1 is new and keeps its name. The main weapon goes on to its
    // gain even at level 1.
    if (!visual || (change.level == 1 && change.type != StatType::Weapon)) return visual;
    const auto& weapon = *Config::Instance()->GetWeaponConfig(weaponId);
    auto stat = CarsStatsHelper::GetNonzeroStat(weapon);
    float gain = CarsStatsHelper::GetWeaponStatIncreaseAtLevel(weapon, stat, change.level);
    // A gain of 12.5 reads +12.5. A negative one brings its own sign, so -0.5 on a duration reads
    // -0.5s.
    visual->text = Format("{0}{1:0.##}{2}", gain > 0 ? "+" : "", gain,
                          stat == CarsStatsHelper::WeaponStat::Duration ? "s" : "");
    return visual;
}

std::optional<CarStatVisual> VisualOf(const ProgressionHelper::StatChange& change,
                                      const UpgradeButton::Preset& preset,
                                      const CarStatVisual::List& statVisuals) {
    CarStatVisual listed = CarStatVisual::In(statVisuals, change.type);
    switch (change.type) {
        case StatType::Stars:
            // Stars have bars of their own; the empty result lets SetStatChanges() keep the change
            // before them.
            return {};
        case StatType::Weapon:
            return WeaponChange(change, preset.mainWeapon);
        case StatType::GadgetLevel:
        case StatType::GadgetUnlock:
            return WeaponChange(change, preset.secondaryWeapon);
        case StatType::Ultimate:
            return WeaponChange(change, preset.ultimate);
        case StatType::HP:
            // Only the text is replaced; the icon remains the one from the list.
            listed.text =
                Format("+{0:0.##}", CarsStatsHelper::GetHealthIncreaseAtLevel(preset, change.level));
            break;
        case StatType::Stomp:
        case StatType::Dash:
            break;
    }
    return listed;
}

/// There is room for one change: the last.
void SetStatChanges(StatInfoVisual& line, const UpgradeButton::Upgrade& info,
                    const UpgradeButton::Preset& preset, const CarStatVisual::List& statVisuals) {
    // Health followed by stars still shows health, since a change without a visual leaves the last
    // one in place. If no change can be shown, the line gets no icon and an empty text.
    CarStatVisual last;
    for (const auto& change : info.statChanges)
        if (!change.hidden) last = VisualOf(change, preset, statVisuals).value_or(last);
    line.Init(last.sprite, last.text);
}

std::string GetPriceText(const UpgradeButton::Upgrade& info) {
    // The parts are added to a clone, as `info` belongs to the caller.
    Rewards::Reward price = info.price.Clone();
    price.AddParts({"none", info.priceInParts});
    return price.GetTextRepresentation(" ", false, true, true);
}

}  // namespace

void UpgradeButton::Init(UpgradesBar& upgradesBar, const Upgrade& info, bool active,
                         const Preset& machinePreset, int carLvl, const CarStatVisual::List& statVisuals,
                         bool isUpgrade) {
    m_upgradesBar = &upgradesBar;
    m_active = active;
    // The level is counted from 0, so 4 reads as 5.
    if (m_lvl) m_lvl->text(std::to_string(carLvl + 1));
    // On an upgrade the contents aren't switched here: an active button gets the trigger instead,
    // and an inactive one keeps the look it has.
    if (!isUpgrade)
        ShowContents(active);
    else if (active)
        m_animator->SetTrigger("Activate");

    if (m_evolveStarsBar) m_evolveStarsBar->Init(info.evolveLevel());
    if (m_centreInfoVisual) SetStatChanges(*m_centreInfoVisual, info, machinePreset, statVisuals);
    // The parts below belong to the active look, so an inactive button leaves them as they were.
    if (!active) return;
    SetStatChanges(*m_infoVisual, info, machinePreset, statVisuals);
    m_priceText->text(GetPriceText(info));
    if (m_starsBar) m_starsBar->Init(info.evolveLevel());
    // Comes last, so that the rebuild takes in the texts and the stars set above.
    if (m_statForceLayoutRebuilder) m_statForceLayoutRebuilder->Rebuild();
}

void UpgradeButton::ShowContents(bool active) {
    if (m_activeContent) m_activeContent->object().active(active);
    if (m_disabledContent) m_disabledContent->active(!active);
}

void UpgradeButton::OnClicked() {
    // Once the button shrinks, further clicks are dropped, so the bar isn't told again while the
    // clip plays.
    if (m_active && !m_isShrinking && m_upgradesBar) m_upgradesBar->OnButtonPressed();
}

void UpgradeButton::Shrink() {
    m_isShrinking = true;
    m_animator->SetTrigger(m_isEvolve ? "evolveDisappear" : "disappear");
}
