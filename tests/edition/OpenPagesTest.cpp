#include "StartTest.h"
#include "Tap.h"
#include "Worlds.h"
#include "game/C.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/guild/CGuild.h"
#include "game/league/VLeague.h"
#include "game/match/VMatches.h"
#include "game/team/Side.h"
#include "game/team/Team.h"

namespace {

// Pages that show what changes without the manager.
struct OpenPagesTest : ShownStartTest {
    OpenPagesTest() { host.world = played("city"); }
    void SetUp() override
    {
        start();
        program.loop.advance(3s);
    }
    // The list that the page in front shows.
    static InfiniteList* listIn(Group& page)
    {
        return first<InfiniteList>(page, [](const InfiniteList& list) { return list.visible(); });
    }
    bool shows(const std::string& part)
    {
        return first<TextBox>(window.stage(), [&](const TextBox& box) {
            for (const DisplayObject* at = &box; at; at = at->parent())
                if (!at->visible())
                    return false;
            return box.text().find(part) != std::string::npos;
        });
    }
};

}

TEST_F(OpenPagesTest, AListStaysWhereItIsReadWhenItIsLoadedAnew)
{
    auto& ui = *main().cui;
    const auto check = [&](Group& page) {
        program.loop.advance(3s);
        auto* const list = listIn(page);
        ASSERT_TRUE(list);
        EXPECT_LT(list->content().y(), 0) << "it opens at the next match";
        list->scrollTo(0, -100);
        main().creload->reload(Area::Team | Area::Matches | Area::League, Side::of(main()));
        program.loop.advance(3s);
        EXPECT_EQ(list->content().y(), -100);
    };
    ui.showSchedule();
    check(*ui.peekDialog<VMatches>());
    ui.showLeague(nullptr, VLeague::Matches);
    check(*ui.peekDialog<VLeague>());
}

TEST_F(OpenPagesTest, APrivateTournamentTellsWhenItStartsAndWhoHasJoined)
{
    int joined = 1;
    const server::Call calls[] { { "GET", "/tournaments", [&](server::Session&, const Value&) {
                                      return Value { { "steps", Value::list() }, { "nbTeams", joined },
                                          { "maxTeams", 4 }, { "code", "BEARS7" }, { "startTime", C::DAY } };
                                  } } };
    host.add(calls);
    main().team->inTournament = true;
    main().cui->showTournament();
    program.loop.advance(2s);
    EXPECT_TRUE(shows("BEARS7"));
    EXPECT_TRUE(shows("Starts in 24h (1/4)"));
    joined = 2;
    program.loop.advance(15s);
    EXPECT_TRUE(shows("(2/4)"));
}

TEST_F(OpenPagesTest, TheWarThatAnotherMemberBeginsShows)
{
    const auto guilds = main().cguild->loadRecommended();
    program.loop.advance(1s);
    main().cguild->joinGuild(guilds.value().front());
    program.loop.advance(1s);
    Value state = nullptr;
    const server::Call calls[] { { "GET", "/guilds/war",
        [&](server::Session&, const Value&) { return Value { { "state", state }, { "endTime", C::HOUR } }; } } };
    host.add(calls);
    main().cui->showWar();
    program.loop.advance(2s);
    EXPECT_TRUE(shows(game().lang.t("war.notAdmin")));
    state = "wait";
    program.loop.advance(15s);
    EXPECT_FALSE(shows(game().lang.t("war.notAdmin")));
    EXPECT_TRUE(shows(game().lang.t("war.state.wait.description")));
}

TEST_F(OpenPagesTest, AGuildShowsAsManyClubsAsItCounts)
{
    const auto founded = main().cguild->createGuild("Night Owls");
    program.loop.advance(1s);
    main().cui->showGuild(founded.value());
    program.loop.advance(1s);
    EXPECT_TRUE(shows("Clubs: 1/30"));
    main().cserver->inviteGuild(3000);
    program.loop.advance(1s);
    main().creload->reload(Area::Team, Side::of(main()));
    program.loop.advance(3s);
    EXPECT_TRUE(shows("Clubs: 2/30"));
    EXPECT_EQ(founded.value()->teams.size(), 2u);
}
