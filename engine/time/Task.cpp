/*
 * Carries results from whoever completes a task to the coroutines that await it, across threads.
 * `Begin` lets one completion through, the value or failure is stored, and `Finish` publishes it
 * and wakes the waiters. `AsyncLock` builds its queue from such tasks, and `Workers` completes
 * them from a small thread pool, or inside the call while time is driven.
 */
#include "engine/time/Task.h"

#include <condition_variable>
#include <deque>
#include <thread>

#include "engine/base/Log.h"
#include "engine/time/Frame.h"
#include "engine/time/Waits.h"

// Releases the holds from `Await` without resuming anyone. A failure that `Check` never threw is
// logged here, the last chance to report it.
TaskState::~TaskState() {
    // Routines that were ended while they waited for it.
    for (Stretches* who : m_waiting) who->Release();
    if (!m_failure || m_wasSeen) return;
    try {
        std::rethrow_exception(m_failure);
    } catch (const std::exception& problem) {
        Log::Error("a task failed that nobody waited for: {0}", problem.what());
    } catch (...) {
        Log::Error("a task failed that nobody waited for");
    }
}

bool TaskState::Begin() {
    // The atomic exchange picks one winner among threads that complete at once; the losers must
    // not touch the result.
    return !m_isTaken.exchange(true);
}

void TaskState::Finish() {
    std::vector<Stretches*> waiting;
    {
        std::lock_guard lock(m_mutex);
        // Set under the mutex that `Await` also takes, so a waiter either gets into the list
        // before the swap or sees the task done. The result must be stored by now, since readers
        // go by this flag.
        m_isDone = true;
        std::swap(waiting, m_waiting);
    }
    // Runs without the lock, because a resumed coroutine may come back to this task.
    for (Stretches* who : waiting) {
        if (!Frame::isMainThread()) {
            Waits::GoOnLater(*who);
            continue;
        }
        // On the main thread waiters go on inside the completing call, so the caller's state may
        // have changed when it returns.
        who->GoOn();
        who->Release();
    }
}

void TaskState::Fail(std::exception_ptr failure) {
    if (!Begin()) return;
    m_failure = failure;
    Finish();
}

void TaskState::Check() {
    if (!m_failure) return;
    m_wasSeen = true;
    std::rethrow_exception(m_failure);
}

void TaskState::Await(Stretches& who) {
    who.Hold();
    std::lock_guard lock(m_mutex);
    if (m_isDone)
        Waits::GoOnLater(who);  // completed by another thread in this very moment
    else
        m_waiting.push_back(&who);
}

// Nothing here is guarded by a mutex, so entering and leaving belong on one thread.
Task<AsyncLock::Turn> AsyncLock::Enter() {
    if (m_isTaken) {
        TaskSource<> turn;
        m_queue.push_back(turn);
        co_await turn.task();
    }
    m_isTaken = true;
    co_return Turn(this);
}

void AsyncLock::Leave() {
    if (m_queue.empty()) {
        m_isTaken = false;
        return;
    }
    // Stays taken: the next in line enters inside this call.
    TaskSource<> next = m_queue.front();
    // Removed before completing, since the resumed holder may leave at once and would find itself
    // still in line. With B and C queued, B enters inside `Complete` and C becomes the front.
    m_queue.erase(m_queue.begin());
    next.Complete();
}

namespace {

class Pool {
public:
    Pool() {
        // `hardware_concurrency` may return 0 when the count is unknown, which gives 2 threads; 16
        // cores give 4.
        unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 4u);
        for (unsigned i = 0; i < count; ++i) m_threads.emplace_back([this] { Run(); });
    }
    ~Pool() {
        {
            // Without the lock, a thread that has just tested the condition but doesn't sleep yet
            // could miss the wake-up, and `join` would hang.
            std::lock_guard lock(m_mutex);
            m_isOver = true;
        }
        m_wake.notify_all();
        for (auto& thread : m_threads) thread.join();
    }
    void Add(std::function<void()> work) {
        {
            std::lock_guard lock(m_mutex);
            m_work.push_back(std::move(work));
        }
        m_wake.notify_one();
    }

private:
    void Run() {
        for (;;) {
            std::unique_lock lock(m_mutex);
            m_wake.wait(lock, [this] { return m_isOver || !m_work.empty(); });
            // Checked before taking work: at the end, pieces still queued are dropped, while
            // running ones finish before `join` returns.
            if (m_isOver) return;
            auto work = std::move(m_work.front());
            m_work.pop_front();
            // Unlocked before the work, or the pool would run one piece at a time.
            lock.unlock();
            work();
        }
    }

    std::mutex m_mutex;
    std::condition_variable m_wake;
    std::deque<std::function<void()>> m_work;
    bool m_isOver = false;
    std::vector<std::thread> m_threads;
};

}  // namespace

void Workers::Add(std::function<void()> work) {
    // Driven frames don't wait for other threads, and must not depend on how fast those are.
    if (Clock::isDriven()) return work();
    static Pool pool;
    pool.Add(std::move(work));
}

Task<> Workers::Run(std::function<void()> work) {
    TaskSource<> source;
    // The copied source shares the task's state, so the work can complete it even when the caller
    // has dropped the task.
    Add([source, work = std::move(work)] {
        try {
            work();
            source.Complete();
        } catch (...) {
            source.Fail(std::current_exception());
        }
    });
    return source.task();
}
