/*
 * Runs a frame as a fixed sequence of stages between calls into `Life` and `Waits`. `Frame::Run`
 * first moves the shared clock on, then runs posted work and input, uses up the due time in fixed
 * steps, and goes on to frame work, destruction, picture and closing. Engine parts register their
 * work per stage beforehand; other threads get in through `Post`.
 */
#include "engine/time/Frame.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/Log.h"
#include "engine/objects/Life.h"
#include "engine/time/Clock.h"
#include "engine/time/ClockState.h"
#include "engine/time/Waits.h"

namespace {

struct Work {
    int place;
    std::function<void()> run;
};

struct State {
    std::array<std::vector<Work>, 11> stages;
    bool isSeen = true;
    std::mutex mutex;
    std::vector<std::function<void()>> posted;
    std::vector<std::function<void()>> running;
    // Whichever thread first reaches `Shared` counts as the main thread, so that first call must
    // not come from a worker.
    std::thread::id mainThread = std::this_thread::get_id();
};

State& Shared() {
    // Never deleted, so work that runs during static destruction can still reach it.
    static State* state = new State;
    return *state;
}

/// A failure ends one piece of work, never the frame.
void Try(const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& problem) {
        Log::Error("a piece of the frame's work failed: {0}", problem.what());
    }
}

void Run(Stage stage) {
    // The list is walked in place: work must not add to the stage it runs in, as an insert may
    // move the elements.
    for (auto& work : Shared().stages[static_cast<size_t>(stage)]) Try(work.run);
}

void RunPosted() {
    State& state = Shared();
    {
        std::lock_guard lock(state.mutex);
        // Swapping keeps the lock short and lets running work call `Post` without a deadlock; what
        // it posts waits for the next frame.
        std::swap(state.posted, state.running);
    }
    for (auto& work : state.running) Try(work);
    state.running.clear();
}

// One frame counts this much real time at most, so that a pause does not come back as a flood of steps.
constexpr double longestFrame = 0.1;

void Steps() {
    ClockState& clock = ClockState::Shared();
    Run(Stage::BeforeSteps);
    // A hair of tolerance keeps sums of frames from losing or doubling a step. Taken away where frames and
    // steps meet, it doesn't add up, and what happens then depends on nothing that was before.
    constexpr double hair = 1e-7;
    // With frames of 1/60 s, the first leaves 0.0167 due and takes no step; the second reaches
    // 0.0333, takes one and leaves 0.0133. The scale is tested each time round, so a step that
    // sets it to 0 stops the ones after it.
    while (clock.due >= Clock::fixedStep - hair && clock.timeScale > 0) {
        // Must come before the step's work, because `Clock::time` subtracts what is still due.
        clock.due -= static_cast<double>(Clock::fixedStep);
        clock.isInStep = true;
        Life::FirstRuns();
        Run(Stage::BeforeStep);
        Life::FixedSteps();
        Run(Stage::AfterStep);
        clock.isInStep = false;
    }
    if (std::abs(clock.due) < hair) clock.due = 0;
    Run(Stage::AfterSteps);
}

}  // namespace

void Frame::Add(Stage stage, std::function<void()> work, int place) {
    auto& list = Shared().stages[static_cast<size_t>(stage)];
    // The upper bound puts new work behind work of the same place, so equal places run in the
    // order they were added.
    auto after = std::upper_bound(list.begin(), list.end(), place,
                                  [](int own, const Work& other) { return own < other.place; });
    list.insert(after, {place, std::move(work)});
}

void Frame::Run(double realSeconds) {
    ClockState& clock = ClockState::Shared();
    // A pause of 0.5 s at scale 1 counts as 0.1 scaled seconds, which is five steps, while
    // `realTime` still gets the full 0.5.
    double scaled = std::min(realSeconds, longestFrame) * static_cast<double>(clock.timeScale);
    clock.realFrameTime = static_cast<float>(realSeconds);
    clock.frameTime = static_cast<float>(scaled);
    clock.realTime += realSeconds;
    clock.time += scaled;
    ++clock.frame;
    clock.due += scaled;

    RunPosted();
    ::Run(Stage::Input);
    Steps();
    // Needed again after the steps, since a frame without a due step never reaches the call inside
    // them.
    Life::FirstRuns();
    Life::Frames();
    Waits::GoOn(Waiting::When::Work);
    ::Run(Stage::Work);
    ::Run(Stage::Animation);
    Life::LateFrames();
    Life::EndDestroyed();
    ::Run(Stage::Destruction);
    if (Shared().isSeen) Show();
    Waits::GoOn(Waiting::When::EndOfFrame);
    ::Run(Stage::EndOfFrame);
    ::Run(Stage::Closing);
}

void Frame::RunDriven(int frames) {
    for (int i = 0; i < frames; ++i) Run(Clock::DrivenFrame());
}

void Frame::isSeen(bool value) {
    Shared().isSeen = value;
}

void Frame::Show() {
    ::Run(Stage::Picture);
}

float Frame::betweenSteps() {
    // More than one step can remain due when the scale drops to 0 between steps, hence the clamp.
    return std::clamp(static_cast<float>(ClockState::Shared().due) / Clock::fixedStep, 0.0f, 1.0f);
}

void Frame::Post(std::function<void()> work) {
    std::lock_guard lock(Shared().mutex);
    Shared().posted.push_back(std::move(work));
}

bool Frame::isMainThread() {
    return std::this_thread::get_id() == Shared().mainThread;
}
