#pragma once

#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

/// Whatever may end while others still hold on to it: objects, components, assets.
/// `Ref<T>` notices; its memory stays readable until the destruction stage of the frame is over.
class Living {
public:
    Living() : m_life(new Token{this, 1, true}) {}
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;
    virtual ~Living();

    bool isAlive() const { return m_life->isAlive; }

protected:
    /// From now on every reference tests false.
    void Die() { m_life->isAlive = false; }

private:
    friend class RefBase;
    friend class Copier;

    struct Token {
        Living* who;
        int holders;
        bool isAlive;
    };

    Token* m_life;
    Living* m_copy = nullptr;  // the newest copy of this, while a tree is being copied
    unsigned m_copiedBy = 0;
};

/// What all references share; games use `Ref<T>`.
class RefBase {
public:
    RefBase() = default;
    RefBase(const RefBase& other) : m_life(other.m_life) { Hold(); }
    RefBase(RefBase&& other) noexcept : m_life(std::exchange(other.m_life, nullptr)) {}
    RefBase& operator=(const RefBase& other) {
        RefBase copy(other);
        std::swap(m_life, copy.m_life);
        return *this;
    }
    RefBase& operator=(RefBase&& other) noexcept {
        std::swap(m_life, other.m_life);
        return *this;
    }
    ~RefBase() { Release(); }

    explicit operator bool() const { return m_life && m_life->isAlive; }

    /// Identity, which outlives death: an element still finds itself in a list while it ends.
    bool SameAs(const RefBase& other) const { return m_life == other.m_life; }
    const void* identity() const { return m_life; }

    /// Who was meant, dead or alive; null once the memory is gone.
    Living* who() const { return m_life ? m_life->who : nullptr; }

protected:
    explicit RefBase(const Living* who) : m_life(who ? who->m_life : nullptr) { Hold(); }

private:
    void Hold() {
        if (m_life) ++m_life->holders;
    }
    void Release();

    Living::Token* m_life = nullptr;
};

/// Points to something that may end meanwhile, and then tests false. Small and cheap to copy.
/// Compares like a pointer: a dead reference equals none.
template <class T>
class Ref : public RefBase {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(U* object) : RefBase(ToLiving(object)), m_object(object) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : RefBase(other), m_object(other.m_object) {}

    /// Null once the object has ended.
    T* get() const { return *this ? m_object : nullptr; }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
    operator T*() const { return get(); }

private:
    template <class U>
    friend class Ref;

    /// Interfaces lead to their object as well.
    template <class U>
    static const Living* ToLiving(const U* object) {
        if constexpr (std::is_convertible_v<const U*, const Living*>)
            return object;
        else
            return dynamic_cast<const Living*>(object);
    }

    T* m_object = nullptr;
};

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.identity()); }
};
