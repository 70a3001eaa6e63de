/*
 * Counts the waits by defining fsync itself; the count is kept per thread, and DiskWaits returns
 * its rise during the work.
 */
#include "benchmarks/DiskWaits.h"

#include <sys/syscall.h>
#include <unistd.h>

static thread_local size_t waits = 0;

/// In place of the system library's.
extern "C" int fsync(int file) {
    ++waits;
    return static_cast<int>(syscall(SYS_fsync, file));
}

size_t DiskWaits(const std::function<void()>& work) {
    size_t before = waits;
    work();
    return waits - before;
}
