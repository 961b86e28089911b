/*
 * Follows clubs through leagues, tournaments and cups by letting days pass and comparing tables,
 * matches, money and letters before and after. The helpers of the fixture pick the current club's
 * row, match or letters out of an answer, and ask for the club anew, so they follow the session
 * that is active at that moment. Several tests edit a stored club between two calls, to make
 * salaries fall due or a victory likely. Much of what time brings must come out the same whether a
 * manager looks in often, late or not at all, and a look by somebody else must not use it up.
 */
#include "ClubTest.h"
#include "Worlds.h"
#include "core/JSONUtils.h"
#include "server/club/Club.h"
#include "server/club/NewClub.h"
#include "server/office/Rivals.h"
#include "server/office/Specials.h"

#include <numeric>

struct LeagueTest : ClubTest {
    // Gives null if the club isn't in this league, so a comparison with a field of the row then
    // fails.
    Value own(const Value& league)
    {
        const int teamId = int(team()["teamId"].number());
        for (const Value& row : league["teams"].items())
            if (row["team"]["teamId"] == Value(teamId))
                return row;
        return nullptr;
    }
    // Keeps the order of the inbox, so back() is the last letter of its type in the list.
    Value letters(const char* type)
    {
        Value found = Value::list();
        const Value all = call("GET", "/messages")["list"];
        for (const Value& letter : all.items())
            if (letter["type"] == type)
                found.push(letter);
        return found;
    }
    // Finds the club on either side of a match, and gives null if it plays in none of them.
    Value ownMatch(const Value& matches)
    {
        const Value own = team()["teamId"];
        for (const Value& match : matches.items())
            if (match["dom"]["teamId"] == own || match["ext"]["teamId"] == own)
                return match;
        return nullptr;
    }
    // Rebuilds each player from his JSON and rates him by the rules, as a measure that doesn't
    // depend on the quality shown in lists. The club needs at least one player, since the sum is
    // divided by their number.
    double meanQuality(const Value& club)
    {
        double sum = 0;
        for (const Value& player : club["players"].items())
            sum += core::JSONUtils::fromJSON(make<Player>(), player)->quality(host.rules());
        return sum / double(club["players"].size());
    }
    // A draw goes to the home side. At 2:2 the comparison is true, so the home club has won and
    // the visitor has not; at 1:2 it is false, which makes the visitor the winner. The match must
    // be one of the club's own.
    bool hasWon(const Value& match)
    {
        const bool isHome = match["dom"]["teamId"] == team()["teamId"];
        return (match["dom"]["score"].number() >= match["ext"]["score"].number()) == isHome;
    }
};

TEST_F(LeagueTest, PlaysOneRoundEachDay)
{
    const Value schedule = call("GET", "/league/matches")["matches"];
    std::map<double, std::set<double>> clubsOfDay;
    // Each pair is stored with the smaller id first, so a second match with home and away
    // exchanged would count as a repetition.
    std::set<std::pair<double, double>> pairs;
    for (const Value& match : schedule.items()) {
        const double dom = match["dom"]["teamId"].number(), ext = match["ext"]["teamId"].number();
        clubsOfDay[match["step"].number()].insert({ dom, ext });
        EXPECT_TRUE(pairs.insert(std::minmax(dom, ext)).second);
    }
    // Among 14 clubs each has 13 opponents, which makes 13 days on which all 14 play.
    EXPECT_EQ(clubsOfDay.size(), 13);
    for (const auto& [day, clubs] : clubsOfDay)
        EXPECT_EQ(clubs.size(), 14) << day;

    // 50 hours hold two full days, so each club has played twice.
    pass(50h);
    const Value league = call("GET", "/league");
    EXPECT_EQ(league["day"], Value(2));
    double goals = 0;
    for (const Value& row : league["teams"].items()) {
        EXPECT_EQ(row["wins"].number() + row["draws"].number() + row["losses"].number(), 2);
        goals += row["goals"].number();
    }
    // What one club gains another loses, so "goals" is a difference and the table's sum is 0.
    EXPECT_EQ(goals, 0);
    // A second look must not play or change anything.
    EXPECT_EQ(call("GET", "/league"), league);
    EXPECT_EQ(call("GET", "/matches")["matches"].size(), 13);
}

