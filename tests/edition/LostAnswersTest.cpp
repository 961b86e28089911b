#include "StartTest.h"
#include "Worlds.h"
#include "core/Err.h"
#include "framework/Member.h"
#include "framework/MiniGameMember.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/achievement/Achievement.h"
#include "game/achievement/CAchievement.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuilding.h"
#include "game/building/VBuildings.h"
#include "game/challenge/CChallenge.h"
#include "game/field/CField.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/guild/GuildTeam.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/market/VGears.h"
#include "game/match/CMatch.h"
#include "game/player/Player.h"
#include "game/shell/VMain.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "game/tournament/CTournament.h"
#include "game/war/CWar.h"
#include "game/worldcup/CWorldCup.h"
#include "game/worldcup/CWorldCupAuctions.h"
#include "server/Guilds.h"

#include <algorithm>
#include <cctype>
#include <span>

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
    Millis later = 0ms; // than the one before
};

Ref<Guild> recommended(CMain& game)
{
    const auto guilds = game.cguild->loadRecommended();
    Program::current().loop.advance(1s);
    return guilds.value().front();
}

Promise<> showMap(CUI& ui) { return ui.closeViews(false); }

Promise<> showChat(CUI& ui)
{
    ui.showChat();
    return showMap(ui);
}

Ref<Strategy> play(CMain& game) { return game.cstrategy->groups.back()->strategies.back(); }

// In an order in which each can be made.
const Change CHANGES[] {
    { "/teams/edit", [](CUI& ui) { return ui.showLeague(); },
        [](CMain& game) -> Promise<> { return game.cserver->saveTeam("Owls", "fr"); } },
    { "/teams/salaries", [](CUI& ui) { return ui.showFinances(); },
        [](CMain& game) -> Promise<> { return game.cteam->setSalaries(80); } },
    { "/players/swap", [](CUI& ui) { return ui.showFinances(); },
        [](CMain& game) -> Promise<> {
            const auto& players = game.team->players;
            return game.cserver->swapPlayers(players.front()->playerId, players.back()->playerId);
        } },
    { "/players", [](CUI& ui) { return ui.showFinances(); },
        [](CMain& game) -> Promise<> { return game.cteam->deletePlayer(game.team->players.back()); } },
    { "/players/post", [](CUI& ui) { return ui.showFinances(); },
        [](CMain& game) -> Promise<> {
            return game.cserver->changePlayerPost(game.team->players.front()->playerId, "QB");
        } },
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
    { "/strategy", [](CUI& ui) { return ui.showStrategyAdvanced(); },
        [](CMain& game) -> Promise<> { return game.cstrategy->saveStrategy(game.cstrategy->createCopy(play(game))); } },
    { "/strategy/enable", [](CUI& ui) { return ui.showStrategyAdvanced(); },
        [](CMain& game) -> Promise<> { return game.cstrategy->enableStrategy(play(game), !play(game)->enabled); } },
    { "/strategy", [](CUI& ui) { return ui.showStrategyAdvanced(); },
        [](CMain& game) -> Promise<> { return game.cstrategy->deleteStrategy(play(game)); } },
    { "/auctions", [](CUI& ui) { return ui.showFinances(); },
        [](CMain& game) -> Promise<> { return game.cserver->createAuction(game.team->players.back()->playerId, 1); } },
    { "/challenges/start", [](CUI& ui) { return ui.showChallenges(); },
        [](CMain& game) -> Promise<> {
            return game.cchallenge->startChallenge(game.cchallenge->challenges().front()->team);
        } },
    { "/challenges/change", [](CUI& ui) { return ui.showChallenges(); },
        [](CMain& game) -> Promise<> {
            return game.cserver->replaceChallenge(game.cchallenge->challenges().back()->team->teamId);
        },
        61min },
    { "/matches", [](CUI& ui) { return ui.showSchedule(); },
        [](CMain& game) -> Promise<> { return game.cmatch->playMatch(); } },
    { "/tournaments", [](CUI& ui) { return ui.showTournament(); },
        [](CMain& game) -> Promise<> { return game.ctournament->joinTournament(); } },
    { "/tournaments/leave", [](CUI& ui) { return ui.showTournament(); },
        [](CMain& game) -> Promise<> { return game.ctournament->leaveTournament(); } },
    { "/tournaments", [](CUI& ui) { return ui.showTournament(); },
        [](CMain& game) -> Promise<> { return game.cserver->createTournament(8, 600000); } },
    { "/guilds", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> { return game.cguild->createGuild("Night Owls"); } },
    { "/chats", showChat, [](CMain& game) -> Promise<> { return game.cchat->askHeals(); } },
    { "/chats", showChat, [](CMain& game) -> Promise<> { return game.cchat->sendMessage("Hello"); } },
    { "/guilds/leave", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> { return game.cguild->leaveGuild(); } },
    { "/guilds/join", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> { return game.cguild->joinGuild(recommended(game)); } },
    { "/guilds/leave", [](CUI& ui) { return ui.showWar(); },
        [](CMain& game) -> Promise<> { return game.cguild->leaveGuild(); } },
};

