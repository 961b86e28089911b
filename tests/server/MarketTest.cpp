/*
 * The tests send requests to the game's server as one manager or another, move the clock forward,
 * and then compare the answers with the club's balance, squad and gear. Most start by setting a
 * balance and taking an offer from the store, because the stored record holds the hidden limit
 * that a bid must beat. A bid's maximum is held at once, and the difference to the final price
 * comes back when the auction ends. The fixture's host, clock and current session are shared by
 * all helpers, so the order of bids, waits and changes of manager matters.
 */
#include "ClubTest.h"
#include "Worlds.h"
#include "core/JSONUtils.h"
#include "server/club/Club.h"
#include "server/club/NewClub.h"

#include <algorithm>

namespace {

// Balances are read through team() and written with set(), so a test can fix the starting sum and
// then check exact differences.
struct MarketTest : ClubTest {
    double points() { return team()["recruiterPoints"].number(); }
    void setPoints(double points) { set("recruiterPoints", points); }
    // Returns an offer with the fields that other clubs don't see.
    Value offer(const char* kind, bool hasRival)
    {
        // The list is requested first so that the store has offers to search. The string_view
        // makes the comparison look at the characters, where two plain pointers would compare
        // addresses.
        call("GET", kind == std::string_view("gear") ? "/gears" : "/auctions");
        // The named list in the loop header keeps the records alive while the loop runs over them.
        // An offer counts as having a rival if its rivalTime is a number, and one that already has
        // deals is skipped. If nothing fits, the result is an empty Value.
        for (const Value all = host.store().list(kind); const Value& each : all.items())
            if (each["rivalTime"].isNumber() == hasRival && !each["deals"].size())
                return each;
        return {};
    }
    // The answer is either the offer as the manager now sees it or an error text, so callers
    // compare it with a string or read its fields.
    Value bid(const Value& offered, double value)
    {
        return call("POST", "/auctions",
            "playerId=" + offered["player"]["playerId"].toText() + "&value=" + Value(value).toText());
    }
    bool hasPlayer(const Value& id)
    {
        const Value players = team()["players"];
        // The count turns into true for one or more matches.
        return std::ranges::count(players.items(), id, [](const Value& player) { return player["playerId"]; });
    }
};

}

// The hidden "most" is the limit to beat: a bid equal to it loses, and a higher one wins at most +
// 1. With most = 400, a maximum of 900 holds 900 points, and the end of the auction gives 499
// back.
TEST_F(MarketTest, SellsToTheHighestBidder)
{
    setPoints(10000);
    const Value offered = offer("auction", false), id = offered["player"]["playerId"];
    const double most = offered["most"].number();
    EXPECT_EQ(bid(offered, offered["value"].number()), "auctions.bidTooLow");
    const Value outbid = bid(offered, most);
    // An outbid manager still follows the auction, but has no maximum of his own in the answer,
    // and no points are held.
    EXPECT_TRUE(outbid["followed"].flag() && !outbid.has("valueMax"));
    EXPECT_EQ(points(), 10000);

    EXPECT_EQ(bid(offered, most + 300)["valueMax"], Value(most + 300));
    // Raising his own maximum leaves the price at one above the hidden limit. Only the held sum
    // grows, from most + 300 to most + 500, and not by both sums together.
    EXPECT_EQ(bid(offered, most + 500)["value"], Value(most + 1));
    EXPECT_EQ(points(), 10000 - most - 500);
    // The manager's own highest bid stays.
    for (const int more : { 500, 400 }) {
        EXPECT_EQ(bid(offered, most + more)["valueMax"], Value(most + 500));
        EXPECT_EQ(points(), 10000 - most - 500);
    }
    // This is more than the 10000 points the club began with, so it fails whatever the offer's
    // limit is.
    EXPECT_EQ(bid(offered, most + 20000), "lackRecruiterPoints");
    call("POST", "/teams/edit", "name=Night Owls");
    EXPECT_EQ(call("GET", "/auctions", "quality=99")["list"][0]["team"]["name"], "Night Owls");

    // The clock moves exactly to the end time, which already counts as finished.
    pass(Millis(offered["endTime"].number() - clock.now()));
    EXPECT_EQ(bid(offered, most + 600), "auctions.finished");
    EXPECT_TRUE(hasPlayer(id));
    EXPECT_EQ(points(), 10000 - most - 1);
    // The later look proves that the sale is settled once: the price isn't taken again and the
    // player stays.
    pass(3h);
    EXPECT_TRUE(hasPlayer(id));
    EXPECT_EQ(points(), 10000 - most - 1);
}

