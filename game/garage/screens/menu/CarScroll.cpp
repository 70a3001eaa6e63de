/*
 * Runs the garage's row of machines. FillCars builds the tiles and places the row; from then on a
 * movement means setting m_snappingX, the target position of the content, which OnFrame approaches
 * frame by frame. OnScrollChanged turns the scroll position into the highlighted tile and fades
 * label and markers between two tiles. Choose turns the target, not the highlighted tile, into the
 * player's saved machine, and m_choiceBefore lets it go back when the row passed an owned machine
 * on its way to a locked one.
 */
#include "game/garage/screens/menu/CarScroll.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "game/cars/assembly/ProgressionHelper.h"
#include "game/configuration/Config.h"
#include "game/core/ApplicationEvents.h"
#include "game/core/ObjectUtilities.h"
#include "game/core/audio/AudioController.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/screens/menu/CarLabel.h"
#include "game/garage/screens/menu/CarSelectButton.h"
#include "game/player/Player.h"

static const Known<CarScroll> known("CarScroll");

void CarScroll::OnEnable() {
    Listen(this, &CarScroll::OnProfileUpdated);
    Listen(this, &CarScroll::OnNewShards);
}

void CarScroll::OnDisable() {
    // OnFrame stands still during a drag, so a drag cut short by disabling must not leave this
    // set.
    m_isDragged = false;
}

// The tiles

CarScroll::Ids CarScroll::ShownCars() {
    // A copy, so that the erasing below leaves the configuration as it is.
    Ids ids = Config::Settings()->presetCarIds;
    std::erase_if(ids, [](const std::string& id) {
        bool isKnown = Config::Instance()->GetPresetSettings(id);
        if (!isKnown) Log::Warning("the unknown machine '{0}' has no place in the garage", id);
        return !isKnown;
    });
    return ids;
}

void CarScroll::Init(const Ids& newUnlocks) {
    m_alreadyInialized = true;
    _carContainer = &Get<ScrollView>()->content()->object();
    FillCars(newUnlocks);
}

void CarScroll::OnProfileUpdated(const ProfileUpdated& update) {
    // Before Init there is no container to fill.
    if (update.updateCarsList && m_alreadyInialized) FillCars({});
}

void CarScroll::FillCars(const Ids& newUnlocks) {
    TransformExtentions::RemoveAllChildren(*_carContainer);
    m_cars.clear();
    // These are indices into the old list. With -1, UpdateHighlighted skips the tile that is gone.
    m_highlightedCarNum = m_secondNearestCarId = -1;
    m_choiceBefore.reset();
    for (const std::string& carId : ShownCars()) AddTile(carId, std::ranges::count(newUnlocks, carId));
    m_carNum = static_cast<int>(m_cars.size());
    if (m_cars.empty()) return;
    _carContainer->rect()->width(_buttonWidth * static_cast<float>(m_carNum));

    // A selected machine without a tile gives -1, and the row starts at the first one.
    int start = std::max(IndexOf(Player::progress().campaignSelectedCar), 0);
    m_snappingX = GetCarScrollX(start);
    MoveTo(m_snappingX);
    UpdateHighlighted(start);
}

void CarScroll::AddTile(const std::string& carId, bool isNewUnlock) {
    CarSelectButton& tile = Copy(*_carButton, _carContainer);
    tile.object().name(carId + "Button");
    // The tile isn't in m_cars yet, so the size is its index. At a width of 300 the third tile is
    // centred at x = 750.
    tile.object().rect()->anchoredPosition({(static_cast<float>(m_cars.size()) + 0.5f) * _buttonWidth, 0});
    tile.updateUi([this, carId] { OnUpgradeWindowClosed(carId); });
    tile.SpawnCar(carId, isNewUnlock);
    tile.SetAlternativeBehaviour(true);
    tile.SetCarScroll(*this);
    m_cars.push_back(&tile);
}

// The window may have ended on another machine than it opened with. The row jumps there first,
// because Choose reads the target. Such a choice is deliberate, so there is none left to go back
// to. The event then refreshes the listeners, this row among them.
void CarScroll::OnUpgradeWindowClosed(const std::string& openedCarId) {
    const std::string& seenLast = Player::progress().lastEditedCar;
    if (seenLast != openedCarId) ScrollToCar(seenLast, true);
    Choose();
    m_choiceBefore.reset();
    EventManager::Raise(NewShardsReceived());
}

int CarScroll::IndexOf(const std::string& carId) const {
    for (int carNum = m_carNum - 1; carNum >= 0; --carNum)
        if (Tile(carNum).carId() == carId) return carNum;
    return -1;
}

CarSelectButton& CarScroll::Tile(int carNum) const {
    return *m_cars[static_cast<size_t>(carNum)];
}

const std::string& CarScroll::GetSelectedCarId() const {
    // Static, so that the returned reference stays valid.
    static const std::string none;
    return m_highlightedCarNum < 0 ? none : Tile(m_highlightedCarNum).carId();
}

