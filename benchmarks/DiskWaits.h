#pragma once

#include <cstddef>
#include <functional>

/// How often the work waits, on its own thread, until a file has reached the disk.
size_t DiskWaits(const std::function<void()>& work);
