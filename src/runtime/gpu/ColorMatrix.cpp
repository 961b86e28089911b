/*
 * Builds colour changes as matrices and chains them: each adjustment fills a matrix that starts as
 * the identity and hands it to concat(), so the changes act in the order of the calls.
 */
#include "runtime/gpu/ColorMatrix.h"

namespace runtime {

// How bright the eye sees red, green and blue.
constexpr std::array<float, 3> LIGHT { 0.299f, 0.587f, 0.114f };

ColorMatrix& ColorMatrix::adjustSaturation(double change)
{
    ColorMatrix next;
    for (std::size_t to = 0; to < 3; ++to) {
        // Each row's factors add up to about 1, so greys stay as they are. With -1, all three rows
        // become LIGHT, which gives grey.
        for (std::size_t from = 0; from < 3; ++from)
            next.rows[to][from] = float(-change) * LIGHT[from] + (to == from ? float(1 + change) : 0);
    }
    return concat(next);
}

ColorMatrix& ColorMatrix::adjustBrightness(double change)
{
    ColorMatrix next;
    for (std::size_t part = 0; part < 3; ++part)
        next.rows[part][4] = float(change);
    return concat(next);
}

ColorMatrix& ColorMatrix::addWhite(double white)
{
    ColorMatrix next;
    for (std::size_t part = 0; part < 3; ++part) {
        next.rows[part][part] = float(1 - white);
        next.rows[part][4] = float(white);
    }
    return concat(next);
}

ColorMatrix& ColorMatrix::concat(const ColorMatrix& next)
{
    // The loops overwrite rows while they still need the old numbers.
    const auto former = rows;
    for (std::size_t to = 0; to < 4; ++to) {
        for (std::size_t from = 0; from < 5; ++from) {
            rows[to][from] = from == 4 ? next.rows[to][4] : 0;
            for (std::size_t part = 0; part < 4; ++part)
                rows[to][from] += next.rows[to][part] * former[part][from];
        }
    }
    return *this;
}

}
