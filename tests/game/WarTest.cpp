/*
 * Follows a guild war from its preparation to its end, as the game sees it through the war
 * controller. The tests join a guild, load the war and move the program's loop forward by hand,
 * since attacks open only once the preparation is over. The controller keeps the current war in
 * one object that loading updates, and the remaining matches are counted from it and from the
 * guild of the club. Where a special answer is needed, a test adds its own server call to the host
 * before asking.
 */
#include "GroundsTest.h"
#include "Worlds.h"
#include "game/guild/CGuild.h"
#include "game/inbox/CMessage.h"
#include "game/match/CMatch.h"
#include "game/war/CWar.h"

#include <algorithm>

namespace {

// The world has to be chosen before start() runs, so the constructor does it and join() follows in
// the test. A test calls join() first, because there is no war to load without a guild.
struct WarTest : GroundsTest {
    WarTest() { host.world = played("city"); }
    CWar& wars() { return *main().cwar; }
    void join()
    {
        start();
        settled(main().cguild->joinGuild(settled(main().cguild->loadRecommended()).front()));
    }
};

}

TEST_F(WarTest, FollowsTheWarOfTheGuild)
{
    join();
    const auto war = settled(wars().getMyWar());
    EXPECT_EQ(war, wars().war);
    EXPECT_TRUE(war->own());
    EXPECT_EQ(war->state, War::STATE_PREPARATION);
    const auto mine = war->getWarTeam(&team());
    ASSERT_TRUE(mine);
    EXPECT_FALSE(mine->canAttack());
    EXPECT_EQ(wars().remainingMatches(), 0);
    // Both sides are sorted by falling number of spectators, so front() is the largest club of a
    // side and back() the smallest.
    for (const auto* side : { &war->teams, &war->opponentTeams })
        EXPECT_TRUE(
            std::ranges::is_sorted(*side, std::greater(), [](const auto& each) { return each->team->spectators(); }));

    // Eleven minutes take the war past its preparation. The count of remaining matches moves from
    // 0 to 2 with the next load.
    program.loop.advance(11min);
    Scope scope;
    int told = 0;
    war->signalUpdated.listen(scope, [&] { ++told; });
    settled(wars().loadWar());
    // One load gives one signal, however much of the war has changed.
    EXPECT_EQ(told, 1);
    EXPECT_EQ(wars().remainingMatches(), 2);
    const auto beaten = war->opponentTeams.back();
    EXPECT_TRUE(wars().canAttack(beaten->team));
    // A single lost defense is enough to take a club off the list of targets; clubs of the own
    // side are refused in any case.
    beaten->defensesLost = 1;
    EXPECT_FALSE(wars().canAttack(beaten->team));
    EXPECT_FALSE(wars().canAttack(war->teams.front()->team));
    const auto match = settled(wars().playWarMatch(war->opponentTeams.front()->team));
    EXPECT_EQ(match->type, Match::TYPE_WAR);
    EXPECT_TRUE(std::ranges::count(main().cmatch->matches, match));
    program.loop.advance(1s);
    EXPECT_TRUE(std::ranges::count(war->attacks, match));
    EXPECT_EQ(wars().remainingMatches(), 1);
    program.loop.advance(20min);
    // An attack stays spent after it has finished: 2 matches less 1 leaves 1, also when the war is
    // loaded again.
    settled(wars().loadWar());
    EXPECT_EQ(wars().remainingMatches(), 1) << "the attack is over";

    // The war of another guild is another object.
    const auto theirs = settled(wars().loadWar(war->opponentGuild));
    // The same war seen from the other guild has its sides swapped: their opponent is our guild,
    // and their teams are our opponents.
    EXPECT_NE(theirs, war);
    EXPECT_EQ(theirs->opponentGuild, war->guild);
    EXPECT_EQ(theirs->teams.size(), war->opponentTeams.size());
}