TEST_F(LeagueTest, BoughtLevelsCountAtTheEndOfTheSeason)
{
    set("specialLevels", 2);
    pass(24h * 13 + 1h);
    const double place = letters("league.rewards")[0]["data"]["position"].number();
    // The place alone would lead to level 4, 3, 2 or 1, and the two bought levels come on top:
    // place 5 gives 2 + 2 = 4.
    EXPECT_EQ(team()["level"], Value(2 + (place == 1 ? 4 : place <= 3 ? 3 : place <= 9 ? 2 : 1))) << place;
}

TEST_F(LeagueTest, KeepsTheTrophiesOfAYearWithManyTournaments)
{
    const Value title { { "type", "league" }, { "level", 1 }, { "position", 1 }, { "recordTime", 1 } };
    Value history = Value::list({ title });
    // 365 / 4 is 91 in whole numbers, so 273 tournaments follow the league title. "%" binds
    // tighter than "<<", which makes the positions 1, 2, 4 in turn.
    for (int round = 0; round < 365 / 4 * 3; ++round)
        history.push({ { "type", "tournament" }, { "level", 1 }, { "position", 1 << round % 3 }, { "recordTime", 2 } });
    host.store().save("history", team()["teamId"].toText(), history);
    pass(24h * 13 + 1h);
    // The old title must still be in the list, and in front of the newer tournaments.
    EXPECT_EQ(call("GET", "/records")["list"][0]["type"], title["type"]);
}

TEST_F(LeagueTest, PaysAndPromotesClubsAtTheEndOfTheSeason)
{
    const double before = money(), age = team()["players"][0]["age"].number();
    // Stops an hour before the end, to read the final table. The two hours passed further down
    // then cross into the next season.
    pass(24h * 13 - 1h);
    const Value last = call("GET", "/league");
    // The rows come in the order of the table, so the place is the number of rows before the
    // club's own, plus 1.
    int place = 1;
    for (const Value& row : last["teams"].items()) {
        if (row["team"]["teamId"] == team()["teamId"])
            break;
        ++place;
    }
    const Value feats = call("GET", "/achievements")["list"];
    for (const Value& feat : feats.items())
        if (feat["type"] == "wins")
            EXPECT_EQ(feat["value"], own(last)["wins"]);
    pass(2h);
    const Value club = team(), next = call("GET", "/league");
    EXPECT_NE(next["leagueId"], last["leagueId"]);
    EXPECT_EQ(club["level"], Value(place == 1 ? 4 : place <= 3 ? 3 : place <= 9 ? 2 : 1)) << place;
    EXPECT_EQ(next["level"], club["level"]);
    EXPECT_EQ(own(next)["wins"], Value(0));
    // Place 1 brings at least 50000 * 14 = 700000 and place 14 at least 50000. The money of a new
    // club is taken off as a margin for what the club has spent during the season.
    EXPECT_GE(club["money"].number(), before + 50000 * (15 - place) - host.rules()["newClub"]["money"].number());
    EXPECT_EQ(call("GET", "/matches")["matches"].size(), 13);

    EXPECT_EQ(letters("league.rewards")[0]["data"]["position"], Value(place));
    EXPECT_EQ(club["players"][0]["age"], Value(age + 1));
    // The condition counts as 1 or 0: one letter for a rise, none from place 10 on.
    EXPECT_EQ(letters("league.up").size(), place <= 9);
    const Value record = call("GET", "/records")["list"][0];
    EXPECT_EQ(record["type"], "league");
    EXPECT_EQ(record["position"], Value(place));
    EXPECT_EQ(record["level"], 1);
    // Polling reports the new matches once, and then says no until there are others.
    EXPECT_EQ(call("GET", "/polling")["matches"], Value(true));
    EXPECT_EQ(call("GET", "/polling")["matches"], Value(false));
}

