#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// An auction for which clubs bid until its end.
class Offer : public Model {
public:
    double value = NAN; // the highest bid
    double valueMax = NAN; // the most that the manager's club bids, as long as it leads
    double endTime = NAN;
    Ref<Team> team; // the club that leads
    bool followed = false; // the manager's club takes part
    bool own = false; // the manager's club is the seller
    bool won = false;
    bool gone = false; // no longer listed; the other fields keep their last values

    Signal<> signalUpdated;
    Signal<bool> signalBid; // whether the manager's club leads now

    virtual bool finished() const { return relativeTime() < 0; }
    double relativeTime() const;
    // what the current bid of the manager's club holds back
    double held() const { return isSet(valueMax) ? valueMax : 0; }
    double firstBid() const { return isSet(valueMax) ? valueMax : value + 1; } // the bid that the dialog proposes
    std::string state() const;
    std::string shade() const; // colour of its row in lists

    const Fields& fields() const override;
};

}
