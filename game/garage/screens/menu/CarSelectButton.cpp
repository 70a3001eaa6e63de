/*
 * Runs one car tile of the garage scroll. SpawnCar only notes the id and raises a flag;
 * OnLateFrame builds the machine once its renderer is no longer clipped by the canvas, then keeps
 * its place and wheels in step with the tile. SetAvailable stores the locked or unlocked state in
 * m_isAvailable, which the fading, the upgrade effects and the touches consult later. SetCarScroll
 * has to come before a tap in the alternative behaviour, since that tap goes through the stored
 * pointer.
 */
#include "game/garage/screens/menu/CarSelectButton.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/cars/assembly/ProgressionHelper.h"
#include "game/cars/body/Car.h"
#include "game/core/localization/Localization.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/screens/menu/CarScroll.h"
#include "game/garage/screens/upgrade/UpgradeCarWindowOpener.h"
#include "game/garage/screens/widgets/ReputationUnlockCondition.h"
#include "game/garage/screens/widgets/ShownCar.h"
#include "game/player/Player.h"
#include "game/store/offers/OffersManager.h"
#include "game/ui/live/GameplayToUI.h"

static const Known<CarSelectButton> known("CarSelectButton");

void CarSelectButton::OnEnable() {
    Listen(this, &CarSelectButton::OnNewShards);
    Listen(this, &CarSelectButton::OnCarVisualsUpdated);
}

const std::function<void()>& CarSelectButton::updateUi() const {
    return m_upgradeOpener->updateUi();
}

void CarSelectButton::updateUi(std::function<void()> callback) {
    m_upgradeOpener->updateUi(std::move(callback));
}

void CarSelectButton::SetCarScroll(CarScroll& carScroll) {
    m_carScroll = &carScroll;
}

// The machine

void CarSelectButton::SpawnCar(const std::string& carId, bool isNewUnlock) {
    m_carId = carId;
    m_needToSpawnCarDeferred = true;
    // Goes before FadeText, which returns early for an available tile and so must see the new
    // state.
    SetAvailable(Player::progress().PlayerHasUnlockedCar(carId) && !isNewUnlock);
    ShowUnlockCondition();
    FadeText(0);
}

void CarSelectButton::OnCarVisualsUpdated(const CarVisualsUpdated& update) {
    // The rebuild is put off like the first build, so several updates to a clipped tile end in one
    // build.
    if (update.carId == m_carId) m_needToSpawnCarDeferred = true;
}

/// Late, so that the wheels follow the glide of this very frame.
void CarSelectButton::OnLateFrame() {
    // The flag stays set while the tile is clipped, so the check repeats until the tile comes into
    // view.
    if (m_needToSpawnCarDeferred && !m_carRenderer->isClippedByCanvas()) BuildCar();
    if (m_sourceCar) UpdateAngles();
}

void CarSelectButton::BuildCar() {
    m_needToSpawnCarDeferred = false;
    m_sourceCar = &ShownCar::Spawn(*m_carRenderer, m_carId, CarsManager::GetCarLevel(m_carId));
    // Applies the same state again: the call in SpawnCar may have run before there was a machine,
    // and the new one still needs its isAnimated value.
    SetAvailable(m_isAvailable);
}

void CarSelectButton::UpdateAngles() {
    // With a movement ratio of 0.5 and a rotation ratio of 2, a tile at 10 puts the machine at 5
    // and hands 10 to RotateWheels. That value follows from the position itself, not from the
    // change since the last frame.
    float x = object().position().x * m_physicalCarMovementRatio;
    m_sourceCar->RotateWheels(x * m_physicalCarRotationRatio);
    Object& car = m_sourceCar->object();
    car.position(Vector2{x, car.position().y});
}

// What is seen around it

void CarSelectButton::SetAvailable(bool available) {
    m_isAvailable = available;
    m_carRenderer->material(available ? m_availableMaterial : m_notAvailableMaterial);
    m_lock->active(!available);
    // Only hides; for a locked tile it is FadeText that brings the condition back.
    if (available) m_unlockCondition->object().active(false);
    if (m_sourceCar) m_sourceCar->isAnimated(available);
    UpdateUpgradeEffects();
}

/// A new machine waits for nothing but its show.
void CarSelectButton::ShowUnlockCondition() {
    bool isOwned = Player::progress().PlayerHasUnlockedCar(m_carId);
    // -1 marks an owned car and hides both hints. For others, a result of 300 shows the reputation
    // widget, while 0 leaves room for the offer title, so the two never show together.
    int reputation = isOwned ? -1 : CarsManager::FindRepToUnlockCar(m_carId);
    m_repUnlock->Set(reputation);
    m_repUnlock->object().active(reputation >= 1);
    // May be null, which is why the title's condition tests it before HasCar.
    const auto* offered = OffersManager::availableContent();
    m_carTitle->text(Localization::GetText(LocalizationAlias::UNLOCK_AS_OFFER));
    m_carTitle->object().parent()->active(!isOwned && reputation < 1 && offered && offered->HasCar(m_carId));
    if (m_levelUnlockGroup) m_levelUnlockGroup->active(false);
}

void CarSelectButton::FadeText(float fadeAmount) {
    // SetAvailable has hidden the condition of an available tile, and a fade from outside must not
    // bring it back.
    if (m_isAvailable) return;
    m_unlockCondition->alpha(fadeAmount);
    m_unlockCondition->object().active(fadeAmount >= 0.01f);
}

void CarSelectButton::UpdateUpgradeEffects() {
    bool isReady = m_isAvailable && UpgradeManager::HasShardsForUpgrade(m_carId);
    // Asks about the next level: for a car at level 4 that is 5. The answer picks one of the two
    // effects, so they are never both on.
    bool evolves = ProgressionHelper::IsEvolve(CarsManager::GetCarLevel(m_carId) + 1);
    if (m_upgradeParticles) m_upgradeParticles->object().active(isReady && !evolves);
    if (m_evolveParticles) m_evolveParticles->object().active(isReady && evolves);
}

void CarSelectButton::highlighted(bool value) {
    // The exchange stores the new value and returns the old one, so the animator hears only of
    // real changes.
    if (std::exchange(m_highlighted, value) != value) m_animator->SetBool("Selected", value);
}

void CarSelectButton::ChangeOrderInLayers(bool up) {
    m_canvas->overridesSorting(up);
}

// Touches

void CarSelectButton::SetAlternativeBehaviour(bool alternative) {
    m_alternativeBehaviour = alternative;
    // In the alternative behaviour a tap goes to the scroll and not to the upgrade window, so a
    // locked tile may take it too.
    TakeTouches(alternative || m_isAvailable);
}

void CarSelectButton::EnableButton(bool enable) {
    m_availabilityOverride = enable;
    TakeTouches(enabled());
}

void CarSelectButton::TakeTouches(bool takes) {
    // While the override is off the tile takes no touches, whatever the caller asks for.
    m_button->interactable(takes && m_availabilityOverride);
    m_canvas->takesInput(takes && m_availabilityOverride);
}

void CarSelectButton::OnButtonPress() {
    m_alternativeBehaviour ? m_carScroll->OnOffscreenTapped(m_carId) : OpenUpgrade();
}

void CarSelectButton::OpenUpgrade() {
    // Tested here too, because Describe binds this method by name and a call need not come through
    // OnButtonPress.
    if (m_isAvailable) m_upgradeOpener->Show(m_carId);
}
