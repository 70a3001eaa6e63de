#pragma once

#include "engine/time/Waiting.h"

/// Everyone who waits for something that is asked once a frame.
class Waits {
public:
    static void Add(Waiting& waiting, Waiting::When when, Stretches& who);
    /// Lets all go on whose wait is over, in the order in which they began. Who begins now is asked next
    /// time.
    static void GoOn(Waiting::When when);
    /// From any thread: goes on in the next work stage.
    static void GoOnLater(Stretches& who);
};
