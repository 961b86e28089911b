#include "StartTest.h"
#include "Worlds.h"
#include "core/Err.h"
#include "framework/Member.h"
#include "framework/MiniGameMember.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/challenge/CChallenge.h"
#include "game/field/CField.h"
#include "game/guild/CGuild.h"
#include "game/market/CAuction.h"
#include "game/match/CMatch.h"
#include "game/player/Player.h"
#include "game/shell/VMain.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "game/tournament/CTournament.h"

#include <set>

namespace {

struct LostAnswersTest : ShownStartTest {
    LostAnswersTest()
    {
        start();
        program.loop.advance(2s);
    }
    std::string figures() { return toText(main().team->heals()) + " " + toText(main().team->premium()); }
    std::string figuresOnTheServer()
    {
        const auto team = main().cserver->loadTeam();
        program.loop.advance(1s);
        return team.value()["heals"].toText() + " "
            + host.store().load("member", game().memberId())["premium"].toText();
    }
};

}

// Nobody decides by figures that the server has left behind.
TEST_F(LostAnswersTest, TheClubIsLoadedAnewBeforeThePlayerGoesOn)
{
    constexpr int PACK = 10;
    const struct {
        std::vector<server::Trouble> troubles;
        Millis down;
    } cases[] {
        { { { .path = "/teams/heals", .times = 2, .reply = server::Trouble::Cut } }, 0s },
        { { { .path = "/teams/heals", .times = 2, .late = 6s } }, 0s },
        { { { .path = "/teams/heals", .times = 1, .reply = server::Trouble::Cut },
              { .path = "/teams/heals", .times = 1, .code = Err::SERVER_REBOOTING } },
            0s },
        { { { .path = "/teams/heals", .times = 2, .reply = server::Trouble::Cut } }, 20s },
    };
    for (const auto& [troubles, down] : cases) {
        const int former = main().team->heals();
        for (const auto& trouble : troubles)
            host.cause(trouble);
        const auto bought = main().cserver->buyHeals(PACK);
        if (down > 0s)
            host.cause({ .path = "/teams", .status = 500 });
        program.loop.advance(13s);
        EXPECT_TRUE(bought.rejected());
        if (down > 0s) {
            // Until the figures are here, nothing more is bought by the old ones.
            EXPECT_EQ(main().team->heals(), former);
            const auto again = main().cserver->buyHeals(PACK);
            program.loop.advance(down);
            EXPECT_EQ(again.failure().kind(), Failure::Kind::Refused);
            host.endTroubles();
            program.loop.advance(6s);
        }
        EXPECT_EQ(main().team->heals(), former + PACK);
        EXPECT_EQ(figures(), figuresOnTheServer());
        host.endTroubles();
    }
    EXPECT_FALSE(logged("showError:"));
    EXPECT_TRUE(logged("showAlert:"));
}

// It may have arrived. A club without a guild has no chat to look into, and goes on.
TEST_F(LostAnswersTest, NoMessageIsSaidToHaveFailed)
{
    auto& server = *main().cserver;
    const std::pair<const char*, std::function<Promise<Value>()>> cases[] {
        { "/chats", [&] { return server.sendChatMessages(0, "Hello"); } },
        { "/messages", [&] { return server.sendMessage("Hello", std::vector { 7 }); } },
    };
    for (const auto& [path, send] : cases) {
        host.cause({ .path = path, .times = 2, .reply = server::Trouble::Cut });
        const auto sent = send();
        program.loop.advance(13s);
        EXPECT_TRUE(sent.rejected());
        const auto bought = server.buyHeals(10);
        program.loop.advance(1s);
        EXPECT_TRUE(bought.resolved()) << path;
    }
    EXPECT_FALSE(logged("showError:"));
    EXPECT_TRUE(logged("showAlert:"));
}

// What he wanted to join isn't there to be loaded.
TEST_F(LostAnswersTest, NobodyHearsThatHeIsInNoTournament)
{
    host.cause({ .path = "/tournaments", .times = 2, .status = 500 });
    const auto joined = main().ctournament->joinTournament();
    program.loop.advance(13s);
    EXPECT_TRUE(joined.rejected());
    EXPECT_TRUE(logged("showAlert:"));
    EXPECT_FALSE(logged("showError:"));
}

// What follows a decision may fail, but not the decision.
TEST_F(LostAnswersTest, APlayerIsReleasedAlsoWhenHisClubCannotBeLoadedThen)
{
    host.cause({ .path = "/teams", .reply = server::Trouble::Cut });
    const auto released = main().cteam->deletePlayer(main().team->players.back());
    program.loop.advance(5s);
    EXPECT_TRUE(released.resolved());
}

TEST_F(LostAnswersTest, TheMarketKeepsItsFilter)
{
    auto& market = *main().cauction;
    market.loadAuctions(std::vector<std::string> { "OL" });
    program.loop.advance(1s);
    ASSERT_FALSE(market.auctions.empty());
    host.cause({ .path = "/auctions", .times = 2, .reply = server::Trouble::Cut });
    market.bid(market.auctions.back(), market.auctions.back()->value + 1);
    program.loop.advance(13s);
    EXPECT_TRUE(logged("showAlert:"));
    for (const auto& auction : market.auctions)
        EXPECT_EQ(auction->player->post, "OL");
}