TEST_F(WarTest, WhoeverJoinsTheOtherSideBelongsThereButFightsNoMore)
{
    join();
    const auto joined = settled(wars().getMyWar())->opponentGuild;
    // The change of guild is made by hand, in the game's own objects, before the war is loaded for
    // the new guild.
    team().guild = joined;
    joined->own = true;
    program.loop.advance(11min);
    const auto war = settled(wars().loadWar(joined));
    EXPECT_EQ(war->guild, joined);
    EXPECT_EQ(team().guild, joined);
    EXPECT_TRUE(war->getWarTeam(&team()));
    // Being listed among the teams does not give the right to attack, so the count stays 0
    // although the preparation is over.
    EXPECT_EQ(wars().remainingMatches(), 0);
}

TEST_F(WarTest, ASubstituteShowsThoughTheWarWasLoadedAnewWhileHeWasChosen)
{
    join();
    const auto fighter = settled(wars().getMyWar())->teams.front();
    // The fighter was taken from the war before this load and is used after it, so the swap must
    // find his place in the war as it is now.
    settled(wars().loadWar());
    // The answer carries no data. The substitute can therefore appear only because the game puts
    // him there itself.
    const server::Call call { "POST", "/guilds/war/swap", [](server::Session&, const Value&) { return Value(); } };
    host.add({ &call, 1 });
    const auto substitute = main().cteam->handleTeam({ { "teamId", 3001 } }, false);
    wars().swapTeams(fighter, substitute);
    program.loop.advance(1s);
    EXPECT_TRUE(wars().war->getWarTeam(substitute));
}

// The game has not asked about the war since both sides prepared.
TEST_F(WarTest, ALetterTellsThatTheWarHasBegun)
{
    join();
    settled(wars().getMyWar());
    program.loop.advance(11min);
    EXPECT_EQ(wars().remainingMatches(), 0);
    // The messages are all that is loaded between the two counts, so the step from 0 to 2 has to
    // come from them.
    settled(main().cmessage->loadMessages());
    EXPECT_EQ(wars().remainingMatches(), 2);
}

TEST_F(WarTest, EndsWhenTheServerSendsNoState)
{
    join();
    const auto war = settled(wars().getMyWar());
    const server::Call call { "GET", "/guilds/war", [](server::Session&, const Value&) { return Value::record(); } };
    host.add({ &call, 1 });
    // The argument makes the controller ask again although it already has the war.
    settled(wars().getMyWar(true));
    EXPECT_EQ(war->state, War::STATE_NONE);
    // An answer without a state ends the war but leaves its teams in place.
    EXPECT_EQ(war->teams.size(), 20);
}

TEST_F(WarTest, ConcernsNoMemberWhoHasLeft)
{
    join();
    program.loop.advance(11min);
    const auto war = settled(wars().loadWar());
    EXPECT_EQ(wars().remainingMatches(), 2);
    // The war is still held here; the count drops to 0 merely because the club has no guild, and
    // the guild is put back for the next steps.
    const auto guild = std::exchange(team().guild, nullptr);
    EXPECT_EQ(wars().remainingMatches(), 0);
    team().guild = guild;
    // The flag me serves as an index: if the first team is the player's own it is 1 and picks the
    // second, otherwise 0 picks the first. Either way the mate is another club.
    const auto mate = war->teams[war->teams[0]->team->me]->team;
    CGuild::clearGuild(*mate);
    main().cguild->leaveGuild();
    program.loop.advance(1s);
    EXPECT_EQ(wars().remainingMatches(), 0);

    // The next guild has no war yet.
    const Value none { { "guild", { { "guildId", 1000 } } } };
    const server::Call call { "GET", "/guilds/war", [&](server::Session&, const Value&) { return none; } };
    host.add({ &call, 1 });
    settled(wars().loadWar());
    // The new answer names a guild but no teams, and loading it must not tie the former mate to a
    // guild again.
    EXPECT_FALSE(mate->guild);
}