Promise<> showShop(CUI& ui) { return ui.showShop("money"); }

Ref<Building> stand(CMain& game) { return game.cbuilding->getBuildingsPerType("snack").front(); }

// What costs gems, money or scout points.
const Change PURCHASES[] {
    { "/teams/builders", showShop, [](CMain& game) -> Promise<> { return game.cserver->buyBuilder(); } },
    { "/teams/money", showShop, [](CMain& game) -> Promise<> { return game.cserver->buyMoney(10000); } },
    { "/teams/recruiterPoints", showShop,
        [](CMain& game) -> Promise<> { return game.cserver->buyRecruiterPoints(1000); } },
    { "/teams/heals", showShop, [](CMain& game) -> Promise<> { return game.cserver->buyHeals(60); } },
    { "/premium/pack", [](CUI& ui) { return ui.showFinances(); },
        [](CMain& game) -> Promise<> { return game.cserver->premiumPack(); } },
    { "/trainings/premium", [](CUI& ui) { return ui.showTraining(); },
        [](CMain& game) -> Promise<> { return game.cserver->premiumTraining(50); } },
    { "/trainings/allocate/all", [](CUI& ui) { return ui.showTraining(); },
        [](CMain& game) -> Promise<> { return game.cteam->allocateTrainingPoints({ game.team->players.front() }); } },
    { "/trainings/allocate", [](CUI& ui) { return ui.showTraining(); },
        [](CMain& game) -> Promise<> {
            const auto carac = game.team->players[1]->attackCaracs().front();
            for (int points = 0; points < 4; ++points)
                game.cteam->allocateTrainingPoint(carac);
            return game.cteam->allocateTrainingPoint(carac);
        } },
    { "/players/heal", [](CUI& ui) { return ui.showInfirmary(); },
        [](CMain& game) -> Promise<> { return game.cteam->healPlayer(game.team->players.front(), 5); } },
    { "/players/heal/all", [](CUI& ui) { return ui.showInfirmary(); },
        [](CMain& game) -> Promise<> {
            return game.cteam->healPlayers({ game.team->players[1], game.team->players[2] });
        } },
    { "/auctions", [](CUI& ui) { return ui.showAuctions(); },
        [](CMain& game) -> Promise<> {
            const auto offer = game.cauction->auctions.back();
            return game.cauction->bid(offer, offer->value + 50);
        } },
    { "/gears", [](CUI& ui) { return ui.showGears(VGears::AUCTIONS); },
        [](CMain& game) -> Promise<> {
            const auto offer = game.cgears->gears.back();
            return game.cgears->bid(offer, offer->value + 50);
        } },
    { "/gears/shop/refresh", [](CUI& ui) { return ui.showGears(VGears::SHOP); },
        [](CMain& game) -> Promise<> { return game.cserver->refreshGears(true); } },
    { "/gears/shop/buy", [](CUI& ui) { return ui.showGears(VGears::SHOP); },
        [](CMain& game) -> Promise<> { return game.cserver->buyGear(game.cgears->shop.front()->gearId); } },
    { "/buildings", showMap, [](CMain& game) -> Promise<> { return game.cbuilding->deleteBuilding(stand(game)); } },
    { "/buildings", showMap,
        [](CMain& game) -> Promise<> {
            return game.cserver->addBuilding("snack", game.cbuilding->getFirstEmptySlot()->position);
        } },
    { "/buildings/accelerate", showMap,
        [](CMain& game) -> Promise<> {
            return game.cbuilding->accelerateBuilding(game.cbuilding->getWIPBuildings().front(), false);
        } },
    { "/buildings", showMap, [](CMain& game) -> Promise<> { return game.cbuilding->upgradeBuilding(stand(game)); } },
    { "/buildings/cancel", showMap,
        [](CMain& game) -> Promise<> {
            return game.cbuilding->cancelBuilding(game.cbuilding->getWIPBuildings().front());
        } },
    { "/buildings/pickup", showMap,
        [](CMain& game) -> Promise<> { return game.cbuilding->pickupBuilding(stand(game)); } },
};