TEST_F(MarketTest, RefundsABidThatIsOutbid)
{
    setPoints(10000);
    Value offered = offer("auction", true);
    const double most = offered["most"].number();
    // The rival's limit is fixed 100 above the hidden one, so that the bid of most + 50 leads at
    // first and loses when the rival acts.
    offered.set("rivalMost", most + 100);
    host.store().save("auction", offered["id"].toText(), offered);
    bid(offered, most + 50);
    EXPECT_EQ(points(), 10000 - most - 50);
    // At the rival's time the whole held sum returns. The price becomes most + 51, one above the
    // manager's maximum, and not the rival's limit of most + 100.
    pass(Millis(offered["rivalTime"].number() - clock.now()));
    EXPECT_EQ(points(), 10000);
    const Value list = call("GET", "/auctions", "quality=99")["list"];
    ASSERT_EQ(list.size(), 1);
    EXPECT_EQ(list[0]["value"], Value(most + 51));
    EXPECT_TRUE(list[0]["followed"].flag() && !list[0].has("valueMax"));
    pass(12h);
    EXPECT_FALSE(hasPlayer(offered["player"]["playerId"]));
}

// The price decides the outcome: at 0 the player is sold, at 1000000 nobody buys him and he
// returns. In both cases the fee is taken at once and he leaves the squad while he is listed.
TEST_F(MarketTest, SellsAPlayerOrReturnsHim)
{
    for (const auto& [price, isSold] : { std::pair(0, true), std::pair(1000000, false) }) {
        setPoints(100);
        const Value player = team()["players"][5], id = player["playerId"];
        const Value offered = call("PUT", "/auctions", "playerId=" + id.toText() + "&value=" + std::to_string(price));
        EXPECT_TRUE(offered["own"].flag() && offered["followed"].flag());
        EXPECT_EQ(points(), 100 - host.rules().data("auctionPrice"));
        EXPECT_FALSE(hasPlayer(id));
        pass(7h);
        // Another manager who looks at the market clears it.
        play("friend");
        call("GET", "/auctions");
        play("mine");
        EXPECT_EQ(hasPlayer(id), !isSold);
        EXPECT_EQ(points() > 100 - host.rules().data("auctionPrice"), isSold);
    }
}

// The game lists a player with the salary that brings him the squad's morale.
TEST_F(MarketTest, ABoughtPlayerEarnsWhatTheListShowed)
{
    setPoints(10000);
    call("POST", "/teams/salaries", "moral=50");
    pass(25h);
    const Value offered = offer("auction", false);
    const double most = offered["most"].number();
    const Value agreed = bid(offered, most + 1)["player"];
    // The expected share of the maximum salary is 1 - 0.99 * 0.841, about 0.167, for a morale of
    // 50.
    EXPECT_NEAR(agreed["salary"].number() / agreed["maxSalary"].number(), 1 - 0.99 * std::pow(0.5, 0.25), 0.02);
    call("POST", "/teams/salaries", "moral=90");
    // The salary is settled with the first bid. Neither the new morale of 90 nor a higher bid
    // changes it, and the player brings it along when he joins.
    EXPECT_EQ(bid(offered, most + 2)["player"]["salary"], agreed["salary"]);
    pass(Millis(offered["endTime"].number() - clock.now()));
    // A bought player is appended to the squad, so the last one is he.
    const Value bought = team()["players"].items().back();
    EXPECT_EQ(bought["playerId"], agreed["playerId"]);
    EXPECT_EQ(bought["salary"], agreed["salary"]);
}

