#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// What clubs bid for until its end.
class Offer : public Model {
public:
    double value = NAN; // the highest bid
    double valueMax = NAN; // the most that the manager's club bids, as long as it leads
    double endTime = NAN;
    Ref<Team> team; // that leads
    bool followed = false; // the manager's club takes part
    bool own = false; // it sells
    bool won = false;
    bool gone = false; // out of the list, and as it was there

    Signal<> signalUpdated;
    Signal<bool> signalBid; // whether the manager's club leads now

    virtual bool finished() const { return relativeTime() < 0; }
    double relativeTime() const;
    double held() const { return isSet(valueMax) ? valueMax : 0; } // of what the manager's club owns
    double firstBid() const { return isSet(valueMax) ? valueMax : value + 1; } // that its dialog proposes
    std::string state() const;
    std::string shade() const; // of its row

    const Fields& fields() const override;
};

}
