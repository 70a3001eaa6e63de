/*
 * Runs the show of an evolution as a chain of steps that animation clips call. Init() hides the
 * later parts, draws the machine at its new level and starts the stars. The relays on the animated
 * groups then call back: the new star is lit, the effect is played and the unlock is announced if
 * there is one. The prompt comes last, and the tap on it hands control back to the upgrade window.
 */
#include "game/garage/screens/upgrade/MachineEvolveScreen.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/garage/screens/upgrade/EvolveRelays.h"
#include "game/garage/screens/upgrade/UpgradeCarWindow.h"
#include "game/garage/screens/widgets/UpgradeableCarContainer.h"

static const Known<MachineEvolveScreen> known("MachineEvolveScreen");

namespace {

using StatType = ProgressionHelper::StatType;

// Level 1 marks the first step of a stat, so a change to level 2 is no unlock. A null row unlocks
// nothing.
bool Unlocks(const ProgressionHelper::LevelUpgradeInfo* row, StatType stat) {
    return row && std::ranges::any_of(row->statChanges, [stat](const auto& change) {
               return change.type == stat && change.level == 1;
           });
}

}  // namespace

void MachineEvolveScreen::Init(const std::string& carId, int carLevel, int newStars, Ref<Sprite> unlockSprite,
                               const std::string& unlockInfo, UpgradeCarWindow& upgradeCarWindow) {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::UPGRADE_CAR, context::MachineEvolve);
    m_tapToContinue->object().active(false);
    m_unlockedAnimator->object().active(false);
    m_newStars = newStars;
    m_unlockSprite = unlockSprite;
    m_unlockInfo = unlockInfo;
    m_upgradeCarWindow = &upgradeCarWindow;
    // The upgrade that follows `carLevel` tells what is new. The flags have to be set before
    // ShowCar(), which reads m_isGadget.
    const auto* row = ProgressionHelper::GetNextUpgrade(carLevel);
    m_isGadget = Unlocks(row, StatType::GadgetUnlock);
    m_isUltimate = Unlocks(row, StatType::Ultimate);
    if (m_carUpgradeableContainer) ShowCar(carId, carLevel + 1);
    ShowStars();
}

void MachineEvolveScreen::ShowCar(const std::string& carId, int level) {
    m_carUpgradeableContainer->RenderCar(carId, level);
    // The machine is drawn at its new level already, so a new gadget is hidden until
    // OnStarsEvolve().
    if (m_isGadget) m_carUpgradeableContainer->ShowGadget(false);
    m_carUpgradeableContainer->ForceUpdate();
}

void MachineEvolveScreen::ShowStars() {
    // The relay needs the screen before the clip starts, as the clip's calls go through it.
    m_starsGroupAnimator->Get<StarsGroupEvolve>()->Init(*this);
    int place = 0;
    for (auto& star : m_starsAnimators) {
        // With 3 new stars the first two start full, and the third is empty until
        // OnStarsAppeared() sends it "New".
        star->SetTrigger(++place < m_newStars ? "Full" : "Empty");
        star->Get<StarEvolve>()->Init(*this);
    }
    m_starsGroupAnimator->SetTrigger("Appear");
}

void MachineEvolveScreen::OnStarsAppeared() {
    // A count of 0 gives -1, which becomes a huge size_t and fails the test, as does a count above
    // the number of stars.
    if (auto index = static_cast<size_t>(m_newStars - 1); index < m_starsAnimators.size())
        m_starsAnimators[index]->SetTrigger("New");
    m_starsGroupAnimator->SetTrigger("NewStar");
}

void MachineEvolveScreen::OnShowFx() {
    if (m_carUpgradeableContainer) m_carUpgradeableContainer->OnUpgrade();
}

void MachineEvolveScreen::OnStarsEvolve() {
    ShowUnlocked();
    // No unlock clip will play and report its end, so the prompt is brought on at once.
    if (m_unlockInfo.empty()) return OnUnlockEnded();
    SetupUnlock();
    m_unlockedAnimator->object().active(true);
    m_unlockedAnimator->SetTrigger("Unlock");
}

void MachineEvolveScreen::ShowUnlocked() {
    if (!m_carUpgradeableContainer) return;
    if (m_isGadget) m_carUpgradeableContainer->ShowGadget(true);
    if (m_isUltimate) m_carUpgradeableContainer->ShowUltimate();
}

void MachineEvolveScreen::SetupUnlock() {
    m_unlockedAnimator->Get<UnlockGroupInfo>()->Init(*this);
    m_unlockedImage->sprite(m_unlockSprite);
    m_unlockedText->text(
        Format(Localization::GetText(LocalizationAlias::MACHINE_EVOLVE_UNLOCKED), m_unlockInfo));
    if (m_unlockedImageCopy) m_unlockedImageCopy->sprite(m_unlockSprite);
    if (m_unlockedTextCopy) m_unlockedTextCopy->text(m_unlockedText->text());
}

void MachineEvolveScreen::OnUnlockEnded() {
    m_tapToContinue->object().active(true);
}

void MachineEvolveScreen::OnTapToContinue() {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::UPGRADE_CAR, context::CarUpgrade);
    // The exchange clears the reference first, so a second tap doesn't close the window again.
    if (auto window = std::exchange(m_upgradeCarWindow, nullptr)) window->CloseEvolve();
}
