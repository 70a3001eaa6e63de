#pragma once

#include <cstdint>

/// What the clocks show. Only the frame moves them on.
struct ClockState {
    float frameTime = 0;
    float realFrameTime = 0;
    double time = 0;
    double realTime = 0;
    int64_t frame = 0;
    bool isInStep = false;
    float timeScale = 1;
    int targetFrameRate = 60;
    bool isDriven = false;
    int64_t drivenSince = 0;
    double due = 0;  // scaled seconds that no fixed step has used yet

    static ClockState& Shared();

    /// For a driven clock: the wall time jumps, as it does while a phone sleeps or when it is set.
    void SkipWallTime(double seconds) { drivenSince += static_cast<int64_t>(seconds * 1000); }
};
