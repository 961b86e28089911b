#pragma once

namespace game {

// A price in one or several currencies, such as `{ .premium = 30 }`.
struct Price {
    double money = 0;
    int premium = 0;
    int heals = 0;
    int recruiterPoints = 0; // scout points
};

}
