/*
 * Holds one step of the row that UpgradesBar builds. The bar copies it from one of two prefabs,
 * fills it through Init and refills it later as long as its kind still fits. Once its level has
 * been bought, the bar calls Shrink and drops its reference, so from then on the button lives by
 * itself until a clip calls OnShrinkEnded, which destroys its object.
 */
#pragma once

#include "engine/objects/Component.h"
#include "game/cars/assembly/CarsStatsHelper.h"
#include "game/garage/screens/upgrade/CarStatVisual.h"

class Animator;
class Button;
class Label;
class LayoutForceRebuilder;
class StarsBar;
class StatInfoVisual;
class UpgradesBar;

/// One coming level: the step that can be bought, or a preview.
class UpgradeButton : public Component {
public:
    using Upgrade = ProgressionHelper::LevelUpgradeInfo;
    using Preset = CarsStatsHelper::MachinePresets;

    /// `carLvl` is the level that it reaches, counted from 0.
    void Init(UpgradesBar& upgradesBar, const Upgrade& info, bool active, const Preset& machinePreset,
              int carLvl, const CarStatVisual::List& statVisuals, bool isUpgrade);
    // UpgradesBar compares this with the prefab that it needs, and replaces a button of the other
    // kind instead of refilling it.
    bool isEvolve() const { return m_isEvolve; }
    void OnClicked();
    /// It leaves, and ends itself.
    void Shrink();

    // Called by its clips
    void OnShrinkEnded() { Destroy(&object()); }
    // Reads the stored m_active, so that has to be set before the clip gets here.
    void OnActivateAnim() { ShowContents(m_active); }

    static void Describe(auto& step) {
        step("m_activeContent", &UpgradeButton::m_activeContent);
        step("m_disabledContent", &UpgradeButton::m_disabledContent);
        step.Needed("m_infoVisual", &UpgradeButton::m_infoVisual);
        step("m_centreInfoVisual", &UpgradeButton::m_centreInfoVisual);
        step.Needed("m_priceText", &UpgradeButton::m_priceText);
        step("m_starsBar", &UpgradeButton::m_starsBar);
        step.Needed("m_animator", &UpgradeButton::m_animator);
        step("m_lvl", &UpgradeButton::m_lvl);
        step("m_isEvolve", &UpgradeButton::m_isEvolve);
        step("m_evolveStarsBar", &UpgradeButton::m_evolveStarsBar);
        step("m_statForceLayoutRebuilder", &UpgradeButton::m_statForceLayoutRebuilder);
        step("OnClicked", &UpgradeButton::OnClicked);
        // A leaving step depends on this call: it is what destroys the object after UpgradesBar
        // has let go of it.
        step.Awaited("OnShrinkEnded", &UpgradeButton::OnShrinkEnded);
        step.Awaited("OnActivateAnim", &UpgradeButton::OnActivateAnim);
    }

private:
    void ShowContents(bool active);

    Ref<Button> m_activeContent;
    Ref<Object> m_disabledContent;
    Ref<StatInfoVisual> m_infoVisual;
    Ref<StatInfoVisual> m_centreInfoVisual;  // of a plain preview
    Ref<Label> m_priceText;
    Ref<StarsBar> m_starsBar;
    Ref<Animator> m_animator;
    Ref<Label> m_lvl;
    // Listed in Describe like the references, and UpgradesBar relies on a copy having the same
    // value as its prefab.
    bool m_isEvolve = false;
    Ref<StarsBar> m_evolveStarsBar;  // of an evolution's preview
    Ref<LayoutForceRebuilder> m_statForceLayoutRebuilder;

    Ref<UpgradesBar> m_upgradesBar;
    bool m_active = false;
    bool m_isShrinking = false;
};