void CarScroll::Choose() {
    if (m_cars.empty()) return;
    PlayerProgress& progress = Player::progress();
    std::string& chosen = progress.campaignSelectedCar;
    if (const std::string& carId = Tile(TileAt(m_snappingX)).carId(); progress.PlayerHasUnlockedCar(carId)) {
        // Only the first owned machine on the way stores the old choice. Say A and C are owned and
        // B is not: going from A to C stores A and chooses C; going on to B soon after brings A
        // back. After two seconds of rest on C, OnFrame has dropped A, and C stays chosen.
        if (!m_choiceBefore) m_choiceBefore = chosen;
        chosen = carId;
    } else {
        chosen = std::exchange(m_choiceBefore, std::nullopt).value_or(chosen);
        if (chosen.empty()) chosen = progress.GetFirstUnlockedCar();
    }
    Player::Save();
}

// Moving

float CarScroll::GetCarScrollX(int carNum) const {
    // The content position that puts this tile in the middle. Five tiles of 300 make a width of
    // 1500: the first needs 750 - 150 = 600, the last 750 - 1350 = -600.
    return _carContainer->rect()->size().x / 2 - Tile(carNum).object().rect()->anchoredPosition().x;
}

int CarScroll::TileAt(float x) const {
    // The reverse of GetCarScrollX: in that row x = 200 gives 400 / 300, rounded to tile 1. The
    // row must not be empty, since tile 0 is read and the clamp needs a valid range.
    auto carNum = static_cast<int>(std::lround((GetCarScrollX(0) - x) / _buttonWidth));
    return std::clamp(carNum, 0, m_carNum - 1);
}

void CarScroll::MoveTo(float x) {
    Rectangle& content = *_carContainer->rect();
    content.anchoredPosition({x, content.anchoredPosition().y});
}

void CarScroll::ScrollToCar(const std::string& carId, bool forced) {
    int carNum = IndexOf(carId);
    if (carNum < 0) return;
    m_snappingX = GetCarScrollX(carNum);
    if (forced) return MoveTo(m_snappingX);
    // Marking the glide as begun makes OnFrame report the arrival even if the row is already
    // there.
    m_forcedScroll = m_isAutoScrolling = true;
}

void CarScroll::OnOffscreenTapped(const std::string& carId) {
    // The target must be set first, because Choose reads it.
    ScrollToCar(carId, false);
    Choose();
}

void CarScroll::GlideTo(int carNum) {
    m_snappingX = GetCarScrollX(carNum);
    m_forcedScroll = true;
    Choose();
}

void CarScroll::StepBy(int tiles) {
    int carNum = m_highlightedCarNum + tiles;
    // A step beyond either end does nothing and makes no sound. This also covers an empty row,
    // where the count is 0.
    if (carNum < 0 || carNum >= m_carNum) return;
    GlideTo(carNum);
    AudioController::Play(AudioIds::RegularTap);
}

void CarScroll::OnBeginDrag(const Pointer&) {
    m_isDragged = true;
    // Lets OnScrollChanged move the target along with the finger.
    m_forcedScroll = false;
    m_restTime = 0;
}

/// A flick carries on to the machine that it would reach.
void CarScroll::OnEndDrag(const Pointer&) {
    m_isDragged = false;
    if (m_cars.empty() || m_unlockActive) return;
    // With five tiles of 300, a row at 600 with a speed of -1000 and a flick time of 0.4 would
    // reach 200, which is tile 1.
    float x = _carContainer->rect()->anchoredPosition().x + Get<ScrollView>()->velocity().x * m_flickTime;
    GlideTo(TileAt(x));
}

/// One machine for each notch, also while the row still glides.
void CarScroll::OnScroll(const Pointer& pointer) {
    if (m_cars.empty() || m_unlockActive || m_isDragged) return;
    // Counts from the target, not from the highlighted tile, so that quick notches add up.
    GlideTo(std::clamp(TileAt(m_snappingX) + m_wheel.Take(pointer), 0, m_carNum - 1));
}

void CarScroll::OnFrame() {
    constexpr float arrived = 10, unseen = 0.05f, secondsToSettle = 2;
    if (m_isDragged || m_cars.empty()) return;
    float x = _carContainer->rect()->anchoredPosition().x;
    float distance = std::abs(m_snappingX - x);
    // The callback fires once for a glide, in the frame in which the distance first falls below
    // the limit.
    bool wasGliding = std::exchange(m_isAutoScrolling, distance >= arrived);
    if (wasGliding && !m_isAutoScrolling && _onScrollStopped) _onScrollStopped();
    m_restTime = m_isAutoScrolling ? 0 : m_restTime + Clock::frameTime();
    // After this rest the choice counts as meant, and a later look at a locked machine no longer
    // undoes it.
    if (m_restTime >= secondsToSettle) m_choiceBefore.reset();
    // Each frame covers a share of the remaining distance: 0.02 s at speed 10 gives a fifth. The
    // cap at 1 keeps a long frame from overshooting, and the last bit is set exactly because the
    // easing alone would only come closer.
    MoveTo(distance < unseen ? m_snappingX
                             : Lerp(x, m_snappingX, std::min(Clock::frameTime() * m_snapSpeed, 1.0f)));
}

