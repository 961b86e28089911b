/*
 * Runs the auctions for players and gear on offers that all clubs share in the store. notices()
 * clears out old offers and adds new ones, bid() takes the manager's payment, and
 * deliverPurchases() later settles what his club has won, lost or sold. A deal is noted on both
 * sides: the club's deals hold the amount paid, and the offer's deals hold the clubs still
 * waiting. Nothing runs on a timer, so a bid that is due from a club that nobody plays is placed
 * when the offer is next read. The manager's club is changed in memory, and Office::save() stores
 * it.
 */
#include "server/office/Market.h"

#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/club/Names.h"
#include "server/club/NewClub.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"
#include "server/store/Store.h"

#include <algorithm>

namespace server {

using core::WRITTEN;

// Indexed by Market::Kind, as are the arrays below, so their order must follow that enum. These
// names are also the keys in Club::deals.
constexpr const char* STORES[] { "auction", "gear" };
// Past offers are stored apart until all clubs in Offer::deals have got what is theirs.
constexpr const char* PAST[] { "pastAuction", "pastGear" };
constexpr const char* NOTICES[] { "auctionNotice", "gearNotice" };
// Number of running offers for a club to choose from.
constexpr std::size_t RUNNING[] { 40, 12 };
// First id of players created for the market, above those of all squads.
constexpr int FIRST_PLAYER = 1'500'000'000;
// Number of past offers that a single call removes, so that no call takes long.
constexpr int CLEARED = 100;
// Offers from a manager last this long. Those that create() makes last 5 to 100 percent of it,
// which is 18 minutes to 6 hours.
constexpr double SALE_TIME = 6 * Time::HOUR;
// Ended offers are shown for this long to the clubs that took part.
constexpr double SHOWN_TIME = Time::HOUR;

// The names are the keys of the stored records. nextTime() reads "most", "endTime", "rivalTime"
// and "rivalMost" straight from such a record, so a new name must be changed there too.
const Fields& Offer::fields() const
{
    static const Fields fields {
        { "id", &Offer::id, WRITTEN },
        { "player", &Offer::player, WRITTEN },
        { "type", &Offer::type, WRITTEN },
        { "level", &Offer::level, WRITTEN },
        { "league", &Offer::league, WRITTEN },
        { "seller", &Offer::seller, WRITTEN },
        { "endTime", &Offer::endTime, WRITTEN },
        { "value", &Offer::value, WRITTEN },
        { "team", &Offer::team, WRITTEN },
        { "most", &Offer::most, WRITTEN },
        { "bidders", &Offer::bidders, WRITTEN },
        { "deals", &Offer::deals, WRITTEN },
        { "rivalTime", &Offer::rivalTime, WRITTEN },
        { "rivalMost", &Offer::rivalMost, WRITTEN },
    };
    return fields;
}

const Fields& Notice::fields() const
{
    static const Fields fields {
        { "id", &Notice::id, WRITTEN },
        { "item", &Notice::item, WRITTEN },
        { "type", &Notice::type, WRITTEN },
        { "quality", &Notice::quality, WRITTEN },
        { "league", &Notice::league, WRITTEN },
        { "endTime", &Notice::endTime, WRITTEN },
        { "clubs", &Notice::clubs, WRITTEN },
    };
    return fields;
}

// Without bids `team` is undefined and this gives 0, so callers can use the result as a condition.
int Offer::leader() const { return toInt(team["teamId"].number(0)); }

// An example with a least bid of 100: A bids 150 and leads at 100. B bids 120, so A still leads,
// now at 121. C bids 200 and leads at 151, one above A's limit. D also bids 200, so the price
// rises to 200, but C was first and stays ahead.
void Offer::bid(int bidder, double most_)
{
    // A bidder is noted even when he doesn't take the lead, so that the offer counts as followed
    // by him.
    if (!std::ranges::count(bidders, bidder))
        bidders.push_back(bidder);
    // A leader who bids again raises his limit but not the price, and a lower bid leaves the limit
    // as it is.
    if (leader() == bidder) {
        most = std::max(most, most_);
    } else if (most_ > most && most_ >= value) {
        // `most` is still the limit of the club that led until now, so the price must be set
        // before the next line replaces it. A first bid leaves the price unchanged.
        value = leader() ? most + 1 : value;
        most = most_;
        team = Value::record({ { "teamId", bidder } });
    } else if (leader()) {
        value = std::max(value, std::min(most, most_ + 1));
    }
}

// Names that belong to a manager's club are avoided, since he would think that he leads.
int Market::pickRival(Dice& dice) const
{
    // After 20 taken names the last club drawn is used all the same, so the search ends in any
    // case.
    constexpr int TRIES = 20;
    const Names names(_office.store(), Names::CLUBS);
    int teamId = 0;
    for (int left = TRIES; left > 0; --left) {
        teamId = 1 + dice.number(OTHER_CLUBS);
        if (!names.ownerOf(clubName(teamId)))
            break;
    }
    return teamId;
}

// This doesn't save the offer. Until some caller does, the due bid is placed anew at each read,
// with dice seeded by the offer's id so that the draws repeat.
Ref<Offer> Market::read(const Value& stored) const
{
    if (!stored.isRecord())
        return nullptr;
    const auto offer = core::JSONUtils::fromJSON(make<Offer>(), stored);
    if (offer->rivalTime <= _office.now) {
        Dice dice(offer->id);
        offer->bid(pickRival(dice), offer->rivalMost);
        // Marks the bid as done. Otherwise an offer saved after this would get it again at the
        // next read.
        offer->rivalTime = NEVER;
    }
    return offer;
}

// An offer is in one of the two places, or in neither once it is past and no club waits for it.
Value Market::load(Kind kind, int id) const
{
    const Value stored = _office.store().load(STORES[kind], id);
    return stored.isRecord() ? stored : _office.store().load(PAST[kind], id);
}

Ref<Offer> Market::find(Kind kind, int id) const { return read(load(kind, id)); }

// Uses the time of the call, since an Office can be made with another `now`. An offer that ended
// at 12:00 is past from 13:00 on.
bool Market::isPast(double endTime) const { return endTime <= _office.timeOfCall() - SHOWN_TIME; }

Ref<Notice> Market::describeBriefly(const Offer& offer) const
{
    const auto notice = make<Notice>();
    notice->id = offer.id;
    notice->item = offer.player ? offer.player->playerId : offer.id;
    notice->type = offer.player ? offer.player->post : offer.type;
    notice->quality = offer.player ? offer.player->quality(_office.rules) : offer.level;
    notice->league = offer.league;
    notice->endTime = offer.endTime;
    notice->clubs = offer.bidders;
    // For an offer that no club sells, this adds a 0.
    notice->clubs.push_back(offer.seller);
    return notice;
}

// Puts the offer where it belongs at this time and removes it elsewhere, so saving is also what
// moves it. An offer that ended 61 minutes ago with club 7 in its deals goes to the past ones.
// When club 7 has been served and the offer is saved again, it is gone from the store.
void Market::save(Kind kind, const Offer& offer)
{
    const auto saveOrRemove = [&](const char* place, const auto& record, bool belongs) {
        if (belongs)
            _office.store().save(place, offer.id, record);
        else
            _office.store().remove(place, offer.id);
    };
    const bool past = isPast(offer.endTime);
    saveOrRemove(STORES[kind], offer, !past);
    saveOrRemove(NOTICES[kind], *describeBriefly(offer), !past);
    saveOrRemove(PAST[kind], offer, past && !offer.deals.empty());
}

// The levels may differ by a third of the lower one. A club of level 9 is suited by 12, as 3 * 3
// <= 9, and by 7, as 3 * 2 <= 7, but not by 13 or 6. At level 1 only level 1 suits.
bool Market::suits(const Notice& notice) const
{
    const int own = _office.club->level;
    return 3 * std::abs(notice.league - own) <= std::min(notice.league, own);
}

std::vector<Ref<Notice>> Market::notices(Kind kind)
{
    auto& store = _office.store();
    Value all = store.list(NOTICES[kind]);
    // Older servers stored no notices.
    if (!all.size()) {
        // Saving an offer also writes its notice. The offers are parsed without read(), so a
        // coming bid stays pending.
        for (const Value offers = store.list(STORES[kind]); const Value& stored : offers.items())
            save(kind, *core::JSONUtils::fromJSON(make<Offer>(), stored));
        all = store.list(NOTICES[kind]);
    }
    std::vector<Ref<Notice>> notices;
    std::size_t running = 0;
    int cleared = 0;
    for (const Value& stored : all.items()) {
        const auto notice = core::JSONUtils::fromJSON(make<Notice>(), stored);
        if (isPast(notice->endTime)) {
            // Saving a past offer takes its notice off the list. Beyond the limit, notices are
            // just skipped here and left for a later call.
            if (const auto offer = cleared++ < CLEARED ? find(kind, notice->id) : nullptr)
                save(kind, *offer);
            continue;
        }
        // Offers that have ended are still listed, but don't count towards the running ones.
        running += notice->endTime > _office.now && suits(*notice);
        notices.push_back(notice);
    }
    // Without the tables of the game there is nothing to sell.
    const bool stocked = kind == Players ? !_office.rules.posts().empty() : _office.rules["gears"].size() > 0;
    // A new offer has the club's own level, so it suits and counts at once.
    for (; stocked && running < RUNNING[kind]; ++running)
        notices.push_back(describeBriefly(*create(kind)));
    // False sorts before true, hence the negation puts suitable offers first.
    std::ranges::sort(notices, {}, [this](const auto& notice) { return std::pair(!suits(*notice), notice->endTime); });
    return notices;
}

// Both kinds and sell() share one counter, so an id is never used for a player and for gear. It
// also seeds the dice.
Ref<Offer> Market::create(Kind kind)
{
    const auto offer = make<Offer>();
    offer->id = _office.count("offers");
    offer->league = _office.club->level;
    Dice dice(offer->id);
    offer->endTime = _office.now + std::floor(SALE_TIME * dice.between(0.05, 1));
    if (kind == Players) {
        // Most players suit the club that looks, and the best ones are beyond its means.
        const double part = dice.between(0, 1);
        // Squaring favours low levels. For league 10, a part of 0.5 gives 7 + int(1.75) = 8, and
        // 0.9 gives 7 + int(5.67) = 12.
        const int level = std::max(offer->league - 3, 1) + int(part * part * 7);
        offer->player = createPlayer(_office.rules, dice, dice.pick(_office.rules.posts()), level, _office.now);
        offer->player->playerId = FIRST_PLAYER + offer->id;
        startBidding(*offer, dice, offer->player->worth(_office.rules));
    } else {
        const Value& gear = dice.pick(_office.rules["gears"]);
        offer->type = gear["type"].text();
        // Levels count from 0, and each one multiplies the price by 5. With a base price of 100,
        // league 4 and level 2, the worth is 100 * 4 * 25 = 10000.
        offer->level = dice.number(gear["levels"].size());
        startBidding(*offer, dice,
            _office.rules["gearPrices"][0]["price"].number(0) * offer->league * std::pow(5, offer->level));
    }
    save(kind, *offer);
    return offer;
}

// The offer's endTime must be set before, as the time of the later bid is a share of what is left.
// For a worth of 1000 the price starts at 100 to 400 and the first bidder's limit is 400 to 1000,
// so he leads. A later bidder offers 800 to 1400.
void Market::startBidding(Offer& offer, Dice& dice, double worth) const
{
    offer.value = std::floor(worth * dice.between(0.1, 0.4));
    offer.bid(pickRival(dice), std::floor(worth * dice.between(0.4, 1)));
    if (dice.number(3) == 0) {
        offer.rivalTime = _office.now + std::floor((offer.endTime - _office.now) * dice.between(0.5, 0.95));
        offer.rivalMost = std::floor(worth * dice.between(0.8, 1.4));
    }
}

Ref<Offer> Market::sell(const Ref<Player>& player, double least)
{
    const auto offer = make<Offer>();
    offer->id = _office.count("offers");
    offer->player = player;
    offer->league = _office.club->level;
    offer->seller = _office.club->teamId;
    offer->endTime = _office.now + SALE_TIME;
    // This throws for a player who is worth too little, before any offer is saved.
    const double most = highestBid(*player);
    offer->value = std::max(most, least);
    Dice dice(offer->id);
    // If the manager asks for no more than `most`, this bid leads at once. With a `most` of 300
    // and a `least` of 500 the price is 500, so the bid fails and the offer starts without a
    // leader.
    offer->bid(pickRival(dice), most);
    // The seller has paid nothing, but needs the entry so that deliverPurchases() finds the offer.
    recordDeal(Players, *offer, 0);
    return offer;
}

double Market::highestBid(const Player& player) const
{
    // These clubs pay clearly less than they ask for, but for a weak player more than his sale costs. The seed is the
    // player, so that a second sale brings no better price.
    Dice dice(player.playerId);
    const double worth = std::floor(player.worthPaid(_office.rules)), fee = _office.rules.data("auctionPrice");
    // With a worth of 1000 and a fee of 100, the bid is 150 to 300. With a worth of 120, the share
    // would be 36 at most, so the whole 120 is bid, and the commission decides whether that
    // exceeds the fee.
    const double most = std::max(std::floor(worth * dice.between(0.15, 0.3)), std::min(worth, 1.5 * fee));
    if (proceeds(player, most) <= fee)
        throw Refusal("auctions.qualityTooLow");
    return most;
}

void Market::bid(Kind kind, Offer& offer, double most)
{
    const Club& club = *_office.club;
    // Must be read before the bid below changes the leader.
    const bool led = offer.leader() == club.teamId;
    if (offer.isOver(_office.now) || isOwn(offer))
        throw Refusal("auctions.finished");
    // The leading club keeps its highest bid, also when it offers less.
    if (!led && most <= offer.value)
        throw Refusal("auctions.bidTooLow");
    // A leader has already paid his old limit, so raising it from 300 to 500 costs 200. A beaten
    // bid must have been refunded by deliverPurchases() before the club bids again, since
    // recordDeal() replaces the amount.
    const double before = led ? offer.most : 0;
    offer.bid(club.teamId, most);
    if (offer.leader() == club.teamId) {
        // The game has listed him with the salary that brings him the morale of the squad.
        if (offer.player && !led)
            offer.player->agreeTo(_office.rules, club.morale(_office.rules));
        // This throws when the club can't pay, and so must come before the offer is stored.
        pay(kind, offer.most - before);
        recordDeal(kind, offer, offer.most);
    } else {
        // A bid that fails costs nothing, but has raised the price.
        save(kind, offer);
    }
}

void Market::recordDeal(Kind kind, Offer& offer, double paid)
{
    auto& club = *_office.club;
    // `paid` is the total so far, not an addition.
    club.deals.at(STORES[kind]).set(std::to_string(offer.id), paid);
    if (!std::ranges::count(offer.deals, club.teamId))
        offer.deals.push_back(club.teamId);
    save(kind, offer);
}

void Market::pay(Kind kind, double amount)
{
    if (kind == Players)
        _office.payScoutPoints(toInt(amount));
    else
        _office.payMoney(amount);
}

void Market::refund(Kind kind, double amount)
{
    if (kind == Players)
        _office.club->recruiterPoints += toInt(amount);
    else
        _office.club->money += amount; // also above the capacity of the banks
}

std::vector<Ref<Offer>> Market::wonGear(const Club& club, double time) const
{
    std::vector<Ref<Offer>> won;
    // The deals also hold running auctions and beaten bids, hence the checks of leader and time.
    for (const auto& [id, paid] : club.deals[STORES[Gears]].entries())
        if (const auto offer = find(Gears, parseInt(id));
            offer && offer->leader() == club.teamId && offer->isOver(time))
            won.push_back(offer);
    return won;
}

double Market::nextTime() const
{
    double next = INFINITY;
    for (const Kind kind : { Players, Gears })
        for (const auto& [id, paid] : _office.club->deals[STORES[kind]].entries()) {
            // The stored record is read as it is, since find() would place a due bid and clear its
            // time.
            const Value offer = load(kind, parseInt(id));
            // With a `most` of 500, a coming bid of 700 matters at its rivalTime, but one of 400
            // only raises the price, so the end counts.
            const bool isBeaten = offer["rivalMost"].number(0) > offer["most"].number(0);
            next = std::min(next, offer[isBeaten ? "rivalTime" : "endTime"].number(INFINITY));
        }
    return next;
}

void Market::deliverPurchases()
{
    // The loop goes through `all`, because entries are removed from the club's deals on the way.
    const Value all = _office.club->deals;
    for (const Kind kind : { Players, Gears })
        for (const auto& [id, paid] : all[STORES[kind]].entries()) {
            const auto offer = find(kind, parseInt(id));
            const bool leads = offer && offer->leader() == _office.club->teamId;
            if (offer && (leads || isOwn(*offer)) && !offer->isOver(_office.now))
                continue;
            // A winner who paid 500 for a final price of 320 gets 180 back, a beaten club all 500.
            // If the offer no longer exists, the full amount is returned too.
            refund(kind, paid.number(0) - (leads ? offer->value : 0));
            _office.club->deals.at(STORES[kind]).remove(id);
            if (!offer)
                continue;
            if (!isOwn(*offer))
                sendLetter(*offer, leads);
            if (leads || isOwn(*offer))
                deliver(*offer);
            // Must precede save(), which drops a past offer once its deals are empty.
            std::erase(offer->deals, _office.club->teamId);
            save(kind, *offer);
        }
}

void Market::sendLetter(const Offer& offer, bool won)
{
    Value data = offer.player ? pick(*offer.player, { "name", "playerId" }) : pick(offer, { "type", "level" });
    data.set("value", offer.value);
    const std::string kind = offer.player ? "auction" : "gear";
    // A won auction is dated at its end, even if it is settled later.
    _office.inbox().send(kind + (won ? ".won" : ".overbid"), data, won ? offer.endTime : _office.now);
    if (won && offer.player)
        _office.club->countFeat("recruits");
}

void Market::deliver(const Offer& offer)
{
    auto& club = *_office.club;
    if (!offer.player) {
        club.wear(offer.type, offer.level, offer.endTime);
    } else if (isOwn(offer) && offer.leader()) {
        club.recruiterPoints += proceeds(*offer.player, offer.value);
    } else {
        // The offer keeps the player as the seller had him, since the seller may not have got the price yet.
        const auto player = core::JSONUtils::fromJSON(make<Player>(), offer.player->toJSON());
        // For a worth of 1000 and a price of 300, 700 is noted as unpaid. A player who returns to
        // his seller keeps his old value.
        if (!isOwn(offer))
            player->unpaid = std::max(player->worth(_office.rules) - offer.value, 0.0);
        club.sign(player);
    }
}

int Market::proceeds(const Player& player, double price) const
{
    // If 400 of his worth is paid and the price is 1000, a commission of 0.1 leaves 360.
    const double counted = std::min(price, player.worthPaid(_office.rules));
    return toInt(counted * (1 - _office.rules.data("auctionCommission")));
}

bool Market::isOwn(const Offer& offer) const { return offer.seller == _office.club->teamId; }

Value Market::describe(const Offer& offer) const
{
    const int own = _office.club->teamId;
    auto json = Value::record({ { "value", offer.value }, { "endTime", offer.endTime },
        { "team", offer.leader() ? _office.describeBriefly(offer.leader()) : Value() },
        { "followed", isOwn(offer) || std::ranges::count(offer.bidders, own) > 0 } });
    // The limit is secret, so just the leading club is shown its own.
    if (offer.leader() == own)
        json.set("valueMax", offer.most);
    if (offer.player) {
        // The game has one record of each player, so the offer's copy must not replace one who has joined the squad.
        const auto* const joined = _office.club->find(offer.player->playerId);
        json.set("player", joined ? joined->describe() : offer.player->describe());
        json.set("own", isOwn(offer));
    } else {
        json.set("gearId", offer.id);
        json.set("type", offer.type);
        json.set("level", offer.level);
    }
    return json;
}

}