// The best rivals rise as the club does, so that it meets some of them again. Youngsters keep the squad complete.
TEST_F(LeagueTest, AClubMeetsSomeRivalsAgainInTheNextSeason)
{
    constexpr int SEASONS = 4;
    int again = 0;
    std::set<double> former;
    // Compared again after four seasons, in which players have grown older.
    const std::size_t squad = team()["players"].size();
    for (int season = 0; season < SEASONS; ++season) {
        const Value league = call("GET", "/league");
        std::set<double> clubs;
        for (const Value& row : league["teams"].items()) {
            const Value& rival = row["team"];
            EXPECT_EQ(rival["level"], league["level"]) << rival["name"].text();
            const Value club = call("GET", "/teams", "teamId=" + rival["teamId"].toText());
            EXPECT_EQ(club["level"], league["level"]);
            // Lists show how good a club's players really are.
            if (rival["teamId"] != team()["teamId"])
                EXPECT_NEAR(rival["quality"].number(), meanQuality(club), 0.01) << rival["name"].text();
            clubs.insert(rival["teamId"].number());
            // The club itself is left out, as it would be found again in each season. In the first
            // season "former" is empty, so only three changes of season can add to the sum.
            again += rival["teamId"] != team()["teamId"] && former.contains(rival["teamId"].number());
        }
        EXPECT_EQ(clubs.size(), 14);
        former = clubs;
        pass(24h * 13);
    }
    // More than 4 meetings in three changes of season, so on average more than one known rival
    // each time.
    EXPECT_GT(again, SEASONS);
    EXPECT_EQ(team()["players"].size(), squad);
    for (const Value now = team(); const Value& player : now["players"].items())
        EXPECT_LT(player["age"].number(), host.rules().data("playerMaxAge"));
}

// The loser of a match is out. Each match that the club has won brings money and a letter.
TEST_F(LeagueTest, PaysEachRoundOfATournament)
{
    call("POST", "/tournaments");
    // The first round is over within the hour.
    pass(1h);
    int won = 0;
    bool isOut = false;
    // A day passes after each round that was looked at, also after the last one. The loop ends
    // with a defeat or after four victories.
    for (; !isOut && won < 4; pass(24h)) {
        const Value rounds = call("GET", "/tournaments")["steps"];
        // Before the first victory is counted there are 2 rounds, then 3, then 4, and no more than
        // 4 in all.
        ASSERT_EQ(rounds.size(), std::min(won + 2, 4)); // the next one is drawn at once
        const Value match = ownMatch(rounds[won]["matches"]);
        isOut = !hasWon(match);
        won += !isOut;
        // The letters are counted after each round, so a reward that came late or twice would show
        // at once.
        EXPECT_EQ(letters("tournament.rewards").size(), std::size_t(won));
    }
    EXPECT_EQ(letters("tournament.start").size(), 1);
    EXPECT_EQ(letters("tournament.lost").size(), isOut);
}

// A manager who was away during the whole tournament gets the letters, too, with the rewards of the level on which he
// joined.
TEST_F(LeagueTest, TellsWhenEachRoundOfATournamentWasOver)
{
    const Value rewards = call("POST", "/tournaments")["rewards"];
    // Rounds are timed from the moment of joining, so this is noted before the two weeks pass.
    const double joined = host.now();
    pass(14 * 24h);
    Value told = letters("tournament.rewards");
    const Value lost = letters("tournament.lost");
    // The defeat is added behind the victories, because it ends the tournament and the loop below
    // expects the letters in the order of the rounds.
    for (const Value& letter : lost.items())
        told.push(letter);
    ASSERT_GT(told.size(), 0);
    int day = 0;
    for (const Value& letter : told.items()) {
        // A letter's creationTime is relative to now, so adding the server's time makes it a point
        // in time, and taking off the time of joining leaves the hours since then.
        const double hours = (host.now() + letter["creationTime"].number() - joined) / Time::HOUR;
        EXPECT_GT(hours, 24 * day);
        // The letter of the first round falls between hours 0 and 1, that of the second between 24
        // and 25. "day" grows only after its value has been used.
        EXPECT_LT(hours, 24 * day++ + 1);
        if (letter["type"] == "tournament.rewards")
            EXPECT_EQ(letter["data"]["money"], rewards[letter["data"]["step"].toText()]);
    }
}

