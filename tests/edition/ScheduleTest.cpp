/*
 * Feeds lists of matches to the club's schedule, in the form in which the server sends them, and
 * looks at what it keeps. match() builds such a record from team ids, with a start one minute
 * ahead of the program's clock.
 */
#include "StartTest.h"
#include "game/match/CMatch.h"
#include "game/team/CTeam.h"

namespace {

struct ScheduleTest : StartTest {
    ScheduleTest() { start(); }
    CMain& main() { return static_cast<CMain&>(game()); }
    Value match(int id, int home, int away)
    {
        const auto side = [](int teamId) { return Value::record({ { "teamId", teamId } }); };
        return Value::record({ { "matchId", id }, { "startTime", program.clock.now() + 60000 }, { "dom", side(home) },
            { "ext", side(away) } });
    }
};

}

TEST_F(ScheduleTest, OwnMatchesOfOtherListsComeIntoTheSchedule)
{
    auto& cmatch = *main().cmatch;
    const int me = main().team->teamId;
    const auto count = [&](int id) {
        return std::ranges::count_if(cmatch.matches, [=](const auto& match) { return match->matchId == id; });
    };
    // Match 9001 is the club's own, while 9002 is between two others. Both are returned, but only
    // the first is added to the schedule.
    const Value league = Value::record({ { "matches", Value::list({ match(9001, me, 77), match(9002, 77, 78) }) } });
    const auto list = cmatch.handleMatches(league);
    EXPECT_EQ(list.size(), 2u);
    EXPECT_EQ(count(9001), 1);
    EXPECT_EQ(count(9002), 0);
    // Handling the list again gives the same match object, not a second entry.
    EXPECT_EQ(cmatch.handleMatches(league)[0], list[0]);
    EXPECT_EQ(count(9001), 1);
}

TEST_F(ScheduleTest, TheFirstResultOfANewClubIsNews)
{
    auto& cmatch = *main().cmatch;
    cmatch.handleMatches(Value::record({ { "matches", Value::list({ match(9001, main().team->teamId, 77) }) } }));
    // Five minutes later, the match that was to start after one counts as an unseen result.
    program.clock.moveTo(program.clock.elapsed() + 5min);
    cmatch.checkUnseenMatches();
    EXPECT_EQ(main().team->nbUnseenMatches, 1);
}
