#pragma once

#include "game/player/Player.h"

namespace game {

// A player for sale: clubs bid scout points for him.
class Auction : public Model {
public:
    explicit Auction(Ref<Player> who = nullptr, double value_ = 0);

    Ref<Player> player;
    double value; // the highest bid
    double valueMax = NAN; // the most that the manager's club bids, as long as it leads
    double endTime = NAN;
    Ref<Team> team; // that leads
    bool followed = false; // the manager's club takes part
    bool own = false; // it sells him
    bool won = false;
    bool gone = false; // out of the list, and as it was there

    Signal<> signalUpdated;
    Signal<bool> signalBid; // whether the manager's club leads now

    virtual bool finished() const { return relativeTime() < 0; }
    double relativeTime() const;
    std::string state() const;
    void reset(); // before its next state is read

    const Fields& fields() const override;
    std::string toString() const;
};

} // namespace game
