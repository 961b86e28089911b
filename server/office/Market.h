#pragma once

#include "server/club/Club.h"
#include "server/office/Desk.h"

namespace server {

// An auction: a player for scout points or gear for money, which Market sells, or a national team for scout points,
// which WorldCups sells.
struct Offer : Model {
    int id = 0;
    Ref<Player> player; // null for gear and national teams
    std::string type; // type of the gear, or country of the team
    int level = 0; // level of the gear, or league level of the team
    int league = 0; // league level of the clubs that the offer is made for
    int seller = 0; // id of the club that sells the player; 0 for other offers
    double endTime = 0; // milliseconds since 1970
    double value = 0; // current price, or the least first bid
    Value team; // the leading club, as a record with its "teamId"; undefined without bids
    double most = 0; // highest amount that the leading club will pay, which is secret
    std::vector<int> bidders; // clubs that have placed a bid
    std::vector<int> deals; // clubs that haven't got their player, gear, price or refund yet
    // Time and amount of a coming bid by a club that nobody plays. NEVER when there is none.
    double rivalTime = NEVER;
    double rivalMost = 0;

    bool isOver(double now) const { return endTime <= now; }
    int leader() const; // id of the leading club; 0 without bids
    // Notes a bid, without payment. The highest bidder leads, and the first of two equal ones, unless he bids less than
    // `value`. The price rises to one more than the second highest bid, but not above the highest.
    void bid(int bidder, double most_);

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

    // Returns the offers for clubs of all levels, those that suit the manager's club first, and otherwise by their end.
    // Offers that ended during the last hour are among them.
    std::vector<Ref<Notice>> notices(Kind kind);
    // True when the offer is made for about the level of the manager's club.
    bool suits(const Notice& notice) const;
    // Returns null when there is no such offer.
    Ref<Offer> find(Kind kind, int id) const;
    // Offers a player who has left the squad, for at least `least` scout points. Throws when nobody would pay enough.
    Ref<Offer> sell(const Ref<Player>& player, double least);
    // Returns what clubs that nobody plays would pay for a player of the manager's club. Throws when that isn't more
    // than the sale costs.
    double highestBid(const Player& player) const;
    // Places a bid for the manager's club. If it leads, the club has then paid its highest bid. deliverPurchases()
    // gives back what is above the final price, or all when another club has taken the lead. Throws when the auction is
    // over or the club's own, or when the bid isn't above the price.
    void bid(Kind kind, Offer& offer, double most);
    Value describe(const Offer& offer) const;

    // Returns the gear that a club has won by that time, but not got yet.
    std::vector<Ref<Offer>> wonGear(const Club& club, double time) const;
    // Returns when deliverPurchases() has something to do next: at the end of an auction in which the manager's club
    // leads or sells, or when a club that nobody plays beats its bid. INFINITY without such an auction.
    double nextTime() const;
    // Delivers what the manager's club has won, pays for what it has sold, and refunds its beaten bids, also those of
    // auctions that go on.
    void deliverPurchases();

private:
    Value load(Kind kind, int id) const;
    Ref<Offer> read(const Value& stored) const;
    bool isOwn(const Offer& offer) const; // whether the manager's club is the seller
    // True when an offer that ended at that time is no longer shown.
    bool isPast(double endTime) const;
    void save(Kind kind, const Offer& offer);
    Ref<Notice> describeBriefly(const Offer& offer) const;
    Ref<Offer> create(Kind kind); // a new offer that no club sells
    // Chooses a bidder among the clubs that nobody plays.
    int pickRival(Dice& dice) const;
    // Sets the price and adds a first bid. About one offer in three gets another bidder later.
    void startBidding(Offer& offer, Dice& dice, double worth) const;
    // Notes what the manager's club has paid for an offer that it leads, or 0 for one that it sells.
    void recordDeal(Kind kind, Offer& offer, double paid);
    // Take from the manager's club, or give back, scout points for players and money for gear.
    void pay(Kind kind, double amount);
    void refund(Kind kind, double amount);
    // Gives the item to the winner, or the price to the seller. A player whom nobody has bought returns to the seller.
    void deliver(const Offer& offer);
    // Returns what a club gets for a player who is sold at that price: the price less a commission. What is above his
    // worth doesn't count, so that no club can make gifts to another one.
    int proceeds(const Player& player, double price) const;
    // Sends a letter about a won auction, or about a higher bid. Also counts a won player for the club's feats.
    void sendLetter(const Offer& offer, bool won);
};

}
