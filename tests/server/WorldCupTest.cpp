/*
 * Checks a timed cup through the server's own requests: a club bids recruiter points for one of 32
 * nations, plays with it beside its own team, and gets letters and rewards. The tests send
 * requests, let time pass and compare the answers, which are either data or an error code.
 * worldcupTime is a countdown in milliseconds: above zero the cup is still to come, at or below
 * zero it is open, and null means that none is announced. The auctions are there once the
 * countdown has run out, and the tests wait another two hours for their result.
 */
#include "ClubTest.h"
#include "Worlds.h"
#include "server/office/Specials.h"

#include <algorithm>

namespace {

struct WorldCupTest : ClubTest {
    Value load() { return call("GET", "/worldcup"); }
    // Hands back the whole answer, so one helper serves both checks: a refused bid compares equal
    // to its error code, an accepted one is read by its fields, such as valueMax.
    Value bid(const Value& auction, int value)
    {
        return call("POST", "/worldcup/auctions",
            "auctionId=" + auction["auctionId"].toText() + "&value=" + std::to_string(value));
    }
    double points() { return team()["recruiterPoints"].number(); }
    void give(int points) { set("recruiterPoints", points); }
    // Gathered in a set, so a letter sent twice counts once and a test can only ask whether its
    // type came.
    std::set<std::string> letters()
    {
        std::set<std::string> types;
        const Value list = call("GET", "/messages")["list"];
        for (const Value& letter : list.items())
            types.insert(std::string(letter["type"].text()));
        return types;
    }
};

}

TEST_F(WorldCupTest, TheHighestBiddersTakePart)
{
    EXPECT_GT(team()["worldcupTime"].number(), 0);
    EXPECT_EQ(load()["auctions"].size(), 0);
    pass(6min);
    EXPECT_LE(team()["worldcupTime"].number(), 0);
    const Value auctions = load()["auctions"];
    ASSERT_EQ(auctions.size(), 32);
    // Matching the current value is not enough. The 1000 below is refused for want of points, so
    // it has to come before give().
    EXPECT_EQ(bid(auctions[0], int(auctions[0]["value"].number())), "auctions.bidTooLow");
    EXPECT_EQ(bid(auctions[0], 1000), "lackRecruiterPoints");

    // An outbid manager gets back what he has offered.
    give(100000);
    const auto isHighest
        = [&](const Value& auction) { return bid(auction, int(auction["value"].number()) * 3)["valueMax"].isNumber(); };
    // any_of stops at the first bid that leads, so the club holds no second nation when the next
    // line tries for one.
    ASSERT_TRUE(std::ranges::any_of(auctions.items(), isHighest));
    EXPECT_EQ(bid(auctions[31], 2000), "worldcup.oneTeam");
    const double left = points();
    EXPECT_LT(left, 100000);
    pass(2h);
    // Others may or may not have gone higher, so both endings are accepted and only the letter
    // differs. The points rise either way: an outbid club is refunded, a winner gets back what he
    // did not need.
    const bool leads = load().has("worldcup");
    EXPECT_GT(points(), left);
    EXPECT_TRUE(letters().contains(leads ? "worldcup.start" : "worldcup.overbid"));
}

