#pragma once

#include "server/Club.h"
#include "server/Desk.h"

namespace server {

// An auction: a player for scout points, or gear for money.
struct Offer : Model {
    int id = 0;
    Ref<Player> player;
    std::string type; // type of the gear
    int level = 0;
    int league = 0; // level of the clubs that the offer is made for
    int seller = 0; // 0 when no club sells it
    double endTime = 0;
    double value = 0; // current price
    Value team; // leading club, as every manager may see it
    double most = 0; // highest amount that the leading club will pay, which is secret
    std::vector<int> bidders; // clubs that have placed a bid
    std::vector<int> deals; // clubs that still have to pay or get something for it
    // Time and amount of a later bid by a club that nobody plays.
    double rivalTime = NEVER;
    double rivalMost = 0;

    bool isOver(double now) const { return endTime <= now; }
    int leader() const;
    // Places a bid. The highest bidder leads, and pays one more than the second highest.
    void bid(Value bidder, double most_);

    const Fields& fields() const override;
};

// A summary of an offer. Lists read these, since complete offers take too long.
struct Notice : Model {
    int id = 0; // id of the offer
    int item = 0; // id of the player; for gear, id of the offer
    std::string type; // post of the player, or type of the gear
    double quality = 0; // quality of the player, or level of the gear
    int league = 0;
    double endTime = 0;
    std::vector<int> clubs; // seller and bidders

    const Fields& fields() const override;
};

// The market of all clubs. There are always enough offers for the level of the club that looks, and clubs of about the
// same level see the same offers.
class Market : public Desk {
public:
    enum Kind { Players, Gears };

    using Desk::Desk;

    // Returns offers that suit the manager's club first, then by their end. Offers that have just ended are among them.
    std::vector<Ref<Notice>> notices(Kind kind);
    bool suits(const Notice& notice) const;
    // Returns null when there is no such offer.
    Ref<Offer> find(Kind kind, int id) const;
    Ref<Offer> sell(const Ref<Player>& player, double least);
    // Places a bid for the manager's club. It is paid at once, and refunded when another club takes the lead.
    void bid(Kind kind, Offer& offer, double most);
    Value describe(const Offer& offer) const;

    // Completes the auctions that have ended for the manager's club: delivers what it has won, pays for what it has
    // sold, and refunds the rest.
    void deliverPurchases();

private:
    Ref<Offer> read(const Value& stored) const;
    bool isOwn(const Offer& offer) const;
    // True when the offer is no longer shown.
    bool isPast(double endTime) const;
    void save(Kind kind, const Offer& offer);
    Ref<Notice> describeBriefly(const Offer& offer) const;
    Ref<Offer> create(Kind kind);
    Value pickRival(Dice& dice) const;
    void price(Offer& offer, Dice& dice, double worth) const;
    void recordDeal(Kind kind, Offer& offer, double paid);
    void pay(Kind kind, double amount);
    void refund(Kind kind, double amount);
    void deliver(const Offer& offer);
    // Returns what a club gets for a sold player. It is limited to his worth, so that no club can make gifts to another
    // one.
    int proceeds(const Offer& offer) const;
    void sendLetter(const Offer& offer, bool won);
};

}
