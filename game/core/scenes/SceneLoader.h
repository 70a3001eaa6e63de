/*
 * Keeps the queue, the work list and the records of a single loader. Load and unload calls queue a
 * request, which starts at once when nothing is running and is broken down into SceneAction
 * entries. Listeners hear of it in steps: progress during an action, a PartComplete event after
 * each scene that opened or closed, and a Complete event at the end. Callbacks belong to one
 * request, while the events reach everyone who registered.
 */
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Routine.h"
#include "game/core/scenes/ScenesConfig.h"

namespace VSceneManagement {

/// Opens and closes scenes beside each other, one request after the other. A scene brings in what it requires
/// and what depends on it, as the catalogue says.
class SceneLoader : public Component {
public:
    using Action = std::function<void()>;

    enum class Status { Loading = 0, Loaded = 1, Unloading = 2, Unloaded = 3 };

    struct State {
        Status status = Status::Unloaded;
        float progressPercent = 0;
        std::string ToString() const;
    };

    /// How far one scene and the whole request are, in percent.
    struct SceneProgress {
        std::string sceneName;
        float progressPercent;
        float generalProgressPercent;
    };

    using SceneLoadProgress = Event<const SceneProgress&>;
    using SceneUnloadProgress = SceneLoadProgress;
    /// Percent of the whole request.
    using GeneralSceneLoadProgress = Event<float>;
    using GeneralSceneUnloadProgress = GeneralSceneLoadProgress;
    /// With the scene's name.
    using LoadingComplete = Event<const std::string&>;
    using UnloadingComplete = LoadingComplete;

    // The first call creates the loader and starts loading what the scenes already open require,
    // so requests made right after it may have to wait.
    static SceneLoader& instance();

    // Already false when a request's closing callbacks run, though waiting requests follow right
    // after.
    bool isBusy() const { return m_isBusy; }
    State GetSceneState(std::string_view scene) const;
    State GetSceneState(const Scene& scene) const { return GetSceneState(scene.name()); }

    /// `loadingCallback` runs once the scene and all it brings in are open, `failedCallback` instead when the
    /// scene itself can't be opened, `unloadingCallback` when it closes later.
    void LoadScene(const std::string& scene, Action loadingCallback = nullptr, bool reloadIfExists = true);
    // With reloadIfExists false and the scene open, loadingCallback runs as soon as the request's
    // turn comes, and unloadingCallback is kept for the closing. With true, unloadingCallback runs
    // when the old copy closes.
    void LoadScene(const std::string& scene, Action loadingCallback, Action unloadingCallback,
                   bool reloadIfExists = true, Action failedCallback = nullptr);
    void UnloadScene(const std::string& scene, Action callback = nullptr);
    // Closes only open scenes whose row names this group; their dependencies stay unless they are
    // in the group too.
    void UnloadGroup(const std::string& groupId, Action callback = nullptr);
    void UnloadAll(Action callback = nullptr);
    /// Runs when the scene closes next. It is no request and waits behind none.
    void AddUnloadCallback(const std::string& scene, Action callback);

    SceneLoadProgress OnSceneLoadProgressUpdate;
    LoadingComplete OnLoadingPartComplete;
    // Told at the end of a request for the scene asked for, not for those it brought in; the
    // loader's first run tells it for its whole list.
    LoadingComplete OnLoadingComplete;
    GeneralSceneLoadProgress OnGeneralSceneLoadProgressUpdate;
    SceneUnloadProgress OnSceneUnloadProgressUpdate;
    UnloadingComplete OnUnloadingPartComplete;
    UnloadingComplete OnUnloadingComplete;
    GeneralSceneUnloadProgress OnGeneralSceneUnloadProgressUpdate;

    void OnDestroy() override;

private:
    struct SceneAction {
        enum class Type { Load = 0, Unload = 1 };
        std::string sceneName;
        Type type;
    };
    struct RequestLoadScene {
        std::string scene;
        Action loadingCallback;
        Action unloadingCallback;
        Action failedCallback;
        bool reloadIfExists;
    };
    struct RequestUnloadScene {
        std::string scene;
        Action unloadingCallback;
    };
    struct RequestUnloadGroup {
        std::string groupId;
        Action callback;
    };
    struct RequestUnloadAll {
        Action callback;
    };
    using IRequest = std::variant<RequestLoadScene, RequestUnloadScene, RequestUnloadGroup, RequestUnloadAll>;

    static void CreateInstance();
    void Init();
    void InitScenesList();
    void LoadRequirementsForInitialScenes();
    void AddRequest(IRequest request);
    void PerformNextRequest();
    void Perform(const RequestLoadScene& request);
    void Perform(const RequestUnloadScene& request);
    void Perform(const RequestUnloadGroup& request);
    void Perform(const RequestUnloadAll& request);
    void UnloadList(std::vector<std::string> scenes, Action callback);

    void Start(Action complete);
    void Complete();
    void ProcessSceneLoadDependency(const std::string& scene);
    void ProcessSceneLoadDependencyRecursive(const std::string& scene, std::set<std::string>& visited);
    void ProcessSceneUnloadDependency(const std::string& scene);
    bool IsInWork(std::string_view scene) const;
    void HandleNext();
    Routine LoadSceneAsync(std::string scene);
    Routine UnloadSceneAsync(std::string scene);
    void OnSceneLoaded(const std::string& scene);
    void OnSceneUnloaded(const std::string& scene);
    void OnSceneFailed(const std::string& scene);
    bool IsHead(std::string_view scene, SceneAction::Type type) const;

    float GeneralPercent(float scenePercent) const;
    float CompletedPercent() const;
    void InvokeUnloadCallbacks(const std::string& scene);
    const SceneLoadInfo* GetSceneLoadInfo(std::string_view scene) const;
    void MakeActive(const std::string& scene);
    void LeaveActive(const std::string& scene);

    std::deque<IRequest> m_requests;
    // A key means that the loader counts the scene as open. The value is null for a scene without
    // a row, so it must be checked before use.
    std::map<std::string, const SceneLoadInfo*, std::less<>> m_loadedScenes;
    // Entries stay after closing, marked Unloaded.
    std::map<std::string, State, std::less<>> m_scenesState;
    // Emptied for a scene when it closes or when a request to open it fails.
    std::map<std::string, std::vector<Action>> m_unloadCallbacks;
    // The head is the action in progress and leaves only when it has ended. A name stands here at
    // most once, which lets IsHead match an event to its action.
    std::vector<SceneAction> m_needToHandle;
    std::vector<std::string> m_activeScenes;
    std::vector<std::string> m_failed;  // scenes of the request in progress that could not be opened
    // Length of m_needToHandle at Start. It stays fixed while the list shrinks, as the divisor for
    // percentages.
    size_t m_generalNeedToHandleCount = 0;
    Action m_handleComplete;
    // Set before the work list is filled and cleared before the closing step runs; while it is
    // true, new requests only queue.
    bool m_isBusy = false;
    Ref<ScenesConfig> m_sceneConfig;

    static Ref<SceneLoader> _instance;
};

}  // namespace VSceneManagement

using VSceneManagement::SceneLoader;
