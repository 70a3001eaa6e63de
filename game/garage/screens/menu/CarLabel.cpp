/*
 * Shows one machine's values in the garage: name, rarity, trophies, level, rank, stars, parts and
 * ultimate. Settings::Of gathers them from progress and configuration, and Set compares them with
 * the last ones shown before it writes to the widgets. The stored copy, m_currentSettings, also
 * feeds SetAvailable, ShowRank and UpdateParts, so these depend on an earlier Set. Currency and
 * shard events refresh just the parts bar.
 */
#include "game/garage/screens/menu/CarLabel.h"

#include <tuple>

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/configuration/Config.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/Reward.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/screens/widgets/PartsBar.h"
#include "game/garage/screens/widgets/RarityVisualBlock.h"
#include "game/garage/screens/widgets/StarsBar.h"
#include "game/player/Player.h"
#include "game/ui/widgets/PlayerLevel.h"

static const Known<CarLabel> known("CarLabel");

CarLabel::Settings::Settings(int carLevel, std::string carName, Cars::Rarity rarity, int trophies, int level,
                             std::string carId, int stars, bool isAvailable, int rank)
    : carLevel(carLevel),
      carName(std::move(carName)),
      rarity(rarity),
      trophies(trophies),
      level(level),
      stars(stars),
      carId(std::move(carId)),
      isAvailable(isAvailable),
      rank(rank) {}

// The stored level and rank count from zero and are shown from one: level 4 gives carLevel 4 and
// level 5, rank 0 gives 1. Stars are looked up with the zero-based level.
CarLabel::Settings CarLabel::Settings::Of(const std::string& carId) {
    int level = CarsManager::GetCarLevel(carId);
    return Settings(
        level, CarHelper::GetCarName(carId), Rewards::RarityOfCar(carId), CarsManager::GetCarTrophies(carId),
        level + 1, carId, ProgressionHelper::GetStatAtLevel(level, ProgressionHelper::StatType::Stars),
        Player::progress().PlayerHasUnlockedCar(carId), CarsManager::GetZeroBasedCarRank(carId) + 1);
}

bool CarLabel::Settings::Equals(const Settings& other) const {
    // The tuple holds references, so comparing copies no strings. A field added to Settings must
    // be added here too, or a change in it alone won't reach the screen.
    auto seen = [](const Settings& one) {
        return std::tie(one.carLevel, one.carName, one.hasUltimate, one.ultimateName, one.ultimateColor,
                        one.trophies, one.level, one.stars, one.isAvailable, one.rank);
    };
    return seen(*this) == seen(other) && ultimateSprite.SameAs(other.ultimateSprite);
}

void CarLabel::OnEnable() {
    Listen(this, &CarLabel::OnCurrencyChanged);
    Listen(this, &CarLabel::OnNewShards);
}

void CarLabel::Set(const Settings& settings) {
    if (m_currentSettings && m_currentSettings->Equals(settings)) return;
    // Must be stored before the calls below, because UpdateParts and SetAvailable read it.
    m_currentSettings = settings;
    m_carNameText->text(settings.carName);
    if (m_rarityVisual) m_rarityVisual->Init(settings.rarity);
    // Without m_applyRarityColor the name gets the same light blue underlay for every rarity.
    m_carNameText->ownMaterial().Set("_UnderlayColor", m_applyRarityColor
                                                           ? CarHelper::GetRarityColor(settings.rarity)
                                                           : Color{0.12f, 0.73f, 0.988f, 1});
    ShowUltimate(settings);
    ShowTrophies(settings.trophies);
    if (m_carPower) m_carPower->text(std::to_string(settings.level));
    UpdateParts();
    SetAvailable(settings.isAvailable);
}

void CarLabel::ShowTrophies(int trophies) {
    if (!m_carTrophies) return;
    m_carTrophies->object().active(trophies > 0);
    m_carTrophies->text(std::to_string(trophies));
}

void CarLabel::ShowUltimate(const Settings& settings) {
    // The group is switched before the check below, so a machine without an ultimate hides it even
    // where text or icon is absent.
    if (m_ultimateGroup) m_ultimateGroup->active(settings.hasUltimate);
    if (!settings.hasUltimate || !m_ultimateText || !m_ultimateIcon) return;
    m_ultimateText->text(settings.ultimateName);
    m_ultimateText->color(settings.ultimateColor);
    m_ultimateIcon->sprite(settings.ultimateSprite);
    m_ultimateIcon->color(settings.ultimateColor);
}

// Changes the widgets alone; the isAvailable in m_currentSettings stays as Set stored it.
void CarLabel::SetAvailable(bool unlocked) {
    if (!m_currentSettings) return;
    if (m_carLevel) ShowRank(unlocked);
    if (m_upgradeButton) m_upgradeButton->interactable(unlocked);
    // A trial is offered just for a locked machine, and only if ad settings exist and allow it.
    // The stars follow: they show for an owned machine or one on trial.
    bool canTry = !unlocked && Config::AdSettings() && Config::AdSettings()->tryCarButton;
    if (m_tryFreeButton) m_tryFreeButton->object().active(canTry);
    if (!m_starsBar) return;
    m_starsBar->object().active(unlocked || canTry);
    m_starsBar->Init(m_currentSettings->stars);
}

/// Crest and name stand in the middle together.
void CarLabel::ShowRank(bool unlocked) {
    constexpr float gap = 10;
    Object& plate = m_carLevel->object();
    plate.active(unlocked);
    m_carLevel->SetLevel(m_currentSettings->rank);
    // Measured once and kept; zero stands for not yet measured. A plate 80 wide at scale 0.5 gives
    // 20, which puts the name at x = 30. Without the plate the name returns to 0.
    if (m_levelPlateHalfWidth <= 0) m_levelPlateHalfWidth = plate.rect()->size().x * plate.localScale().x / 2;
    Object& name = m_carNameText->object();
    name.localPosition(Vector2{unlocked ? m_levelPlateHalfWidth + gap : 0, name.localPosition().y});
}

void CarLabel::UpdateParts() {
    if (m_currentSettings && m_partBar) m_partBar->UpdateBar(m_currentSettings->carId, true);
}

// The amount of parts comes with NewShardsReceived, so here the arrow is enough.
void CarLabel::OnCurrencyChanged(const CurrencyChangeEvent&) {
    if (m_partBar) m_partBar->UpdateArrow();
}

void CarLabel::SetOpacity(float opacity) {
    if (m_canvasGroup) m_canvasGroup->alpha(opacity);
}

// While it is raised, the label takes no input.
void CarLabel::BringUpInLayers(bool up) {
    m_canvas->overridesSorting(up);
    m_canvas->takesInput(!up);
}

void CarLabel::OnTryPressed() {
    // The mode is set before the scene opens, so that it is already in place there.
    GameModeManager::Instance()->GameMode(GameMode::FreeTry);
    ScenesManager::OpenGame();
}
