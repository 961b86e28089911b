#pragma once

#include <cstddef>
#include <cstdlib>

// usedMemory() returns how many bytes are in use. It can differ by NOISE though nothing leaks.
#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>

inline std::size_t usedMemory() { return __sanitizer_get_current_allocated_bytes(); }
constexpr double NOISE = 1000;
#else
#include <malloc.h>

// Small blocks that were freed count, too, while the allocator caches them.
inline std::size_t usedMemory()
{
    const auto used = mallinfo2();
    return used.uordblks + used.hblkhd;
}
constexpr double NOISE = 30000;
#endif

// Lets the GPU's software driver draw without threads of its own. When such a thread is late, the driver allocates
// another 330 kB for the next picture and keeps them.
inline const int driverWithoutThreads = setenv("LP_NUM_THREADS", "0", 1);
