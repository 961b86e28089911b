#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// What the players wear: a club's own, one at an auction, or one in the shop.
class Gear : public Model {
public:
    explicit Gear(std::string type_ = {}, int level_ = 0);

    int gearId = 0;
    std::string type;
    int level = 0; // from 0
    Value typeData; // the type's entry in the configuration

    // At an auction.
    double value = NAN; // the highest bid
    double valueMax = NAN; // the most that the manager's club bids, as long as it leads
    double endTime = NAN;
    Ref<Team> team; // that leads
    bool followed = false;
    bool won = false;
    bool gone = false; // out of the list, and as it was there

    // In the shop.
    double price = NAN;
    std::string priceType; // "money", "premium", else scout points

    Signal<> signalUpdated;
    Signal<bool> signalBid; // whether the manager's club leads now

    // What it improves, and by how much; empty and NaN for an unknown type.
    std::string carac() const;
    double bonus() const;

    bool finished() const { return relativeTime() < 0; }
    double relativeTime() const;
    std::string state() const;
    void reset();

    const Fields& fields() const override;
    std::string toString() const;
};

}
