/*
 * Keeps coroutines tied to the component that owns them. The coroutine, its handles and its waits
 * share a counted `RoutineState`, which can outlive the coroutine frame; a null `handle` there
 * means the frame is gone. Each wait reports through `stretches`, and `GoOn` resumes the routine
 * later. Finishing, failing and being stopped all end in the promise's destructor, which wakes
 * those who await the routine.
 */
#include "engine/time/Routine.h"

#include <algorithm>
#include <vector>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/time/Waits.h"

/// What the handles of a routine, its waits and the coroutine itself share.
class RoutineState : public Stretches {
public:
    RoutineState(std::coroutine_handle<> handle, Component& owner) : handle(handle), owner(&owner) {}

    void Stop() {
        if (!handle) return;
        isStopped = true;
        // One that ends itself runs on to its next wait.
        if (!isInside) End();
    }
    void GoOn() override {
        if (!handle) return;
        if (isStopped) return End();
        isInside = true;
        handle.resume();
    }
    // A routine that stopped itself can't be destroyed here, as it is still in the middle of
    // suspending. It is queued instead, and `GoOn` then ends it.
    void Suspended() {
        isInside = false;
        if (!isStopped) return;
        Hold();
        Waits::GoOnLater(*this);
    }
    // The handle is cleared first, so a `Stop` from a destructor of the coroutine's locals finds
    // nothing left to end.
    void End() { std::exchange(handle, nullptr).destroy(); }
    // A stopped routine counts as ended even while it still runs on to its next wait.
    bool hasEnded() const override { return !handle || isStopped; }

    std::coroutine_handle<> handle;
    Ref<Component> owner;
    bool isInside = true;  // the first stretch runs in the starting call
    bool isStopped = false;
    bool wasAwaited = false;
    std::exception_ptr failure;
    std::vector<Stretches*> waiting;
};

namespace {

std::vector<RoutineState*>& Running() {
    static auto* running = new std::vector<RoutineState*>;
    return *running;
}

}  // namespace

void Routine::promise_type::Start(Component& owner) {
    m_state = new RoutineState(std::coroutine_handle<promise_type>::from_promise(*this), owner);
    m_state->Hold();
    Running().push_back(m_state);
}

// Reached through `End`, or when the body finishes, because the final suspend never holds the
// frame. Handles may keep the state beyond this, so it must forget the frame and leave the running
// list.
Routine::promise_type::~promise_type() {
    m_state->handle = nullptr;
    std::erase(Running(), m_state);
    auto waiting = std::exchange(m_state->waiting, {});
    // Whoever awaits a routine goes on when it is over, however it ended.
    for (Stretches* who : waiting) Waits::GoOnLater(*who);
    if (m_state->failure && !m_state->wasAwaited) {
        try {
            std::rethrow_exception(m_state->failure);
        } catch (const std::exception& problem) {
            auto* owner = static_cast<Component*>(m_state->owner.who());
            Log::Error("{0} a routine failed: {1}",
                       owner ? owner->object().path() + " " + owner->ownClass().name : std::string(),
                       problem.what());
        } catch (...) {
            Log::Error("a routine failed");
        }
    }
    m_state->Release();
}

// `await_suspend` of tasks and routines calls this, which makes it the sign that the current
// stretch is over.
Stretches& Routine::promise_type::stretches() {
    m_state->Suspended();
    return *m_state;
}
void Routine::promise_type::return_void() {}
void Routine::promise_type::unhandled_exception() {
    m_state->failure = std::current_exception();
}

Routine::Routine(RoutineState* state) : m_state(state) {
    m_state->Hold();
}
Routine::Routine(const Routine& other) : m_state(other.m_state) {
    if (m_state) m_state->Hold();
}
// The parameter is a copy that takes the old state away and releases it, which also makes
// self-assignment harmless.
Routine& Routine::operator=(Routine other) {
    std::swap(m_state, other.m_state);
    return *this;
}
Routine::~Routine() {
    if (m_state) m_state->Release();
}

void Routine::Stop() {
    if (m_state) m_state->Stop();
}

bool Routine::isRunning() const {
    return m_state && !m_state->hasEnded();
}

// `await_ready` lets this be reached only while the routine runs, so `m_state` is not null.
void Routine::Await(Stretches& who) const {
    who.Hold();
    m_state->wasAwaited = true;
    m_state->waiting.push_back(&who);
}

void Routine::await_resume() const {
    if (m_state && m_state->failure) {
        m_state->wasAwaited = true;
        std::rethrow_exception(m_state->failure);
    }
}

void Routine::StopAll(Component& owner) {
    // Stopping a routine erases it from `Running`, so the loop needs a copy. The holds keep states
    // alive that an earlier `Stop` in the same loop has ended.
    auto running = Running();
    for (RoutineState* state : running) state->Hold();
    for (RoutineState* state : running) {
        if (state->owner.who() == &owner) state->Stop();
        state->Release();
    }
}

void Routine::StopAll(Object& object) {
    if (Running().empty()) return;
    auto running = Running();
    for (RoutineState* state : running) state->Hold();
    for (RoutineState* state : running) {
        auto* owner = static_cast<Component*>(state->owner.who());
        // Covers the whole hierarchy under the object. The owner may already be gone, hence the
        // null test.
        if (owner && (&owner->object() == &object || owner->object().IsBelow(object))) state->Stop();
        state->Release();
    }
}
