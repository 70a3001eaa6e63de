#pragma once

#include <atomic>
#include <coroutine>
#include <exception>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include "engine/time/Waiting.h"

/// The part of a task that does not depend on its result.
class TaskState {
public:
    virtual ~TaskState();

    bool isDone() const { return m_isDone; }
    bool hasFailed() const { return m_isDone && m_failure; }
    void Fail(std::exception_ptr failure);
    /// Throws the failure, if there is one.
    void Check();

    void Await(Stretches& who);

protected:
    /// False when it was complete before; then nothing changes.
    bool Begin();
    void Finish();

private:
    void GoOn();

    std::mutex m_mutex;
    std::atomic<bool> m_isTaken = false;
    std::atomic<bool> m_isDone = false;
    bool m_wasSeen = false;
    std::exception_ptr m_failure;
    std::vector<Stretches*> m_waiting;
};

template <class T>
class TaskResult : public TaskState {
public:
    void Complete(T value) {
        if (!Begin()) return;
        m_value.emplace(std::move(value));
        Finish();
    }
    T& Result() {
        Check();
        return *m_value;
    }

private:
    std::optional<T> m_value;
};

template <>
class TaskResult<void> : public TaskState {
public:
    void Complete() {
        if (Begin()) Finish();
    }
    void Result() { Check(); }
};

template <class T>
std::shared_ptr<TaskResult<T>> NewTaskResult() {
    return std::allocate_shared<TaskResult<T>>(CoroutineAllocator<TaskResult<T>>());
}

template <class T>
class Task;

/// A task that is completed by hand, from any thread. A second completion is ignored.
template <class T = void>
class TaskSource {
public:
    TaskSource() : m_state(NewTaskResult<T>()) {}

    Task<T> task() const { return Task<T>(m_state); }
    bool isDone() const { return m_state->isDone(); }
    template <class... V>
    void Complete(V&&... value) const {
        m_state->Complete(std::forward<V>(value)...);
    }
    void Fail(std::exception_ptr failure) const { m_state->Fail(failure); }

private:
    std::shared_ptr<TaskResult<T>> m_state;
};

template <class T>
class TaskPromise;

/// Work that goes on over frames and brings a result or a failure to whoever awaits it. As a coroutine it
/// runs at once up to its first wait, and goes on even when the component that began it has ended: check your
/// references after each wait. Awaiting a complete task costs no frame. Waits end on the main thread.
template <class T = void>
class [[nodiscard]] Task {
public:
    using promise_type = TaskPromise<T>;

    Task() = default;
    explicit Task(std::shared_ptr<TaskResult<T>> state) : m_state(std::move(state)) {}

    /// A task that is complete already.
    template <class... V>
    static Task Done(V&&... value) {
        TaskSource<T> source;
        source.Complete(std::forward<V>(value)...);
        return source.task();
    }

    explicit operator bool() const { return m_state != nullptr; }
    bool isDone() const { return m_state->isDone(); }
    bool hasFailed() const { return m_state->hasFailed(); }
    /// Throws the failure of a failed task.
    decltype(auto) Result() const { return m_state->Result(); }
    /// For tasks that nobody waits for: a failure is logged.
    void Forget() const {}

    bool await_ready() const { return m_state->isDone(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) const {
        m_state->Await(handle.promise().stretches());
    }
    T await_resume() const {
        if constexpr (std::is_void_v<T>)
            m_state->Result();
        else if constexpr (std::is_copy_constructible_v<T>)
            return m_state->Result();
        else
            return std::move(m_state->Result());
    }

private:
    std::shared_ptr<TaskResult<T>> m_state;
};

class TaskStretches : public Stretches {
public:
    explicit TaskStretches(std::coroutine_handle<> handle) : m_handle(handle) {}
    void End() { m_handle = nullptr; }

protected:
    void GoOn() override {
        if (m_handle) m_handle.resume();
    }
    bool hasEnded() const override { return !m_handle; }

private:
    std::coroutine_handle<> m_handle;
};

template <class T>
class TaskPromiseBase : public CoroutineMemory {
public:
    TaskPromiseBase(std::coroutine_handle<> handle) : m_stretches(new TaskStretches(handle)) {
        m_stretches->Hold();
    }
    ~TaskPromiseBase() {
        m_stretches->End();
        m_stretches->Release();
    }
    Stretches& stretches() { return *m_stretches; }
    Task<T> get_return_object() { return Task<T>(m_state); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void unhandled_exception() { m_state->Fail(std::current_exception()); }

protected:
    std::shared_ptr<TaskResult<T>> m_state = NewTaskResult<T>();

private:
    TaskStretches* m_stretches;
};

template <class T>
class TaskPromise : public TaskPromiseBase<T> {
public:
    TaskPromise() : TaskPromiseBase<T>(std::coroutine_handle<TaskPromise>::from_promise(*this)) {}
    void return_value(T value) { this->m_state->Complete(std::move(value)); }
};

template <>
class TaskPromise<void> : public TaskPromiseBase<void> {
public:
    TaskPromise() : TaskPromiseBase<void>(std::coroutine_handle<TaskPromise>::from_promise(*this)) {}
    void return_void() { m_state->Complete(); }
};

/// Lets one holder at a time pass: `auto turn = co_await lock.Enter();`
class AsyncLock {
public:
    class Turn {
    public:
        explicit Turn(AsyncLock* lock) : m_lock(lock) {}
        Turn(Turn&& other) noexcept : m_lock(std::exchange(other.m_lock, nullptr)) {}
        ~Turn() {
            if (m_lock) m_lock->Leave();
        }

    private:
        AsyncLock* m_lock;
    };

    Task<Turn> Enter();

private:
    void Leave();
    bool m_isTaken = false;
    std::vector<TaskSource<>> m_queue;
};

/// Threads for work that needs no game object. The answer arrives on the main thread. While time is driven by
/// hand, the work is done inside the call.
class Workers {
public:
    static Task<> Run(std::function<void()> work);
    template <class F, class T = std::invoke_result_t<F>>
        requires(!std::is_void_v<T>)
    static Task<T> Run(F work) {
        TaskSource<T> source;
        Add([source, work = std::move(work)]() mutable {
            try {
                source.Complete(work());
            } catch (...) {
                source.Fail(std::current_exception());
            }
        });
        return source.task();
    }

private:
    static void Add(std::function<void()> work);
};
