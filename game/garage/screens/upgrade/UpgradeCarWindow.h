/*
 * Declares the upgrade window, its references to the widgets that it fills, and the small shard
 * bar inside it. The widgets come in through Describe, the machine through Init, which has to run
 * before anything is bought. Afterwards m_carId, m_carLevel and m_upgrade hold the whole state:
 * which machine, the level last drawn, and the purchase under way.
 */
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "engine/time/Task.h"
#include "game/garage/screens/upgrade/CarStatVisual.h"

class Animator;
class Button;
class Image;
class Label;
class LayoutForceRebuilder;
class MachineEvolveScreen;
class RarityVisualBlock;
class Slider;
class StarsBar;
class UpgradeInfoVisual;
class UpgradeableCarContainer;
class UpgradesBar;
struct CarVisualsUpdated;
struct NewShardsReceived;

/// The screen on which an owned machine is raised, one level at a time.
class UpgradeCarWindow : public Component {
public:
    using CarStatVisual = ::CarStatVisual;

    /// The shards for the next level.
    struct PartsProgressVisual {
        // The root of the bar, hidden as a whole at the highest level.
        Ref<Object> fullVisual;
        Ref<Label> progressText;
        Ref<Image> progressBarFill;
        Ref<Slider> progressBar;
        // At most one of these two icons is on: this one when there are enough shards for a plain
        // level, the other when there are enough for an evolution.
        Ref<Object> upgradeIconAnim;
        Ref<Object> evolveIconAnim;
        // Used while shards are missing; a full bar takes one of the next two colours, by the kind
        // of the coming level.
        Color defaultFillColor;
        Color upgradeFillColor;
        Color evolveFillColor;

        void SetProgress(int parts, int maxParts, bool isEvolve);
        void SetMaxLevel() { fullVisual->active(false); }

        // All references are needed here, because SetProgress uses them without a check.
        static void Describe(auto& bar) {
            bar.Needed("fullVisual", &PartsProgressVisual::fullVisual);
            bar.Needed("progressText", &PartsProgressVisual::progressText);
            bar.Needed("progressBarFill", &PartsProgressVisual::progressBarFill);
            bar.Needed("progressBar", &PartsProgressVisual::progressBar);
            bar.Needed("upgradeIconAnim", &PartsProgressVisual::upgradeIconAnim);
            bar.Needed("evolveIconAnim", &PartsProgressVisual::evolveIconAnim);
            bar("defaultFillColor", &PartsProgressVisual::defaultFillColor);
            bar("upgradeFillColor", &PartsProgressVisual::upgradeFillColor);
            bar("evolveFillColor", &PartsProgressVisual::evolveFillColor);
        }
    };

    /// Not `fromMenu` when an arrow brings another machine.
    void Init(std::string carId, bool fromMenu);
    // Reached through UpgradesBar::OnButtonPressed, and ignored while isBusy.
    void OnUpgradePressed();
    /// Only now the new level is shown.
    Routine CloseEvolve();
    void OnLeftArrowPressed();
    void OnRightArrowPressed();
    void HideWarnings();
    void Close();

    void OnEnable() override;
    void OnFirstRun() override;

    // What is marked as needed is used without a check in the code; the other references may be
    // empty, and every use of them has to be guarded.
    static void Describe(auto& window) {
        window("m_carUpgradeableContainer", &UpgradeCarWindow::m_carUpgradeableContainer);
        window("m_carStatVisuals", &UpgradeCarWindow::m_carStatVisuals);
        window.Needed("m_warningAnimator", &UpgradeCarWindow::m_warningAnimator);
        window("m_upgradeBar", &UpgradeCarWindow::m_upgradeBar);
        window("m_partsProgressVisual", &UpgradeCarWindow::m_partsProgressVisual);
        window("m_carName", &UpgradeCarWindow::m_carName);
        window("m_forceRebuilder", &UpgradeCarWindow::m_forceRebuilder);
        window("m_starsBar", &UpgradeCarWindow::m_starsBar);
        window("m_upgradeInfo", &UpgradeCarWindow::m_upgradeInfo);
        window("m_leftButton", &UpgradeCarWindow::m_leftButton);
        window("m_rightButton", &UpgradeCarWindow::m_rightButton);
        window("m_hiddenInfo", &UpgradeCarWindow::m_hiddenInfo);
        window("m_rarityInfo", &UpgradeCarWindow::m_rarityInfo);
        window.Needed("m_evolveScreen", &UpgradeCarWindow::m_evolveScreen);
        window("OnLeftArrowPressed", &UpgradeCarWindow::OnLeftArrowPressed);
        window("OnRightArrowPressed", &UpgradeCarWindow::OnRightArrowPressed);
        window("HideWarnings", &UpgradeCarWindow::HideWarnings);
        window("Close", &UpgradeCarWindow::Close);
    }

private:
    // Redraws the whole window. isEvolve matters only together with isUpgrade, which lets the
    // widgets treat the change as a purchase.
    void UpdateData(bool isUpgrade, bool isEvolve);
    // Redraws just the shard bar, from the current level and shards in CarsManager.
    void UpdateParts();
    Task<> Upgrade();
    void ShowEvolve();
    /// What the next level unlocks, if anything.
    std::optional<CarStatVisual> NextUnlock() const;
    // Empty if the machine has no settings or the stat has no visual for it.
    std::optional<CarStatVisual> GetCarStatVisual(ProgressionHelper::StatType stat) const;
    // Moves by step through the owned machines and wraps around at both ends.
    void SwitchCar(int step);
    /// While an upgrade waits for the player, or its evolution plays.
    bool isBusy() const;
    // New shards can't change the level, so the bar alone is redrawn.
    void OnNewShards(const NewShardsReceived&) { UpdateParts(); }
    void OnCarVisualsUpdated(const CarVisualsUpdated&);

    Ref<UpgradeableCarContainer> m_carUpgradeableContainer;
    // Its texts are empty of translation until Init runs with fromMenu; the bar and the info panel
    // get the same list.
    CarStatVisual::List m_carStatVisuals;
    Ref<Animator> m_warningAnimator;
    Ref<UpgradesBar> m_upgradeBar;
    PartsProgressVisual m_partsProgressVisual;
    Ref<Label> m_carName;
    Ref<LayoutForceRebuilder> m_forceRebuilder;
    Ref<StarsBar> m_starsBar;
    Ref<UpgradeInfoVisual> m_upgradeInfo;
    Ref<Button> m_leftButton;
    Ref<Button> m_rightButton;
    Ref<Label> m_hiddenInfo;
    Ref<RarityVisualBlock> m_rarityInfo;
    Ref<MachineEvolveScreen> m_evolveScreen;

    std::string m_carId;
    int m_carLevel = 0;  // as shown last
    // Kept after it has ended; the next purchase replaces it.
    Task<> m_upgrade;
    // Set by the first Close and not reset.
    bool m_isClosed = false;
};