// Two equal clubs on two servers spend all their money on the last evening of a season, and join a tournament. One
// manager looks in each hour, the other only in the morning.
TEST_F(LeagueTest, ItDoesntMatterHowOftenAManagerLooksIn)
{
    Host second { { .files = Folder(FILES), .hasOnePlayer = true } };
    // The pairs hold references, so that both servers themselves are used and not copies.
    const std::pair<Host&, std::string> managers[] { { host, "often" }, { second, "seldom" } };
    std::map<std::string, std::string> ids;
    // Asks as the manager's member, whose id is filled in when he connects below. Each manager has
    // a server of his own.
    const auto ask
        = [&](const auto& manager, const char* what) { return manager.first.callAs(ids[manager.second], what); };
    for (const auto& manager : managers) {
        manager.first.world = played("city");
        ids[manager.second]
            = manager.first.callAs("", "POST /connect", { { "deviceId", manager.second } })["memberId"].text();
        ask(manager, "GET /teams");
    }
    pass(24h * 8 - 2h);
    for (const auto& manager : managers) {
        const Value teamId = ask(manager, "GET /teams")["teamId"];
        auto& store = manager.first.store();
        Value club = store.load("club", teamId.toText());
        // Both clubs are left without money, with the same gears and with salaries due in 3 hours,
        // which falls into the 12 hours during which only one manager looks in.
        club.set("money", 0);
        club.set("gears", { { "pads", 2 }, { "shoes", 2 } });
        club.set("salaryTime", host.now() + 3 * Time::HOUR);
        store.save("club", teamId.toText(), club);
        ask(manager, "POST /tournaments");
    }
    for (int hour = 0; hour < 12; ++hour) {
        pass(1h);
        ask(managers[0], "GET /polling");
    }
    // The first manager has polled twelve times, the second not at all, and yet club, matches and
    // letters must be equal to the last field.
    for (const auto* what : { "GET /teams", "GET /matches", "GET /messages" })
        EXPECT_EQ(ask(managers[0], what), ask(managers[1], what)) << what;
}

// A manager pays for a league level an hour before the season ends, and looks in the next morning. Older servers didn't
// store the time of the payment.
TEST_F(LeagueTest, APaidLevelCountsInTheSeasonOfThePayment)
{
    host.world = played("city");
    // The second round goes on with the same club, so the level is read anew before each payment.
    for (const bool isOlder : { false, true }) {
        const int level = int(team()["level"].number());
        // endTime is the time that is left, so this stops an hour before the end of the season.
        pass(Millis(call("GET", "/league")["endTime"].number()) - 1h);
        const auto id = team()["teamId"].toText();
        const std::string memberId(host.store().load("club", id)["memberId"].text());
        saveSpecial(host.store(), memberId, "promotion", host.now());
        if (isOlder)
            host.store().remove("specialPaidTime", memberId);
        // Ten hours lead nine hours into the new season, and only then does somebody look.
        pass(10h);
        const Value rewards = letters("league.rewards");
        // In the second round there are letters from two seasons, and the last one belongs to the
        // season just ended.
        const int place = int(rewards.items().back()["data"]["position"].number());
        // The paid level comes on top of the one that the place gives, and counts once.
        EXPECT_EQ(team()["level"], host.rules().nextLevel(level, place) + 1) << isOlder;
    }
}

// A cup ends before the salaries are due. The manager has spent all his money, and looks in some hours later.
TEST_F(LeagueTest, ThePrizeOfACupPaysTheSalariesAfterIt)
{
    // Each world has a cup of its own, with the time to pass until shortly before the cup ends.
    for (const auto& [world, time, letter] :
        { std::tuple("champion", 24h * 4 - 12h, "hcup.rewards"), { "nation", 24h * 7 - 1h, "worldcup.rewards" } }) {
        SCOPED_TRACE(world);
        host.world = played(world);
        play(world);
        const auto id = team()["teamId"].toText();
        pass(time);
        Value club = host.store().load("club", id);
        // Without money and with only the first building left, the club can pay the salaries due
        // in 3 hours from nothing but the prize.
        club.set("money", 0);
        club.set("salaryTime", host.now() + 3 * Time::HOUR);
        club.set("buildings", Value::list({ club["buildings"][0] })); // without a sponsor
        host.store().save("club", id, club);
        // By now both the end of the cup and the salaries are past, and nobody has looked in
        // between.
        pass(11h);
        EXPECT_EQ(letters(letter).size(), 1);
        // The player's salary must be what it was before, as if the payment had gone through
        // normally.
        EXPECT_EQ(team()["players"][0]["salary"], club["players"][0]["salary"]);
    }
}

