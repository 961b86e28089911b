#pragma once

#include "server/Cups.h"
#include "server/Market.h"

namespace server {

// A world cup, as far as one club takes part in it: it bids for national teams, and may lead one through the cup.
struct WorldCup : Model {
    int number = 0;
    double openTime = 0; // of the auctions; 0 while none is planned
    double startTime = 0; // of the cup, when they end
    double endTime = 0;
    std::vector<Ref<Offer>> offers; // of national teams, until the cup starts
    int nation = 0; // the id of the team that the club leads

    const Fields& fields() const override;
};

class WorldCups : public Desk {
public:
    using Desk::Desk;

    // The cup or, without a team in it, the auctions.
    Value describe();
    Value bid(int offerId, double most);
    // With what the team has won, once it is out.
    void leave();
    // At once with a team, for a club that has been played for a while.
    void enter();

    // Tells the club when it can have a look.
    void addTo(Value& club) const;
    // Opens the auctions in their time, and starts the cup when they have ended.
    void settle();

    // The team that the club leads; 0 without one.
    static int nationOf(Store& store, int teamId);

private:
    Ref<WorldCup> load() const;
    void save(const WorldCup& cup) const;
    void plan(double openTime);
    void open(WorldCup& cup);
    // They wait until the club is out of its own cup.
    bool mustWait() const;
    // When the team is out.
    bool finish(WorldCup& cup);
    bool letOthersBid(WorldCup& cup);
    void start(WorldCup& cup);
    Value describe(const WorldCup& cup, const Offer& offer) const;
};

}