// The machine in the middle

void CarScroll::OnScrollChanged(Vector2 pos) {
    if (m_cars.empty()) return;
    // The whole part is the tile, and .5 is its centre. With five tiles, pos.x = 0.35 gives 1.9:
    // tile 1, 0.4 to the right of its centre, so the neighbour is tile 2 and the opacity is 2 -
    // 1.6 = 0.4. Up to a quarter of a tile aside it stays 1; halfway between two tiles it is 0.
    float place = 0.5f + Clamp01(pos.x) * static_cast<float>(m_carNum - 1);
    auto nearest = static_cast<int>(place);
    float aside = place - static_cast<float>(nearest) - 0.5f;
    if (nearest != m_highlightedCarNum) UpdateHighlighted(nearest);
    Fade(std::min(2 - 4 * std::abs(aside), 1.0f),
         std::clamp(nearest + (aside > 0 ? 1 : -1), 0, m_carNum - 1));
    // During a forced glide the target must stay, or the row would stop at the first tile it
    // passes.
    if (!m_forcedScroll) m_snappingX = GetCarScrollX(m_highlightedCarNum);
}

/// Between two machines, label and markers belong to neither.
void CarScroll::Fade(float selectionAmount, int neighbour) {
    constexpr float fullGlow = 0.59f;
    // Looked up just when the neighbour changes, as this runs with each scroll change.
    if (std::exchange(m_secondNearestCarId, neighbour) != neighbour)
        m_secondNearestIsAvailable = Player::progress().PlayerHasUnlockedCar(Tile(neighbour).carId());
    // The glow fades only towards a locked machine; between two owned ones it stays lit.
    if (!m_secondNearestIsAvailable) _carGlow->color(_carGlow->color().WithAlpha(selectionAmount * fullGlow));
    Tile(m_highlightedCarNum).FadeText(selectionAmount);
    m_carLabel->SetOpacity(selectionAmount);
    if (m_upgradeReadyMessage) m_upgradeReadyMessage->alpha(selectionAmount);
    if (m_evolveReadyMessage) m_evolveReadyMessage->alpha(selectionAmount);
}

void CarScroll::UpdateHighlighted(int newId) {
    // The new tile may be the same one, as in UpdateShardsNumber; it is then reset and highlighted
    // again.
    if (m_highlightedCarNum >= 0) {
        CarSelectButton& previous = Tile(m_highlightedCarNum);
        previous.FadeText(0);
        previous.highlighted(false);
        previous.SetAlternativeBehaviour(true);
    }
    m_highlightedCarNum = newId;
    CarSelectButton& tile = Tile(newId);
    tile.highlighted(true);
    tile.EnableButton(!m_unlockActive);
    tile.SetAlternativeBehaviour(false);

    auto car = CarLabel::Settings::Of(tile.carId());
    // The tile has the last word: a new machine still looks locked here although the progress
    // already owns it.
    car.isAvailable = tile.isAvailable();
    m_carLabel->Set(car);
    _carGlow->object().active(car.isAvailable);
    bool isReady = car.isAvailable && UpgradeManager::HasShardsForUpgrade(car.carId);
    // Asks about the next level, so that at most one of the two messages appears.
    bool evolves = ProgressionHelper::IsEvolve(car.carLevel + 1);
    if (m_upgradeReadyMessage) m_upgradeReadyMessage->object().active(isReady && !evolves);
    if (m_evolveReadyMessage) m_evolveReadyMessage->object().active(isReady && evolves);
}

void CarScroll::OpenUpgrade() {
    if (m_highlightedCarNum >= 0) Tile(m_highlightedCarNum).OpenUpgrade();
}

void CarScroll::UpdateShardsNumber() {
    if (m_cars.empty()) return;
    UpdateHighlighted(m_highlightedCarNum);
    // Set skips unchanged settings, and shards aren't among them, so the parts need their own
    // update.
    m_carLabel->UpdateParts();
}

// The unlock show

void CarScroll::UnlockCarVisuals(const std::string& carId, bool unlocked) {
    // The tile changes first, because the update below reads its availability for the label.
    if (int carNum = IndexOf(carId); carNum >= 0) Tile(carNum).SetAvailable(unlocked);
    UpdateShardsNumber();
}

void CarScroll::BringSelectedCarUp(const std::string& carId, bool up) {
    if (int carNum = IndexOf(carId); carNum >= 0) Tile(carNum).ChangeOrderInLayers(up);
}

void CarScroll::OnUnlockActive(bool active) {
    m_carLabel->BringUpInLayers(active);
    // Kept as well as applied to the tiles: UpdateHighlighted reads it, so a tile highlighted
    // during the show stays disabled, and wheel and drag no longer start a glide.
    m_unlockActive = active;
    for (auto& tile : m_cars) tile->EnableButton(!active);
}
