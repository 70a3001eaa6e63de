#pragma once

#include <string>

#include "engine/objects/Json.h"

/// Templates, settings and motion as a worker has read them, so that no screen's first opening has to.
class ReadAhead {
public:
    /// While the window opens, nobody else has anything to do.
    static void Begin();
    /// Each file can be taken once. False when it isn't there yet, or can't be read.
    static bool Take(const std::string& file, Json& json);
};
