/*
 * Lays out one point for each row of the progression table at equal distances, and puts that
 * level's reward at the same x. UpdateUI rebuilds it all: the width first, then the two fills, the
 * player's mark and the scroll position, then the points and rewards. Two scales are in use: a
 * fraction of the whole road for fills and scrolling, and a count of points from the start for
 * placing objects. Experience and level changes rebuild the road, while a subscription change only
 * redoes the fill and its colors.
 */
#include "game/garage/screens/road/XpRoadProgress.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/Gradient.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "game/configuration/Config.h"
#include "game/core/ObjectUtilities.h"
#include "game/economy/rewards/RewardRange.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/screens/tiles/RewardsVisualStorage.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/garage/screens/road/LevelPoint.h"
#include "game/garage/screens/road/LevelRewards.h"
#include "game/garage/screens/road/XpRoadCarSpawner.h"
#include "game/player/Player.h"
#include "game/store/vip/SubscriptionsController.h"

static const Known<XpRoadProgress> known("XpRoadProgress");

namespace {

// PlaceForLevel puts this tag on each copy it places, so a rebuild removes those copies and leaves
// untagged children of the containers alone.
constexpr std::string_view builtTag = "HUD";

/// How much of the whole road this experience covers.
float FillOf(int experience) {
    const auto& rows = Config::PlayerProgression();
    // The division below needs a last level above 1, and back() needs a table that is not empty.
    if (rows.size() < 2 || rows.back().level <= 1) return 0;
    // Experience past the last row counts as that row's, and a negative one as 0: with a last row
    // at 1000, 1300 becomes 1000.
    int onRoad = std::max(0, std::min(experience, rows.back().experience));
    // A road whose last level is 11 has 10 stretches, so a progress of 2.5 fills 2.5 / 10 = 0.25
    // of it.
    return PlayerLevels::GetLevelProgress(onRoad, false) / static_cast<float>(rows.back().level - 1);
}

void SetHorizontalFill(float fraction, Object& fill) {
    Rectangle& rect = *fill.rect();
    rect.anchorMax({fraction, rect.anchorMax().y});
    // With no extra width, the bar's length comes from its anchors alone, and so follows the
    // fraction when the road's width changes.
    rect.sizeDelta({0, rect.sizeDelta().y});
}

void RemoveChildrenWithTag(const Object& parent, std::string_view tag) {
    for (Object* child : parent.children())
        if (child->tag() == tag) Destroy(child);
}

}  // namespace

void XpRoadProgress::OnEnable() {
    Listen(this, &XpRoadProgress::OnSubscriptionChanged);
    Listen(this, &XpRoadProgress::OnCurrencyChanged);
    Listen(this, &XpRoadProgress::OnLevelChanged);
}

void XpRoadProgress::OnCurrencyChanged(const CurrencyChangeEvent& change) {
    if (change.currency == Currency::Xp) UpdateUI();
}

void XpRoadProgress::UpdateUI() {
    // Must come first, as it sets m_pointsCount, which both the mark's limit and the loop over the
    // points use.
    UpdateSize();
    UpdateFill();
    CreateLevelPoints();
}

void XpRoadProgress::UpdateSize() {
    m_pointsCount = static_cast<int>(Config::PlayerProgression().size());
    // The stretches are one fewer than the points: 11 points at an offset of 500 make 5000. An
    // empty table gives 0 rather than a negative width.
    m_mainContainter->rect()->width(static_cast<float>(m_pointsOffset * std::max(m_pointsCount - 1, 0)));
}

// How far the player is

void XpRoadProgress::UpdateFill() {
    float fill = FillOf(PlayerLevels::experience());
    SetHorizontalFill(fill, *m_currentXpFill);
    SetHorizontalFill(FillOf(Player::progress().maxReachedXp), *m_bestXpFill);
    const auto* level = PlayerLevels::current();
    // Level 1 stands at 0 points. Level 4 with a progress of 0.25 gives 3.25, which Place turns
    // into an x of 1625 at an offset of 500.
    float points = level ? PlayerLevels::levelProgress() + static_cast<float>(level->level - 1) : 0;
    // Kept between the first and the last point. The outer max has the last word, so an empty
    // table, whose upper limit is -1, still gives 0.
    Place(*m_currentMark, std::max(0.0f, std::min(points, static_cast<float>(m_pointsCount - 1))));
    m_currentExperienceText->text(std::to_string(std::max(PlayerLevels::experience(), 0)));
    // The scroll view gets the same fraction as the fill, so every call brings the view back to
    // the player, even after a manual scroll.
    m_scrollRect->position({fill, 0});
    UpdateColors();
}

