#include "game/core/EventManager.h"

#include <algorithm>

namespace VEventManager {

EventManager& EventManager::Instance() {
    static EventManager* instance = new EventManager;
    return *instance;
}

EventManager::Listeners& EventManager::Changeable(std::shared_ptr<Listeners>& list) {
    if (!list)
        list = std::make_shared<Listeners>();
    else if (list.use_count() > 1)
        list = std::make_shared<Listeners>(*list);
    return *list;
}

void EventManager::Add(std::type_index record, const Listener& listener) {
    std::lock_guard lock(m_mutex);
    auto& list = m_delegates[record];
    if (list && std::find(list->begin(), list->end(), listener) != list->end()) return;
    Changeable(list).push_back(listener);
}

void EventManager::Remove(std::type_index record, const Listener& listener) {
    std::lock_guard lock(m_mutex);
    auto found = m_delegates.find(record);
    if (found == m_delegates.end()) return;
    if (std::find(found->second->begin(), found->second->end(), listener) != found->second->end())
        std::erase(Changeable(found->second), listener);
}

void EventManager::Deliver(const GameEvent& record) {
    std::shared_ptr<Listeners> listeners;
    {
        std::lock_guard lock(m_mutex);
        auto found = m_delegates.find(typeid(record));
        if (found == m_delegates.end()) return;
        listeners = found->second;
    }
    for (size_t i = 0; i < listeners->size(); ++i) (*listeners)[i](record);
}

}  // namespace VEventManager
