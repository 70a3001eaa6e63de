/*
 * Turns requests to open and close scenes into lists of single loads and unloads and works through
 * them one at a time. A request waits in m_requests until m_isBusy is false; then its Perform
 * usually fills m_needToHandle and calls Start. HandleNext begins the head action, OnSceneLoaded,
 * OnSceneUnloaded or OnSceneFailed takes it off and calls HandleNext again, and the empty list
 * leads to Complete, which runs the request's closing step and fetches the next request. Actions
 * that need no work pass through without waiting a frame, so callbacks can run before the
 * requesting call returns.
 */
#include "game/core/scenes/SceneLoader.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/ui/effects/Afterimage.h"

namespace VSceneManagement {

static const Known<SceneLoader> known("SceneLoader");

Ref<SceneLoader> SceneLoader::_instance;

namespace {

/// Who fails here must not hold up the scenes that others wait for.
void Tell(const auto& listener, const auto&... arguments) {
    try {
        listener(arguments...);
    } catch (const std::exception& problem) {
        Log::Error("somebody who waited for a scene failed: {0}", problem.what());
    }
}

void Run(const SceneLoader::Action& action) {
    if (action) Tell(action);
}

}  // namespace

std::string SceneLoader::State::ToString() const {
    return Format("{0}: {1}%", EnumName(status), progressPercent);
}

SceneLoader& SceneLoader::instance() {
    if (!_instance) CreateInstance();
    return *_instance;
}

void SceneLoader::CreateInstance() {
    _instance = &Create<SceneLoader>("SceneLoader");
    Scenes::MakePersistent(_instance->object());
    _instance->Init();
}

void SceneLoader::Init() {
    m_sceneConfig = Load<ScenesConfig>("ScenesConfig");
    if (m_sceneConfig)
        m_sceneConfig->UpdateSceneInfoDictionaries();
    else
        Log::Error("Can't find ScenesConfig - place ScenesConfig asset to root of Resources folder!");
    Scenes::loaded.Add(this, &SceneLoader::OnSceneLoaded);
    Scenes::unloaded.Add(this, &SceneLoader::OnSceneUnloaded);
    InitScenesList();
    LoadRequirementsForInitialScenes();
}

void SceneLoader::InitScenesList() {
    for (Scene* scene : Scenes::open()) m_loadedScenes[scene->name()] = GetSceneLoadInfo(scene->name());
}

void SceneLoader::OnDestroy() {
    Scenes::loaded.Remove(this, &SceneLoader::OnSceneLoaded);
    Scenes::unloaded.Remove(this, &SceneLoader::OnSceneUnloaded);
}

const SceneLoadInfo* SceneLoader::GetSceneLoadInfo(std::string_view scene) const {
    return m_sceneConfig ? m_sceneConfig->GetSceneLoadInfo(scene) : nullptr;
}

SceneLoader::State SceneLoader::GetSceneState(std::string_view scene) const {
    auto found = m_scenesState.find(scene);
    return found == m_scenesState.end() ? State() : found->second;
}

// Requests

void SceneLoader::LoadScene(const std::string& scene, Action loadingCallback, bool reloadIfExists) {
    LoadScene(scene, std::move(loadingCallback), nullptr, reloadIfExists);
}

void SceneLoader::LoadScene(const std::string& scene, Action loadingCallback, Action unloadingCallback,
                            bool reloadIfExists, Action failedCallback) {
    AddRequest(RequestLoadScene{scene, std::move(loadingCallback), std::move(unloadingCallback),
                                std::move(failedCallback), reloadIfExists});
}

void SceneLoader::UnloadScene(const std::string& scene, Action callback) {
    AddRequest(RequestUnloadScene{scene, std::move(callback)});
}

void SceneLoader::UnloadGroup(const std::string& groupId, Action callback) {
    AddRequest(RequestUnloadGroup{groupId, std::move(callback)});
}

void SceneLoader::UnloadAll(Action callback) {
    AddRequest(RequestUnloadAll{std::move(callback)});
}

void SceneLoader::AddRequest(IRequest request) {
    m_requests.push_back(std::move(request));
    PerformNextRequest();
}

void SceneLoader::PerformNextRequest() {
    if (m_isBusy || m_requests.empty()) return;
    // Taken out of the queue before it runs, because Perform can add requests and start the next
    // one from inside.
    IRequest request = std::move(m_requests.front());
    m_requests.pop_front();
    std::visit([this](auto& own) { Perform(own); }, request);
}

void SceneLoader::Perform(const RequestLoadScene& request) {
    // Registered before the check, so that on a reload it belongs to the copy about to close; the
    // second load passes nullptr in its place.
    AddUnloadCallback(request.scene, request.unloadingCallback);
    if (!m_loadedScenes.contains(request.scene)) {
        m_isBusy = true;
        m_needToHandle.clear();
        ProcessSceneLoadDependency(request.scene);
        Start([this, request] {
            // Only the scene asked for decides: if merely a dependent one failed, the request
            // still counts as opened.
            bool hasFailed = std::find(m_failed.begin(), m_failed.end(), request.scene) != m_failed.end();
            if (hasFailed) {
                m_unloadCallbacks.erase(request.scene);
                Run(request.failedCallback);
                return;
            }
            Tell(OnLoadingComplete, request.scene);
            Run(request.loadingCallback);
        });
    } else if (request.reloadIfExists) {
        // The unload goes to the back of the queue, and the load to the back again once that is
        // done. With B and C waiting when A reloads, the order is B, C, unload A, load A, unless
        // more requests come in meanwhile.
        UnloadScene(request.scene, [this, request] {
            LoadScene(request.scene, request.loadingCallback, nullptr, true, request.failedCallback);
        });
        PerformNextRequest();
    } else {
        // The scene stays as it is, so the callback runs at once, with no work list and no
        // OnLoadingComplete.
        Run(request.loadingCallback);
        PerformNextRequest();
    }
}

// A scene that isn't open needs no special case: HandleNext passes it straight to OnSceneUnloaded,
// so the callback runs all the same. Dependents that close with it are told through
// OnUnloadingPartComplete but not through OnUnloadingComplete.
void SceneLoader::Perform(const RequestUnloadScene& request) {
    m_isBusy = true;
    m_needToHandle.clear();
    ProcessSceneUnloadDependency(request.scene);
    Start([this, request] {
        Tell(OnUnloadingComplete, request.scene);
        Run(request.unloadingCallback);
    });
}

void SceneLoader::Perform(const RequestUnloadGroup& request) {
    // Names are gathered first, since m_loadedScenes shrinks while they close. A scene without a
    // row has no group and is left out.
    std::vector<std::string> scenes;
    for (auto& [name, info] : m_loadedScenes)
        if (info && info->groupId == request.groupId) scenes.push_back(name);
    UnloadList(std::move(scenes), request.callback);
}

void SceneLoader::Perform(const RequestUnloadAll& request) {
    std::vector<std::string> scenes;
    for (auto& [name, info] : m_loadedScenes) scenes.push_back(name);
    UnloadList(std::move(scenes), request.callback);
}

// Closes just the scenes named, without following their dependencies. An empty list completes at
// once and still runs the callback.
void SceneLoader::UnloadList(std::vector<std::string> scenes, Action callback) {
    m_isBusy = true;
    m_needToHandle.clear();
    for (auto& scene : scenes) m_needToHandle.push_back({scene, SceneAction::Type::Unload});
    Start([this, scenes = std::move(scenes), callback = std::move(callback)] {
        for (auto& scene : scenes) Tell(OnUnloadingComplete, scene);
        Run(callback);
    });
}

void SceneLoader::LoadRequirementsForInitialScenes() {
    m_isBusy = true;
    m_needToHandle.clear();
    for (auto& [name, info] : m_loadedScenes) ProcessSceneLoadDependency(name);
    // Kept apart from m_needToHandle, which is empty by the time they are announced. The scenes
    // that were open already are among them.
    std::vector<std::string> scenes;
    for (auto& action : m_needToHandle) scenes.push_back(action.sceneName);
    Start([this, scenes] {
        for (auto& scene : scenes) Tell(OnLoadingComplete, scene);
    });
}

// The work list of one request

/// The list is complete: its actions follow one another, then comes `complete`.
void SceneLoader::Start(Action complete) {
    m_failed.clear();
    m_generalNeedToHandleCount = m_needToHandle.size();
    m_handleComplete = std::move(complete);
    HandleNext();
}

void SceneLoader::Complete() {
    // Free before anybody hears of it, since listeners ask for more.
    m_isBusy = false;
    // Moved out first, as the callback can set off another request whose Start fills
    // m_handleComplete again.
    Run(std::exchange(m_handleComplete, nullptr));
    PerformNextRequest();
}

bool SceneLoader::IsInWork(std::string_view scene) const {
    return std::any_of(m_needToHandle.begin(), m_needToHandle.end(),
                       [&](auto& action) { return action.sceneName == scene; });
}

void SceneLoader::ProcessSceneLoadDependency(const std::string& scene) {
    std::set<std::string> visited;
    ProcessSceneLoadDependencyRecursive(scene, visited);
}

/// Required scenes come before the scene, dependent ones after it. Each is handled once, at its first place,
/// and a scene that leads back to itself ends the walk.
void SceneLoader::ProcessSceneLoadDependencyRecursive(const std::string& scene,
                                                      std::set<std::string>& visited) {
    // The visited set is needed beside IsInWork because a scene enters the list only after what it
    // requires. If A requires B and B requires A, the second A isn't in the list yet; visited
    // stops it, and the list becomes B, A.
    if (IsInWork(scene) || !visited.insert(scene).second) return;
    const SceneLoadInfo* info = GetSceneLoadInfo(scene);
    if (info)
        for (auto& one : info->requires_) ProcessSceneLoadDependencyRecursive(one, visited);
    m_needToHandle.push_back({scene, SceneAction::Type::Load});
    if (info)
        for (auto& one : info->dependencies) ProcessSceneLoadDependencyRecursive(one, visited);
}

void SceneLoader::ProcessSceneUnloadDependency(const std::string& scene) {
    if (IsInWork(scene)) return;
    // Added before its dependents are walked, so IsInWork alone ends a circle.
    m_needToHandle.push_back({scene, SceneAction::Type::Unload});
    if (const SceneLoadInfo* info = GetSceneLoadInfo(scene))
        for (auto& one : info->dependencies) ProcessSceneUnloadDependency(one);
}

void SceneLoader::HandleNext() {
    if (m_needToHandle.empty()) return Complete();
    SceneAction action = m_needToHandle.front();
    bool isOpen = m_loadedScenes.contains(action.sceneName);
    // An open scene counts as loaded without being opened again, though setActiveAfterLoading
    // makes it the active one once more.
    if (action.type == SceneAction::Type::Load)
        isOpen ? OnSceneLoaded(action.sceneName) : void(LoadSceneAsync(action.sceneName));
    else
        isOpen ? void(UnloadSceneAsync(action.sceneName)) : OnSceneUnloaded(action.sceneName);
}

// With 4 actions, 1 done and the head at 50 percent, this is 100 / 4 * 1 + 50 / 4 = 37.5. The list
// must still hold the head, and the count can't be zero, as an empty list goes straight to
// Complete.
float SceneLoader::GeneralPercent(float scenePercent) const {
    auto all = static_cast<float>(m_generalNeedToHandleCount);
    auto done = static_cast<float>(m_generalNeedToHandleCount - m_needToHandle.size());
    return 100 / all * done + scenePercent / all;
}

/// After the head was taken from the list.
float SceneLoader::CompletedPercent() const {
    // Exactly 100 at the end, whatever rounding would make of 100 / 3 * 3.
    return m_needToHandle.empty() ? 100 : GeneralPercent(0);
}

// Takes the name by value, since the coroutine outlives the caller's string. Success is not
// handled here but in OnSceneLoaded, called by Scenes::loaded; only failure is passed on at the
// end.
Routine SceneLoader::LoadSceneAsync(std::string scene) {
    const auto afterimage = Afterimage::Hold();
    auto operation = Scenes::Load(scene);
    m_scenesState[scene] = {Status::Loading, 0};
    while (!operation->isDone()) {
        co_await NextFrame();
        float percent = operation->progress() * 100;
        // The last step is left to OnSceneLoaded; a report from here after the head was taken off
        // would count towards the next action and overwrite the Loaded state.
        if (operation->isDone() || percent >= 100) continue;
        m_scenesState[scene] = {Status::Loading, percent};
        Tell(OnSceneLoadProgressUpdate, SceneProgress{scene, percent, GeneralPercent(percent)});
        Tell(OnGeneralSceneLoadProgressUpdate, GeneralPercent(percent));
    }
    if (operation->hasFailed()) OnSceneFailed(scene);
}

Routine SceneLoader::UnloadSceneAsync(std::string scene) {
    const auto afterimage = Afterimage::Hold();
    LeaveActive(scene);
    auto operation = Scenes::Unload(scene);
    m_scenesState[scene] = {Status::Unloading, 0};
    while (!operation->isDone()) {
        co_await NextFrame();
        float percent = operation->progress() * 100;
        if (operation->isDone() || percent >= 100) continue;
        m_scenesState[scene] = {Status::Unloading, percent};
        Tell(OnSceneUnloadProgressUpdate, SceneProgress{scene, percent, GeneralPercent(percent)});
        Tell(OnGeneralSceneUnloadProgressUpdate, GeneralPercent(percent));
    }
    // A scene that somebody else has closed is closed all the same.
    if (operation->hasFailed()) OnSceneUnloaded(scene);
}

bool SceneLoader::IsHead(std::string_view scene, SceneAction::Type type) const {
    return !m_needToHandle.empty() && m_needToHandle.front().sceneName == scene &&
           m_needToHandle.front().type == type;
}

void SceneLoader::OnSceneLoaded(const std::string& name) {
    // Scenes opened by others, or reported twice, aren't the head and must not advance the list.
    if (!IsHead(name, SceneAction::Type::Load)) return;
    std::string scene = name;
    const SceneLoadInfo* info = GetSceneLoadInfo(scene);
    if (info && info->setActiveAfterLoading) MakeActive(scene);
    // The head goes before progress is told: of 4 actions, the first then gives 25 percent. The
    // state is written only after the events, so a listener that calls GetSceneState still sees
    // the earlier one.
    m_needToHandle.erase(m_needToHandle.begin());
    Tell(OnSceneLoadProgressUpdate, SceneProgress{scene, 100, CompletedPercent()});
    Tell(OnGeneralSceneLoadProgressUpdate, CompletedPercent());
    Tell(OnLoadingPartComplete, scene);
    m_loadedScenes[scene] = info;
    m_scenesState[scene] = {Status::Loaded, 100};
    HandleNext();
}

void SceneLoader::OnSceneUnloaded(const std::string& name) {
    if (!IsHead(name, SceneAction::Type::Unload)) return;
    std::string scene = name;
    m_needToHandle.erase(m_needToHandle.begin());
    Tell(OnSceneUnloadProgressUpdate, SceneProgress{scene, 100, CompletedPercent()});
    Tell(OnGeneralSceneUnloadProgressUpdate, CompletedPercent());
    Tell(OnUnloadingPartComplete, scene);
    m_loadedScenes.erase(scene);
    m_scenesState[scene] = {Status::Unloaded, 0};
    // Comes after the state is written, so callbacks see the scene as Unloaded. The loader is
    // still busy, so a request they make waits its turn.
    InvokeUnloadCallbacks(scene);
    HandleNext();
}

// The rest of the list goes on after a failure; m_failed keeps the name for the request's closing
// step.
void SceneLoader::OnSceneFailed(const std::string& scene) {
    if (!IsHead(scene, SceneAction::Type::Load)) return;
    m_failed.push_back(scene);
    m_needToHandle.erase(m_needToHandle.begin());
    m_scenesState[scene] = {Status::Unloaded, 0};
    Tell(OnGeneralSceneLoadProgressUpdate, CompletedPercent());
    HandleNext();
}

void SceneLoader::AddUnloadCallback(const std::string& scene, Action callback) {
    if (callback) m_unloadCallbacks[scene].push_back(std::move(callback));
}

void SceneLoader::InvokeUnloadCallbacks(const std::string& scene) {
    // Taken out first, so a callback that registers itself again waits for the next closing
    // instead of changing the list being walked.
    auto callbacks = std::exchange(m_unloadCallbacks[scene], {});
    for (auto& callback : callbacks) Run(callback);
}

void SceneLoader::MakeActive(const std::string& scene) {
    // The list works as a stack with each name once. If A and then B became active, closing B
    // hands back to A.
    std::erase(m_activeScenes, scene);
    m_activeScenes.push_back(scene);
    Scenes::active(Scenes::Find(scene));
}

void SceneLoader::LeaveActive(const std::string& scene) {
    // Names whose scene has gone by other means are dropped too, since there would be nothing to
    // make active.
    std::erase_if(m_activeScenes, [&](const std::string& one) { return one == scene || !Scenes::Find(one); });
    if (!m_activeScenes.empty()) Scenes::active(Scenes::Find(m_activeScenes.back()));
}

}  // namespace VSceneManagement