TEST_F(WorldCupTest, IsPlayedWithATeamOfItsOwn)
{
    load();
    pass(6min);
    give(100000);
    const Value auctions = load()["auctions"];
    for (const int most : { 40000, 50000 })
        bid(auctions[31], most);
    // Raising one's own bid costs only the difference: 40000 and then 10000 more leave 50000 of
    // 100000, where two full charges would leave 10000.
    EXPECT_EQ(points(), 50000);
    pass(2h);
    const Value cup = load();
    EXPECT_GT(points(), 90000) << "he pays only a little more than the others have bid";
    const auto nation = cup["team"]["teamId"].toText();
    EXPECT_EQ(cup["team"]["name"], auctions[31]["country"]);
    EXPECT_EQ(cup["worldcup"]["leagues"].size(), 8);
    EXPECT_EQ(call("GET", "/teams", "teamId=" + nation)["players"].size(), cup["team"]["players"].size());
    EXPECT_EQ(call("POST", "/worldcup/leave"), "worldcup.playing");

    const auto player = cup["team"]["players"][0]["playerId"].toText();
    // Read before the training, as its recruiterPoints are the base for the 600 below. The
    // specials are saved for this club's member, although the training names the nation's team.
    const Value own = host.store().load("club", team()["teamId"].toText());
    for (int times = 0; times < 2; ++times)
        saveSpecial(host.store(), own["memberId"].text(), "scouting", host.now());
    call("POST", "/trainings", "type=0&selectedTeamId=" + nation + "&playerIds=" + player); // tires him
    EXPECT_EQ(points(), own["recruiterPoints"].number() + 600) << "his own club gets what he has paid for";
    // Without selectedTeamId the player is looked up in the club's own team, which does not have
    // him.
    EXPECT_EQ(call("POST", "/players/heal", "quantity=1&playerId=" + player), "player.notFound");
    EXPECT_EQ(call("POST", "/players/heal", "quantity=1&selectedTeamId=" + nation + "&playerId=" + player)["heals"],
        Value(19));
    EXPECT_EQ(call("POST", "/players/heal", "quantity=1&selectedTeamId=7&playerId=" + player), "team.notFound");
    const auto other = Value(cup["team"]["teamId"].number() - 1).toText();
    EXPECT_EQ(call("POST", "/players/heal", "quantity=1&playerId=1&selectedTeamId=" + other), "worldcup.over");

    // The manager can't sell the players of his national team.
    EXPECT_EQ(call("PUT", "/auctions", "value=1&selectedTeamId=" + nation + "&playerId=" + player), "player.notFound");

    // The player that the winner gets is none of those who were hired.
    const Value prize = cup["worldcup"]["rewards"]["0"]["player"]["playerId"];
    const Value squad = call("POST", "/premium/pack")["players"];
    // none_of holds for an empty squad and for a missing prize as well, so both must be ruled out
    // first.
    ASSERT_GT(prize.number(), 0);
    ASSERT_GT(squad.size(), 0u);
    EXPECT_TRUE(std::ranges::none_of(squad.items(), [&](const Value& hired) { return hired["playerId"] == prize; }));

    const Value matches = call("GET", "/matches")["matches"];
    // 32 nations in 8 leagues make four to a league, and so three opponents for each.
    EXPECT_EQ(std::ranges::count_if(matches.items(), [](const Value& match) { return match["type"] == Value(7); }), 3);
    pass(24h * 4);
    EXPECT_GT(load()["worldcup"]["cup"].size(), 8);
    pass(24h * 5);
    EXPECT_TRUE(load().has("auctions"));
    EXPECT_TRUE(letters().contains("worldcup.rewards"));
    EXPECT_EQ(team()["worldcupTime"], Value(nullptr));
    // The null above must not last: 16.5 days later a new countdown runs.
    pass(24h * 16 + 12h);
    EXPECT_GT(team()["worldcupTime"].number(), 0);
}

TEST_F(WorldCupTest, WaitsForTheClubsOwnCup)
{
    host.world = played("champion");
    play("another");
    // Being in this cup keeps the club out of the other: no countdown is set, and there are no
    // auctions even after the six minutes that open them in the tests above.
    EXPECT_TRUE(team()["inHCup"].flag());
    pass(6min);
    EXPECT_EQ(team()["worldcupTime"], Value(nullptr));
    EXPECT_EQ(load()["auctions"].size(), 0);
}

// Whoever looks in once a day finds it open then, also if he was away when a season ended.
TEST_F(WorldCupTest, ComesWhenItWasAnnounced)
{
    host.world = [](server::Office& office) { office.club->level = 5; };
    play("guest");
    const auto opening = [this] { return team()["worldcupTime"].number(); };
    EXPECT_GT(opening(), 0);
    pass(6min);
    EXPECT_LE(opening(), 0);
    pass(24h * 22);
    int announced = 0;
    // Steps of nine hours come round to the same time of day only after eight visits, or three
    // days, so countdowns are met at varied hours.
    for (int visits = 0; visits < 250; ++visits, pass(9h))
        if (const double left = opening(); left > 0) {
            // Skips to 23 hours after the announced opening, just within a daily visit. A new
            // countdown must not have replaced the old one by then.
            pass(Millis(left) + 23h);
            EXPECT_LE(opening(), 0) << announced;
            ++announced;
        }
    // Without this the test would also pass if no countdown had ever been met.
    EXPECT_GE(announced, 3);
}

TEST_F(WorldCupTest, GoesOnWhileNobodyLooksAtIt)
{
    host.world = played("nation");
    play("leader");
    const auto matches = [&] {
        const Value list = call("GET", "/matches")["matches"];
        return std::ranges::count(list.items(), Value(7), [](const Value& match) { return match["type"]; });
    };
    EXPECT_EQ(matches(), 3);
    // Neither this wait nor the next is followed by a GET of /worldcup, so the cup has to move on
    // without one.
    pass(24h * 3);
    EXPECT_EQ(matches(), 4) << "the team has qualified for the next round";
    pass(24h * 6);
    EXPECT_TRUE(call("POST", "/worldcup/leave").isNull()) << "the page may still show the cup that is over";
}
