#pragma once

#include <stdexcept>

namespace runtime {

// Thrown for data from outside that is damaged or goes beyond a limit.
class DataError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}
