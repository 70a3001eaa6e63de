/*
 * Declares the road and the scene objects it is built from. Two bars show the current and the best
 * experience, a mark and a text show where the player stands, and two containers hold the copies
 * of the templates. UpdateUI is the one public way to refresh it, and runs on the first run and on
 * experience or level events. The private steps rely on its order, so they are not meant to be
 * called singly before it has run once.
 */
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Gradient;
class Image;
class Label;
class LevelPoint;
class RewardsVisualStorage;
class ScrollView;
struct CurrencyChangeEvent;
struct PlayerLevelChanged;
struct SubscriptionStatusChanged;
namespace Rewards {
class Reward;
}

/// The road of player levels with their rewards, filled as far as the player has come. It grants nothing.
class XpRoadProgress : public Component {
public:
    // These colors are defaults that the scene can override through Describe. A literal must be
    // one that Color::Parse accepts, since its result is dereferenced at once.
    Color regularGradient1Color = *Color::Parse("#DB3F6F");
    Color regularGradient2Color = *Color::Parse("#FF578B");
    Color vipGradient1Color = *Color::Parse("#FF9600");
    Color vipGradient2Color = *Color::Parse("#FFC600");
    Color regularBestXpFillColor = *Color::Parse("#7B3685");
    Color vipBestXpFillColor = *Color::Parse("#7C624E");

    /// Builds it anew and scrolls to the player.
    void UpdateUI();

    void OnEnable() override;
    void OnFirstRun() override { UpdateUI(); }

    static void Describe(auto& road) {
        // The references marked as needed are dereferenced without a null check in the code that
        // builds the road. The offset and the colors have defaults and may be left out.
        road.Needed("m_mainContainter", &XpRoadProgress::m_mainContainter);
        road.Needed("m_scrollRect", &XpRoadProgress::m_scrollRect);
        road.Needed("m_currentXpFill", &XpRoadProgress::m_currentXpFill);
        road.Needed("m_bestXpFill", &XpRoadProgress::m_bestXpFill);
        road.Needed("m_bestXpFillImage", &XpRoadProgress::m_bestXpFillImage);
        road.Needed("m_gradientFill", &XpRoadProgress::m_gradientFill);
        road.Needed("m_currentMark", &XpRoadProgress::m_currentMark);
        road.Needed("m_currentExperienceText", &XpRoadProgress::m_currentExperienceText);
        road("m_pointsOffset", &XpRoadProgress::m_pointsOffset);
        road.Needed("m_levelContainer", &XpRoadProgress::m_levelContainer);
        road.Needed("m_levelPointTemplate", &XpRoadProgress::m_levelPointTemplate);
        road.Needed("m_rewardsPrefabs", &XpRoadProgress::m_rewardsPrefabs);
        road.Needed("m_rewardsContainer", &XpRoadProgress::m_rewardsContainer);
        road.Needed("m_rewardWrapperTemplate", &XpRoadProgress::m_rewardWrapperTemplate);
        road.Needed("m_rewardWrapperUnlockTemplate", &XpRoadProgress::m_rewardWrapperUnlockTemplate);
        road.Needed("m_carRewardWrapperTemplate", &XpRoadProgress::m_carRewardWrapperTemplate);
        road.Needed("m_carRewardWrapperUnlockTemplate", &XpRoadProgress::m_carRewardWrapperUnlockTemplate);
        road("regularGradient1Color", &XpRoadProgress::regularGradient1Color);
        road("regularGradient2Color", &XpRoadProgress::regularGradient2Color);
        road("vipGradient1Color", &XpRoadProgress::vipGradient1Color);
        road("vipGradient2Color", &XpRoadProgress::vipGradient2Color);
        road("regularBestXpFillColor", &XpRoadProgress::regularBestXpFillColor);
        road("vipBestXpFillColor", &XpRoadProgress::vipBestXpFillColor);
    }

private:
    void UpdateSize();
    // Also scrolls the view and recolors the bars. It needs m_pointsCount to be set.
    void UpdateFill();
    void UpdateColors();
    void CreateLevelPoints();
    // Adds nothing when the id rolls no reward.
    void CreateReward(int levelIndex, const std::string& rewardId, bool locked);
    // Null when the configuration has no preset for the machine; the caller then places nothing.
    Object* CreateCarReward(const std::string& carId, bool locked);
    Object* CreateTileReward(const Rewards::Reward& reward, bool locked);
    /// So many points from the start.
    void Place(Object& object, float points) const;
    // Besides placing a copy, tags it for the next rebuild and makes it visible. Index 0 is level
    // 1.
    void PlaceForLevel(Object& object, int levelIndex) const;
    // Points and rewards look the same with or without a subscription, so they are not rebuilt,
    // but the view does scroll back to the player.
    void OnSubscriptionChanged(const SubscriptionStatusChanged&) { UpdateFill(); }
    void OnCurrencyChanged(const CurrencyChangeEvent& change);
    void OnLevelChanged(const PlayerLevelChanged&) { UpdateUI(); }

    Ref<Object> m_mainContainter;
    Ref<ScrollView> m_scrollRect;
    Ref<Object> m_currentXpFill;
    Ref<Object> m_bestXpFill;
    Ref<Image> m_bestXpFillImage;
    Ref<Gradient> m_gradientFill;
    Ref<Object> m_currentMark;
    Ref<Label> m_currentExperienceText;
    // Distance between neighboring points, in the units of the rectangles; the road's width and
    // every position along it derive from this.
    int m_pointsOffset = 500;
    Ref<Object> m_levelContainer;
    Ref<LevelPoint> m_levelPointTemplate;
    Ref<RewardsVisualStorage> m_rewardsPrefabs;
    // Emptied of tagged children at each rebuild, like m_levelContainer.
    Ref<Object> m_rewardsContainer;
    // The "unlock" ones are for levels that were reached.
    Ref<Object> m_rewardWrapperTemplate;
    // Both tile wrappers need an ObjectReference whose entry 0 is the place for the tile.
    Ref<Object> m_rewardWrapperUnlockTemplate;
    Ref<Object> m_carRewardWrapperTemplate;
    // Both machine wrappers need an XpRoadCarSpawner on their top object.
    Ref<Object> m_carRewardWrapperUnlockTemplate;
    // The number of rows in the progression table, as of the last UpdateSize.
    int m_pointsCount = 0;
};
