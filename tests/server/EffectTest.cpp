#include "ClubTest.h"
#include "server/Contest.h"
#include "server/Office.h"

// What a club buys or builds makes it play better.
struct EffectTest : ClubTest {
    using Change = std::function<void(Club&)>;

    void SetUp() override
    {
        host.world = "village";
        ClubTest::SetUp();
        memberId = host.store().load("club", team()["teamId"].toText())["memberId"].text();
    }

    // By how many points it leads after 200 matches against clubs of its own level, always with the same luck.
    int lead(const Change& change)
    {
        Session session { host, host.store(), host.now(), memberId };
        Office office(session);
        for (const auto& player : office.club->players)
            player->energy = 100;
        change(*office.club);
        int lead = 0;
        for (int number = 1; number <= 200; ++number) {
            Fixture match;
            match.matchId = -number;
            match.type = Fixture::Friendly;
            match.startTime = office.now - 3600000;
            match.dom = office.club->teamId;
            match.ext = clubOfLevel(office.club->level, number);
            const Contest contest(office, match);
            lead += contest.score(true) - contest.score(false);
            host.store().remove("contest", std::to_string(match.matchId));
        }
        return lead;
    }

    std::string memberId;
};

TEST_F(EffectTest, ShowsInMatches)
{
    const auto build = [](const char* type, int level) -> Change {
        return [=](Club& club) {
            for (const auto& building : club.buildings)
                if (building->type == type)
                    building->level = level;
        };
    };
    const auto wear
        = [](const char* gear, int level) -> Change { return [=](Club& club) { club.wear(gear, level, 0); }; };
    const struct {
        const char* what;
        Change change;
        int more; // points in all matches, at least
    } cases[] {
        { "playbook room", build("strategy", 25), 400 },
        { "helmets", wear("helmet", 2), 200 },
        { "pads", wear("pads", 2), 200 },
        { "gloves", wear("gloves", 2), 20 },
        { "shoes", wear("shoes", 2), 20 },
    };
    const int before = lead([](Club&) { });
    for (const auto& [what, change, more] : cases)
        EXPECT_GT(lead(change), before + more) << what;
}

// A match tells of the gear that was worn in it, also when that has worn out.
TEST_F(EffectTest, GearLastsUntilTheSeasonEnds)
{
    const auto teamId = team()["teamId"].toText();
    Value club = host.store().load("club", teamId);
    club.set("gears", { { "pads", 2 } });
    host.store().save("club", teamId, club);
    const Value match = call("POST", "/matches", "teamId=7");
    const auto fields = "matchId=" + match["matchId"].toText();
    pass(20s);
    EXPECT_EQ(call("GET", "/matches/phase", fields)["match"]["dom"]["matchGears"], Value("pads_2"));
    EXPECT_EQ(team()["gears"], Value("pads_2"));
    pass(24h * 13);
    EXPECT_EQ(team()["gears"], Value(""));
    EXPECT_EQ(call("GET", "/matches/replay", fields)["dom"]["matchGears"], Value("pads_2"));
}
