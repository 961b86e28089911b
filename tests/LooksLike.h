#pragma once

#include "runtime/gpu/Bitmap.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>

// Returns whether two pictures look alike. Small differences are allowed, since drivers round colours in other ways
// where a picture is drawn in parts.
inline bool looksLike(const runtime::Bitmap& a, const runtime::Bitmap& b)
{
    constexpr int STEPS = 2; // largest difference of a colour channel
    const auto isNear = [](runtime::Pixel one, runtime::Pixel other) {
        for (int shift = 0; shift < 32; shift += 8)
            if (std::abs(int(one >> shift & 255) - int(other >> shift & 255)) > STEPS)
                return false;
        return true;
    };
    if (a.width() != b.width() || a.height() != b.height())
        return false;
    const auto size = std::size_t(a.width()) * std::size_t(a.height());
    return std::memcmp(a.data(), b.data(), size * sizeof(runtime::Pixel)) == 0
        || std::equal(a.data(), a.data() + size, b.data(), isNear);
}
