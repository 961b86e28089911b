#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace runtime {

// Equal items keep their order. Safe even if the comparison contradicts itself, as it does with NaN.
template <class T, class Less> void sortStable(std::vector<T>& items, Less less)
{
    const std::size_t count = items.size();
    std::vector<T> merged(count);
    for (std::size_t width = 1; width < count; width *= 2) {
        for (std::size_t start = 0; start < count; start += 2 * width) {
            const std::size_t middle = std::min(start + width, count), end = std::min(middle + width, count);
            std::size_t left = start, right = middle;
            for (std::size_t at = start; at < end; ++at) {
                const bool fromRight = left == middle || (right < end && less(items[right], items[left]));
                merged[at] = std::move(items[fromRight ? right++ : left++]);
            }
        }
        items.swap(merged);
    }
}

}
