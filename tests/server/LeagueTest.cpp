#include "ClubTest.h"

struct LeagueTest : ClubTest {
    Value own(const Value& league)
    {
        const int teamId = int(team()["teamId"].number());
        for (const Value& row : league["teams"].items())
            if (row["team"]["teamId"] == Value(teamId))
                return row;
        return nullptr;
    }
};

TEST_F(LeagueTest, PlaysADayAfterTheOther)
{
    const Value schedule = call("GET", "/league/matches")["matches"];
    std::map<double, std::set<double>> clubsOfDay;
    std::set<std::pair<double, double>> pairs;
    for (const Value& match : schedule.items()) {
        const double dom = match["dom"]["teamId"].number(), ext = match["ext"]["teamId"].number();
        clubsOfDay[match["step"].number()].insert({ dom, ext });
        EXPECT_TRUE(pairs.insert(std::minmax(dom, ext)).second);
    }
    EXPECT_EQ(clubsOfDay.size(), 13);
    for (const auto& [day, clubs] : clubsOfDay)
        EXPECT_EQ(clubs.size(), 14) << day;

    pass(50h);
    const Value league = call("GET", "/league");
    EXPECT_EQ(league["day"], Value(2));
    double goals = 0;
    for (const Value& row : league["teams"].items()) {
        EXPECT_EQ(row["wins"].number() + row["draws"].number() + row["losses"].number(), 2);
        goals += row["goals"].number();
    }
    EXPECT_EQ(goals, 0);
    EXPECT_EQ(call("GET", "/league"), league);
    EXPECT_EQ(call("GET", "/matches")["matches"].size(), 13);
}

TEST_F(LeagueTest, PaysAndLiftsAtTheEnd)
{
    const double before = money();
    pass(24h * 13 - 1h);
    const Value last = call("GET", "/league");
    int place = 1;
    for (const Value& row : last["teams"].items()) {
        if (row["team"]["teamId"] == team()["teamId"])
            break;
        ++place;
    }
    pass(2h);
    const Value club = team(), next = call("GET", "/league");
    EXPECT_NE(next["leagueId"], last["leagueId"]);
    EXPECT_EQ(club["level"], Value(place == 1 ? 4 : place <= 3 ? 3 : place <= 9 ? 2 : 1)) << place;
    EXPECT_EQ(next["level"], club["level"]);
    EXPECT_EQ(own(next)["wins"], Value(0));
    EXPECT_GE(club["money"].number(), before + 50000 * (15 - place) - 60000);
    EXPECT_EQ(call("GET", "/matches")["matches"].size(), 13);
}

TEST_F(LeagueTest, RanksByFans)
{
    const Value ranking = call("GET", "/teams/ranking");
    ASSERT_EQ(ranking.size(), 101);
    for (int place = 0; place < 100; ++place)
        EXPECT_LE(ranking[place]["ranking"].number(), place + 1);
    EXPECT_EQ(ranking[100]["ranking"], team()["ranking"]);
}
