#pragma once

#include "server/competition/Cups.h"
#include "server/office/Market.h"

namespace server {

// A world cup from the view of one club. The club bids for national teams, and leads the one that it has won through
// the cup. Times are in milliseconds since 1970.
struct WorldCup : Model {
    int number = 0;
    double openTime = 0; // start of the auctions, or up to a day before it; 0 while none is planned
    double startTime = 0; // end of the auctions and start of the cup; 0 until the auctions have begun
    double endTime = 0; // end of the cup; 0 until it starts with a team of the club
    std::vector<Ref<Offer>> offers; // auctions of national teams, empty once the cup has started
    int nation = 0; // id of the national team that the club leads; 0 without one

    const Fields& fields() const override;
};

class WorldCups : public Desk {
public:
    using Desk::Desk;

    // Describes the cup, or the auctions when the club leads no national team.
    Value describe();
    // Bids scout points for a national team, and describes its auction.
    Value bid(int offerId, double most);
    // Leaves the cup with the prize of the team. Throws while the team can still win, and when the club leads none.
    void leave();
    // Starts a cup at once, with a team for the club.
    void enter();

    // Adds `worldcupTime` to the description of the manager's club: when the auctions open or have opened, or null
    // while there is no world cup for him.
    void addTo(Value& club) const;
    // Opens the auctions when they are due, and starts and ends the cup.
    void advance();
    // Returns when payOut() has something to do next. INFINITY without a team.
    double nextTime() const;
    // Pays the prize of the manager's team, after the end of the cup.
    void payOut();

    // Returns the national team that the club leads; 0 without one.
    static int nationOf(Store& store, int teamId);

private:
    // Returns an empty record, not null, before the first cup is planned.
    Ref<WorldCup> load() const;
    void save(const WorldCup& cup) const;
    void plan(double openTime);
    void planNext(const WorldCup& cup); // does nothing until the day before
    void openAuctions(WorldCup& cup);
    // True while the auctions have to wait for the end of the club's own cup.
    bool mustWait() const;
    // Pays the prize when the team is out or has won. Returns false while it can still win, and without a team.
    bool payOut(WorldCup& cup);
    // Places the bids that are due of clubs that nobody plays. Returns true when there was one: then save the cup.
    bool letOthersBid(WorldCup& cup);
    void start(WorldCup& cup);
    Value describe(const WorldCup& cup, const Offer& offer) const;
};

}
