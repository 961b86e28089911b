/*
 * Tells a started game of refusals and failed requests, and checks what it does about them. Some
 * tests hand a failure straight to the game's error handler, others let the host refuse a request
 * or end the sessions; the loop is then advanced so that the game can react. Reloads are counted
 * by the lines that requests leave in the log, while balances, guild and chat are read from the
 * game's own state.
 */
#include "StartTest.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/view/VMiniGameDialogMessage.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/guild/CChat.h"
#include "game/guild/Guild.h"
#include "game/team/Team.h"

namespace {

struct ClubErrorsTest : StartTest {
    ClubErrorsTest() { start(); }
    CMain& main() { return static_cast<CMain&>(game()); }
    // Searches on from one character after the last find. The log may already hold the same
    // request from the start of the game, so the tests compare with a count taken beforehand.
    std::size_t timesLogged(std::string_view text)
    {
        const auto log = Log::logs();
        std::size_t times = 0;
        for (auto at = log.find(text); at != std::string::npos; at = log.find(text, at + 1))
            ++times;
        return times;
    }
    void refuse(const std::string& code, Value params = nullptr)
    {
        game().errors->handleError({ Failure::Kind::Server, code, std::move(params) });
        program.loop.advance(1s);
    }
};

}

TEST_F(ClubErrorsTest, ReloadsWhatARefusalShowsToBeOutOfDate)
{
    const auto before = timesLogged("request: GET /buildings");
    refuse("league.none");
    EXPECT_EQ(timesLogged("request: GET /buildings"), before);
    refuse("building.reservedPosition");
    EXPECT_EQ(timesLogged("request: GET /buildings"), before + 1);
    // The buildings are loaded once, even when that fails.
    host.cause({ .path = "/buildings", .code = "building.broken" });
    refuse("building.reservedPosition");
    // One more and not two: the failed reload is an error as well, but must not set off another
    // reload.
    EXPECT_EQ(timesLogged("request: GET /buildings"), before + 2);
}

TEST_F(ClubErrorsTest, LoadsTheClubAnewAfterAnotherDeviceHasPlayedIt)
{
    const auto before = timesLogged("request: GET /buildings");
    host.endSessions();
    main().member->reload();
    program.loop.advance(5s);
    EXPECT_EQ(timesLogged("request: GET /buildings"), before + 1);
}

TEST_F(ClubErrorsTest, ShowsErrorsOnlyForWhatThePlayerHasAskedFor)
{
    for (const bool isAskedFor : { false, true }) {
        // Caused anew in each round, since it is good for one request.
        host.cause({ .path = "/buildings", .times = 1, .code = "noSuchThing" });
        if (isAskedFor)
            main().cbuilding->loadBuildings();
        else
            main().server->signalReconnected.dispatch();
        program.loop.advance(1s);
        EXPECT_EQ(logged("request error: GET /buildings"), true);
        EXPECT_EQ(logged("showError:"), isAskedFor);
    }
}

TEST_F(ShownStartTest, WhatFollowsAnErrorWaitsUntilTheNextOneIsClosedToo)
{
    start();
    const auto first = main().cui->showError(Failure("first"));
    const auto second = main().cui->showRawMessage("second");
    program.loop.advance(1s);
    EXPECT_FALSE(first.completed());
    second->closeByUser();
    program.loop.advance(1s);
    EXPECT_TRUE(first.resolved());
}

TEST_F(ClubErrorsTest, TakesTheBalancesOfARefusal)
{
    auto& team = *main().team;
    // The refusal below names no heals, so these 7 must outlast it, while 1200.7 of money becomes
    // 1200.
    team.updateBalances({ { "heals", 7 } });
    team.guild = make<Guild>();
    refuse("league.none", { { "money", 1200.7 }, { "premium", 30 } });
    EXPECT_EQ(team.money(), 1200);
    EXPECT_EQ(team.premium(), 30);
    EXPECT_EQ(team.heals(), 7);
    EXPECT_TRUE(team.guild);
    auto& chat = main().cchat->room;
    // Set to something other than 0, so that the reset can be seen.
    chat.lastMessageDate = 5;
    refuse("guild.noGuild");
    EXPECT_FALSE(team.guild);
    EXPECT_EQ(chat.lastMessageDate, 0) << "the next guild has another chat";
}