// The finished auction stays in the manager's list, but its player must be read from the squad:
// after one training point his block is one higher than in the offer, and his salary has to match
// too.
TEST_F(MarketTest, APlayerWhoHasJoinedTheClubIsListedAsHeIsNow)
{
    setPoints(10000);
    const Value offered = offer("auction", false);
    bid(offered, offered["most"].number() + 1);
    pass(Millis(offered["endTime"].number() - clock.now()));
    call("POST", "/trainings/premium", "nb=2");
    call("POST", "/trainings/allocate", "carac=block&playerId=" + offered["player"]["playerId"].toText());
    const Value list = call("GET", "/auctions", "quality=99")["list"], bought = team()["players"].items().back();
    ASSERT_EQ(list.size(), 1);
    for (const auto* changed : { "block", "salary" })
        EXPECT_EQ(list[0]["player"][changed], bought[changed]) << changed;
    EXPECT_EQ(bought["block"], Value(offered["player"]["block"].number() + 1));
}

// In the first season, too.
TEST_F(MarketTest, ASaleBringsMoreThanItCosts)
{
    setPoints(100);
    // The squad is read once before the loop, so the places stay valid while the sales shorten the
    // real one.
    const Value players = team()["players"];
    for (std::size_t place = 22; place < players.size(); ++place) {
        // The balance is noted before the fee is taken, so the gain has to cover it.
        const double before = points();
        call("PUT", "/auctions", "playerId=" + players[place]["playerId"].toText());
        pass(7h);
        EXPECT_FALSE(hasPlayer(players[place]["playerId"]));
        EXPECT_GT(points(), before);
    }
}

// Ageing must reach a player who is on the market when the season ends, and must happen once for
// each season.
TEST_F(MarketTest, APlayerForSaleAgesWhenTheSeasonEnds)
{
    setPoints(1000);
    // One hour is left of the 13 days, so the sale begins before the season's end and finishes
    // after it.
    pass(24h * 13 - 1h);
    const auto ages = [&] {
        std::map<int, int> ages;
        for (const Value players = team()["players"]; const Value& player : players.items())
            ages[int(player["playerId"].number())] = int(player["age"].number());
        return ages;
    };
    const auto before = ages();
    // The map is sorted by id, so this is the player with the lowest one.
    const int sold = before.begin()->first;
    call("PUT", "/auctions", "value=1000000&playerId=" + std::to_string(sold));
    // The waits add up to 2 hours, 7 hours, 12 days 7 hours and 13 days 7 hours. The season ends
    // after 1 hour and again after 13 days 1 hour, which gives 1, 1, 1 and 2 years. While he is
    // listed the sold player is missing from the squad and is not compared.
    for (const auto& [time, years] :
        { std::pair(2h, 1), std::pair(5h, 1), std::pair(24h * 12, 1), std::pair(24h, 2) }) {
        pass(time);
        for (const auto& [player, age] : ages())
            if (before.contains(player))
                EXPECT_EQ(age, before.at(player) + years) << player;
    }
    EXPECT_TRUE(ages().contains(sold));
}

