/*
 * Answers questions about time from one shared `ClockState`, which `Frame::Run` moves on. The same
 * getters serve frames and fixed steps: inside a step, frame time and scaled time switch to the
 * step's own values. `Drive` replaces the whole state, and from then on wall time is computed from
 * real time instead of read from the system.
 */
#include "engine/time/Clock.h"

#include <chrono>

#include "engine/time/ClockState.h"

ClockState& ClockState::Shared() {
    static ClockState state;
    return state;
}

namespace {
ClockState& Now() {
    return ClockState::Shared();
}
}  // namespace

float Clock::frameTime() {
    return Now().isInStep ? fixedStep : Now().frameTime;
}
float Clock::realFrameTime() {
    return Now().realFrameTime;
}
double Clock::time() {
    // `due` has already lost the current step here. At time 1.05 with 0.05 due, the first step
    // sees 1.05 - 0.03 = 1.02, the second 1.04.
    return Now().isInStep ? Now().time - Now().due : Now().time;
}
double Clock::realTime() {
    return Now().realTime;
}
int64_t Clock::frame() {
    return Now().frame;
}
bool Clock::isInFixedStep() {
    return Now().isInStep;
}
float Clock::timeScale() {
    return Now().timeScale;
}
void Clock::timeScale(float value) {
    Now().timeScale = value > 0 ? value : 0;
}
int Clock::targetFrameRate() {
    return Now().targetFrameRate;
}
void Clock::targetFrameRate(int value) {
    Now().targetFrameRate = value;
}

int64_t Clock::UtcMilliseconds() {
    if (isDriven()) return Now().drivenSince + static_cast<int64_t>(Now().realTime * 1000);
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

/// It goes on while the device sleeps, as free boxes and keys do.
double Clock::Stopwatch() {
    timespec now = {};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

void Clock::Drive(int64_t startUtcMilliseconds) {
    // Also resets time scale and target frame rate, so the driven fields must be set after it.
    Now() = ClockState();
    Now().isDriven = true;
    Now().drivenSince = startUtcMilliseconds;
}

bool Clock::isDriven() {
    return Now().isDriven;
}

double Clock::DrivenFrame() {
    constexpr double frame = 1.0 / 60;
    // At scale 2 this gives 1/120 real second, which `Frame::Run` multiplies back to 1/60.
    return timeScale() > 0 ? frame / static_cast<double>(timeScale()) : frame;
}
