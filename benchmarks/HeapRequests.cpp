/*
 * Counts heap requests by replacing the global operator new; the count is shared by all threads.
 */
#include "benchmarks/HeapRequests.h"

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<std::size_t> requests = 0;

void* operator new(std::size_t size) {
    ++requests;
    // malloc(0) may return null, which would look like a failure here.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

std::size_t HeapRequests(const std::function<void()>& work) {
    const std::size_t before = requests;
    work();
    return requests - before;
}
