/*
 * Shows one owned machine with its level, stars, shards and coming steps, and carries out the
 * purchase of the next level. Init picks the machine and UpdateData redraws everything from the
 * level in CarsManager. A purchase runs as a task: a plain level is redrawn as soon as it
 * succeeds, while an evolution first plays on its own screen, and UpdateData follows in
 * CloseEvolve. Until then m_carLevel still holds the level before the purchase, and several
 * methods count on that. isBusy keeps purchases and arrows from overlapping.
 */
#include "game/garage/screens/upgrade/UpgradeCarWindow.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Format.h"
#include "engine/graphics/Camera.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/configuration/Config.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/Reward.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/screens/upgrade/MachineEvolveScreen.h"
#include "game/garage/screens/upgrade/UpgradeInfoVisual.h"
#include "game/garage/screens/upgrade/UpgradesBar.h"
#include "game/garage/screens/widgets/RarityVisualBlock.h"
#include "game/garage/screens/widgets/StarsBar.h"
#include "game/garage/screens/widgets/UpgradeableCarContainer.h"
#include "game/player/Player.h"
#include "game/store/offers/OffersManager.h"
#include "game/ui/animation/FadeOut.h"
#include "game/ui/fitters/LayoutForceRebuilder.h"

static const Known<UpgradeCarWindow> known("UpgradeCarWindow");

using StatType = ProgressionHelper::StatType;

namespace {

/// The owned machines that can be shown, in the order of the save.
std::vector<std::string> OwnedCars() {
    // A copy, so that dropping machines without settings leaves the save as it is.
    std::vector<std::string> ids = Player::progress().playerUnlockedCars;
    std::erase_if(ids, [](const std::string& id) { return !Config::Instance()->GetCarSettings(id); });
    return ids;
}

}  // namespace

void UpgradeCarWindow::OnEnable() {
    Listen(this, &UpgradeCarWindow::OnNewShards);
    Listen(this, &UpgradeCarWindow::OnCarVisualsUpdated);
}

void UpgradeCarWindow::OnFirstRun() {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::UPGRADE_CAR, context::CarUpgrade);
}

void UpgradeCarWindow::Close() {
    // A second call does nothing, so a double tap can't close a scene twice.
    if (std::exchange(m_isClosed, true)) return;
    OffersManager::RequestOffers();
    ScenesManager::CloseCurrent(*this);
}

// Showing a machine

void UpgradeCarWindow::Init(std::string carId, bool fromMenu) {
    // The arrows keep the same visuals, so their texts are looked up just once, when the window is
    // opened.
    if (fromMenu)
        for (CarStatVisual& visual : m_carStatVisuals)
            visual.text = Localization::GetText(LocalizationKey(visual.localizationKey));
    Player::progress().lastEditedCar = m_carId = std::move(carId);
    if (auto* canvas = object().GetAbove<Canvas>()) {
        canvas->camera(Camera::main());
        canvas->mode(Canvas::Mode::Camera);
    }
    UpdateData(false, false);
}

// Called in three ways: (false, false) for a newly chosen machine, (true, false) after a plain
// level and (true, true) after an evolution. The model is rendered anew in the first and last
// case; in the second it stays and OnUpgrade is called on it instead.
void UpgradeCarWindow::UpdateData(bool isUpgrade, bool isEvolve) {
    // Has to come first, as the stars and the level text below use it. From here on the new level
    // counts as shown.
    m_carLevel = CarsManager::GetCarLevel(m_carId);
    if (m_carUpgradeableContainer && (!isUpgrade || isEvolve)) m_carUpgradeableContainer->RenderCar(m_carId);
    if (m_carUpgradeableContainer && isUpgrade && !isEvolve) m_carUpgradeableContainer->OnUpgrade();
    if (m_carName) m_carName->text(CarHelper::GetCarName(m_carId));
    if (m_forceRebuilder) m_forceRebuilder->Rebuild();
    if (m_starsBar) m_starsBar->Init(ProgressionHelper::GetStatAtLevel(m_carLevel, StatType::Stars));
    if (m_upgradeBar) m_upgradeBar->Init(*this, m_carId, m_carStatVisuals, isUpgrade);
    UpdateParts();
    if (m_rarityInfo) m_rarityInfo->Init(Rewards::RarityOfCar(m_carId));
    // Levels count from 0 inside and from 1 on screen: level 4 gives "lvl5".
    if (m_hiddenInfo) m_hiddenInfo->text(Format("lvl{0}", m_carLevel + 1));
    if (m_upgradeInfo) m_upgradeInfo->Init(m_carId, m_carStatVisuals, isUpgrade);
    const bool hasOthers = OwnedCars().size() > 1;
    // With a single machine there is nothing to switch to, so both arrows are hidden.
    for (Button* arrow : {m_leftButton.get(), m_rightButton.get()})
        if (arrow) arrow->object().active(hasOthers);
}

void UpgradeCarWindow::UpdateParts() {
    const auto* next = ProgressionHelper::GetNextUpgrade(CarsManager::GetCarLevel(m_carId));
    // Both checks are needed: the row may be missing, and the machine may be at its highest level
    // even if a row follows.
    if (next && !UpgradeManager::IsMaxLevel(m_carId))
        m_partsProgressVisual.SetProgress(CarsManager::GetCarShards(m_carId), next->priceInParts,
                                          next->isEvolve());
    else
        m_partsProgressVisual.SetMaxLevel();
}

