#pragma once

#include <memory>

#include "engine/animation/Animated.h"
#include "engine/animation/Pose.h"

/// The frame's animation stage: everyone moves on in the order of enabling, then come the calls that clips
/// made. After calls everyone settles once more, without time passing, so that what they asked for is posed
/// before it is seen.
class AnimationStage {
public:
    static void Add(Animated& one);
    static void Remove(Animated& one);

    /// Scaled or real seconds of this frame.
    static float FrameTime(bool isReal);

    /// Gathers the calls of a clip after one time and up to another; the loops of a looping clip are counted
    /// through.
    static void Call(const std::shared_ptr<const BoundClip>& clip, double after, double upTo);
    /// Gathers the calls at the very moment where a clip begins to play.
    static void CallAt(const std::shared_ptr<const BoundClip>& clip, double time);

    /// Sums of frame times come out a hair too short or too long.
    static constexpr double hair = 1e-5;
};
