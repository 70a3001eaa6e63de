#include "game/core/GameComponentsLocator.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"

static const Known<GameComponentsLocator> known("GameComponentsLocator");

Ref<GameComponentsLocator> GameComponentsLocator::s_instance;

void GameComponentsLocator::CreateInstance() {
    if (s_instance) return;
    s_instance = &Create<GameComponentsLocator>("GameComponentsLocator");
    Scenes::MakePersistent(s_instance->object());
    Scenes::unloaded.Add(s_instance.get(), &GameComponentsLocator::SceneUnloaded);
}

bool GameComponentsLocator::Add(std::type_index type, Component* component) {
    if (!component) return false;
    CreateInstance();
    auto [place, isNew] = s_instance->m_dictionary.try_emplace(type, component);
    if (!isNew) Log::Info("the cache already holds an instance of {0}", component->ownClass().name);
    return isNew;
}

void GameComponentsLocator::SceneUnloaded(const std::string&) {
    std::erase_if(m_dictionary, [](auto& entry) { return !entry.second; });
}