// Nobody can join a special tournament after its start.
TEST_F(LeagueTest, ASpecialTournamentCostsGemsAndBringsSome)
{
    const Value club = team(), event = club["tournamentEvent"];
    // The start is given as the time left until then, here less than a day.
    ASSERT_LT(event["startTime"].number(), Time::DAY);
    const std::string code = "code=" + event["code"].toText();
    const Value joined = call("POST", "/tournaments", code);
    EXPECT_EQ(joined["event"], Value(true));
    EXPECT_EQ(joined["startTime"], event["startTime"]);
    const double left = club["premium"].number() - event["price"].number();
    EXPECT_EQ(team()["premium"], Value(left));
    // Joining again with the same code doesn't cost a second time.
    call("POST", "/tournaments", code);
    EXPECT_EQ(team()["premium"], Value(left));

    // An hour after the start just the first round has been played. Only a victory in it brings
    // gems, under the key "8" of the rewards.
    pass(Millis(event["startTime"].number()) + 1h);
    const Value match = ownMatch(call("GET", "/tournaments")["steps"][0]["matches"]);
    EXPECT_EQ(team()["premium"], Value(left + (hasWon(match) ? joined["rewards"]["8"].number() : 0)));
    EXPECT_TRUE(team()["tournamentEvent"].isNull());
    // After the start the code no longer admits anybody, not even a club that has taken part.
    EXPECT_EQ(call("POST", "/tournaments", code), "tournament.badCode");
}

TEST_F(LeagueTest, ACupGoesFromGroupsToAFinal)
{
    EXPECT_EQ(team()["inHCup"], Value(false));
    EXPECT_EQ(call("GET", "/hcup"), "hcup.noHCup");
    // The new world is used by a club that is founded after the change, so another device is
    // played.
    host.world = played("champion");
    play("other");
    EXPECT_EQ(team()["inHCup"], Value(true));
    EXPECT_TRUE(team()["worldcupTime"].isNull());
    const Value cup = call("GET", "/hcup");
    ASSERT_EQ(cup["leagues"].size(), 8);
    std::set<double> clubs;
    for (const Value& group : cup["leagues"].items()) {
        // Four clubs in a group make 4 * 3 / 2 = 6 matches, three for each. Eight such groups hold
        // 32 clubs.
        EXPECT_EQ(group["matchs"].size(), 6);
        for (const Value& row : group["teams"].items()) {
            EXPECT_EQ(row["wins"].number() + row["draws"].number() + row["losses"].number(), 3);
            clubs.insert(row["team"]["teamId"].number());
        }
    }
    EXPECT_EQ(clubs.size(), 32);
    // After the groups come 8 matches of the last sixteen and 4 quarter-finals. The first of these
    // 4, at index 8, is still to be played.
    EXPECT_EQ(cup["cup"].size(), 8 + 4);
    EXPECT_GT(cup["cup"][8]["startTime"].number(), 0);

    // With such players it wins.
    const auto id = team()["teamId"].toText();
    Value club = host.store().load("club", id);
    // Raises each trainable value of each player in the stored club, so that no rival can keep up
    // in the remaining rounds.
    for (std::size_t place = 0; place < club["players"].size(); ++place)
        for (const auto& carac : host.rules().trainableCaracs())
            club.at("players").at(place).set(carac, 200);
    host.store().save("club", id, club);
    pass(60h);
    const Value later = call("GET", "/hcup");
    // Now the 2 semi-finals and the final are there as well, 15 matches in all, so the final has
    // index 14.
    EXPECT_EQ(later["cup"].size(), 8 + 4 + 2 + 1);
    const bool isInFinal = !ownMatch(Value::list({ later["cup"][14] })).isNull();
    // A club may leave unless it stands in the final.
    EXPECT_EQ(later["canLeave"], Value(!isInFinal));
    // Taken just before the cup ends, so that what differs afterwards comes from the prize and
    // from the time between.
    const Value before = team();
    pass(Millis(later["endTime"].number()) + 1s);
    const Value after = team();
    EXPECT_EQ(after["inHCup"], Value(false));
    const Value letter = letters("hcup.rewards")[0];
    // The 100000 are a margin for what the club pays in the meantime.
    EXPECT_GE(after["money"].number(), before["money"].number() + letter["data"]["money"].number() - 100000);
    // Ranks count from 0, so this is the winner.
    EXPECT_EQ(letter["data"]["rank"], 0);
    for (const auto* good : { "heals", "premium" })
        EXPECT_EQ(after[good].number(), before[good].number() + letter["data"][good].number()) << good;
    // The winner also gets a player.
    EXPECT_EQ(after["players"].size(), before["players"].size() + 1);
    EXPECT_EQ(call("GET", "/hcup"), "hcup.noHCup");

    // The next season's cup is announced a day before.
    pass(24h);
    EXPECT_TRUE(team()["hcupTime"].isNull());
    // hcupTime is empty one day after the cup and is there again 4 days and 2 hours later, with
    // less than a day to go.
    pass(24h * 4 + 2h);
    EXPECT_GT(team()["hcupTime"].number(), 0);
    EXPECT_LT(team()["hcupTime"].number(), Time::DAY);
}