void XpRoadProgress::UpdateColors() {
    bool isVip = SubscriptionsController::isVipShown();
    m_gradientFill->first(isVip ? vipGradient1Color : regularGradient1Color);
    m_gradientFill->second(isVip ? vipGradient2Color : regularGradient2Color);
    m_bestXpFillImage->color(isVip ? vipBestXpFillColor : regularBestXpFillColor);
}

// Points and rewards

void XpRoadProgress::CreateLevelPoints() {
    RemoveChildrenWithTag(*m_levelContainer, builtTag);
    RemoveChildrenWithTag(*m_rewardsContainer, builtTag);
    // Taken from the highest level reached and not from the current one. Levels start at 1 and
    // indexes at 0, so with 3 reached, indexes 0 to 2 are open and index 3 is the first locked
    // one.
    int reached = PlayerLevels::GetMaxReachedLevel();
    for (int index = 0; index < m_pointsCount; ++index) {
        const auto& row = *PlayerLevels::GetLevel(index);
        LevelPoint& point = Copy(*m_levelPointTemplate, m_levelContainer);
        PlaceForLevel(point.object(), index);
        point.SetRep(row.experience);
        point.SetReached(index < reached);
        CreateReward(index, row.reward, index >= reached);
    }
}

void XpRoadProgress::CreateReward(int levelIndex, const std::string& rewardId, bool locked) {
    auto reward = LevelRewards::Roll(rewardId);
    if (!reward) return;
    // The machine that a level has brought is still seen there.
    const std::vector<std::string> cars =
        locked ? reward->cars() : RewardsManager::GetRewardRange(rewardId)->cars();
    // A machine takes precedence over a tile, and only the first in the list gets a board.
    Object* wrapper =
        cars.empty() ? CreateTileReward(*reward, locked) : CreateCarReward(cars.front(), locked);
    if (wrapper) PlaceForLevel(*wrapper, levelIndex);
}

Object* XpRoadProgress::CreateCarReward(const std::string& carId, bool locked) {
    // Checked before anything is copied, so an unknown machine leaves no empty wrapper behind, and
    // its point simply has no reward.
    if (!Config::Instance()->GetPresetSettings(carId)) {
        Log::Warning("the unknown machine '{0}' can't be shown on the road", carId);
        return nullptr;
    }
    Object& wrapper =
        Copy(locked ? *m_carRewardWrapperTemplate : *m_carRewardWrapperUnlockTemplate, m_rewardsContainer);
    wrapper.Get<XpRoadCarSpawner>()->SetCarId(carId);
    return &wrapper;
}

Object* XpRoadProgress::CreateTileReward(const Rewards::Reward& reward, bool locked) {
    Object& wrapper =
        Copy(locked ? *m_rewardWrapperTemplate : *m_rewardWrapperUnlockTemplate, m_rewardsContainer);
    // If no tile can be made, the wrapper is still returned and placed, without content.
    if (auto* tile = LevelRewards::AddTile(*m_rewardsPrefabs, reward,
                                           *wrapper.Get<ObjectReference>()->GetReference(0)))
        tile->MakeStatic(!locked);
    return &wrapper;
}

void XpRoadProgress::Place(Object& object, float points) const {
    // Only x changes, so each object keeps its own height.
    object.rect()->anchoredPosition(
        {points * static_cast<float>(m_pointsOffset), object.rect()->anchoredPosition().y});
}

void XpRoadProgress::PlaceForLevel(Object& object, int levelIndex) const {
    Place(object, static_cast<float>(levelIndex));
    // The tag is what lets the next rebuild find this copy; one placed without it would pile up.
    object.tag(builtTag);
    object.active(true);
}
