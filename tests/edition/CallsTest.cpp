/*
 * Compares the calls that the game makes with the table of calls that the test server knows, in
 * both directions. A transport put in place of the game's own notes the fields of each request and
 * then sends it on. The fixture makes the calls, first those about the manager and then those of
 * the game itself, and the test lets the loop run before it reads the notes. Only the names of
 * calls and fields matter here, so ids and amounts are mere fillers.
 */
#include "StartTest.h"
#include "core/transport/HttpServer.h"
#include "edition/USCServer.h"
#include "framework/Member.h"
#include "framework/MiniGameAuthentificator.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/facebook/MiniGameRanking.h"
#include "game/guild/Guild.h"
#include "game/player/Player.h"
#include "game/strategy/Strategy.h"
#include "game/strategy/StrategyGroup.h"
#include "game/team/Team.h"

#include <set>

namespace {

using Names = std::set<std::string, std::less<>>;

// Passes every call on, and notes the fields that it has had.
struct Noting : HttpServer {
    using HttpServer::HttpServer;
    Promise<Value> request(
        std::string method, std::string uri, Value params, Millis timeout, bool root, bool verbose) override
    {
        // The key has the form of the server's table, method and path with a space between. The
        // entry is made even if no field follows, so that a call without fields counts as made,
        // and the fields of repeated calls add up in it.
        auto& fields = sent[method + " " + uri];
        // A field without a value isn't noted. If a call is only ever made with such a field
        // empty, the test reports the field as never given.
        for (const auto& [name, value] : params.entries())
            if (!value.isNothing())
                fields.insert(name);
        return HttpServer::request(method, uri, params, timeout, root, verbose);
    }
    std::map<std::string, Names> sent;
};

// Gives public access to link, which the fixture couldn't call otherwise. No object of this type
// is needed: a pointer to a member taken through the using declaration still belongs to the base
// class, so it can be applied to the game's own authentificator.
struct Open : MiniGameAuthentificator {
    using MiniGameAuthentificator::link;
};

struct CallsTest : StartTest {
    // Makes each call with all its fields.
    void callAll()
    {
        // The calls go straight to the server object instead of through controllers such as cteam.
        // None waits for the answer to the one before, since the test runs the loop only after the
        // last.
        auto& calls = static_cast<USCServer&>(*game().server);
        const int team = static_cast<CMain&>(game()).team->teamId;
        const std::vector<int> ids { 1 };
        const std::vector<std::string> names { "QB" };

        calls.polling();
        calls.loadMessages();
        calls.sendMessage("hello", ids);

        calls.loadBuildings(team);
        calls.unlockBuildingPosition(1, true, 9);
        calls.addBuilding("stadium", 0, 9);
        calls.upgradeBuilding(1, 9);
        calls.cancelBuilding(1);
        calls.accelerateBuilding(1, 9);
        calls.pickupBuildings(ids);
        calls.swapBuildings(1, 1, 2);
        calls.deleteBuilding(1);

        calls.savePlayer(*make<Player>(), team);
        calls.swapPlayers(1, 2, 3, team);
        calls.swapPlayersUS(1, 2, 3, "A1", team);
        calls.healPlayer(1, 1, team);
        calls.healPlayers(ids, 9, team);
        calls.changePlayerPost(1, "QB", team);
        calls.deletePlayer(1);
        calls.startTraining(1, ids, team);
        calls.premiumTraining(1, team);
        calls.allocateTrainingPoint(1, names, team);
        calls.allocateTrainingPoints(ids, team);

        calls.loadTeam(team);
        calls.loadFriendTeams();
        calls.loadRanking();
        calls.saveTeam("Bears", "us", 9);
        calls.setSalaries(50);
        calls.setMatchBonus(0.5);
        calls.buyMoney(1);
        calls.buyBuilder(9);
        calls.buyHeals(1, team);
        calls.buyRecruiterPoints(1);
        calls.premiumPack();

        calls.loadStrategies(team);
        calls.saveStrategy(*make<Strategy>(), team);
        calls.enableStrategy(1, true, team);
        calls.deleteStrategy(1, team);
        calls.saveStrategyGroup(*make<StrategyGroup>(), team);
        calls.enableStrategyGroup(1, true, team);
        calls.enableStrategies(1, true, team);
        calls.deleteStrategyGroup(1, team);

        calls.loadMatches(team);
        calls.loadRunningMatches();
        calls.testStrategy(*make<Strategy>(), 50);
        calls.loadReplay(1);
        calls.playMatch(7);
        calls.loadMatchPhase(1, 1);
        calls.selectStrategy(7, 1, -1);

        calls.loadLeague(team);
        calls.loadLeagueMatches(team);
        calls.loadHCup(team);
        calls.leaveHCup();
        calls.loadTournament(team);
        calls.createTournament(8, 1);
        calls.joinTournament("code");
        calls.leaveTournament();
        calls.loadChallenges();
        calls.startChallenge(7);
        calls.replaceChallenge(7);
        calls.loadWorldCup();
        calls.bidWorldCup(1, 1);
        calls.leaveWorldCup();

        const auto guild = make<Guild>();
        guild->guildId = 1;
        // Each of the three texts gets a value, so that saveGuild has something to send for it.
        guild->name = guild->country = guild->description = "us";
        calls.loadGuild(1);
        calls.createGuild("Bears");
        calls.saveGuild(*guild, 9);
        calls.saveGuildRights(7, 1);
        calls.joinGuild(1);
        calls.leaveGuild();
        calls.inviteGuild(7);
        calls.loadGuildsRanking("Bears", 1, 1, "war");
        calls.loadRecommendedGuilds(1);
        calls.loadWar(1);
        calls.joinWar();
        calls.playWarMatch(7);
        calls.swapWarTeams(7, 8);
        calls.loadChatMessages(1);
        calls.sendChatMessages(1, "hello", "match");

        calls.loadAchievements();
        calls.completeAchievement("wins");
        calls.loadRecords(team);

        calls.loadAuctions(names, 1, 1, 1);
        calls.bidAuction(1, 1);
        calls.createAuction(1, 1);
        calls.checkSale(1);
        calls.creditAuctionsVideo();
        calls.loadGearsAuctions(names, 1, 1, 1);
        calls.bidGear(1, 1);
        calls.buyGear(1, 9);
        calls.refreshGears(true);
    }
    // Makes the calls about the manager that every game makes.
    void callForMember()
    {
        auto& member = *game().member;
        // The changed value and the action come before save, so that there is something new to
        // send.
        member.me->data.set("level", 5);
        member.addAction("/share");
        member.save();
        member.reload();
        member.updateTimes();
        member.saveTime("gift", 1s);
        member.me->facebookId = "1";
        game().ranking->getRanking("level");
        game().errors->reportError("broken", "A fault");
        auto& authentificator = *game().server->authentificator;
        (authentificator.*&Open::link)("playstore", "p1", "proof");
        authentificator.unlinkDevice();
        game().server->reconnection();
    }
};

}

