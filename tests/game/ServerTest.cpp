/*
 * Tests how calls reach the server and come back, the rhythm of polling, and the cache for values
 * that grow old. answer() puts a handler into the host and keeps the fields of the request for a
 * test to look at. The settled() of this fixture runs the loop without moving the clock, so times
 * can be compared to the millisecond. Where time matters, a test advances it explicitly.
 */
#include "GroundsTest.h"
#include "game/CCache.h"
#include "game/CPolling.h"

namespace {

struct ServerTest : GroundsTest {
    ServerTest()
    {
        // Added before the start, so the count includes polls from the very beginning. Tests
        // compare with an earlier count rather than with 0.
        answer("GET", "/polling", [this] { return Value::record({ { "polls", ++polls } }); });
        GameTest::start();
    }
    CServer& calls() { return *main().cserver; }

    void answer(std::string_view verb, std::string_view path, std::function<Value()> reply)
    {
        // The reply is copied into the handler, because the handler runs after answer() has
        // returned. The fields of a later request overwrite those of an earlier one.
        const server::Call call { verb, path, [=, this](server::Session&, const Value& fields) {
                                     asked = fields;
                                     return reply();
                                 } };
        host.add({ &call, 1 });
    }
    // Lets no time pass, unlike in the other tests.
    template <class T> T settled(const Promise<T>& promise)
    {
        program.loop.runUntilIdle();
        return promise.value();
    }

    Value asked;
    int polls = 0;
};

}

TEST_F(ServerTest, TurnsTimesIntoDates)
{
    answer("GET", "/league", [] {
        // A number in a field like "startTime" counts from now and becomes a date. "Time" alone
        // and a text such as "8" stay as they are. Records inside lists are converted too: -500
        // becomes now - 500.
        return Value::record({ { "startTime", 1000 }, { "Time", 7 }, { "lastTime", "8" },
            { "list", Value::list({ Value::record({ { "endTime", -500 }, { "name", "x" } }), 3 }) } });
    });
    const auto first = calls().loadLeague(), second = calls().loadLeague();
    const Value league = settled(first);
    const double now = program.clock.now();
    EXPECT_EQ(league,
        Value::record({ { "startTime", now + 1000 }, { "Time", 7 }, { "lastTime", "8" },
            { "list", Value::list({ Value::record({ { "endTime", now - 500 }, { "name", "x" } }), 3 }) } }));
    // Two calls at the same moment must bring equal results, so the current time may be added just
    // once for either caller.
    EXPECT_EQ(settled(second), league);
}

TEST_F(ServerTest, SendsOnlyWhatIsGiven)
{
    answer("GET", "/auctions", [] { return Value::list({ Value::record({ { "endTime", 5 } }) }); });
    // The auctions keep their plain 5, unlike the league.
    EXPECT_EQ(settled(calls().loadAuctions())[0]["endTime"], Value(5));
    EXPECT_EQ(asked["quality"], Value(0));
    EXPECT_FALSE(asked.has("posts") || asked.has("limit"));
    using Posts = std::vector<std::string>;
    settled(calls().loadAuctions(Posts { "QB", "K" }, 10, 0, 20));
    EXPECT_EQ(asked["posts"], Value("QB,K"));
    EXPECT_EQ(asked["limit"], Value(20));
    // An empty choice of posts is sent as an empty text, which differs from not giving the posts
    // at all.
    settled(calls().loadAuctions(Posts()));
    EXPECT_EQ(asked["posts"], Value(""));

    EXPECT_EQ(settled(calls().loadTeam(0)), Value::record());
}

TEST_F(ServerTest, SpendsEachPointThatIsSpentWhileTheServerIsSlow)
{
    int spent = 0;
    answer("POST", "/trainings/allocate", [&] { return Value(++spent); });
    // Two equal requests at the same moment, and both must get through. If they were merged into
    // one, a point would be lost.
    for (int time = 0; time < 2; ++time)
        calls().allocateTrainingPoint(7, { "speed" });
    program.loop.runUntilIdle();
    EXPECT_EQ(spent, 2);
}