void UpgradeCarWindow::PartsProgressVisual::SetProgress(int parts, int maxParts, bool isEvolve) {
    // A price of 0 counts as full, which also keeps the division below from dividing by zero. With
    // 30 of 40 parts the bar stands at 0.75 in the default colour; with 50 of 40 it stands at 1,
    // though the text still says "50/40".
    bool isFull = maxParts == 0 || parts >= maxParts;
    fullVisual->active(true);
    progressBar->value(isFull ? 1 : Clamp01(static_cast<float>(parts) / static_cast<float>(maxParts)));
    progressText->text(Format("{0}/{1}", parts, maxParts));
    progressBarFill->color(!isFull ? defaultFillColor : isEvolve ? evolveFillColor : upgradeFillColor);
    upgradeIconAnim->active(isFull && !isEvolve);
    evolveIconAnim->active(isFull && isEvolve);
}

void UpgradeCarWindow::OnCarVisualsUpdated(const CarVisualsUpdated&) {
    // What an evolution brings is first seen in its show.
    if (m_carUpgradeableContainer && !ProgressionHelper::IsEvolve(m_carLevel + 1))
        m_carUpgradeableContainer->RenderCar(m_carId);
}

// Buying a level

bool UpgradeCarWindow::isBusy() const {
    // An empty task, as before the first purchase, doesn't count as busy. The second half covers
    // an evolution, whose task is done as soon as its screen has been opened.
    return (m_upgrade && !m_upgrade.isDone()) || m_evolveScreen->object().active();
}

void UpgradeCarWindow::OnUpgradePressed() {
    // The member keeps the running task, which is how isBusy knows of it and how a second press is
    // ignored.
    if (!isBusy()) m_upgrade = Upgrade();
}

Task<> UpgradeCarWindow::Upgrade() {
    // The window can be gone by the time the purchase returns; this reference is then empty, and
    // no member may be touched after the wait without checking it.
    Ref<UpgradeCarWindow> self = this;
    bool evolves = ProgressionHelper::IsEvolve(m_carLevel + 1);
    auto status = co_await UpgradeManager::Upgrade(m_carId);
    if (!self) co_return;
    // Other results than these two change nothing on this screen.
    if (status == UpgradeManager::UpgradeStatus::Success) {
        evolves ? ShowEvolve() : UpdateData(true, false);
    } else if (status == UpgradeManager::UpgradeStatus::LevelIsMaxedOut) {
        m_warningAnimator->SetTrigger("Show");
        m_warningAnimator->SetBool("IsCoinsWarning", false);
    }
}

void UpgradeCarWindow::HideWarnings() {
    m_warningAnimator->SetTrigger("Hide");
}

void UpgradeCarWindow::ShowEvolve() {
    m_evolveScreen->object().active(true);
    // m_carLevel is still the old level here, so the stars are those of the level just bought:
    // from level 4 they are read for level 5.
    int newStars = ProgressionHelper::GetStatAtLevel(m_carLevel + 1, StatType::Stars);
    CarStatVisual unlock = NextUnlock().value_or(CarStatVisual());
    m_evolveScreen->Init(m_carId, m_carLevel, newStars, unlock.sprite, unlock.text, *this);
}

std::optional<CarStatVisual> UpgradeCarWindow::NextUnlock() const {
    const auto* next = ProgressionHelper::GetNextUpgrade(m_carLevel);
    if (!next) return {};
    // A stat that reaches level 1 is new to the machine; higher values merely improve it. The
    // first such stat that has a visual wins.
    for (const auto& change : next->statChanges)
        if (auto visual = change.level == 1 ? GetCarStatVisual(change.type) : std::nullopt) return visual;
    return {};
}

std::optional<CarStatVisual> UpgradeCarWindow::GetCarStatVisual(StatType stat) const {
    // These two look the same for every machine and come from the window's own list; other stats
    // depend on the machine's preset.
    if (stat == StatType::Stomp || stat == StatType::Dash) return CarStatVisual::In(m_carStatVisuals, stat);
    const auto* preset = Config::Instance()->GetCarSettings(m_carId);
    return preset ? CarStatVisual::OfUnlock(stat, *preset) : std::nullopt;
}

Routine UpgradeCarWindow::CloseEvolve() {
    // Redraws before the fade, so that the new level is already in place when the evolution screen
    // uncovers it.
    UpdateData(true, true);
    co_await FadeOut(&m_evolveScreen->object());
}

// The arrows

void UpgradeCarWindow::OnLeftArrowPressed() {
    if (!isBusy()) SwitchCar(-1);
}

void UpgradeCarWindow::OnRightArrowPressed() {
    if (isBusy()) return;
    const auto& garage = Config::Settings()->presetCarIds;
    // Sorts the save itself, not a copy, into the order of the garage. Ids that the garage doesn't
    // list get place -1 and so come first.
    std::ranges::sort(Player::progress().playerUnlockedCars, {}, [&](const std::string& id) {
        auto place = std::ranges::find(garage, id);
        return place == garage.end() ? -1 : place - garage.begin();
    });
    SwitchCar(1);
}

void UpgradeCarWindow::SwitchCar(int step) {
    std::vector<std::string> cars = OwnedCars();
    if (cars.empty()) return;
    auto count = std::ssize(cars), at = std::ranges::find(cars, m_carId) - cars.begin();
    // Adding count keeps the remainder from going negative: with 3 machines, a step of -1 from
    // place 0 gives (0 - 1 + 3) % 3 = 2, the last one. A machine that isn't in the list leads to
    // the first.
    Init(cars[static_cast<size_t>(at == count ? 0 : (at + step + count) % count)], false);
    if (m_upgradeBar) m_upgradeBar->ScrollToFront();
}
