/*
 * Keeps the open scenes, loads and closes them across frames, and finds objects and components in
 * them. Load and Unload return an operation at once while a task goes on. The operation is
 * completed on success and failure alike, so whoever waits must look at the failure. State holds
 * the open scenes in order of opening and the history of active ones. The persistent scene stands
 * outside that list and is searched and sorted last.
 */
#include "engine/scenes/Scenes.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/graphics/ScenePictures.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Known.h"
#include "engine/objects/Life.h"
#include "engine/objects/TreeReader.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

Event<const std::string&> Scenes::loaded;
Event<const std::string&> Scenes::unloaded;
Event<> Scenes::activeChanged;

namespace {

struct State {
    std::vector<Scene*> open;
    std::vector<Ref<Scene>> activeBefore;  // the last one is active now
    int opened = 0;
    double activeSince = 0;
};

State& Shared() {
    static State* state = new State;
    return *state;
}

}  // namespace

double Clock::timeInScene() {
    return time() - Shared().activeSince;
}

std::span<Scene* const> Scenes::open() {
    return Shared().open;
}

Scene* Scenes::Find(std::string_view name) {
    // A reloaded scene may stand beside its old copy for a moment; the new one counts.
    for (size_t i = Shared().open.size(); i-- > 0;)
        if (Shared().open[i]->name() == name) return Shared().open[i];
    return nullptr;
}

Scene& Scenes::persistent() {
    static Scene* scene = [] {
        auto* made = new Scene;
        made->m_name = "Persistent";
        made->m_number = -1;
        return made;
    }();
    return *scene;
}

Scene& Scenes::Make(const std::string& name) {
    auto* scene = new Scene;
    scene->m_name = name;
    scene->m_number = ++Shared().opened;
    Shared().open.push_back(scene);
    if (Shared().activeBefore.empty()) active(scene);
    return *scene;
}

// References to closed scenes are dropped from the end, so the one active before takes over: with
// A and then B active, closing B makes it A again. With none left it is the persistent scene.
Scene* Scenes::active() {
    auto& before = Shared().activeBefore;
    while (!before.empty() && !before.back()) before.pop_back();
    return before.empty() ? &persistent() : before.back().get();
}

void Scenes::active(Scene* scene) {
    if (!scene || scene == active()) return;
    auto& before = Shared().activeBefore;
    // A scene stands in the history only once: A, B, C becomes B, C, A when A is chosen.
    std::erase_if(before, [scene](auto& one) { return !one || one == scene; });
    before.push_back(scene);
    Shared().activeSince = Clock::time();
    activeChanged();
}

void Scenes::Add(Scene& scene, Object& root) {
    scene.m_roots.push_back(&root);
}

void Scenes::Move(Object& root, Scene& scene) {
    if (root.scene() == &scene) return;
    if (root.parent()) throw std::invalid_argument(root.path() + " has a parent and can't change its scene");
    // Must come before SetScene, while root.scene() still gives the old scene.
    std::erase(root.scene()->m_roots, &root);
    scene.m_roots.push_back(&root);
    Life::SetScene(root, &scene);
}

void Scenes::MakePersistent(Object& root) {
    Move(root, persistent());
}

Scenes::Operation Scenes::Load(const std::string& name) {
    auto operation = std::make_shared<SceneOperation>();
    operation->m_scene = name;
    LoadTask(operation).Forget();
    return operation;
}

Task<> Scenes::LoadTask(Operation operation) {
    const std::string name = operation->m_scene;
    Scene* scene = nullptr;
    try {
        // The worker gets its own copy of the name. The scene is made only once file and pictures
        // are there, so a failure until then leaves no scene to remove.
        Json json = co_await Workers::Run([name] { return Content::ReadJson("scenes/" + name + ".json"); });
        operation->m_progress = 0.5f;
        for (const std::string group : json.value("enlarged", Json::array())) ScenePictures::Enlarge(group);
        if (json.contains("pictures")) co_await ScenePictures::Prepare(name, json["pictures"]);
        co_await NextFrame();
        scene = &Make(name);
        auto roots = TreeReader("scenes/" + name + ".json").ReadScene(*scene, json);
        operation->m_progress = 0.9f;
        scene->m_roots = roots;
        // Caught apart from the rest: an error while objects begin, or later in a listener, is
        // logged and the scene stays open, where the outer catch would delete it.
        try {
            Life::Begin(roots);
        } catch (const std::exception& problem) {
            Log::Error("scene {0}: {1}", name, problem.what());
        }
        operation->m_progress = 1;
        try {
            loaded(name);
        } catch (const std::exception& problem) {
            Log::Error("scene {0} stands, but who waited for it failed: {1}", name, problem.what());
        }
    } catch (const std::exception& problem) {
        operation->m_failure = problem.what();
        if (scene) {
            // The half-made scene leaves the list first, or the check for an empty list below
            // would count it.
            std::erase(Shared().open, scene);
            delete scene;
        }
        std::string text = Format("scene {0} can't be loaded: {1}", name, problem.what());
        if (Shared().open.empty()) Application::Abort(text);  // nobody is left to go on
        Log::Error("{0}", text);
    }
    operation->m_source.Complete();
}

