#pragma once

#include <coroutine>
#include <exception>

#include "engine/objects/Component.h"
#include "engine/time/Task.h"
#include "engine/time/Waiting.h"

class RoutineState;

/// Work of a component that goes on over frames: `Routine Door::OpenRoutine() { … co_await NextFrame(); … }`.
/// It runs at once up to its first wait. It ends with its component and when the object is deactivated;
/// disabling only the component does not end it. The returned handle may be dropped, kept to stop it, or
/// awaited; a failure reaches whoever awaits it, or the log.
class Routine {
public:
    class promise_type : public CoroutineMemory {
    public:
        /// Members of a component, or functions whose first argument is one.
        template <class C, class... Arguments>
            requires std::derived_from<std::remove_cvref_t<C>, Component>
        promise_type(C& owner, Arguments&&...) {
            Start(const_cast<std::remove_cvref_t<C>&>(owner));
        }
        template <class C, class... Arguments>
            requires std::derived_from<std::remove_cvref_t<C>, Component>
        promise_type(C* owner, Arguments&&...) {
            Start(*owner);
        }
        /// Lambdas whose first argument is a component. Capture nothing: the lambda ends before the routine.
        template <class L, class C, class... Arguments>
            requires(std::derived_from<std::remove_cvref_t<C>, Component> &&
                     !std::derived_from<std::remove_cvref_t<L>, Component>)
        promise_type(L&, C& owner, Arguments&&...) {
            Start(owner);
        }
        ~promise_type();

        Routine get_return_object() { return Routine(m_state); }
        std::suspend_never initial_suspend() noexcept { return {}; }
        std::suspend_never final_suspend() noexcept { return {}; }
        void unhandled_exception();
        void return_void();
        Stretches& stretches();

    private:
        void Start(Component& owner);
        RoutineState* m_state = nullptr;
    };

    Routine() = default;
    Routine(const Routine& other);
    Routine& operator=(Routine other);
    ~Routine();

    void Stop();
    bool isRunning() const;
    static void StopAll(Component& owner);

    bool await_ready() const { return !isRunning(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) const {
        Await(handle.promise().stretches());
    }
    void await_resume() const;

private:
    friend class Life;
    explicit Routine(RoutineState* state);
    void Await(Stretches& who) const;
    /// Of all components of an object that was deactivated or destroyed.
    static void StopAll(Object& object);

    RoutineState* m_state = nullptr;
};
