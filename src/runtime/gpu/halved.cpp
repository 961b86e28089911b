#include "runtime/gpu/halved.h"

#include <algorithm>

namespace runtime {

// Sums two channels at once, each in 16 bits.
static Pixel mean(Pixel a, Pixel b, Pixel c, Pixel d)
{
    constexpr Pixel EVEN = 0x00ff00ff, HALF = 0x00020002;
    const auto sum = [&](int shift) {
        return (a >> shift & EVEN) + (b >> shift & EVEN) + (c >> shift & EVEN) + (d >> shift & EVEN) + HALF;
    };
    return (sum(0) >> 2 & EVEN) | (sum(8) >> 2 & EVEN) << 8;
}

Ref<Bitmap> halved(const Bitmap& picture)
{
    const int width = std::max(picture.width() / 2, 1), height = std::max(picture.height() / 2, 1);
    auto half = make<Bitmap>(width, height);
    // In a picture with a single row or column, each pixel counts twice.
    const int right = picture.width() > 1, down = picture.height() > 1 ? picture.width() : 0;
    for (int y = 0; y < height; ++y) {
        const Pixel* from = picture.data() + std::ptrdiff_t(2) * y * picture.width();
        Pixel* const to = half->row(y);
        for (int x = 0; x < width; ++x, from += 2)
            to[x] = mean(from[0], from[right], from[down], from[down + right]);
    }
    return half;
}

}