namespace {

struct Change {
    const char* path;
    Promise<> (*open)(CUI& ui);
    Promise<> (*make)(CMain& game);
};

Ref<Guild> recommended(CMain& game)
{
    const auto guilds = game.cguild->loadRecommended();
    Program::current().loop.advance(1s);
    return guilds.value().front();
}

// In an order in which each can be made.
const Change CHANGES[] {
    { "/teams/edit", [](CUI& ui) { return ui.showLeague(); },
        [](CMain& game) -> Promise<> { return game.cserver->saveTeam("Owls", "fr"); } },
    { "/teams/salaries", [](CUI& ui) { return ui.showFinances(); },
        [](CMain& game) -> Promise<> { return game.cteam->setSalaries(80); } },
    { "/players", [](CUI& ui) { return ui.showFinances(); },
        [](CMain& game) -> Promise<> { return game.cteam->deletePlayer(game.team->players.back()); } },
    { "/trainings", [](CUI& ui) { return ui.showTraining(); },
        [](CMain& game) -> Promise<> { return game.cteam->startTraining(1, { game.team->players.front() }); } },
    { "/strategy", [](CUI& ui) { return ui.showStrategyAdvanced(); },
        [](CMain& game) -> Promise<> {
            const auto plan = game.cstrategy->createStrategyGroup();
            plan->name = "Mine";
            return game.cstrategy->registerStrategyGroup(plan);
        } },
    { "/strategy/group", [](CUI& ui) { return ui.showStrategyAdvanced(); },
        [](CMain& game) -> Promise<> { return game.cstrategy->deleteGroup(game.cstrategy->groups.back()); } },
    { "/auctions", [](CUI& ui) { return ui.showFinances(); },
        [](CMain& game) -> Promise<> { return game.cserver->createAuction(game.team->players.back()->playerId, 1); } },
    { "/challenges/start", [](CUI& ui) { return ui.showChallenges(); },
        [](CMain& game) -> Promise<> {
            return game.cchallenge->startChallenge(game.cchallenge->challenges().front()->team);
        } },
    { "/matches", [](CUI& ui) { return ui.showSchedule(); },
        [](CMain& game) -> Promise<> { return game.cmatch->playMatch(); } },
    { "/tournaments", [](CUI& ui) { return ui.showTournament(); },
        [](CMain& game) -> Promise<> { return game.ctournament->joinTournament(); } },
    { "/tournaments/leave", [](CUI& ui) { return ui.showTournament(); },
        [](CMain& game) -> Promise<> { return game.ctournament->leaveTournament(); } },
    { "/guilds", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> { return game.cguild->createGuild("Night Owls"); } },
    { "/guilds/leave", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> { return game.cguild->leaveGuild(); } },
    { "/guilds/join", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> { return game.cguild->joinGuild(recommended(game)); } },
    { "/guilds/leave", [](CUI& ui) { return ui.showWar(); },
        [](CMain& game) -> Promise<> { return game.cguild->leaveGuild(); } },
};

struct LostChangeTest : ShownStartTest {
    LostChangeTest()
    {
        host.world = played("city");
        start();
        program.loop.advance(5s);
    }
    // What can be read, but for the clocks of all that runs.
    static void read(const DisplayObject& object, std::set<std::string>& texts)
    {
        if (!object.visible())
            return;
        if (const auto* box = dynamic_cast<const TextBox*>(&object);
            box && box->text().find_first_of(":'") == std::string::npos)
            texts.insert(box->text());
        else if (const auto* group = dynamic_cast<const Group*>(&object))
            for (const auto& child : group->children())
                read(*child, texts);
    }
    std::string page()
    {
        main().cui->hideAllDialogs();
        program.loop.advance(2s);
        std::set<std::string> texts;
        read(main().cui->main->views, texts);
        std::string all;
        for (const auto& text : texts)
            all += text + '\n';
        return all;
    }
};

}

// The page that is open shows the same as when all is loaded and it is opened anew.
TEST_F(LostChangeTest, ThePageThatIsOpenFollows)
{
    for (const auto& [path, open, make] : CHANGES) {
        SCOPED_TRACE(path);
        main().cui->hideAllDialogs();
        main().cui->closeViews(false);
        open(*main().cui);
        program.loop.advance(2s);
        const auto before = page();
        host.cause({ .path = path, .times = 2, .reply = server::Trouble::Cut });
        const auto made = make(main());
        program.loop.advance(20s);
        host.endTroubles();
        EXPECT_TRUE(made.completed());
        const auto followed = page();
        main().creload->reload(~Area::None, Side::of(main()));
        program.loop.advance(3s);
        main().cui->showLastView();
        program.loop.advance(3s);
        EXPECT_EQ(followed, page());
        EXPECT_NE(followed, before) << "nothing was changed";
    }
}

TEST_F(LostChangeTest, AChallengeCanBeWatched)
{
    main().cchallenge->getChallenges();
    program.loop.advance(2s);
    host.cause({ .path = "/challenges/start", .times = 2, .reply = server::Trouble::Cut });
    main().cchallenge->startChallenge(main().cchallenge->challenges().front()->team);
    program.loop.advance(60s);
    EXPECT_TRUE(main().cfield->matchRunning());
}

TEST_F(LostChangeTest, EachPartIsLoadedOnce)
{
    const auto stands = main().cbuilding->getBuildingsPerType("snack");
    host.cause({ .path = "/buildings/swap", .times = 2, .reply = server::Trouble::Cut });
    const auto swapped = main().cbuilding->swapBuildings(stands.front(), stands.back());
    const auto before = Log::logs().size();
    program.loop.advance(20s);
    EXPECT_TRUE(swapped.rejected());
    const auto log = Log::logs().substr(before);
    const auto first = log.find("request: GET /buildings");
    ASSERT_NE(first, std::string::npos);
    EXPECT_EQ(log.find("request: GET /buildings", first + 1), std::string::npos);
}
