/*
 * Keeps the lists of waiting coroutines and resumes those whose wait is over. `co_await` leads
 * through `Begin` to `Waits::Add`, and `Waits::GoOn` asks the waiters of one stage. Only the list
 * behind `GoOnLater` has a lock, so `Add` and `GoOn` must share one thread. Coroutine frames are
 * reused through free lists, one set per thread.
 */
#include "engine/time/Waiting.h"

#include <array>
#include <cstdlib>
#include <mutex>
#include <new>
#include <vector>

#include "engine/base/Log.h"
#include "engine/time/Waits.h"

namespace {

struct Waiter {
    Waiting* waiting;  // lives in the frame of the coroutine, as long as that has not ended
    Stretches* who;
};

struct State {
    std::array<std::vector<Waiter>, 2> waiters;
    std::array<std::vector<Waiter>, 2> asked;

    std::mutex laterMutex;
    std::vector<Stretches*> later;
    std::vector<Stretches*> laterNow;
};

State& Shared() {
    static State* state = new State;  // whoever still waits at the end of the process is left as he is
    return *state;
}

// Freed coroutine frames by size, in steps of 64 bytes up to 4 KB.
constexpr size_t step = 64;
constexpr size_t kinds = 64;
struct FreeFrame {
    FreeFrame* next;
};
struct FreeFrames : std::array<FreeFrame*, kinds> {
    ~FreeFrames() {
        for (FreeFrame*& first : *this)
            while (FreeFrame* frame = first) {
                first = frame->next;
                ::operator delete(frame);
            }
    }
};
thread_local FreeFrames freeFrames = {};

}  // namespace

void Stretches::Release() {
    if (--m_holders == 0) delete this;
}

void* CoroutineMemory::operator new(size_t size) {
    // Rounds up: 100 bytes become kind 2, a block of 128 that suits any later request of that
    // kind. 4033 bytes give kind 64, past the array, and go to the heap.
    size_t kind = (size + step - 1) / step;
    if (kind >= kinds) return ::operator new(size);
    if (FreeFrame* frame = freeFrames[kind]) {
        freeFrames[kind] = frame->next;
        return frame;
    }
    return ::operator new(kind * step);
}

void CoroutineMemory::operator delete(void* memory, size_t size) {
    // The size must be the one given to `new`, or the block lands in the wrong list.
    size_t kind = (size + step - 1) / step;
    if (kind >= kinds) return ::operator delete(memory);
    auto* frame = static_cast<FreeFrame*>(memory);
    frame->next = freeFrames[kind];
    freeFrames[kind] = frame;
}

void Waiting::Begin(Stretches& who) {
    Waits::Add(*this, m_when, who);
}

bool Waiting::IsOverOrFailed() {
    try {
        return isOver();
    } catch (...) {
        // Kept for `await_resume`, which throws it inside the waiting coroutine.
        m_failure = std::current_exception();
        return true;
    }
}

void Waits::Add(Waiting& waiting, Waiting::When when, Stretches& who) {
    who.Hold();
    Shared().waiters[static_cast<size_t>(when)].push_back({&waiting, &who});
}

void Waits::GoOnLater(Stretches& who) {
    std::lock_guard lock(Shared().laterMutex);
    // Takes no hold, though `GoOn` releases one: the caller hands over his.
    Shared().later.push_back(&who);
}

void Waits::GoOn(Waiting::When when) {
    State& state = Shared();
    if (when == Waiting::When::Work) {
        {
            std::lock_guard lock(state.laterMutex);
            // Swapped out so that routines run without the lock, which `GoOnLater` takes again.
            std::swap(state.later, state.laterNow);
        }
        for (Stretches* who : state.laterNow) {
            who->GoOn();
            who->Release();
        }
        state.laterNow.clear();
    }
    auto& now = state.asked[static_cast<size_t>(when)];
    auto& list = state.waiters[static_cast<size_t>(when)];
    // Leaves `list` empty, so waits that begin during the loop gather there unasked.
    std::swap(now, list);
    for (auto& [waiting, who] : now) {
        // `hasEnded` comes first: after the end the frame is gone, and `waiting` with it.
        if (who->hasEnded() || waiting->IsOverOrFailed()) {
            who->GoOn();
            who->Release();
        } else {
            list.push_back({waiting, who});
        }
    }
    now.clear();
}
