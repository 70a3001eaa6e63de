#pragma once

#include <functional>

/// What happens in one frame, in this order. Engine parts hang their work into it.
enum class Stage {
    Input,        ///< After window events and the work that other threads posted: keys, recorded taps.
    BeforeSteps,  ///< Once, before all fixed steps of the frame.
    BeforeStep,   ///< Before each fixed step.
    AfterStep,    ///< After each fixed step.
    AfterSteps,   ///< Once, also when no step was due.
    Work,         ///< After `OnFrame`: loading, routines, finished tasks.
    Animation,
    Destruction,  ///< After the destroyed objects have gone.
    Picture,      ///< Layout, meshes, drawing. Skipped in frames that nobody sees.
    EndOfFrame,   ///< Waits for the end of the frame.
    Closing,      ///< The coalesced save.
};

class Frame {
public:
    /// Runs one whole frame that lasted so many real seconds.
    static void Run(double realSeconds);
    /// One driven frame after the other.
    static void RunDriven(int frames = 1);

    /// Adds work to a stage; lower places come first.
    static void Add(Stage stage, std::function<void()> work, int place = 0);

    /// Whether frames have their picture stage; without a window most need none.
    static void isSeen(bool value);
    /// The picture stage alone.
    static void Show();

    /// Share of a fixed step that has passed since the last one, from 0 to 1, for drawing between two poses.
    static float betweenSteps();

    /// Runs work on the main thread in the next frame. From any thread.
    static void Post(std::function<void()> work);
    static bool isMainThread();
};

/// `static const FrameWork sound(Stage::EndOfFrame, [] { … });`
struct FrameWork {
    FrameWork(Stage stage, std::function<void()> work, int place = 0) {
        Frame::Add(stage, std::move(work), place);
    }
};
