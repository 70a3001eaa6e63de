#pragma once

#include "engine/time/Task.h"

namespace Store {

/// Whether the back end answers. No touch gets through meanwhile.
Task<bool> AwaitConnection();

}  // namespace Store
