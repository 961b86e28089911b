/*
 * Lets several managers play on one server and checks what they share and what they must not see
 * of each other. A test switches between them by name, and each call is made as the manager chosen
 * last, so the order of the switches is part of each test. Time is common to all: a tournament or
 * season that one manager waits for goes on for the others too.
 */
#include "ClubTest.h"

#include <algorithm>
#include <map>
#include <string>

// Several managers on one server.
struct FriendsTest : ClubTest {
    // Connects at the first use of a name and afterwards takes up the same session again, so a
    // manager can come back as often as a test likes.
    void be(const std::string& who)
    {
        sid = sids[who].empty() ? call("POST", "/connect", "deviceId=" + who)["sid"].text() : sids[who];
        sids[who] = sid;
    }
    // Also leaves this manager in charge of the calls that follow.
    int idOf(const std::string& who)
    {
        be(who);
        return int(team()["teamId"].number());
    }

    std::map<std::string, std::string> sids;
};

TEST_F(FriendsTest, NobodySeesTheBalancesOfAnotherClub)
{
    constexpr const char* PURSE[] { "money", "heals", "recruiterPoints", "builders" };
    const int rival = idOf("rival");
    const auto id = std::to_string(rival);
    Value club = host.store().load("club", id);
    // The four balances become 7654321 to 7654324, and the training gets 7654325. All of them
    // contain 76543, so one search finds any that leaks.
    int secret = 7654321;
    for (const auto* coins : PURSE)
        club.set(coins, secret++);
    club.at("players").at(0).set("training", secret);
    host.store().save("club", id, club);
    const Value own = team(), code = call("PUT", "/tournaments", "maxTeams=4&startTime=86400000")["code"];
    EXPECT_EQ(own["heals"], Value(7654322));
    EXPECT_EQ(own["players"][0]["training"], Value(secret));
    EXPECT_EQ(call("GET", "/tournaments")["code"], code);

    be("other");
    for (const auto* path : { "/teams", "/buildings", "/matches", "/league", "/records", "/tournaments", "/hcup" }) {
        const auto told = writeJson(call("GET", path, "teamId=" + id));
        EXPECT_EQ(told.find("76543"), told.npos) << path;
        EXPECT_EQ(told.find(code.text()), told.npos) << path;
    }
}

TEST_F(FriendsTest, ManagersWhoJoinTogetherMeetInTheTournament)
{
    std::set<int> friends;
    for (const auto* name : { "one", "two", "three" }) {
        friends.insert(idOf(name));
        // Without a code, the manager enters a public tournament. The others follow a minute apart
        // and should land in the same one.
        call("POST", "/tournaments");
        pass(1min);
    }
    pass(1h);
    std::set<int> playing;
    for (const Value rounds = call("GET", "/tournaments"); const Value& match : rounds["steps"][0]["matches"].items())
        for (const auto* side : { "dom", "ext" })
            playing.insert(int(match[side]["teamId"].number()));
    EXPECT_EQ(playing.size(), 16);
    // The comparison needs both ranges in order, which the sets provide.
    EXPECT_TRUE(std::includes(playing.begin(), playing.end(), friends.begin(), friends.end()));
}

// A private tournament pays no more than at its founder's level, on which the opponents play.
TEST_F(FriendsTest, ATournamentPaysByTheLevelOfEachClub)
{
    be("beginner");
    const auto code = "code=" + call("PUT", "/tournaments", "maxTeams=4&startTime=3600000")["code"].toText();
    const struct {
        std::size_t level;
        std::string tournament;
        std::size_t paidLevel;
    } cases[] { { 3, "", 3 }, { 5, "", 5 }, { 10, code, 1 } };
    // The first prize is four times the reward of the paid level, and rewards count from 0, so
    // level 3 takes entry 2. The club of level 10 enters the beginner's tournament and gets the
    // prize of level 1.
    for (const auto& [level, tournament, paidLevel] : cases) {
        be("level " + std::to_string(level));
        set("level", level);
        EXPECT_EQ(call("POST", "/tournaments", tournament)["rewards"]["1"].number(),
            4 * host.rules()["tournamentRewards"][paidLevel - 1].number())
            << level;
    }
}

TEST_F(FriendsTest, APrivateTournamentCountsThoseWhoHaveJoined)
{
    be("one");
    const auto code = "code=" + call("PUT", "/tournaments", "maxTeams=8&startTime=3600000")["code"].toText();
    pass(50min);
    be("two");
    // The founder counts as the first team.
    EXPECT_EQ(call("POST", "/tournaments", code)["nbTeams"], Value(2));
    // Now 61 minutes have passed since the founding, and the start was set to 60. The free places
    // are filled, so 8 teams make 4 matches.
    pass(11min);
    const Value drawn = call("GET", "/tournaments");
    EXPECT_EQ(drawn["nbTeams"], Value(8));
    EXPECT_EQ(drawn["steps"][0]["matches"].size(), 4);
}

