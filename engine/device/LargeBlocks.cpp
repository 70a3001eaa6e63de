// Without a graphics card, pictures lie in blocks that the driver asks for by this function. Getting them
// from the system in pieces of 4 kB took most of the start, and of every screen's opening.

#if !__has_feature(address_sanitizer)  // which has a heap of its own

#include <malloc.h>
#include <sys/mman.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>

extern "C" int posix_memalign(void** block, size_t alignment, size_t size) noexcept {
    if (alignment < sizeof(void*) || (alignment & (alignment - 1))) return EINVAL;
    constexpr size_t hugePage = 2 << 20, mostWasted = hugePage / 2;
    const size_t huge = (size + mostWasted) / hugePage * hugePage;
    void* own =
        huge ? memalign(std::max(alignment, hugePage), std::max(size, huge)) : memalign(alignment, size);
    if (!own) return ENOMEM;
    if (huge) madvise(own, huge, MADV_HUGEPAGE);
    *block = own;
    return 0;
}

#endif
