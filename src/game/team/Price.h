#pragma once

namespace game {

// What something costs: `{ .premium = 30 }`.
struct Price {
    double money = 0;
    int premium = 0;
    int heals = 0;
    int recruiterPoints = 0;
};

}
