/*
 * Opens and closes the game's screens by turning each into a series of requests to SceneLoader:
 * close some groups, load the screen, then close further scenes. Screens() holds that plan, and a
 * name missing there can't be opened. The plain Open does the work and holds a LoadingManager
 * token, so touches stay blocked until the screen stands or has failed. The other Open adds the
 * hiding of canvases, Visit turns the closing into a task, and the named openers only fill in
 * arguments.
 */
#include "game/core/scenes/ScenesManager.h"

#include <array>
#include <map>
#include <memory>
#include <vector>

#include "engine/device/Application.h"
#include "engine/scenes/Scenes.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/scenes/LoadingManager.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/ui/canvases/CanvasManager.h"

namespace {

/// What closes before and after a screen opens.
struct Screen {
    std::vector<std::string> groupsBefore;
    // When true, it overrides a caller who passes reloadIfExists as false.
    bool alwaysReloads = false;
    std::vector<std::string> scenesAfter;
    ::context context = ::context::Invalid;
};

const std::map<std::string, Screen, std::less<>>& Screens() {
    using namespace k::Scenes;
    static const std::map<std::string, Screen, std::less<>> screens = {
        {MAIN_SCENE,
         {{"Game"},
          false,
          {INITIAL_SCENE, UPGRADE_CAR, SHOP, REWARD_OPENING, COMPETITIVE_LEAGUES, XP_ROAD, LEVEL_UP,
           PRIZE_MACHINE},
          context::MainMenu}},
        {INITIAL_SCENE, {{"MainMenu", "Game"}, true, {}, context::GameInit}},
        {GAME_SCENE, {{"MainMenu", "Game"}, true, {}, context::Gameplay}},
        {COMPETITIVE_LEAGUES, {{"Game"}, true, {MAIN_SCENE}}},
        {XP_ROAD, {{"Game", "MainMenu"}, false, {}, context::RpRoad}},
        {COMPETITIVE_LEADERBOARD, {{}, false, {}, context::Leaderboard}},
        {OFFERS_PLATE, {{}, false, {}, context::OfferPlate}},
        {PRIZE_MACHINE, {{}, false, {}, context::WinnersLottry}},
        {SHOP, {{}, false, {}, context::Shop}},
        {UPGRADE_CAR, {{}, false, {}, context::CarUpgrade}},
        {VIP_PLATE, {}},
        {REWARD_OPENING, {{}, false, {}, context::RewardOpening}},
        {LEVEL_UP, {}},
    };
    return screens;
}

/// Screens without a context of their own are told apart no further.
void ReportScene(std::string_view scene, context where) {
    if (auto* tuner = AndroidPerformanceTunerManager::Instance())
        tuner->AddAnnotation(where == context::Invalid ? "" : scene, true, where);
}

}  // namespace

void ScenesManager::Open(const std::string& sceneName, Action onOpen, Action onClose, bool reloadIfExists) {
    // Both callbacks below hold the token, so it outlives this call; should they be destroyed
    // without running, it releases itself.
    auto token = LoadingManager::ShowLoading(false);
    auto screen = Screens().find(sceneName);
    ReportScene(sceneName, screen == Screens().end() ? context::Invalid : screen->second.context);
    if (screen == Screens().end()) {
        Log::Error("Can't load unexpected scene {0}", sceneName);
        return token->Release();
    }
    auto& [groupsBefore, alwaysReloads, scenesAfter, where] = screen->second;
    try {
        SceneLoader& loader = SceneLoader::instance();
        // Only requested here; the loader finishes them before it begins the load that follows.
        for (auto& group : groupsBefore) loader.UnloadGroup(group);
        // The copy that a reload closes must not take the new one's `onClose` along, so it is handed in only
        // once the new copy stands.
        loader.LoadScene(
            sceneName,
            [token, sceneName, onOpen = std::move(onOpen), onClose] {
                // Registered before onOpen runs, so a screen that is closed from there still
                // reports it. An empty onClose is ignored.
                SceneLoader::instance().AddUnloadCallback(sceneName, onClose);
                token->Release();
                if (onOpen) onOpen();
            },
            nullptr, alwaysReloads || reloadIfExists,
            [token, onClose, sceneName, isAlone = !groupsBefore.empty() || !scenesAfter.empty()] {
                // A screen that closes others has nothing to fall back on: MAIN_SCENE closes the
                // group Game, so its failure aborts, while SHOP closes nothing and its failure
                // only ends in onClose.
                if (isAlone) Application::Abort(Format("The game can't go on without {0}.", sceneName));
                token->Release();
                // Lets whoever waits for the closing go on, though the screen never opened.
                if (onClose) onClose();
            });
        // These stand behind the load in the queue, so the old scenes stay until the new one has
        // opened. On a reload the new copy comes after these closings, because its load goes to
        // the back of the queue.
        for (auto& scene : scenesAfter) loader.UnloadScene(scene);
    } catch (const std::exception& problem) {
        Log::Error("{0} can't be opened: {1}", sceneName, problem.what());
        token->Release();
    }
}

