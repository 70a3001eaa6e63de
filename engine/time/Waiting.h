#pragma once

#include <coroutine>
#include <cstddef>
#include <exception>
#include <functional>
#include <utility>

#include "engine/time/Clock.h"

/// Memory for coroutine frames and what belongs to them, reused so that a steady frame asks the heap for
/// none.
struct CoroutineMemory {
    static void* operator new(size_t size);
    static void operator delete(void* memory, size_t size);
};

/// The same for `std::allocate_shared`.
template <class T>
struct CoroutineAllocator {
    using value_type = T;
    CoroutineAllocator() = default;
    template <class U>
    CoroutineAllocator(const CoroutineAllocator<U>&) {}
    T* allocate(size_t count) { return static_cast<T*>(CoroutineMemory::operator new(count * sizeof(T))); }
    void deallocate(T* memory, size_t count) { CoroutineMemory::operator delete(memory, count * sizeof(T)); }
    bool operator==(const CoroutineAllocator&) const = default;
};

/// What a routine and a task have in common: something that runs in stretches between waits.
class Stretches : public CoroutineMemory {
public:
    virtual ~Stretches() = default;

    void Hold() { ++m_holders; }
    void Release();

protected:
    friend class Waits;
    friend class TaskState;

    /// Runs on to the next wait, unless it has ended meanwhile.
    virtual void GoOn() = 0;
    virtual bool hasEnded() const = 0;

private:
    int m_holders = 0;
};

/// Something that a routine or task waits for by being asked once a frame.
class Waiting {
public:
    enum class When { Work, EndOfFrame };

    explicit Waiting(When when = When::Work) : m_when(when) {}
    virtual ~Waiting() = default;

    /// Asked first in the frame after the wait began. What it throws reaches whoever waits.
    virtual bool isOver() = 0;

    bool await_ready() const { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) {
        Begin(handle.promise().stretches());
    }
    void await_resume() const {
        if (m_failure) std::rethrow_exception(m_failure);
    }

private:
    friend class Waits;
    void Begin(Stretches& who);
    bool IsOverOrFailed();
    When m_when;
    std::exception_ptr m_failure;
};

/// `co_await NextFrame();`
class NextFrame : public Waiting {
public:
    bool isOver() override { return true; }
};

/// `co_await EndOfFrame();` One that begins in that stage ends in the next frame.
class EndOfFrame : public Waiting {
public:
    EndOfFrame() : Waiting(When::EndOfFrame) {}
    bool isOver() override { return true; }
};

/// `co_await Until([] { return Config::Instance()->loaded; });` Gives up at least one frame.
class Until : public Waiting {
public:
    explicit Until(std::function<bool()> condition) : m_condition(std::move(condition)) {}
    bool isOver() override { return m_condition(); }

private:
    std::function<bool()> m_condition;
};

/// Scaled seconds, at least one frame.
class Seconds : public Waiting {
public:
    explicit Seconds(double seconds) : m_end(Clock::time() + seconds) {}
    bool isOver() override { return Clock::time() >= m_end; }

private:
    double m_end;
};

/// Real seconds, at least one frame, also while the time scale is 0.
class RealSeconds : public Waiting {
public:
    explicit RealSeconds(double seconds) : m_end(Clock::realTime() + seconds) {}
    bool isOver() override { return Clock::realTime() >= m_end; }

private:
    double m_end;
};
