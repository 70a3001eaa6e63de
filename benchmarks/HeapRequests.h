#pragma once

#include <cstddef>
#include <functional>

/// How often the work asks the heap for memory.
std::size_t HeapRequests(const std::function<void()>& work);