void ScenesManager::Open(const std::string& sceneName, Action onOpen, Action onClose, bool reloadIfExists,
                         ActionWithBackgroundCanvases actionWithBackgroundCanvases) {
    if (actionWithBackgroundCanvases == ActionWithBackgroundCanvases::None)
        return Open(sceneName, std::move(onOpen), std::move(onClose), reloadIfExists);
    // A screen that is open already has hidden the others and must not hide itself.
    bool isOpen = !reloadIfExists && IsOpen(sceneName);
    // A pointer to a pointer, because both callbacks are made before the canvases are hidden: the
    // first fills the inner one, and the second empties it to give up the token.
    auto hidden = std::make_shared<std::shared_ptr<Canvases::Token>>();
    Open(
        sceneName,
        [hidden, isOpen, onOpen = std::move(onOpen)] {
            if (!isOpen) *hidden = CanvasManager::HideAll();
            if (onOpen) onOpen();
        },
        [hidden, onClose = std::move(onClose)] {
            hidden->reset();
            if (onClose) onClose();
        },
        reloadIfExists);
}

// With a name that isn't a screen, Open drops its callbacks unused, and the source's deleter
// completes the task, so the caller isn't left waiting.
Task<> ScenesManager::Visit(const std::string& sceneName, Action onOpen, bool reloadIfExists,
                            ActionWithBackgroundCanvases actionWithBackgroundCanvases) {
    // Completes at the latest when nobody can call it any more.
    std::shared_ptr<TaskSource<>> closed(new TaskSource<>(), [](TaskSource<>* source) {
        source->Complete();
        delete source;
    });
    // Taken first, as the next call moves `closed` away.
    Task<> visit = closed->task();
    Open(
        sceneName, std::move(onOpen), [closed = std::move(closed)] { closed->Complete(); }, reloadIfExists,
        actionWithBackgroundCanvases);
    return visit;
}

void ScenesManager::OpenMainMenu(Action onOpen, Action onClose, bool reloadIfExists) {
    Open(k::Scenes::MAIN_SCENE, std::move(onOpen), std::move(onClose), reloadIfExists);
}

void ScenesManager::OpenXpRoad(Action onOpen, Action onClose, bool reloadIfExists) {
    Open(k::Scenes::XP_ROAD, std::move(onOpen), std::move(onClose), reloadIfExists);
}

void ScenesManager::OpenGame(Action onOpen, Action onClose) {
    Open(k::Scenes::GAME_SCENE, std::move(onOpen), std::move(onClose), true);
}

void ScenesManager::OpenCompetitiveLeagues(Action onOpen, Action onClose) {
    Open(k::Scenes::COMPETITIVE_LEAGUES, std::move(onOpen), std::move(onClose), true);
}

void ScenesManager::OpenPrizeMachine(Action onOpen, Action onClose) {
    Open(k::Scenes::PRIZE_MACHINE, std::move(onOpen), std::move(onClose), true,
         ActionWithBackgroundCanvases::DisableCanvas);
}

void ScenesManager::ReloadToInit(Action onOpen, Action onClose) {
    Open(k::Scenes::INITIAL_SCENE, std::move(onOpen), std::move(onClose), true);
}

void ScenesManager::CloseCurrent(const Component& source, Action onClose) {
    CloseCurrent(source.object(), std::move(onClose));
}

// Closes the scene the object stands in, which need not be the active one. `onClose` runs after
// that, so it must not rely on `source`.
void ScenesManager::CloseCurrent(const Object& source, Action onClose) {
    SceneLoader::instance().UnloadScene(source.scene()->name(), std::move(onClose));
}

bool ScenesManager::IsScreen(std::string_view sceneName) {
    return Screens().contains(sceneName);
}

bool ScenesManager::IsOpen(std::string_view sceneName) {
    // Loading and Unloading both count as not open.
    return SceneLoader::instance().GetSceneState(sceneName).status == SceneLoader::Status::Loaded;
}