// The season ends for its own manager with all that it has brought, whoever looks first.
TEST_F(LeagueTest, ALookAtAnotherClubTakesNothingFromIt)
{
    // Keeps the id and the session of the first club before play() changes to the other.
    const auto own = "teamId=" + team()["teamId"].toText(), mine = sid;
    const double before = money();
    play("other");
    pass(24h * 13 + 1h);
    // The other club looks first after the season's end, and sees the old league with no time left
    // instead of a new one.
    const Value league = call("GET", "/league", own);
    EXPECT_EQ(league["endTime"], Value(0));
    for (const auto* path : { "/league/matches", "/teams", "/hcup", "/tournaments", "/records", "/matches" })
        call("GET", path, own);
    // None of the looks in between may have moved the club on, so the answer is the same to the
    // last field.
    EXPECT_EQ(call("GET", "/league", own), league);

    sid = mine;
    // Back in its own session, the club gets the season's letter and money, although others have
    // looked before.
    const Value letter = letters("league.rewards")[0];
    EXPECT_GE(letter["data"]["position"].number(), 1) << writeJson(letter);
    EXPECT_GE(money(), before + letter["data"]["money"].number() - host.rules()["newClub"]["money"].number());
    // The rewards arrive once, also when the inbox is read again.
    EXPECT_EQ(letters("league.rewards").size(), 1);
    EXPECT_NE(call("GET", "/league")["leagueId"], league["leagueId"]);
}

// Names and rivals never run out, even where older servers have let all clubs of the first level rise.
TEST_F(LeagueTest, EachNewClubFindsANameAndRivals)
{
    // Marks the names of all the other clubs as taken, and each club of the first level as risen
    // to level 4. That leaves a new club neither a free name from this list nor a rival that is
    // still on its level.
    host.store().atomically([&] {
        for (int id = 1; id <= OTHER_CLUBS; ++id) {
            host.store().save("clubName", clubName(id), 1);
            if (levelOf(id) == 1)
                host.store().save("promoted", std::to_string(id), 4);
        }
        return true;
    });
    std::set<std::string> names;
    for (const auto* device : { "one", "two", "three" }) {
        play(device);
        EXPECT_TRUE(names.emplace(team()["name"].text()).second);
        const Value league = call("GET", "/league"), challenges = call("GET", "/challenges")["list"];
        EXPECT_EQ(league["teams"].size(), 14);
        // The league is still full. Places that the first level can't fill may go to clubs of the
        // second, but to none above it.
        for (const Value& row : league["teams"].items())
            EXPECT_LE(row["team"]["level"].number(), 2);
        EXPECT_EQ(challenges.size(), 8);
    }
}