// A player of 31 gives way to a new one of 18 with another name, while the others keep their names
// and grow a year older.
TEST_F(MarketTest, ClubsThatNobodyPlaysGrowNoOlderThanOthers)
{
    const auto squad = [&](int season) {
        pass(24h * 13 * season);
        // The stored club is removed before each look, so the squad has to be made anew for the
        // current time and still continue the earlier one.
        host.store().remove("club", "5000");
        return call("GET", "/teams", "teamId=5000")["players"];
    };
    // The waits add up, so the last look comes 21 seasons after the first. Even a player of 18 is
    // replaced after 14, which is why no name may remain.
    const Value first = squad(0), next = squad(1), last = squad(20);
    for (std::size_t place = 0; place < first.size(); ++place) {
        const double age = first[place]["age"].number();
        EXPECT_EQ(next[place]["age"], Value(age == 31 ? 18 : age + 1));
        EXPECT_EQ(next[place]["name"] == first[place]["name"], age < 31);
        EXPECT_NE(last[place]["name"], first[place]["name"]);
    }
}

// Neither players of other clubs nor those who come for gems can be sold with a gain.
TEST_F(MarketTest, NobodyLivesOnBuyingAndSelling)
{
    host.world = played("city");
    set("level", 19);
    setPoints(1e6);
    const auto gainOf = [&](auto action) {
        const double before = points();
        action();
        return points() - before;
    };
    // Points also come in without any trade. This measures the gain of seven idle hours, to be
    // subtracted from each sale that takes as long.
    const double scouted = gainOf([&] { pass(7h); });
    const auto sellNewest = [&] {
        const Value id = team()["players"].items().back()["playerId"];
        call("PUT", "/auctions", "playerId=" + id.toText() + "&value=0");
        pass(7h);
        EXPECT_FALSE(hasPlayer(id));
    };
    for (int times = 0; times < 5; ++times) {
        const Value offered = offer("auction", false);
        // One above the hidden limit wins, and is also exactly what the club pays.
        const double price = offered["most"].number() + 1;
        bid(offered, price);
        pass(Millis(offered["endTime"].number() - clock.now()));
        ASSERT_TRUE(hasPlayer(offered["player"]["playerId"]));
        // After the fee, a resale must bring back less than 80 percent of the price paid.
        EXPECT_LT(gainOf(sellNewest) - scouted, 0.8 * price);
    }
    // The fee for their sale would be lost.
    const Value recruits = call("POST", "/premium/pack")["players"];
    for (std::size_t player = recruits.size() - 3; player < recruits.size(); ++player)
        EXPECT_EQ(
            call("PUT", "/auctions", "playerId=" + recruits[player]["playerId"].toText()), "auctions.qualityTooLow");
}

// The middle quality of 40 offers must lie between 0.35 and 0.75 of the maximum for the club's
// level, so a few very good or weak players don't matter.
TEST_F(MarketTest, OffersPlayersWhoSuitTheClub)
{
    for (const int level : { 1, 14, OTHERS_LEVELS }) {
        set("level", level);
        pass(8h);
        std::vector<double> qualities;
        for (const Value list = call("GET", "/auctions", "limit=40")["list"]; const Value& offered : list.items())
            qualities.push_back(core::JSONUtils::fromJSON(make<Player>(), offered["player"])->quality(host.rules()));
        ASSERT_EQ(qualities.size(), 40u);
        std::ranges::sort(qualities);
        EXPECT_NEAR(qualities[20] / host.rules().caracMax(level), 0.55, 0.2) << level;
    }
}

// Clubs of the same level must see the same offers in the same order, and a club of another level
// that looked earlier must not spoil them.
TEST_F(MarketTest, HasOffersForEachLevelWhoeverLooksFirst)
{
    const auto look = [&](const std::string& manager, int level) {
        play(manager);
        set("level", level);
        std::vector<int> players;
        double quality = 0;
        for (const Value list = call("GET", "/auctions")["list"]; const Value& each : list.items()) {
            players.push_back(int(each["player"]["playerId"].number()));
            quality += core::JSONUtils::fromJSON(make<Player>(), each["player"])->quality(host.rules());
        }
        EXPECT_NEAR(quality / double(players.size()) / host.rules().caracMax(level), 0.55, 0.2) << manager;
        double price = 0;
        for (const Value list = call("GET", "/gears")["list"]; const Value& each : list.items())
            price = std::max(price, each["value"].number() / std::pow(5, each["level"].number()));
        return std::pair(players, price);
    };
    const auto rich = look("rich", 14), poor = look("poor", 1);
    EXPECT_EQ(poor.first.size(), 20u);
    EXPECT_GT(rich.second, 5 * poor.second);
    // The clock stands still between the looks, so players and prices can be compared exactly.
    for (int club = 0; club < 2; ++club) {
        EXPECT_EQ(look("rich" + std::to_string(club), 14), rich);
        EXPECT_EQ(look("poor" + std::to_string(club), 1), poor);
    }
    // Six managers have looked by now, and the store holds 80 auctions for both levels together.
    EXPECT_EQ(host.store().list("auction").size(), 80);
}

