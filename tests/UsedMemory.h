#pragma once

#include <cstddef>

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>

inline std::size_t usedMemory() { return __sanitizer_get_current_allocated_bytes(); }
constexpr double NOISE = 1000;
#else
#include <malloc.h>

// Counts what the allocator keeps for the next ones, too.
inline std::size_t usedMemory()
{
    const auto used = mallinfo2();
    return used.uordblks + used.hblkhd;
}
constexpr double NOISE = 30000;
#endif
