#pragma once

#include <cstdint>

/// All clocks of the game. Everything here can be driven by hand.
class Clock {
public:
    /// Length of a physics step in seconds.
    static constexpr float fixedStep = 0.02f;

    /// Scaled seconds since the last frame; inside a fixed step its length.
    static float frameTime();
    static float realFrameTime();
    /// Scaled and real seconds since the start. Inside a fixed step scaled time stands at that step.
    static double time();
    static double realTime();
    /// Scaled seconds since the active scene was loaded.
    static double timeInScene();
    static int64_t frame();
    static bool isInFixedStep();

    /// 1 by default, 0 stops scaled time; frames go on.
    static float timeScale();
    static void timeScale(float value);

    /// Frames a second that the window player aims for.
    static int targetFrameRate();
    static void targetFrameRate(int value);

    /// Wall time in milliseconds since 1970, UTC.
    static int64_t UtcMilliseconds();
    /// Seconds on a clock that never jumps, for measuring.
    static double Stopwatch();

    /// All clocks begin anew. From now on time passes only in frames of 1/60 s of scaled time, wall time
    /// included, as fast as the machine can make them.
    static void Drive(int64_t startUtcMilliseconds);
    static bool isDriven();
    /// Real seconds of the next driven frame.
    static double DrivenFrame();
};