TEST_F(MarketTest, NoOtherSellerHasTheNameOfTheManagersClub)
{
    const Value name = team()["name"];
    call("GET", "/auctions");
    const Value offers = host.store().list("auction");
    // Without enough offers the loop below would pass with nothing compared.
    EXPECT_GT(offers.size(), 10);
    for (const Value& offered : offers.items())
        EXPECT_NE(Value(clubName(int(offered["team"]["teamId"].number()))), name);
}

// Each item is paid in the currency that its priceType names, which is also the name of the club's
// field to check.
TEST_F(MarketTest, SellsGearForWhatItCosts)
{
    host.world = played("city");
    const Value shop = call("GET", "/gears")["shop"];
    ASSERT_EQ(shop.size(), 3);
    setPoints(1000);
    const auto buy
        = [&](const Value& offered) { return call("POST", "/gears/shop/buy", "gearId=" + offered["gearId"].toText()); };
    for (const Value& offered : shop.items()) {
        set("gears", Value::record());
        // The gear was emptied just before, so an earlier purchase can't make this one useless.
        // The balance must be read before buying.
        const Value before = team(), after = buy(offered);
        const std::string currency(offered["priceType"].text());
        EXPECT_EQ(team()[currency], Value(before[currency].number() - offered["price"].number())) << currency;
        EXPECT_NE(after["gears"].text().find(offered["type"].text()), std::string::npos);
    }
    // A bought item leaves the shop and can't be bought twice.
    EXPECT_EQ(buy(shop[0]), "gears.notFound");

    const double gems = team()["premium"].number();
    // All three items are sold, and a refresh without force doesn't replace them. With force it
    // brings three new ones for gems.
    EXPECT_EQ(call("POST", "/gears/shop/refresh", "force=false")["shop"].size(), 0);
    EXPECT_EQ(call("POST", "/gears/shop/refresh", "force=true")["shop"].size(), 3);
    EXPECT_EQ(team()["premium"], Value(gems - host.rules().data("premiumGearRefresh")));
    pass(25h);
    EXPECT_EQ(call("GET", "/gears")["shop"].size(), 3);
}

// The club is given gear of the same type and level as the first item in the shop, which makes
// buying it useless.
TEST_F(MarketTest, SellsNoGearThatTheClubWears)
{
    const Value offered = call("GET", "/gears")["shop"][0];
    set("gears", Value::record({ { std::string(offered["type"].text()), offered["level"] } }));
    EXPECT_EQ(call("POST", "/gears/shop/buy", "gearId=" + offered["gearId"].toText()), "gears.useless");
}

// Gear auctions follow the same rule as those for players, but with money: the maximum of most +
// 1000 is held, and 999 comes back at the end.
TEST_F(MarketTest, HoldsTheMoneyOfAGearBid)
{
    host.world = played("city");
    set("money", 1e9); // more than the banks hold
    const Value offered = offer("gear", false);
    const double money = team()["money"].number(), most = offered["most"].number();
    const auto field = "gearId=" + offered["id"].toText() + "&value=";
    EXPECT_EQ(call("POST", "/gears", field + Value(most + 1000).toText())["valueMax"], Value(most + 1000));
    EXPECT_EQ(team()["money"], Value(money - most - 1000));
    pass(Millis(offered["endTime"].number() - clock.now()));
    EXPECT_EQ(team()["money"], Value(money - most - 1));
    EXPECT_NE(team()["gears"].text().find(offered["type"].text()), std::string::npos);
}

