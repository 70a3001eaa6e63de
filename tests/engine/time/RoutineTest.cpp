/*
 * Checks when routines and tasks go on, what ends them and where their failures land. The tests
 * drive frames by hand, while coroutines and the worker's frame callbacks write lines into one
 * shared trace. Taken hands these over and empties it, so an expectation covers what came since
 * the last call.
 */
#include "engine/time/Routine.h"

#include <thread>

#include "engine/objects/Known.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

namespace {

std::vector<std::string> trace;
std::vector<std::string> Taken() {
    return std::exchange(trace, {});
}
using Lines = std::vector<std::string>;

// Its two lines enclose the moment in which routines go on. Tests that don't want them in the
// trace turn the component or its object off.
class Worker : public Component {
public:
    void OnFrame() override { trace.push_back("frame"); }
    void OnLateFrame() override { trace.push_back("late"); }
};
const Known<Worker> worker("Worker");

class RoutineTest : public WorldTest {
protected:
    RoutineTest() : worker(Create<Worker>("Worker")) { trace.clear(); }
    Worker& worker;
};

// Runs until something stops it, as the loop has no end. The name is taken by value because the
// coroutine then keeps its own copy, while a reference could outlive the string.
Routine Count(Worker& worker, std::string name) {
    for (int i = 0;; ++i) {
        trace.push_back(name + std::to_string(i));
        co_await NextFrame();
    }
}

TEST_F(RoutineTest, RunsAtOnceAndThenOnceAFrameBetweenFrameAndLateFrame) {
    Routine counting = Count(worker, "a");
    EXPECT_EQ(Taken(), Lines{"a0"});
    Frame::RunDriven(2);
    EXPECT_EQ(Taken(), (Lines{"frame", "a1", "late", "frame", "a2", "late"}));
    counting.Stop();
    EXPECT_FALSE(counting.isRunning());
    Frame::RunDriven(1);
    EXPECT_EQ(Taken(), (Lines{"frame", "late"}));
}

TEST_F(RoutineTest, EndsWithItsComponentAndItsObjectButNotWhenTheComponentIsOff) {
    // Tells whether a count survives end. Its first two steps fall before end and are dropped, so
    // the third turns up only if the routine went on. The trace is searched for it because workers
    // write their frame lines there as well.
    auto steps = [](void (*end)(Worker&)) {
        Worker& own = Create<Worker>("Own");
        Ref<Object> object = &own.object();
        Count(own, "");
        Frame::RunDriven(1);
        end(own);
        Taken();
        Frame::RunDriven(1);
        auto isStep = [](const std::string& line) { return line == "2"; };
        bool wentOn = std::any_of(trace.begin(), trace.end(), isStep);
        Destroy(object);
        Frame::RunDriven(1);
        return wentOn;
    };
    EXPECT_TRUE(steps([](Worker& own) { own.enabled(false); }));
    EXPECT_FALSE(steps([](Worker& own) { own.object().active(false); }));
    EXPECT_FALSE(steps([](Worker& own) { Destroy(&own); }));
    EXPECT_FALSE(steps([](Worker& own) { Destroy(&own.object()); }));
    EXPECT_FALSE(steps([](Worker& own) { Routine::StopAll(own); }));
    // Also from within.
    auto endItself = [](Worker& own) -> Routine {
        // Destroying the owner doesn't cut the running stretch short; the routine ends at its next
        // wait.
        Destroy(&own.object());
        trace.push_back("still in its stretch");
        co_await NextFrame();
        trace.push_back("never");
    };
    Taken();
    endItself(Create<Worker>("Own"));
    worker.object().active(false);
    Frame::RunDriven(2);
    EXPECT_EQ(Taken(), Lines{"still in its stretch"});
}

TEST_F(RoutineTest, WaitsForTimeConditionsAndTheEndOfTheFrame) {
    worker.enabled(false);
    bool isReady = true;
    auto wait = [](Worker&, bool* isReady) -> Routine {
        co_await Until([isReady] { return *isReady; });
        trace.push_back("until " + std::to_string(Clock::frame()));
        // At 1/60 s a frame, five frames are 0.083 s and six are 0.1 s, so 0.095 ends clearly on
        // the sixth: frame 1 becomes 7. At double time scale a frame is 1/120 s of real time, and
        // the twelfth ends the next wait, in frame 19.
        co_await Seconds(0.095);
        trace.push_back("scaled " + std::to_string(Clock::frame()));
        co_await RealSeconds(0.095);
        trace.push_back("real " + std::to_string(Clock::frame()));
        co_await Seconds(0);
        trace.push_back("no time " + std::to_string(Clock::frame()));
        co_await EndOfFrame();
        trace.push_back("end " + std::to_string(Clock::frame()));
        co_await EndOfFrame();
        trace.push_back("end " + std::to_string(Clock::frame()));
    };
    wait(worker, &isReady);
    Frame::RunDriven(1);
    Clock::timeScale(2);  // a driven frame now takes half the real time
    Frame::RunDriven(30);
    EXPECT_EQ(Taken(), (Lines{"until 1", "scaled 7", "real 19", "no time 20", "end 20", "end 21"}));
}

TEST_F(RoutineTest, AFailureReachesWhoeverWaitsOrTheLog) {
    auto fail = [](Worker&) -> Routine {
        co_await NextFrame();
        throw std::runtime_error("no fuel");
    };
    auto wait = [](Worker& worker, Routine other) -> Routine {
        try {
            // The other routine's exception is thrown again here, in the one that waits.
            co_await other;
        } catch (const std::exception& problem) {
            trace.push_back(problem.what());
        }
    };
    worker.enabled(false);
    wait(worker, fail(worker));
    Frame::RunDriven(3);
    EXPECT_EQ(Taken(), Lines{"no fuel"});

    HeardLog log;
    fail(worker);
    auto wonder = [](Worker&) -> Routine {
        co_await Until([]() -> bool { throw std::runtime_error("who knows"); });
    };
    wonder(worker);
    Frame::RunDriven(2);
    EXPECT_EQ(log.lines, (Lines{"/Worker Worker a routine failed: no fuel",
                                "/Worker Worker a routine failed: who knows"}));
}

Task<int> Sum(Task<int> a, Task<int> b) {
    // C++ leaves open which operand is awaited first; the sum needs both in either order.
    co_return co_await a + co_await b;
}

TEST_F(RoutineTest, TasksGoOnInsideTheCallThatCompletesThem) {
    TaskSource<int> a, b;
    Task<int> sum = Sum(a.task(), b.task());
    a.Complete(1);
    EXPECT_FALSE(sum.isDone());
    b.Complete(2);
    // A second completion changes nothing: the sum is 1 + 2, not 1 + 3.
    b.Complete(3);
    ASSERT_TRUE(sum.isDone());
    EXPECT_EQ(sum.Result(), 3);
    EXPECT_EQ(Sum(Task<int>::Done(4), Task<int>::Done(5)).Result(), 9);
}

TEST_F(RoutineTest, TasksCompletedElsewhereGoOnInTheMainThreadsWork) {
    worker.enabled(true);
    Frame::RunDriven(1);
    Taken();
    TaskSource<> source;
    auto wait = [](Worker&, Task<> task) -> Routine {
        co_await task;
        trace.push_back(Frame::isMainThread() ? "here" : "elsewhere");
    };
    wait(worker, source.task());
    // After join the task is surely complete, yet the trace is still empty: the routine waits for
    // the main thread's next frame.
    std::thread([&] { source.Complete(); }).join();
    EXPECT_TRUE(Taken().empty());
    Frame::RunDriven(1);
    EXPECT_EQ(Taken(), (Lines{"frame", "here", "late"}));
}

TEST_F(RoutineTest, AFailedTaskThatNobodyAwaitsIsLogged) {
    auto fail = []() -> Task<> {
        co_await NextFrame();
        throw std::runtime_error("lost");
    };
    HeardLog log;
    fail().Forget();
    Frame::RunDriven(1);
    EXPECT_EQ(log.lines, Lines{"a task failed that nobody waited for: lost"});
    // A task that is kept holds its failure for Result, so the log stays at one line.
    Task<> seen = fail();
    Frame::RunDriven(1);
    EXPECT_THROW(seen.Result(), std::runtime_error);
    EXPECT_EQ(log.lines.size(), 1u);
}

Task<> Enter(AsyncLock& lock, std::string name, Task<> until) {
    // Kept in a variable, the turn lasts until the coroutine ends; a temporary would be gone at
    // the end of this line.
    auto turn = co_await lock.Enter();
    trace.push_back(name);
    co_await until;
}

TEST_F(RoutineTest, AnAsyncLockLetsOneAfterTheOtherPass) {
    AsyncLock lock;
    TaskSource<> first, second;
    Enter(lock, "first", first.task()).Forget();
    Enter(lock, "second", second.task()).Forget();
    Enter(lock, "third", Task<>::Done()).Forget();
    EXPECT_EQ(Taken(), Lines{"first"});
    first.Complete();
    EXPECT_EQ(Taken(), Lines{"second"});
    second.Complete();
    EXPECT_EQ(Taken(), Lines{"third"});
    Enter(lock, "fourth", Task<>::Done()).Forget();
    EXPECT_EQ(Taken(), Lines{"fourth"});
}

}  // namespace
