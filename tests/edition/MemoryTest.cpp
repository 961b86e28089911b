/*
 * Checks that the game forgets clubs and players that nothing shows any more, and keeps the very
 * same objects for those still in use. Both tests load data through the controllers, let three
 * times the maximum cache age pass, and then compare counts or object identities. The fixture
 * starts the game in its world before each test.
 */
#include "StartTest.h"
#include "Worlds.h"
#include "game/C.h"
#include "game/CUI.h"
#include "game/guild/CGuild.h"
#include "game/league/CLeague.h"
#include "game/match/CMatch.h"
#include "game/ranking/CRanking.h"
#include "game/team/CTeam.h"
#include "game/team/VTeam.h"

namespace {

struct MemoryTest : ShownStartTest {
    MemoryTest() { host.world = played("city"); }
    void SetUp() override
    {
        start();
        program.loop.advance(3s);
    }
    CTeam& clubs() { return *main().cteam; }
    template <class T> T loaded(const Promise<T>& promise)
    {
        // The answer arrives only while the loop runs, so the value can't be read before the loop
        // is idle.
        program.loop.runUntilIdle();
        return promise.value();
    }
    std::size_t knownClubs()
    {
        std::size_t count = 0;
        clubs().forEach([&](const auto&) { ++count; });
        return count;
    }
};

}

TEST_F(MemoryTest, WhoIsNoLongerShownIsForgotten)
{
    const auto browse = [&](int first) {
        for (int id = first; id < first + 40; ++id) {
            const auto club = loaded(clubs().getTeam(id));
            // Only four of the 40 ids, such as 3000, 3010, 3020 and 3030, also load their league,
            // matches and guild.
            if (id % 10)
                continue;
            loaded(main().cleague->loadLeague(club));
            loaded(main().cmatch->loadMatches(club));
            if (club->guild)
                loaded(main().cguild->getGuild(club->guild->guildId));
        }
        program.loop.advance(Millis(3 * C::CACHE_MAX_AGE()));
    };
    browse(3000);
    // Both counts are taken after the waiting time at the end of browse(), so they tell what
    // survived, not what was loaded.
    const auto players = clubs().players.size(), known = knownClubs();
    browse(4000);
    EXPECT_LT(clubs().players.size(), players + 50);
    EXPECT_LT(knownClubs(), known + 50);
}

TEST_F(MemoryTest, WhoIsShownStaysTheSame)
{
    const auto joined = loaded(main().cguild->joinGuild(loaded(main().cguild->loadRecommended()).front()));
    const auto members = joined->teams.size();
    // The references are weak, so that the test itself keeps none of these objects alive; lock()
    // gives null once the game has dropped one.
    const auto rival = WeakRef(loaded(main().cleague->getMyLeague())->teams.front()->team);
    main().cui->showTeam(loaded(clubs().getTeam(3000)));
    program.loop.advance(1s);
    const auto& page = *main().cui->peekDialog<VTeam>();
    const auto shown = WeakRef(loaded(clubs().getTeam(3000)));
    const auto player = WeakRef(shown.lock()->players.front());
    const auto guild = WeakRef(shown.lock()->guild);

    program.loop.advance(Millis(3 * C::CACHE_MAX_AGE()));
    ASSERT_TRUE(page.visible());
    ASSERT_TRUE(shown.lock() && rival.lock() && player.lock());
    EXPECT_EQ(player.lock()->team(), shown.lock());
    EXPECT_EQ(loaded(clubs().loadTeam(3000)), shown.lock());
    EXPECT_EQ(clubs().players.at(player.lock()->playerId), player.lock());
    EXPECT_EQ(loaded(clubs().loadTeam(rival.lock()->teamId)), rival.lock());
    EXPECT_EQ(shown.lock()->guild, guild.lock());
    for (const auto& member : main().team->guild->teams)
        EXPECT_TRUE(member->team());
    EXPECT_GE(main().team->guild->teams.size(), members);
}
