#pragma once

#include "server/Club.h"
#include "server/Desk.h"

namespace server {

// Something for sale to whoever offers most: a player for scout points, or gear for money.
struct Offer : Model {
    int id = 0;
    Ref<Player> player;
    std::string type; // of gear
    int level = 0;
    int league = 0; // for clubs of about that level
    int seller = 0; // 0 when it comes from nobody's club
    double endTime = 0;
    double value = 0; // the price so far
    Value team; // who leads, as everybody sees him
    double most = 0; // how far he goes, which only he knows
    std::vector<int> bidders; // clubs that have taken part
    std::vector<int> deals; // clubs that still have to settle it
    // Somebody else wants it, too, and comes later.
    double rivalTime = NEVER;
    double rivalMost = 0;

    bool isOver(double now) const { return endTime <= now; }
    int leader() const;
    // Who goes further leads, for one more than the other would pay.
    void bid(Value bidder, double most_);

    const Fields& fields() const override;
};

// What a look at the market needs to know of an offer: reading all of each takes too long.
struct Notice : Model {
    int id = 0; // of the offer
    int item = 0; // the player's id, or the offer's again
    std::string type; // a player's post, or that of gear
    double quality = 0; // or the level
    int league = 0;
    double endTime = 0;
    std::vector<int> clubs; // that take part

    const Fields& fields() const override;
};

// What is for sale to all clubs. There is always enough for the level of each one who looks; clubs of about the same
// level look at the same offers.
class Market : public Desk {
public:
    enum Kind { Players, Gears };

    using Desk::Desk;

    // What suits the manager's club comes first, then the next to end. Those that have just ended are among them.
    std::vector<Ref<Notice>> notices(Kind kind);
    bool suits(const Notice& notice) const;
    // Null when there is none.
    Ref<Offer> find(Kind kind, int id) const;
    Ref<Offer> sell(const Ref<Player>& player, double least);
    // What he offers is paid at once, and comes back when another one leads.
    void bid(Kind kind, Offer& offer, double most);
    Value describe(const Offer& offer) const;

    // Gives the club what it has bought, sold or paid for nothing since its last call.
    void settle();

private:
    Ref<Offer> read(const Value& stored) const;
    bool isOwn(const Offer& offer) const;
    // Nobody sees it any more.
    bool isPast(double endTime) const;
    void save(Kind kind, const Offer& offer);
    Ref<Notice> describeBriefly(const Offer& offer) const;
    Ref<Offer> create(Kind kind);
    Value pickRival(Dice& dice) const;
    void price(Offer& offer, Dice& dice, double worth) const;
    void record(Kind kind, Offer& offer, double paid);
    void pay(Kind kind, double amount);
    void refund(Kind kind, double amount);
    void deliver(const Offer& offer);
    // What the club gets for its player. More than he is worth would be a gift from one club to another.
    int proceeds(const Offer& offer) const;
    void tell(const Offer& offer, bool won);
};

}