// After his last look, a manager's season ends, he wins gear, and a tournament begins. A friend looks first.
TEST_F(MarketTest, AMatchCountsTheGearThatItsClubsHaveByThen)
{
    host.world = played("city");
    const Value teamId = team()["teamId"];
    pass(24h * 8 - 10min);
    set("gears", Value::record({ { "pads", 2 }, { "shoes", 2 } }));
    const Value offered = offer("gear", false);
    // The auction has to end after the ten minutes that are left, or the gear would be won too
    // early for this case.
    ASSERT_GT(offered["endTime"].number(), clock.now() + 10 * Time::MINUTE);
    call("POST", "/gears", "value=3000000&gearId=" + offered["id"].toText());
    // The start time is seven hours in milliseconds, and the test later waits eight.
    const Value code = call("PUT", "/tournaments", "maxTeams=4&startTime=25200000")["code"];
    play("friend");
    call("POST", "/tournaments", "code=" + code.toText());
    pass(8h);
    const Value matches = call("GET", "/tournaments")["steps"][0]["matches"];
    // The expected text names only the gear that was won, so the pads and shoes from before must
    // be gone by the match.
    for (const Value& match : matches.items())
        for (const auto* side : { "dom", "ext" })
            if (match[side]["teamId"] == teamId)
                EXPECT_EQ(match[side]["matchGears"].text(), offered["type"].toText() + "_" + offered["level"].toText());
}

// After his last look, a manager's tournament begins, and then he wins gear. A friend sees the league match of the next
// day before anybody sees the tournament.
TEST_F(MarketTest, AMatchDoesNotCountLaterGear)
{
    host.world = played("city");
    // The session is kept so that the test can return to this manager after the friend's look.
    const std::string teamId = team()["teamId"].toText(), mine = sid;
    const Value offered = offer("gear", false);
    ASSERT_GT(offered["endTime"].number(), clock.now() + 10 * Time::MINUTE);
    call("POST", "/gears", "value=3000000&gearId=" + offered["id"].toText());
    call("POST", "/tournaments");
    pass(30h);
    play("friend");
    call("GET", "/matches", "teamId=" + teamId);
    sid = mine;
    std::string worn;
    // Start times are relative to now, so negative ones are past. The range takes matches that
    // began between 1 and 30 hours ago, and the manager's side is found by the team's id.
    for (const Value all = call("GET", "/matches")["matches"]; const Value& match : all.items())
        if (const double start = match["startTime"].number(); start > -30 * Time::HOUR && start < -Time::HOUR)
            worn += match[match["dom"]["teamId"].toText() == teamId ? "dom" : "ext"]["matchGears"].toText() + "|";
    // Each match adds its gear and a bar. Two matches without gear and then one with the won item
    // give this text, so gear won later must not appear in the first two.
    EXPECT_EQ(worn, "||" + offered["type"].toText() + "_" + offered["level"].toText() + "|");
}

// An older server has stored its offers without some fields that lists show.
TEST_F(MarketTest, ShowsTheOffersOfAnOlderServer)
{
    const Value offered = call("GET", "/auctions");
    ASSERT_TRUE(offered["list"].size());
    auto& store = host.store();
    // The notices are removed while the auctions stay, so the second request has to restore what
    // the list shows from the auctions alone.
    for (const Value notices = store.list("auctionNotice"); const Value& notice : notices.items())
        store.remove("auctionNotice", notice["id"].toText());
    ASSERT_FALSE(store.list("auctionNotice").size());
    // The whole answer is compared, which works because no time passes between the two requests.
    EXPECT_EQ(call("GET", "/auctions"), offered);
}
