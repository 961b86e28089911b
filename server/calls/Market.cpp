/*
 * Runs the auctions of players and gear, and the gear shop of each club. Both auctions share
 * `page` for listing and `bid` for bidding, which work on short notices and load an offer only
 * when it is needed. The shop is kept in the club itself: it is filled when its time has run out
 * and someone looks at the list, or when the manager has it refreshed. Its offers store the full
 * price, and the discount is taken off whenever a price is shown or paid.
 */
#include "server/office/Market.h"

#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/office/Office.h"

#include <algorithm>

namespace server {

constexpr int PAGE = 20; // number of offers on a page, unless the game asks for another
// Number of offers in the gear shop. They are replaced every day.
constexpr int SHOP_OFFERS = 3;
constexpr double SHOP_TIME = Time::DAY;

// Returns all offers that the club has a part in, and one page of the others that fit.
template <class F> static Value page(Office& office, Market::Kind kind, int offset, int limit, F fits)
{
    Market market(office);
    Value list = Value::list();
    int left = limit > 0 ? limit : PAGE;
    for (const auto& notice : market.notices(kind)) {
        const bool takesPart = std::ranges::count(notice->clubs, office.club->teamId);
        // Counts as it tests, so the order matters: only offers that fit use up the offset, and
        // only those past it use up the page. With an offset of 2, the first two that fit bring it
        // to 0, and the third is listed.
        const auto isOnPage = [&] { return fits(*notice) && offset-- <= 0 && left-- > 0; };
        // Offers that the club takes part in skip the count, so they appear on each page, even
        // after they have ended and whatever the filter says.
        if (takesPart || (notice->endTime > office.now && isOnPage()))
            if (const auto offer = market.find(kind, notice->id))
                list.push(market.describe(*offer));
    }
    return list;
}

static bool isChosen(const std::vector<std::string>& names, const std::string& name)
{
    // No names at all means that nothing was filtered, so everything is chosen.
    return names.empty() || std::ranges::count(names, name);
}

static Value listPlayers(Office& office, const Value& chosen, double least, int offset, int limit)
{
    const auto posts = parts(chosen);
    const Value list = page(office, Market::Players, offset, limit,
        [&](const Notice& notice) { return isChosen(posts, notice.type) && notice.quality >= least; });
    return { { "list", list }, { "recruiterPoints", office.club->recruiterPoints } };
}

static Value bid(Office& office, Market::Kind kind, int id, int value)
{
    Market market(office);
    const auto notices = market.notices(kind);
    // The game sends the id of the player or the gear, not of the offer. Notices that have ended
    // are passed over, so that an earlier auction of the same item isn't taken for the running
    // one.
    const auto found = std::ranges::find_if(
        notices, [&](const auto& notice) { return notice->endTime > office.now && notice->item == id; });
    const auto offer = found == notices.end() ? nullptr : market.find(kind, (*found)->id);
    if (!offer)
        throw Refusal("auctions.finished");
    market.bid(kind, *offer, value);
    // Described after the bid, so that the answer shows the new state of the offer and what the
    // club has left.
    Value json = market.describe(*offer);
    json.set("money", office.club->money);
    json.set("recruiterPoints", office.club->recruiterPoints);
    return json;
}

static Value bidPlayer(Office& office, int playerId, int value)
{
    return bid(office, Market::Players, playerId, value);
}

// Throws when the club can't sell the player, even if it can pay the fee.
static void checkSale(Office& office, int playerId)
{
    const Player& player = office.player(playerId);
    // With a maximum age of 35, a player of 34 is refused and one of 33 can be sold.
    if (player.age + 1 >= office.rules.data("playerMaxAge"))
        throw Refusal("auctions.willRetire");
    office.checkRelease();
    // The result isn't used; the call is made for the refusal it may throw.
    Market(office).highestBid(player);
}

static Value sellPlayer(Office& office, int playerId, double value)
{
    checkSale(office, playerId);
    // Holds on to the player, who is taken from the club by `release` before the market gets him.
    // The fee is paid before that, so a club that can't afford it keeps him.
    const Ref<Player> player = office.player(playerId);
    office.payScoutPoints(int(office.rules.data("auctionPrice")));
    office.release(player);
    Market market(office);
    return market.describe(*market.sell(player, value));
}

// Credits some hours of scouting for watching a video.
static Value creditVideo(Office& office)
{
    auto& club = *office.club;
    if (club.auctionsVideo <= 0)
        throw Refusal("shop.soldOut");
    --club.auctionsVideo;
    const auto& rules = office.rules;
    // The minimum is added, not used as a lower limit. With a total of 30, 4 hours and a minimum
    // of 10, the club gets 130; with a total of 0 it gets 10.
    club.recruiterPoints
        += int(club.total(rules, "auctions") * rules.data("auctionVideoHours") + rules.data("auctionVideoMinPoints"));
    return { { "recruiterPoints", club.recruiterPoints } };
}

static void fillShop(Office& office)
{
    auto& club = *office.club;
    club.gearShop.clear();
    club.gearShopTime = office.now + SHOP_TIME;
    for (int place = 0; place < SHOP_OFFERS; ++place) {
        // The id of the offer also seeds the dice, so it settles which gear and which price are
        // drawn.
        const int id = office.count("offers");
        Dice dice(id);
        const Value& kind = dice.pick(office.rules["gears"]);
        const Value& price = dice.pick(office.rules["gearPrices"]);
        // Clubs of higher leagues pay more money and scout points, but not more gems.
        const int times = price["priceType"].text() == "premium" ? 1 : club.level;
        // For a club of level 5, a price of 200 in money becomes 1000, while 10 gems stay 10. The
        // discount is left out here, so that a later change to the equipment building still has an
        // effect.
        club.gearShop.push_back({ { "gearId", id }, { "type", kind["type"] }, { "level", price["level"] },
            { "fullPrice", times * price["price"].number(0) }, { "priceType", price["priceType"] } });
    }
}

// The equipment building lowers the price, also of offers that were there before it.
static int priceOf(const Office& office, const Value& offer)
{
    // Limited to 1, so that a price can fall to nothing but not below. Prices are rounded up: at a
    // discount of a quarter, 1000 becomes 750, and 10 becomes 8 instead of 7.5.
    const double discount = std::min(office.club->total(office.rules, "gear"), 1.0);
    // Older offers stored the reduced price.
    return toInt(
        offer.has("fullPrice") ? std::ceil(offer["fullPrice"].number(0) * (1 - discount)) : offer["price"].number());
}

static Value describeShop(const Office& office)
{
    // Works on a copy of each offer, so the full price is dropped from the answer but stays in the
    // club.
    return listOf(office.club->gearShop, [&](Value offer) {
        offer.set("price", priceOf(office, offer));
        offer.remove("fullPrice");
        return offer;
    });
}

static Value listGears(Office& office, const Value& chosen, int level, int offset, int limit)
{
    auto& club = *office.club;
    // The shop is renewed only when somebody looks, so no timer is needed for clubs that nobody
    // plays at the moment.
    if (club.gearShopTime <= office.now)
        fillShop(office);
    const auto types = parts(chosen);
    // Only offers for about the club's level, so that rich clubs don't buy what beginners can afford.
    const Value list = page(office, Market::Gears, offset, limit, [&](const Notice& notice) {
        return isChosen(types, notice.type) && notice.quality >= level && Market(office).suits(notice);
    });
    return { { "list", list }, { "gears", club.wornGears() }, { "money", club.money }, { "premium", office.gems() },
        { "recruiterPoints", club.recruiterPoints }, { "shop", describeShop(office) },
        { "shopTime", club.gearShopTime } };
}

static Value bidGear(Office& office, int gearId, int value) { return bid(office, Market::Gears, gearId, value); }

static Value buyGear(Office& office, int gearId)
{
    auto& shop = office.club->gearShop;
    const auto found = std::ranges::find(shop, Value(gearId), [](const Value& offer) { return offer["gearId"]; });
    if (found == shop.end())
        throw Refusal("gears.notFound");
    // Copied, because erasing the offer from the shop would leave the iterator pointing at
    // nothing.
    const Value bought = *found;
    const std::string type(bought["type"].text());
    const int level = toInt(bought["level"].number());
    // Gear must be better than what is worn. When none of this type is worn the level counts as
    // -1, so even gear of level 0 can be bought.
    if (office.club->gears[type].number(-1) >= level)
        throw Refusal("gears.useless");
    shop.erase(found);
    // Worked out again here with the same function as for the list, so the amount depends on the
    // building as it is now and not on what the game sends.
    const int price = priceOf(office, bought);
    if (bought["priceType"].text() == "money")
        office.payMoney(price);
    else if (bought["priceType"].text() == "premium")
        office.payGems(price);
    else
        office.payScoutPoints(price);
    office.club->wear(type, level, office.now);
    // The zeros ask for the first page in the usual size, without a least level.
    return listGears(office, {}, 0, 0, 0);
}

static Value refreshShop(Office& office, bool pays)
{
    // Gems are due only while the present offers still have time left. Without leave to pay, the
    // shop is then shown as it is; once the time is up, renewing it is free.
    if (office.club->gearShopTime > office.now) {
        if (!pays)
            return listGears(office, {}, 0, 0, 0);
        office.payGems(int(office.rules.data("premiumGearRefresh")));
    }
    fillShop(office);
    return listGears(office, {}, 0, 0, 0);
}

std::vector<Call> marketCalls()
{
    return {
        Office::call("GET", "/auctions", listPlayers, several("posts"), number("quality", 0, 1e9),
            number("offset", 0, 1e6), number("limit", 0, 100)),
        Office::call("POST", "/auctions", bidPlayer, id("playerId"), number("value", 0, 1e9)),
        Office::call("PUT", "/auctions", sellPlayer, id("playerId"), number("value", 0, 1e9)),
        Office::call("GET", "/auctions/sale", checkSale, id("playerId")),
        Office::call("POST", "/auctions/video", creditVideo),
        Office::call("GET", "/gears", listGears, several("types"), number("level", 0, 1e6), number("offset", 0, 1e6),
            number("limit", 0, 100)),
        Office::call("POST", "/gears", bidGear, id("gearId"), number("value", 0, 1e9)),
        Office::call("POST", "/gears/shop/buy", buyGear, id("gearId")),
        Office::call("POST", "/gears/shop/refresh", refreshShop, flag("force")),
    };
}

}
