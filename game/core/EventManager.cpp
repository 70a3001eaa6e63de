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
    auto& list = m_delegates[record];
    if (list && std::find(list->begin(), list->end(), listener) != list->end()) return;
    Changeable(list).push_back(listener);
}

void EventManager::Remove(std::type_index record, const Listener& listener) {
    auto found = m_delegates.find(record);
    if (found == m_delegates.end()) return;
    if (std::find(found->second->begin(), found->second->end(), listener) != found->second->end())
        std::erase(Changeable(found->second), listener);
}

void EventManager::RemoveAllOf(Component& owner) {
    auto isOwn = [&owner](const Listener& listener) { return listener.owner() == &owner; };
    for (auto& [record, list] : Instance().m_delegates)
        if (std::any_of(list->begin(), list->end(), isOwn)) std::erase_if(Changeable(list), isOwn);
}

void EventManager::Deliver(const GameEvent& record) {
    auto found = m_delegates.find(typeid(record));
    if (found == m_delegates.end()) return;
    std::shared_ptr<Listeners> listeners = found->second;
    for (size_t i = 0; i < listeners->size(); ++i) (*listeners)[i](record);
}

}  // namespace VEventManager
