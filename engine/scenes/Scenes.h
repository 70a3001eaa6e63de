#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/objects/Event.h"
#include "engine/objects/Object.h"
#include "engine/time/Task.h"

/// An open scene: a list of root objects.
class Scene : public Living {
public:
    const std::string& name() const { return m_name; }
    std::span<Object* const> roots() const { return m_roots; }
    /// Grows with each scene that opens.
    int number() const { return m_number; }

private:
    friend class Scenes;
    friend class Object;
    friend class Life;
    std::string m_name;
    std::vector<Object*> m_roots;
    int m_number = 0;
};

/// A scene that loads or unloads over some frames. `co_await operation->task();` or ask it.
class SceneOperation {
public:
    const std::string& scene() const { return m_scene; }
    /// From 0 to 1.
    float progress() const { return m_progress; }
    bool isDone() const { return m_source.isDone(); }
    bool hasFailed() const { return !m_failure.empty(); }
    const std::string& failure() const { return m_failure; }
    /// Completes when the operation is over, also without success.
    Task<> task() const { return m_source.task(); }

private:
    friend class Scenes;
    std::string m_scene;
    float m_progress = 0;
    std::string m_failure;
    TaskSource<> m_source;
};

/// Opens and closes scenes beside each other.
class Scenes {
public:
    using Operation = std::shared_ptr<SceneOperation>;

    /// Takes at least one frame; a failed load leaves nothing behind.
    static Operation Load(const std::string& name);
    static Operation Unload(const std::string& name);
    /// An empty scene made at run time.
    static Scene& Make(const std::string& name);

    static std::span<Scene* const> open();
    static Scene* Find(std::string_view name);
    /// New objects without a parent go there. When it closes, the one active before takes over.
    static Scene* active();
    static void active(Scene* scene);

    /// For what outlives every scene.
    static Scene& persistent();
    static void MakePersistent(Object& root);
    static void Move(Object& root, Scene& scene);
    /// Ends all objects at once, persistent ones last, with what they create meanwhile. For the end of the
    /// program.
    static void CloseAll();

    /// After everything in a scene was created and enabled, before its first runs. The first of all is the
    /// moment to make what every scene relies on.
    static Event<const std::string&> loaded;
    static Event<const std::string&> unloaded;
    static Event<> activeChanged;

private:
    friend class TreeReader;
    static void Add(Scene& scene, Object& root);
    /// Also what they create meanwhile.
    static void EndAllIn(Scene& scene);
    static Task<> LoadTask(Operation operation);
    static Task<> UnloadTask(Operation operation, Ref<Scene> scene);
};

// Finding over all scenes: scene opened last first, then hierarchy, persistent objects last.

/// The first component of a class or interface that is on.
template <class T>
T* Find();
template <class T>
std::vector<T*> FindAll();
/// An active object by name, or by a path whose first part is any active object.
Object* FindObject(std::string_view path);

#include "engine/scenes/Finding.inl"
