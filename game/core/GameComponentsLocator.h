#pragma once

#include <map>
#include <string>
#include <typeindex>

#include "engine/objects/Component.h"
#include "engine/scenes/Scenes.h"

/// Finds a component by class on the first request and remembers it, without keeping it alive, until a scene
/// closes and finds it gone.
class GameComponentsLocator : public Component {
public:
    /// Runs at start, and before any look-up at the latest.
    static void CreateInstance();

    /// None while no such component is on in an open scene, and none from the end of a found one until the
    /// next scene closes.
    template <class T>
    static T* Get() {
        CreateInstance();
        auto& known = s_instance->m_dictionary;
        auto found = known.find(typeid(T));
        if (found != known.end()) return static_cast<T*>(found->second.get());
        T* component = Find<T>();
        return Add(typeid(T), component) ? component : nullptr;
    }

    static bool Add(std::type_index type, Component* component);
    template <class T>
    static bool Remove() {
        return s_instance && s_instance->m_dictionary.erase(typeid(T)) > 0;
    }

    void SceneUnloaded(const std::string& scene);

private:
    static Ref<GameComponentsLocator> s_instance;
    std::map<std::type_index, Ref<Component>> m_dictionary;
};
