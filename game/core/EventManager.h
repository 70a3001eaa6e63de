#pragma once

#include <array>
#include <cstring>
#include <map>
#include <memory>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/objects/Component.h"

/// Base of every record that the bus carries.
class GameEvent {
public:
    virtual ~GameEvent() = default;
};

namespace VEventManager {

/// The one bus over which components tell each other what happened, on the main thread. A record reaches, at
/// once and in the order of subscription, the handlers of its exact class. Components subscribe with
/// `Listen`.
class EventManager {
public:
    static EventManager& Instance();

    /// For listeners that are no components, and remove the same handler themselves.
    template <class T, class B, class Record>
    static void AddListener(T* object, void (B::*method)(const Record&)) {
        Instance().Add(typeid(Record), Listener(object, method));
    }
    template <class T, class B, class Record>
    static void RemoveListener(T* object, void (B::*method)(const Record&)) {
        Instance().Remove(typeid(Record), Listener(object, method));
    }

    /// See `::Listen`.
    template <class T, class B, class Record>
    static void Listen(T* component, void (B::*method)(const Record&)) {
        Instance().Add(typeid(Record), Listener(component, method, component));
        component->WhenSwitchedOff(&RemoveAllOf);
    }

    /// Returns when the last handler has returned. One that throws keeps the record from those behind it.
    static void Raise(const GameEvent& record) { Instance().Deliver(record); }

private:
    /// An object and one of its methods; equal when both are.
    class Listener {
    public:
        template <class T, class B, class Record>
        Listener(T* object, void (B::*method)(const Record&), Component* owner = nullptr)
            : m_object(static_cast<B*>(object)), m_owner(owner), m_livingOwner(owner) {
            static_assert(std::is_base_of_v<GameEvent, Record>);
            std::memcpy(m_method.data(), &method, sizeof(method));
            m_call = [](const Listener& self, const GameEvent& record) {
                void (B::*own)(const Record&);
                std::memcpy(&own, self.m_method.data(), sizeof(own));
                (static_cast<B*>(self.m_object)->*own)(static_cast<const Record&>(record));
            };
        }
        void operator()(const GameEvent& record) const {
            if (!m_owner || m_livingOwner) m_call(*this, record);
        }
        const Component* owner() const { return m_owner; }
        bool operator==(const Listener& other) const {
            return m_object == other.m_object && m_method == other.m_method;
        }

    private:
        void* m_object;
        const Component* m_owner;
        Ref<Component> m_livingOwner;
        std::array<char, 2 * sizeof(void*)> m_method = {};
        void (*m_call)(const Listener&, const GameEvent&);
    };
    using Listeners = std::vector<Listener>;

    void Add(std::type_index record, const Listener& listener);
    void Remove(std::type_index record, const Listener& listener);
    static void RemoveAllOf(Component& owner);
    void Deliver(const GameEvent& record);
    /// A list that no delivery walks right now, so that it may be changed.
    static Listeners& Changeable(std::shared_ptr<Listeners>& list);

    std::map<std::type_index, std::shared_ptr<Listeners>> m_delegates;
};

}  // namespace VEventManager

using VEventManager::EventManager;

/// In `OnEnable`: `Listen(this, &PlayerPlate::OnProfileUpdated);` The handler's record names what is heard.
/// The subscription ends by itself when the component is disabled or destroyed.
template <class T, class B, class Record>
void Listen(T* component, void (B::*method)(const Record&)) {
    EventManager::Listen(component, method);
}
