/*
 * Plays through the world cup: bidding for a national team, watching the auctions, then leading
 * the team that was won. The market belongs to the cup's controller, and the national team has a
 * team controller of its own beside the one of the club. Tests call open(), bid, then begin(), and
 * only then does getWorldCup() return a cup. Server data is changed directly in the host's store,
 * and the game sees it with its next request.
 */
#include "GroundsTest.h"
#include "game/match/CMatch.h"
#include "game/worldcup/CWorldCup.h"
#include "game/worldcup/CWorldCupAuctions.h"

#include <algorithm>

namespace {

// open() has to come first, since begin() changes a record that the store must already hold. The
// 5000 points cover each bid made here, the highest being 3000.
struct WorldCupTest : GroundsTest {
    CWorldCup& cup() { return *main().cworldcup; }
    CWorldCupAuctions& market() { return *cup().cauctions; }
    void open()
    {
        start();
        program.loop.advance(6min);
        change([](Value& club) { club.set("recruiterPoints", 5000); });
        settled(market().loadAuctions());
    }
    // Ends the auctions at once, so that the world cup begins.
    void begin()
    {
        const auto id = std::to_string(team().teamId);
        // The whole record is loaded, one field changed and all of it saved, so the result of the
        // auctions survives.
        Value kept = host.store().load("worldcup", id);
        kept.set("startTime", program.clock.now());
        host.store().save("worldcup", id, kept);
    }
};

}

TEST_F(WorldCupTest, AClubLeadsOneNationalTeam)
{
    open();
    // During the auctions there is no cup yet, and the empty result is not an error.
    EXPECT_FALSE(settled(cup().getWorldCup()));
    ASSERT_EQ(market().auctions.size(), 32);
    EXPECT_TRUE(std::ranges::is_sorted(market().auctions, std::greater(), &WorldCupAuction::quality));
    const auto best = market().auctions.front(), last = market().auctions.back();

    Scope scope;
    bool leads = true;
    last->signalBid.listen(scope, [&](bool now) { leads = now; });
    const int points = team().recruiterPoints();
    // A bid just above the shown value can still lose. It then costs nothing and leaves
    // currentAuction empty.
    settled(market().bid(last, toInt(last->value) + 1));
    EXPECT_FALSE(leads || market().currentAuction);
    EXPECT_EQ(last->state(), "losing");
    EXPECT_EQ(team().recruiterPoints(), points);
    settled(market().bid(last, 2000));
    EXPECT_TRUE(leads);
    EXPECT_EQ(market().currentAuction, last);
    EXPECT_EQ(team().recruiterPoints(), points - 2000);
    // This bid is meant to fail, so the promise is kept and examined after the loop has run,
    // instead of being settled for a result.
    const auto second = market().bid(best, 3000);
    program.loop.advance(1s);
    EXPECT_TRUE(second.rejected());
    EXPECT_EQ(main().errors, std::vector<std::string> { "worldcup.oneTeam" });

    // Polling reports only changes that can be seen.
    int lists = 0;
    market().startPollingWith([&](const auto&) { ++lists; });
    program.loop.advance(10s);
    EXPECT_EQ(lists, 1);
    // Polling updates the auctions in place. The object fetched before is still the one in the
    // list, so references to it and its listeners stay valid.
    EXPECT_EQ(market().auctions.back(), last);
    // The refusal from the second bid is still in the list and would spoil the check that a lost
    // connection raises no error while polling.
    main().errors.clear();
    host.goDown();
    program.loop.advance(10s);
    host.goUp();
    EXPECT_TRUE(main().errors.empty());
    // The callback refers to a local counter, so polling must not outlive this test.
    market().stopPolling();

    begin();
    const auto worldcup = settled(cup().getWorldCup());
    ASSERT_TRUE(worldcup);
    EXPECT_EQ(worldcup->leagues.size(), 8);
    const auto nation = cup().team;
    EXPECT_TRUE(nation->me && nation->worldcup);
    EXPECT_EQ(cup().cteam->team(), nation);
    EXPECT_NE(main().team, nation);
    // 32 nations in 8 leagues make four to a league, and each meets the three others.
    EXPECT_EQ(std::ranges::count_if(worldcup->matches, &Match::own), 3);
    const auto matches = settled(main().cmatch->getMatches(true));
    EXPECT_TRUE(std::ranges::any_of(matches, [](const auto& match) { return match->type == Match::TYPE_WORLDCUP; }));
}

TEST_F(WorldCupTest, ANationalTeamHasItsOwnPlayers)
{
    open();
    settled(market().bid(market().auctions.back(), 2000));
    begin();
    settled(cup().getWorldCup());
    // The player is held across the reload on purpose: the checks below need loading to update
    // this same object.
    const auto player = cup().team->players.front();
    const int heals = cup().team->heals(), clubHeals = team().heals();
    Value squad = host.store().load("club", std::to_string(cup().team->teamId));
    squad.at("players").at(0).set("energy", 40);
    // Without a fresh time, rest since the last measurement could be added, and 40 would not come
    // back exactly.
    squad.at("players").at(0).set("updateTime", program.clock.now());
    host.store().save("club", std::to_string(cup().team->teamId), squad);
    settled(cup().cteam->loadTeam(cup().team->teamId));
    EXPECT_EQ(player->energy, 40);
    settled(cup().cteam->healPlayer(player, 2));
    EXPECT_GE(player->energy, 50);
    // The two heals are taken from the national team; the club's own stock stays as it was.
    EXPECT_EQ(cup().team->heals(), heals - 2);
    EXPECT_EQ(team().heals(), clubHeals);
    // Players of both teams are found by id in the club's controller, and it is the same object,
    // not a copy.
    EXPECT_EQ(main().cteam->players.at(player->playerId), player);
}

TEST_F(WorldCupTest, ARefusalConcernsTheTeamThatAsked)
{
    open();
    settled(market().bid(market().auctions.back(), 2000));
    begin();
    settled(cup().getWorldCup());
    main().loadCompleted = true;
    const auto player = cup().team->players.front();
    const int clubHeals = team().heals();
    // Each refusal is set up, provoked and cleared again, so it cannot affect the next one. The
    // call is silenced because its failure is expected; the error still reaches main().errors.
    const auto refuse = [&](const char* code, Value params) {
        host.cause({ .path = "/players/heal", .code = code, .params = std::move(params) });
        cup().cteam->healPlayer(player, 1).silent();
        program.loop.advance(1s);
        EXPECT_EQ(main().errors.back(), code);
        host.endTroubles();
    };
    // The game reloads the clubs after a refusal, which would hide whose balance the refusal has changed.
    host.cause({ .path = "/teams", .late = 5s });
    // The refusal brings the true balance with it, here 3, which must land on the national team
    // and not on the club.
    refuse("lackHeals", { { "heals", 3 } });
    EXPECT_EQ(cup().team->heals(), 3);
    EXPECT_EQ(team().heals(), clubHeals);
    // Ten seconds outlast the delay of five, so the reload is over before the energy is set by
    // hand and cannot overwrite it.
    program.loop.advance(10s);
    player->energy = 5;
    refuse("player.injured", nullptr);
    // The 5 exists only in the game, so after the refusal it has to give way to a higher value.
    EXPECT_GT(player->energy, 5);
}
