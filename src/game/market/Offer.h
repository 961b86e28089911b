#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// Something for which clubs bid until its end. The highest bidder leads, and pays that bid at once. The price is only
// one more than the second highest bid, so the winner gets the rest back. Dates are in milliseconds since
// 1970, durations in milliseconds.
class Offer : public Model {
public:
    double value = NAN; // the present price
    double valueMax = NAN; // the most that the manager's club bids, as long as it leads
    double endTime = NAN;
    Ref<Team> team; // the club that leads
    bool followed = false; // the manager's club takes part
    bool own = false; // the manager's club is the seller
    // Set when the offer is first loaded after the manager's club has won it; never for national teams.
    bool won = false;
    bool gone = false; // no longer listed; the other fields keep their last values

    Signal<> signalUpdated;
    Signal<bool> signalBid; // the manager has placed a bid; tells whether his club leads now

    virtual bool finished() const { return relativeTime() < 0; }
    double relativeTime() const; // time until the end, negative afterwards
    // Returns what the manager's club has paid for its present bid, and gets back if another club takes the lead.
    double held() const { return isSet(valueMax) ? valueMax : 0; }
    double firstBid() const { return isSet(valueMax) ? valueMax : value + 1; } // the bid that the dialog proposes
    std::string state() const; // key of the text for the state, such as "winning"; may be empty
    std::string shade() const; // colour of its row in lists, see VItem::setShade()

    const Fields& fields() const override;
};

}