// The season's matches stay in the schedule until the next season, however many other matches the club plays.
TEST_F(LeagueTest, ABusyClubKeepsAllMatchesOfItsSeason)
{
    int most = 0;
    // The day passes after the round's checks, so the first look is at day 0. 25 days lead over
    // the end of a 13-day season into the next.
    for (int day = 0; day < 25; ++day, pass(24h)) {
        for (int match = 0; match < 5; ++match)
            call("POST", "/challenges/start", "teamId=" + call("GET", "/challenges")["list"][match]["teamId"].toText());
        const Value matches = call("GET", "/matches")["matches"];
        most = std::max(most, int(matches.size()));
        std::set<double> days;
        // Collects the days of the league matches only, so other matches, whose number grows by 5
        // each day, can't stand in for missing ones.
        for (const Value& match : matches.items())
            if (match["type"] == Value(int(Fixture::League)))
                days.insert(match["step"].number());
        EXPECT_EQ(days.size(), 13) << day;
    }
    // 125 challenges are started, but the list stops at 60. Others have to make room, and the
    // league's 13 days stay.
    EXPECT_EQ(most, 60);
}

TEST_F(LeagueTest, AClubThatLeavesATournamentAfterAVictoryWaitsForTheNext)
{
    // The first match may be lost, so the club leaves and joins again until a letter tells of a
    // victory, at most 20 times. The first leaving happens before the club has joined any
    // tournament.
    for (int tries = 0; !letters("tournament.rewards").size(); ++tries) {
        ASSERT_LT(tries, 20);
        call("POST", "/tournaments/leave");
        ASSERT_TRUE(call("POST", "/tournaments").isRecord());
        pass(1h);
    }
    // Leaves after the victory, which is what makes the club wait. Leaving after the defeats above
    // didn't keep it from joining again.
    call("POST", "/tournaments/leave");
    EXPECT_EQ(call("POST", "/tournaments"), "tournament.tooSoon");
    // The start is given in milliseconds from now: 60000 is one minute and too soon, 75600000 is
    // 21 hours and allowed.
    EXPECT_EQ(call("PUT", "/tournaments", "maxTeams=4&startTime=60000"), "tournament.tooSoon");
    EXPECT_TRUE(call("PUT", "/tournaments", "maxTeams=4&startTime=75600000").isRecord())
        << "it starts the next evening";
    call("POST", "/tournaments/leave");
    play("friend");
    // The friend isn't waiting, so his tournament may start in a minute. An hour later it has
    // begun, and its code gives "tournament.full" to the club that waits.
    const Value begun = call("PUT", "/tournaments", "maxTeams=4&startTime=60000");
    pass(1h);
    play("mine");
    EXPECT_EQ(call("POST", "/tournaments", "code=" + begun["code"].toText()), "tournament.full")
        << "he could never join it";
    // After a day the wait is over, and the club can join again.
    pass(24h);
    EXPECT_TRUE(call("POST", "/tournaments").isRecord());
}

TEST_F(LeagueTest, NeitherNameNorStadiumTellsHowStrongARivalIs)
{
    std::map<std::string, std::vector<double>> byTrait;
    // Files each strength under its trait and also under the empty name, which thus holds the
    // whole collection to compare with.
    const auto note = [&](const std::string& trait, int teamId) {
        for (const auto& group : { trait, std::string() })
            byTrait[group].push_back(Rivals::strength(host.rules(), teamId, 1));
    };
    for (int teamId = 1; teamId <= OTHER_CLUBS; ++teamId) {
        const auto name = clubName(teamId);
        // The trait is the name without its last word, so clubs that share the beginning of their
        // names form a group.
        note(name.substr(0, name.rfind(' ')), teamId);
    }
    for (int number = 0; number < 200; ++number) {
        const int teamId = clubOfLevel(1, number);
        const Value town = call("GET", "/buildings", "teamId=" + std::to_string(teamId))["list"];
        note("stadium of level " + town[0]["level"].toText(), teamId);
    }
    // Starts from 0.0 and not 0, since accumulate would otherwise cut each partial sum to a whole
    // number. A group exists only once it has a strength, so the division is by at least 1.
    const auto mean = [](const auto& all) { return std::accumulate(all.begin(), all.end(), 0.0) / double(all.size()); };
    // The mean of each group may differ from the overall mean by at most 8 percent. The entry with
    // the empty name exists already, so reading it by [] adds nothing to the map during the loop.
    for (const auto& [trait, strengths] : byTrait)
        EXPECT_NEAR(mean(strengths) / mean(byTrait[""]), 1, 0.08) << trait;
}