// Fails when the game makes a call or sends a field that the server's table lacks, and also when
// the table lists one that the game doesn't use. A call added to the table therefore needs a line
// in the fixture above, or a place among those made elsewhere.
TEST_F(CallsTest, TheServerKnowsEachCallAndEachOfItsFields)
{
    // These are only called with another account or with a notification service.
    const Names elsewhere { "POST /linkService/reboot", "POST /pushToken" };
    start();
    // Takes over the address and default parameters of the former transport, so that requests
    // reach the same server. It is put in place after the start, whose own calls are therefore not
    // noted.
    const auto noting = make<Noting>(game().server->http->url, game().server->http->defaultParams);
    game().server->http = noting;
    callForMember();
    callAll();
    program.loop.advance(60s);

    for (const auto& [call, sent] : noting->sent) {
        const auto row = host.calls().find(call);
        // Has to stop the test, as the row is dereferenced below.
        ASSERT_NE(row, host.calls().end()) << call;
        // The common fields are allowed in any call, but only the call's own fields must also have
        // been sent at least once.
        Names known;
        for (const auto& field : server::COMMON)
            known.emplace(field.name);
        for (const auto& field : row->second.fields)
            known.emplace(field.name);
        for (const auto& field : sent)
            EXPECT_TRUE(known.contains(field)) << call << " " << field;
        // Many fields of a log-in depend on the device.
        for (const auto& field : row->second.fields)
            EXPECT_TRUE(sent.contains(field.name) || call == "POST /connect")
                << call << " is never given " << field.name;
    }
    for (const auto& [call, row] : host.calls())
        EXPECT_TRUE(noting->sent.contains(call) || elsewhere.contains(call)) << call << " is never made";
}