// Of a guild that is large enough for a war.
void leadGuild(server::Office& office)
{
    played("city")(office);
    office.club->buildings.pop_back(); // its plot can be bought
    office.club->money = 1e8;
    office.club->spectators = 100000; // at the head of its side
    server::Guilds guilds(office);
    const auto guild = guilds.found("Bears");
    guild->renamePrice = 1;
    for (int teamId = 5000; teamId < 5021; ++teamId)
        guilds.invite(*guild, teamId);
}

const Change IN_GUILD[] {
    { "/guilds", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> {
            const auto edited = game.team->guild->clone();
            edited->description = "We run.";
            return game.cguild->saveGuild(edited);
        } },
    { "/buildings/position", showMap,
        [](CMain& game) -> Promise<> {
            return game.cbuilding->unlockPosition(int(game.cbuilding->buildings.size()));
        } },
    { "/guilds/rights", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> {
            return game.cguild->saveGuildRights(game.team->guild->teams.back(), GuildTeam::ADMIN);
        } },
    { "/guilds/rights", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> {
            return game.cguild->saveGuildRights(game.team->guild->teams.back(), CGuild::EXCLUDED);
        } },
    { "/guilds/invite", [](CUI& ui) { return ui.showGuilds(); },
        [](CMain& game) -> Promise<> { return game.cserver->inviteGuild(5030); } },
    { "/guilds/war", [](CUI& ui) { return ui.showWar(); },
        [](CMain& game) -> Promise<> { return game.cwar->joinWar(); } },
    { "/guilds/war/swap", [](CUI& ui) { return ui.showWar(); },
        [](CMain& game) -> Promise<> {
            const auto& war = *game.cwar->war;
            for (const auto& member : game.team->guild->teams)
                if (!war.getWarTeam(member->team()))
                    return game.cwar->swapTeams(war.teams[1], member->team());
            return resolvedWith();
        },
        3min },
    { "/guilds/war/match", [](CUI& ui) { return ui.showSchedule(); },
        [](CMain& game) -> Promise<> { return game.cwar->playWarMatch(game.cwar->war->opponentTeams.back()->team); },
        12min },
    { "/worldcup/auctions", [](CUI& ui) { return ui.showWorldCupAuctions(); },
        [](CMain& game) -> Promise<> {
            auto& market = *game.cworldcup->cauctions;
            return market.bid(market.auctions.back(), market.auctions.back()->value + 50);
        } },
};

Ref<Team> nation() { return G::game().cworldcup->team; }

const Change OF_NATION[] {
    { "/trainings", [](CUI& ui) { return ui.showTraining(nation()); },
        [](CMain& game) -> Promise<> {
            return game.cworldcup->cteam->startTraining(1, { nation()->players.front() });
        } },
    { "/trainings/premium", [](CUI& ui) { return ui.showTraining(nation()); },
        [](CMain& game) -> Promise<> { return game.cserver->premiumTraining(50, nation()->teamId); } },
    { "/trainings/allocate/all", [](CUI& ui) { return ui.showTraining(nation()); },
        [](CMain& game) -> Promise<> { return game.cworldcup->cteam->allocateTrainingPoints(nation()->players); } },
    { "/teams/heals", [](CUI& ui) { return ui.showShop("heal", nation()); },
        [](CMain& game) -> Promise<> { return game.cserver->buyHeals(60, nation()->teamId); } },
    { "/players/heal", [](CUI& ui) { return ui.showShop("heal", nation()); },
        [](CMain& game) -> Promise<> { return game.cworldcup->cteam->healPlayer(nation()->players.front(), 5); } },
    { "/strategy", [](CUI& ui) { return ui.showStrategyAdvanced(nullptr, nation()); },
        [](CMain& game) -> Promise<> {
            auto& plans = *game.cworldcup->cstrategy;
            return plans.saveStrategy(plans.createCopy(plans.groups.back()->strategies.back()));
        } },
};

