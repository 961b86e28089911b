#pragma once

#include <cstddef>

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
