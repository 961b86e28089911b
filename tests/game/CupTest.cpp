/*
 * Plays a club through a cup and a league against the test server, whose stored world is the one
 * named champion. Each test starts the game, asks a controller for data and lets a second pass
 * until the promise has its value. Time is moved by hand, so a whole day of matches or reminders
 * can be checked at once. Some tests also change what the server holds or refuses, to see how the
 * state kept by the game follows.
 */
#include "GroundsTest.h"
#include "Worlds.h"
#include "game/CPush.h"
#include "game/cup/CHCup.h"
#include "game/league/CLeague.h"
#include "game/match/CMatch.h"
#include "game/ranking/CRanking.h"
#include "game/ranking/CRecords.h"
#include "services/push/PushAPI.h"

#include <algorithm>

// A club that plays a cup and a league.
struct CupTest : GroundsTest {
    CupTest() { host.world = played("champion"); }

    // Lets time pass without the calls that the game would have made meanwhile.
    void pass(Millis span)
    {
        // The clock jumps first and the loop runs afterwards, so whatever became due in the span
        // is handled within that one second.
        program.clock.moveTo(program.clock.elapsed() + span);
        program.loop.advance(1s);
    }
};

TEST_F(CupTest, TheCupStaysOneObject)
{
    start();
    EXPECT_TRUE(team().inHCup);
    const auto cup = settled(main().chcup->getMyHCup());
    const auto sizes = [&] {
        std::vector<std::size_t> list;
        for (const auto& round : cup->steps)
            list.push_back(round.size());
        return list;
    };
    EXPECT_EQ(sizes(), (std::vector<std::size_t> { 8, 4, 2, 1 }));
    // Eight groups with 6 matches each make 48, and the knockout rounds of 8 and 4 bring the sum
    // to 60.
    EXPECT_EQ(cup->matches.size(), 8 * 6 + 8 + 4);
    EXPECT_TRUE(std::ranges::count(cup->cup, cup->getNextMatch()));
    const auto& group = cup->leagues[0]->teams;
    EXPECT_TRUE(std::ranges::any_of(group, [](const auto& row) { return row->team->me; }));

    pass(24h);
    // Loading again must update the object that others already hold, not replace it. A day later
    // the two matches of the next round have been added, which makes 62, while the sizes of the
    // rounds stay the same.
    EXPECT_EQ(settled(main().chcup->loadHCup()), cup);
    EXPECT_EQ(sizes(), (std::vector<std::size_t> { 8, 4, 2, 1 }));
    EXPECT_EQ(cup->matches.size(), 8 * 6 + 8 + 4 + 2);
}

TEST_F(CupTest, ForgetsACupThatIsOver)
{
    start();
    ASSERT_TRUE(settled(main().chcup->getMyHCup()));
    host.cause({ .path = "/hcup", .code = "hcup.noHCup" });
    // This refusal is an answer and not a failure: the promise gives null, and the club is marked
    // as being in no cup.
    EXPECT_FALSE(settled(main().chcup->loadHCup()));
    EXPECT_FALSE(team().inHCup);
    EXPECT_FALSE(settled(main().chcup->getMyHCup()));
}

TEST_F(CupTest, OfTwoEqualClubsTheOneWithTheLowerIdIsPlacedFirst)
{
    start();
    const auto row = [](int teamId) { return Value::record({ { "team", Value { { "teamId", teamId } } } }); };
    // Both rows lack results, so they are equal in everything but the id. The higher id comes
    // first in the input, so keeping the order of arrival would fail.
    const auto league = main().cleague->handleLeague({ { "teams", Value::list({ row(9), row(3) }) } });
    EXPECT_EQ(league->teams.front()->teamId(), 3);
}

TEST_F(CupTest, RemindsOfMatchesAndOfTheSeasonsEnd)
{
    struct Device : PushAPI {
        void sendLocalNotification(int id, const std::string&, const std::string&, Millis delay) override
        {
            pending[id] = delay;
        }
        Promise<> register_() override { return resolvedWith(); }
        void cancelLocalNotification(int id) override { pending.erase(id); }
        void cancelAllLocalNotifications() override { pending.clear(); }
        std::map<int, Millis> pending;
    };
    // The match reminders use consecutive ids from MATCH on, here 1 to 3, so LEAGUE has to lie
    // beyond them.
    constexpr int MATCH = 1, LEAGUE = 4;
    start();
    const auto device = make<Device>();
    main().external().push = device;
    auto& push = *main().cpush;
    // Switched off before time passes, so that the twelve hours leave nothing pending on the
    // device.
    push.setEnabled(false);
    pass(12h);
    EXPECT_TRUE(device->pending.empty());
    push.setEnabled(true);
    program.loop.advance(1s);
    ASSERT_TRUE(device->pending.contains(MATCH) && device->pending.contains(LEAGUE));
    for (const int later : { 1, 2 })
        EXPECT_EQ(device->pending[MATCH + later] - device->pending[MATCH], 24h * later);
    // The last match begins two hours after the reminder that the season ends.
    EXPECT_EQ(device->pending[MATCH + 2] - device->pending[LEAGUE], 2h - 5min);
    device->pending.clear();
    // Delays are relative to the clock. When the clock is set back by an hour, the reminders must
    // be planned anew, which happens within the next minute.
    program.setClock(program.clock.now() - C::HOUR);
    program.loop.advance(1min);
    EXPECT_TRUE(device->pending.contains(MATCH)) << "the former date is wrong now";
    push.setEnabled(false);
    EXPECT_TRUE(device->pending.empty());
}

// Older servers have dropped the first matches from the schedules of busy clubs.
TEST_F(CupTest, ASeasonIsAsLongAsItsLastDay)
{
    start();
    const auto id = std::to_string(team().teamId);
    const Value calendar = host.store().load("calendar", id);
    ASSERT_GT(calendar.size(), 13);
    // Each pass cuts from the calendar loaded above, not from the one saved by the pass before.
    // Even with 11 matches gone, the length must come from the last day and not from the number of
    // matches left.
    for (const std::size_t gone : { 0, 11 }) {
        host.store().save("calendar", id, std::vector<Value>(calendar.items().begin() + gone, calendar.items().end()));
        program.loop.advance(1s);
        settled(main().cmatch->getMatches(true));
        EXPECT_EQ(main().cleague->league->duration, 13) << gone;
        // The length of the season belongs to league matches, so matches of other types keep 0.
        for (const auto& match : main().cmatch->matches)
            EXPECT_EQ(match->stepMax, match->type == Match::TYPE_LEAGUE ? 13 : 0) << gone;
    }
}