bool isClock(const std::string& text)
{
    return text.find_first_of(":'") != std::string::npos
        || (text.size() > 1 && text.ends_with('s') && std::isdigit(text[text.size() - 2]));
}

struct Texts : std::vector<std::string> {
    // Energy and scout points grow while the test looks.
    static bool isClose(std::string one, std::string other)
    {
        if (one == other)
            return true;
        for (auto* const text : { &one, &other })
            std::erase_if(*text, [](char letter) { return letter == ',' || letter == '%'; });
        return std::abs(Value(one).toNumber() - Value(other).toNumber()) <= 1;
    }
    bool operator==(const Texts& other) const { return std::ranges::equal(*this, other, isClose); }
    friend void PrintTo(const Texts& texts, std::ostream* out)
    {
        for (const auto& text : texts)
            *out << text << '\n';
    }
};

struct LostChangeTest : ShownStartTest {
    explicit LostChangeTest(std::function<void(server::Office&)> world = played("city"))
    {
        host.world = std::move(world);
        start();
        program.loop.advance(5s);
    }
    // What can be read, but for the clocks of all that runs, and what stands on the map.
    static void read(const DisplayObject& object, Texts& texts)
    {
        if (!object.visible())
            return;
        if (const auto* slot = dynamic_cast<const VBuilding*>(&object))
            texts.push_back(slot->building()->toString());
        if (const auto* button = dynamic_cast<const Button*>(&object); button && !button->enabled())
            texts.push_back("disabled");
        if (const auto* box = dynamic_cast<const TextBox*>(&object); box && !isClock(box->text()))
            texts.push_back(box->text());
        else if (const auto* group = dynamic_cast<const Group*>(&object))
            for (const auto& child : group->children())
                read(*child, texts);
    }
    Texts page()
    {
        main().cui->hideAllDialogs();
        program.loop.advance(2s);
        Texts texts;
        read(main().cui->main->map, texts);
        read(main().cui->main->views, texts);
        std::ranges::sort(texts);
        return texts;
    }
    // The page that is open shows the same as when all is loaded and it is opened anew.
    void expectToFollow(std::span<const Change> changes)
    {
        for (const auto& [path, open, make, later] : changes) {
            SCOPED_TRACE(path);
            main().cui->hideAllDialogs();
            main().cui->closeViews(false);
            program.loop.advance(later);
            open(*main().cui);
            program.loop.advance(2s);
            const auto before = page();
            host.cause({ .path = path, .times = 2, .reply = server::Trouble::Cut });
            const auto made = make(main());
            program.loop.advance(13s);
            host.endTroubles();
            EXPECT_TRUE(made.completed());
            const auto followed = page();
            main().creload->reload(~Area::None, Side::of(main()));
            if (const auto nation = main().cworldcup->team)
                main().creload->reload(Area::Team | Area::Plans, Side::of(main(), nation));
            program.loop.advance(1s);
            main().cui->closeViews(false);
            open(*main().cui);
            program.loop.advance(1s);
            EXPECT_EQ(followed, page());
            EXPECT_NE(followed, before) << "nothing was changed";
        }
    }
};

struct LostNationTest : LostChangeTest {
    LostNationTest()
        : LostChangeTest(played("nation"))
    {
    }
};

struct LostGuildTest : LostChangeTest {
    LostGuildTest()
        : LostChangeTest(leadGuild)
    {
    }
};

}

TEST_F(LostChangeTest, ThePageThatIsOpenFollows) { expectToFollow(CHANGES); }
TEST_F(LostChangeTest, ItFollowsPurchases) { expectToFollow(PURCHASES); }
TEST_F(LostGuildTest, ThePageThatIsOpenFollows) { expectToFollow(IN_GUILD); }
TEST_F(LostNationTest, ThePageThatIsOpenFollows) { expectToFollow(OF_NATION); }

TEST_F(LostChangeTest, ARewardIsNotOfferedAgain)
{
    const auto loaded = main().cachievements->loadAchievements();
    program.loop.advance(1s);
    const auto goal = loaded.value().front();
    ASSERT_TRUE(goal->waitingReward());
    const auto step = goal->step;
    host.cause({ .path = "/achievements", .times = 2, .reply = server::Trouble::Cut });
    main().cachievements->completeAchievement(goal);
    program.loop.advance(13s);
    EXPECT_TRUE(goal->complete || goal->step > step);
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
