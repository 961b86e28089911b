#pragma once

#include <cstdint>
#include <iterator>
#include <random>

// Random choices, always the same for the same seed.
class Dice {
public:
    explicit Dice(std::uint64_t seed)
        : _random(seed)
    {
    }

    // Returns a whole number from 0 to sides - 1, or 0 if there are no sides.
    std::size_t below(std::size_t sides) { return sides ? _random() % sides : 0; }
    // Returns a number from 0 up to, but never, 1.
    double part() { return double(below(1'000'000)) / 1'000'000; }
    // Returns an item of a list that isn't empty.
    template <class T> const auto& oneOf(const T& list) { return list[below(std::size(list))]; }
    // Returns a position in the list of weights, each as often as its weight says.
    template <class T> std::size_t weigh(const T& weights)
    {
        double left = 0;
        for (const double weight : weights)
            left += weight;
        left *= part();
        std::size_t at = 0;
        while (at + 1 < std::size(weights) && (left -= weights[at]) > 0)
            ++at;
        return at;
    }

private:
    std::mt19937_64 _random;
};