Scenes::Operation Scenes::Unload(const std::string& name) {
    auto operation = std::make_shared<SceneOperation>();
    operation->m_scene = name;
    // The oldest copy goes first.
    auto& open = Shared().open;
    auto found = std::find_if(open.begin(), open.end(), [&](Scene* scene) { return scene->name() == name; });
    if (found == open.end()) {
        operation->m_failure = "scene " + name + " is not open";
        operation->m_source.Complete();
    } else {
        UnloadTask(operation, *found).Forget();
    }
    return operation;
}

Task<> Scenes::UnloadTask(Operation operation, Ref<Scene> scene) {
    // Others may close the scene before the next frame; the reference is then null and the
    // operation fails.
    co_await NextFrame();
    if (scene) {
        Scene* own = scene;
        EndAllIn(*own);
        // Asked before the delete, after which active() already gives the scene that follows.
        bool wasActive = active() == own;
        std::erase(Shared().open, own);
        delete own;
        if (wasActive) {
            Shared().activeSince = Clock::time();
            activeChanged();
        }
        operation->m_progress = 1;
        unloaded(operation->m_scene);
    } else {
        operation->m_failure = "scene " + operation->m_scene + " has been closed already";
    }
    operation->m_source.Complete();
}

// Code that runs while objects end may add new roots, so this goes on until the list is empty. It
// relies on EndDestroyed to take the ended ones out.
void Scenes::EndAllIn(Scene& scene) {
    while (!scene.m_roots.empty()) {
        for (size_t i = 0; i < scene.m_roots.size(); ++i) Destroy(scene.m_roots[i]);
        Life::EndDestroyed();
    }
}

// Goes round again in case the end of persistent objects has opened a scene. Unlike UnloadTask, it
// raises neither unloaded nor activeChanged.
void Scenes::CloseAll() {
    auto& open = Shared().open;
    while (!open.empty() || !persistent().m_roots.empty()) {
        while (!open.empty()) {
            Scene* scene = open.back();
            EndAllIn(*scene);
            std::erase(open, scene);
            delete scene;
        }
        EndAllIn(persistent());
    }
}

// Finding

namespace Finding {

// Gives one component for each class that has any, passing over null entries. The span points into
// a vector that the next call refills.
std::span<Component* const> Samples() {
    static std::vector<Component*> samples;
    static const std::vector<const Class*> classes = Class::All();
    samples.clear();
    for (const Class* type : classes)
        for (Component* one : type->on)
            if (one) {
                samples.push_back(one);
                break;
            }
    return samples;
}

std::span<Component* const> Alike(const Component& sample) {
    return sample.ownClass().on;
}

/// From the topmost parent down.
static std::vector<int> PlaceOf(const Object& object) {
    // Child 3 of root 0 in scene 2 gives -2, 0, 3. Compared from the front, newer scenes come
    // first and parents before their children; the 1 puts persistent objects behind the opened
    // scenes, whose numbers are below 0 here.
    std::vector<int> place;
    for (const Object* at = &object; at; at = at->parent()) place.push_back(at->siblingIndex());
    place.push_back(-object.scene()->number());
    std::reverse(place.begin(), place.end());
    if (object.scene()->number() < 0) place[0] = 1;  // persistent ones come last
    return place;
}

void Sort(std::vector<Component*>& components) {
    // Two on one object keep their order there.
    std::vector<std::pair<std::vector<int>, size_t>> places;
    for (size_t i = 0; i < components.size(); ++i) places.emplace_back(PlaceOf(components[i]->object()), i);
    std::sort(places.begin(), places.end());
    auto unsorted = components;
    for (size_t i = 0; i < places.size(); ++i) components[i] = unsorted[places[i].second];
}

// Searches depth first, and an inactive object hides all below it. If the name fits but the rest
// of the path doesn't, the search goes on among its children and siblings.
static Object* FindBelow(std::span<Object* const> objects, std::string_view name, std::string_view rest) {
    for (Object* object : objects) {
        if (!object->isAlive() || !object->isActiveInTree()) continue;
        if (object->name() == name) {
            Object* found = rest.empty() ? object : object->Child(rest);
            if (found && found->isActiveInTree()) return found;
        }
        if (Object* found = FindBelow(object->children(), name, rest)) return found;
    }
    return nullptr;
}

}  // namespace Finding

Object* FindObject(std::string_view path) {
    if (path.starts_with('/')) path.remove_prefix(1);
    size_t end = std::min(path.find('/'), path.size());
    std::string_view name = path.substr(0, end);
    // For /Car/Wheel the name is Car and the rest Wheel; the leading slash doesn't tie Car to a
    // root. For Car alone end is 3, and the min keeps substr from starting past the end, which
    // would throw.
    std::string_view rest = path.substr(std::min(end + 1, path.size()));
    for (size_t i = Scenes::open().size(); i-- > 0;)
        if (Object* found = Finding::FindBelow(Scenes::open()[i]->roots(), name, rest)) return found;
    return Finding::FindBelow(Scenes::persistent().roots(), name, rest);
}
