#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/objects/Ref.h"

/// A method of an object, or a function that belongs to one, ready to be called and compared: the same object
/// and method give equal handlers. Making and calling one asks for no memory, except for functions.
template <class... Arguments>
class Handler {
public:
    template <class T, class B, class R>
    Handler(T* object, R (B::*method)(Arguments...)) : Handler(object, method, 0) {}
    template <class T, class B, class R>
    Handler(T* object, R (B::*method)(Arguments...) const) : Handler(object, method, 0) {}
    /// For handlers that need no argument.
    template <class T, class B, class R>
        requires(sizeof...(Arguments) > 0)
    Handler(T* object, R (B::*method)()) : m_owner(Owner(object)), m_object(object) {
        Remember(method);
        m_call = [](const Handler& handler, Arguments...) {
            (static_cast<T*>(handler.m_object)->*handler.template Method<R (B::*)()>())();
        };
    }
    /// Lives as long as its owner; equal only to its own copies.
    Handler(const Living* owner, std::function<void(Arguments...)> function)
        : m_hasOwner(owner != nullptr),
          m_owner(owner),
          m_function(std::make_shared<std::function<void(Arguments...)>>(std::move(function))) {
        m_call = [](const Handler& handler, Arguments... arguments) { (*handler.m_function)(arguments...); };
    }

    void operator()(Arguments... arguments) const { m_call(*this, arguments...); }

    /// False once the object behind it has ended.
    bool isAlive() const { return !m_hasOwner || m_owner; }

    bool operator==(const Handler& other) const {
        return m_object == other.m_object && m_method == other.m_method && m_function == other.m_function &&
               m_owner.SameAs(other.m_owner);
    }

private:
    template <class T, class M>
    Handler(T* object, M method, int)
        : m_owner(Owner(object)), m_object(const_cast<std::remove_const_t<T>*>(object)) {
        Remember(method);
        m_call = [](const Handler& handler, Arguments... arguments) {
            (static_cast<T*>(handler.m_object)->*handler.template Method<M>())(arguments...);
        };
    }

    template <class T>
    Ref<const Living> Owner(const T* object) {
        if constexpr (std::is_convertible_v<const T*, const Living*>) {
            m_hasOwner = true;
            return Ref<const Living>(object);
        } else {
            return {};
        }
    }
    template <class M>
    void Remember(M method) {
        static_assert(sizeof(M) <= sizeof(m_method));
        std::memcpy(m_method.data(), &method, sizeof(M));
    }
    template <class M>
    M Method() const {
        M method;
        std::memcpy(&method, m_method.data(), sizeof(M));
        return method;
    }

    bool m_hasOwner = false;
    Ref<const Living> m_owner;
    void* m_object = nullptr;
    std::array<char, 2 * sizeof(void*)> m_method = {};
    std::shared_ptr<std::function<void(Arguments...)>> m_function;
    void (*m_call)(const Handler&, Arguments...) = nullptr;
};

/// Calls that content has bound to an event: a method by path and name, with no argument, a fixed one or the
/// event's own. See Description.h for how they are written.
class BoundCalls {
public:
    struct Call;

    BoundCalls();
    BoundCalls(const BoundCalls&) = delete;
    BoundCalls& operator=(const BoundCalls&) = delete;
    ~BoundCalls();

    bool isEmpty() const { return m_calls.empty(); }

protected:
    friend class EventType;

    /// `argument` points to the event's own argument of the given type, or to nothing.
    void CallAll(const void* argument, const std::type_info* type) const;

    std::vector<std::unique_ptr<Call>> m_calls;
};

/// Something that others may hear: code adds handlers by object and method, content binds calls.
template <class... Arguments>
class Event : public BoundCalls {
    static_assert(sizeof...(Arguments) <= 1, "an event carries one record at most");

public:
    template <class T, class M>
    void Add(T* object, M method) {
        Add(Handler<Arguments...>(object, method));
    }
    template <class T, class M>
    void Remove(T* object, M method) {
        Remove(Handler<Arguments...>(object, method));
    }
    /// Adding a handler twice does nothing.
    void Add(Handler<Arguments...> handler) {
        for (auto& known : m_handlers)
            if (known == handler) return;
        m_handlers.push_back(std::move(handler));
    }
    void Remove(const Handler<Arguments...>& handler) { std::erase(m_handlers, handler); }
    /// Forgets what code has added; what content has bound stays.
    void RemoveAll() { m_handlers.clear(); }

    bool hasHandlers() const { return !m_handlers.empty() || !isEmpty(); }

    /// Calls content's calls, then the handlers in the order in which they were added. Adding and removing
    /// inside a handler counts from the next call on.
    void operator()(Arguments... arguments) const {
        if (!isEmpty()) {
            if constexpr (sizeof...(Arguments) == 1)
                (CallAll(&arguments, &typeid(std::remove_cvref_t<Arguments>)), ...);
            else
                CallAll(nullptr, nullptr);
        }
        if (m_handlers.empty()) return;
        if (m_handlers.size() == 1) {
            auto handler = m_handlers.front();
            if (handler.isAlive()) handler(arguments...);
            return;
        }
        auto handlers = m_handlers;
        for (auto& handler : handlers)
            if (handler.isAlive()) handler(arguments...);
    }

private:
    std::vector<Handler<Arguments...>> m_handlers;
};
