#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Asset.h"

namespace VSceneManagement {

/// What the loader needs to know of a scene.
struct SceneLoadInfo {
    std::string sceneName;
    std::string groupId;  // scenes of one group close together
    bool setActiveAfterLoading = false;
    std::vector<std::string> requires_;     // open before it, and never closed with it
    std::vector<std::string> dependencies;  // open after it, and close with it

    static void Describe(auto& info) {
        info("sceneName", &SceneLoadInfo::sceneName);
        info("groupId", &SceneLoadInfo::groupId);
        info("setActiveAfterLoading", &SceneLoadInfo::setActiveAfterLoading);
        info("requires", &SceneLoadInfo::requires_);
        info("dependencies", &SceneLoadInfo::dependencies);
    }
};

/// A scene that settings choose.
class SceneField {
public:
    const std::string& SceneName() const { return m_SceneName; }
    operator const std::string&() const { return m_SceneName; }

    static void Describe(auto& field) { field("m_SceneName", &SceneField::m_SceneName); }

private:
    std::string m_SceneName;
};

/// The catalogue of scenes, content/settings/ScenesConfig.json.
class ScenesConfig : public Asset {
public:
    /// Throws when a name stands twice.
    void UpdateSceneInfoDictionaries();
    /// None for a scene without a row, which then stands alone.
    const SceneLoadInfo* GetSceneLoadInfo(std::string_view sceneName) const;
    const std::vector<SceneLoadInfo>& scenesLoadInfo() const { return m_scenesLoadInfo; }

    static void Describe(auto& config) { config("m_scenesLoadInfo", &ScenesConfig::m_scenesLoadInfo); }

private:
    std::vector<SceneLoadInfo> m_scenesLoadInfo;
    std::map<std::string, const SceneLoadInfo*, std::less<>> m_scenesLoadInfoDict;
};

}  // namespace VSceneManagement

/// The names of the game's scenes.
namespace k::Scenes {
inline constexpr const char* INITIAL_SCENE = "InitialScene";
inline constexpr const char* INITIAL_LOCAL_PVP_SCENE = "InitialLocalPvpScene";
inline constexpr const char* MAIN_SCENE = "MainScene";
inline constexpr const char* GAME_SCENE = "GameScene";
inline constexpr const char* UPGRADE_CAR = "UpgradeCar";
inline constexpr const char* SHOP = "Shop";
inline constexpr const char* REWARD_OPENING = "RewardOpening";
inline constexpr const char* RESOURCES_TRANSITION = "ResourcesTransition";
inline constexpr const char* UI_CAMERA_SCENE = "UiCameraScene";
inline constexpr const char* MANAGERS_SCENE = "ManagersScene";
inline constexpr const char* LOADING_SCENE = "LoadingScene";
inline constexpr const char* COMPETITIVE_LEAGUES = "CompetitiveLeagues";
inline constexpr const char* OFFERS_PLATE = "OffersPlate";
inline constexpr const char* XP_ROAD = "XpRoad";
inline constexpr const char* COMPETITIVE_LEADERBOARD = "CompetitiveLeaderboard";
inline constexpr const char* VIP_PLATE = "VipPlate";
inline constexpr const char* LEVEL_UP = "LevelUp";
inline constexpr const char* PRIZE_MACHINE = "PrizeMachine";
inline constexpr int TOTAL_SCENES = 18;

/// Place in the catalogue, which holds every scene of the build, or -1.
int IndexOf(std::string_view name);
/// Place in the build of the scene after the active one; after the last comes the first.
int nextSceneIndex();
}  // namespace k::Scenes
