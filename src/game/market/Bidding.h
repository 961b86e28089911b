#pragma once

#include <string>

namespace game {

// How an auction stands for the manager's club.
struct Bidding {
    bool finished;
    bool leads;
    bool won;
    bool followed; // what is his own he doesn't lose
};

// Of its row.
inline std::string biddingShade(bool leads, bool own, bool followed)
{
    return leads ? "green" : own ? "blue" : followed ? "red" : "black";
}

inline std::string biddingState(const Bidding& bidding)
{
    if (!bidding.finished)
        return bidding.leads ? "winning" : bidding.followed ? "losing" : "";
    if (bidding.leads)
        return bidding.won ? "won" : "pending";
    return bidding.followed ? "lost" : "finished";
}

}