TEST_F(FriendsTest, NobodyCanGuessTheCodeOfAPrivateTournament)
{
    Host other { { .files = Folder(FILES), .hasOnePlayer = true } };
    std::set<std::string> codes;
    for (const auto* server : { &host, &other }) {
        asked = server;
        // A session belongs to one server, so the manager connects anew. The helper be() would
        // take up the session of the first server.
        play("one");
        codes.insert(call("PUT", "/tournaments", "maxTeams=4&startTime=86400000")["code"].toText());
    }
    EXPECT_EQ(codes.size(), 2);
}

TEST_F(FriendsTest, AllowsOneTournamentAtATimeAndRefundsGemsBeforeItStarts)
{
    be("one");
    // Price, code and start of the event are read before anything is paid, and the premium of this
    // moment is what the refund has to restore.
    const Value club = team(), event = club["tournamentEvent"];
    const double price = event["price"].number();
    const auto code = "code=" + event["code"].toText();
    call("POST", "/tournaments", code);
    EXPECT_EQ(call("POST", "/tournaments"), "tournament.hasTournament");
    EXPECT_EQ(call("PUT", "/tournaments", "maxTeams=4&startTime=86400000"), "tournament.hasTournament");
    EXPECT_EQ(team()["premium"], Value(club["premium"].number() - price));
    call("POST", "/tournaments/leave");
    EXPECT_EQ(team()["premium"], club["premium"]);
    call("POST", "/tournaments", code);
    // The start is given as the time that is left, so one second more brings the club past it.
    // From then on, leaving returns nothing.
    pass(Millis(event["startTime"].number()) + 1s);
    const Value paid = team()["premium"];
    call("POST", "/tournaments/leave");
    EXPECT_EQ(team()["premium"], paid);
}

TEST_F(FriendsTest, EachClubIsRankedAmongAllClubs)
{
    // Clubs are ranked by the number of their fans. Two of these clubs have as many as the best club that nobody plays.
    be("one");
    const double best = call("GET", "/teams/ranking")[0]["spectators"].number();
    const std::map<std::string, double> fans { { "one", best }, { "two", best + 1 }, { "three", best }, { "four", 0 } };
    for (const auto& [name, count] : fans) {
        be(name);
        set("spectators", count);
        call("POST", "/teams/edit", "country=fr&name=" + name);
    }
    // A second round, because the ranks are final only when all four clubs have their fans.
    for (const auto& [name, count] : fans) {
        be(name);
        const Value own = team(), ranking = call("GET", "/teams/ranking");
        // The list has 100 places. The club without fans isn't among them and gets its own row as
        // the 101st.
        ASSERT_EQ(ranking.size(), count ? 100 : 101);
        for (int place = 0; place < 100; ++place)
            EXPECT_EQ(ranking[place]["ranking"], Value(place + 1));
        // This switches to another manager, so his own club and ranking were read before.
        EXPECT_EQ(ranking[0]["teamId"], Value(idOf("two")));
        const auto rows = ranking.items();
        const auto row = std::ranges::find(rows, own["teamId"], [](const Value& each) { return each["teamId"]; });
        ASSERT_NE(row, rows.end());
        EXPECT_EQ((*row)["ranking"], own["ranking"]);
        EXPECT_EQ((*row)["country"], "fr");
    }
}

// There are fewer other clubs than places in the leagues of many friends.
TEST_F(FriendsTest, SharedRivalsPlayInTheLeagueOfEachFriend)
{
    std::map<std::string, Value> leagues;
    // Counts in how many of the six leagues each club appears.
    std::map<double, int> places;
    for (const auto* name : { "one", "two", "three", "four", "five", "six" }) {
        be(name);
        leagues[name] = call("GET", "/league");
        for (const Value& row : leagues[name]["teams"].items())
            ++places[row["team"]["teamId"].number()];
        pass(24h);
    }
    int shared = 0;
    for (const auto& [name, league] : leagues) {
        be(name);
        for (const Value& row : league["teams"].items()) {
            const Value& id = row["team"]["teamId"];
            if (places[id.number()] < 2)
                continue;
            ++shared;
            // Seen from this friend, a shared rival belongs to this friend's league, and his
            // schedule has 13 such matches and not the 26 of two leagues.
            EXPECT_EQ(call("GET", "/league", "teamId=" + id.toText())["leagueId"], league["leagueId"]);
            const Value schedule = call("GET", "/matches", "teamId=" + id.toText())["matches"];
            EXPECT_EQ(
                std::ranges::count(schedule.items(), Value(1), [](const Value& each) { return each["type"]; }), 13);
        }
    }
    EXPECT_GT(shared, 1);

    // When the first club's season ends, no rival rises in the middle of another club's season.
    pass(24h * 8);
    // The first league is now 14 days old and its season over, while the sixth, which began five
    // days later, is only 9 days old.
    be("one");
    EXPECT_NE(call("GET", "/league")["leagueId"], leagues["one"]["leagueId"]);
    be("six");
    for (const Value league = call("GET", "/league"); const Value& row : league["teams"].items())
        EXPECT_EQ(row["team"]["level"], league["level"]);
}
