#pragma once

#include <random>
#include <vector>

namespace server {

// Random numbers. The same seed always gives the same sequence.
class Dice {
public:
    explicit Dice(int seed)
        : _generator(unsigned(seed))
    {
    }

    double between(double least, double most) { return least + (most - least) * (_generator() / 4294967296.0); }
    // Returns a whole number from 0 to `count` - 1.
    int number(std::size_t count) { return int(between(0, double(count))); }
    const auto& pick(const auto& items) { return items[std::size_t(number(std::size(items)))]; }

private:
    std::mt19937 _generator;
};

}