TEST_F(ServerTest, ShowsAFailureOnceUnlessTheCallerShowsIt)
{
    host.cause({ .path = "/league", .code = "league.none" });
    // Both callers learn of the failure, but the manager sees one message.
    const auto first = calls().loadLeague(), second = calls().loadLeague();
    program.loop.runUntilIdle();
    EXPECT_TRUE(first.rejected() && second.rejected());
    EXPECT_EQ(main().errors, std::vector<std::string> { "league.none" });

    host.cause({ .path = "/matches/replay", .code = "match.running" });
    // For a replay the caller shows the failure itself, so the list of errors stays at one entry
    // while the log still records it.
    const auto replay = calls().loadReplay(1);
    program.loop.runUntilIdle();
    EXPECT_EQ(replay.failure().code(), "match.running");
    EXPECT_EQ(main().errors.size(), 1);
    EXPECT_TRUE(logged("request error: GET /matches/replay"));
}

TEST_F(ServerTest, PollsInItsRhythmWhateverTheServerDoes)
{
    const int before = polls;
    program.loop.advance(95s);
    EXPECT_EQ(polls, before + 3);
    // Starting twice must not set up two rhythms: the next 29 seconds bring one poll.
    main().cpolling->startPolling(false);
    main().cpolling->startPolling(false);
    program.loop.advance(29s);
    EXPECT_EQ(polls, before + 4);
    // Stopping right after a start has to cancel what the start has planned.
    main().cpolling->startPolling(false);
    main().cpolling->stopPolling();
    program.loop.advance(100s);
    EXPECT_EQ(polls, before + 4);
}

namespace {

// Makes the maximum age accessible, and gives the cache a load that a test can hold back.
struct Kept : CCache<int> {
    using CCache<int>::CCache;
    using CCache<int>::_cacheMaxAge;

    Promise<int> load()
    {
        // Waits until the test resolves it. Once that is done, later loads pass without waiting.
        co_await loading.promise();
        // The value is the number of the load, so the result of a get() tells which load it comes
        // from.
        setCache(++loads);
        co_return loads;
    }
    Promise<int> get(bool returnOld = false, bool force = false)
    {
        return getData([this] { return load(); }, returnOld, force);
    }

    Deferred<> loading;
    int loads = 0;
};

}

TEST_F(ServerTest, KeepsAValueUntilItIsOld)
{
    const auto kept = make<Kept>(main());
    const auto first = kept->get();
    program.loop.runUntilIdle();
    EXPECT_FALSE(kept->hasCache() || first.completed());
    kept->loading.resolve();
    EXPECT_EQ(settled(first), 1);

    // Goes to one millisecond before the limit, where the value still counts as fresh. The next
    // millisecond makes it old.
    program.loop.advance(Millis(C::CACHE_MAX_AGE() - 1));
    EXPECT_EQ(settled(kept->get()), 1);
    program.loop.advance(1ms);
    EXPECT_FALSE(kept->cacheUpToDate());
    // get(true) returns the old value at once, and loads the new one in the background.
    EXPECT_EQ(settled(kept->get(true)), 1);
    // Load 2 ran in the background of the call before, so this is answered from the cache. Forcing
    // then makes load 3, though the value is fresh.
    EXPECT_EQ(settled(kept->get()), 2);
    EXPECT_EQ(settled(kept->get(false, true)), 3);

    // Marks the value as old but doesn't throw it away.
    kept->resetUpdateTime();
    EXPECT_TRUE(kept->hasCache());
    // With a maximum age of 0 a value is old at once. get(true) gives 3 and starts load 4 in the
    // background, and the plain get() can't use that one and makes load 5.
    kept->_cacheMaxAge = 0;
    EXPECT_EQ(settled(kept->get(true)), 3);
    EXPECT_EQ(settled(kept->get()), 5);

    kept->_cacheMaxAge = C::CACHE_MAX_AGE();
    EXPECT_TRUE(kept->cacheUpToDate());
    // With the clock set back a day, the value seems to come from the future. It must count as
    // old, or it would stay in use for a day too long.
    program.setClock(program.clock.now() - C::DAY);
    EXPECT_FALSE(kept->cacheUpToDate());
}
