/*
 * Puts large blocks on huge pages of 2 MB, so that one page fault can bring in what would take 512
 * small ones. `WarmUp` touches such memory ahead of time on threads of its own, and
 * `posix_memalign` aligns and marks big blocks for it.
 */
#include "engine/device/LargeBlocks.h"

#include <malloc.h>
#include <sys/mman.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <thread>

constexpr size_t hugePage = 2 << 20;

void LargeBlocks::WarmUp() {
    auto touch = [] {
        constexpr size_t size = 25 << 20;
        void* block = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
        if (block == MAP_FAILED) return;
        madvise(block, size, MADV_HUGEPAGE);
        // One write for each huge page is enough to make the system provide it; `volatile` keeps
        // the compiler from dropping the writes.
        for (size_t at = 0; at < size; at += hugePage) static_cast<volatile char*>(block)[at] = 1;
        munmap(block, size);
    };
    for (int i = 0; i < 2; ++i) std::thread(touch).detach();
}

#if !__has_feature(address_sanitizer)  // which has a heap of its own

/// In place of the C library's: it is how the driver asks for its blocks.
extern "C" int posix_memalign(void** block, size_t alignment, size_t size) noexcept {
    if (alignment < sizeof(void*) || (alignment & (alignment - 1))) return EINVAL;
    constexpr size_t mostWasted = hugePage / 2;
    // Rounds to whole huge pages, up from half a page on: 0.9 MB gives 0 and stays ordinary, 1 MB
    // gives 2 MB, and 2.9 MB gives 2 MB with the rest on small pages. The block is made at least
    // this large, so `madvise` stays inside it.
    const size_t huge = (size + mostWasted) / hugePage * hugePage;
    void* own =
        huge ? memalign(std::max(alignment, hugePage), std::max(size, huge)) : memalign(alignment, size);
    if (!own) return ENOMEM;
    if (huge) madvise(own, huge, MADV_HUGEPAGE);
    *block = own;
    return 0;
}

#endif
