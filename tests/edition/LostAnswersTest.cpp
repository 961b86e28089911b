/*
 * Plays the client against a server in the same program whose answers can be cut, delayed or
 * turned into errors, and checks that both agree afterwards. A test causes troubles for a path,
 * calls a controller and advances the loop, which lets requests, repetitions and reloads run. The
 * promise, the log and the client's data then tell how it ended. An answer that is lost twice
 * leaves open whether the order was carried out, so the client has to load the state again instead
 * of guessing. Tests that need a developed club start from the "city" world.
 */
#include "StartTest.h"
#include "Worlds.h"
#include "core/Err.h"
#include "framework/Member.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "framework/view/VMiniGameLoading.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/achievement/Achievement.h"
#include "game/achievement/CAchievement.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/challenge/CChallenge.h"
#include "game/field/CField.h"
#include "game/guild/CGuild.h"
#include "game/guild/VChat.h"
#include "game/guild/VGuilds.h"
#include "game/market/CAuction.h"
#include "game/player/VPlayerDialog.h"
#include "game/shell/VMain.h"
#include "game/team/CTeam.h"
#include "game/tournament/CTournament.h"
#include "runtime/display/Keyboard.h"
#include "ui/Input.h"

namespace {

// The world must be set before start(), since the host sets up the server from it. The 2 s let the
// client finish starting before a test causes trouble.
struct LostAnswersTest : ShownStartTest {
    explicit LostAnswersTest(std::function<void(server::Office&)> world = {})
    {
        host.world = std::move(world);
        start();
        program.loop.advance(2s);
    }
    std::string figures() { return toText(main().team->heals()) + " " + toText(main().team->premium()); }
    // Reads the heals through a request of the client and the premium straight from the server's
    // store. The request needs the loop to run and must not meet a trouble that is still in force.
    std::string figuresOnTheServer()
    {
        const auto team = main().cserver->loadTeam();
        program.loop.advance(1s);
        return team.value()["heals"].toText() + " "
            + host.store().load("member", game().memberId())["premium"].toText();
    }
};

struct LostInTownTest : LostAnswersTest {
    LostInTownTest()
        : LostAnswersTest(played("city"))
    {
    }
};

}

TEST_F(LostAnswersTest, TheClubIsReloadedBeforeTheNextPurchase)
{
    constexpr int PACK = 10;
    const struct {
        // The troubles hit the purchase, down is how long the club can't be loaded after it. In
        // the third case the first answer is cut and the repetition is refused, yet the first
        // request was carried out.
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
        // Read anew for each case, since the cases run on the same club and each adds 10 heals.
        const int former = main().team->heals();
        for (const auto& trouble : troubles)
            host.cause(trouble);
        const auto bought = main().cserver->buyHeals(PACK);
        // Has no number of times, so loading the club fails until the troubles are ended.
        if (down > 0s)
            host.cause({ .path = "/teams", .status = 500 });
        // Long enough for two answers that are 6 s late each, 12 s together.
        program.loop.advance(13s);
        EXPECT_TRUE(bought.rejected());
        if (down > 0s) {
            // Until the club is loaded, its old figures allow no further purchase.
            EXPECT_EQ(main().team->heals(), former);
            const auto again = main().cserver->buyHeals(PACK);
            program.loop.advance(down);
            EXPECT_EQ(again.failure().kind(), Failure::Kind::Refused);
            // The server is back. The client loads the club by itself within the next seconds,
            // without another call from the test.
            host.endTroubles();
            program.loop.advance(6s);
        }
        // The pack counts once, although the purchase was sent twice and reported as failed.
        EXPECT_EQ(main().team->heals(), former + PACK);
        EXPECT_EQ(figures(), figuresOnTheServer());
        // Clears what is left, so that no trouble reaches the next case.
        host.endTroubles();
    }
    EXPECT_FALSE(logged("showError:"));
    EXPECT_TRUE(logged("showAlert:"));
}

// A message whose answer is lost may have arrived. A club without a guild has no chat to check, and goes on.
TEST_F(LostAnswersTest, AMessageIsNotReportedAsFailed)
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
        // A purchase right after the lost message must go through within a second: what is unknown
        // about a message must not block the club.
        const auto bought = server.buyHeals(10);
        program.loop.advance(1s);
        EXPECT_TRUE(bought.resolved()) << path;
    }
    EXPECT_FALSE(logged("showError:"));
    EXPECT_TRUE(logged("showAlert:"));
}

TEST_F(LostInTownTest, OnlyAnUnsentMessageComesBackToTheInput)
{
    // The chat belongs to a guild, so the club needs one first.
    main().cguild->createGuild("Night Owls");
    program.loop.advance(1s);
    main().cui->showChat();
    auto& panel = main().cui->main->map.ui().chat();
    auto& input = *first<Input>(panel);
    const std::pair<server::Trouble, const char*> cases[] {
        { { .path = "/chats", .times = 2, .reply = server::Trouble::Cut }, "" },
        { { .path = "/chats", .times = 2, .status = 500 }, "Hello " },
    };
    for (const auto& [trouble, left] : cases) {
        program.loop.advance(1s);
        input.setText("Hello");
        first<Button>(panel, [](const Button& button) { return button.name() == "chat-send"; })->click();
        host.cause(trouble);
        program.loop.advance(4s);
        EXPECT_EQ(input.text(), left);
    }
    // Fails both messages, since no number of times is given. They come back in the order they
    // were sent, in front of what is being typed by then.
    host.cause({ .path = "/chats", .status = 500 });
    for (const auto* line : { "Good game", "Again?" }) {
        input.setText(line);
        first<Button>(panel, [](const Button& button) { return button.name() == "chat-send"; })->click();
    }
    input.setText("Tomor");
    program.loop.advance(4s);
    EXPECT_EQ(input.text(), "Good game Again? Tomor");
}

TEST_F(LostInTownTest, AMessageEndsWhereEnterWasPressed)
{
    main().cguild->createGuild("Night Owls");
    program.loop.advance(1s);
    main().cui->showChat();
    auto& input = *first<Input>(main().cui->main->map.ui().chat());
    input.focus();
    // Fast fingers are at the next message before Enter is up, with a keyboard or an input method.
    for (const bool composes : { false, true }) {
        // Enter goes down after "hi", and the first "w" comes before Enter is up. It belongs to
        // the next message and must be neither sent along nor lost.
        window.type("hi");
        window.pressKey({ .code = Key::ENTER });
        if (!composes)
            window.pressKey({ .code = 'W' });
        window.type("w", !composes, 1);
        window.releaseKey({ .code = Key::ENTER });
        window.type("w");
        // From a keyboard both letters stay, "ww". The composed "w" is provisional and is replaced
        // by the one typed after it, which leaves a single "w".
        EXPECT_EQ(input.text(), composes ? "w" : "ww");
        input.setText("");
    }
}

// The tournament that the player wanted to join can't be loaded, since the club is in none.
TEST_F(LostAnswersTest, AFailedJoinIsReportedOnce)
{
    // Both attempts fail with status 500. The player gets the alert, and the reload that follows
    // must not add an error of its own.
    host.cause({ .path = "/tournaments", .times = 2, .status = 500 });
    const auto joined = main().ctournament->joinTournament();
    program.loop.advance(13s);
    EXPECT_TRUE(joined.rejected());
    EXPECT_TRUE(logged("showAlert:"));
    EXPECT_FALSE(logged("showError:"));
}

TEST_F(LostAnswersTest, APlayerIsReleasedEvenIfTheClubCannotBeReloaded)
{
    // Cuts the answers for the club, not the one for the player. The release itself succeeds, so
    // its promise must resolve whatever becomes of the reload.
    host.cause({ .path = "/teams", .reply = server::Trouble::Cut });
    const auto released = main().cteam->deletePlayer(main().team->players.back());
    program.loop.advance(5s);
    EXPECT_TRUE(released.resolved());
}

TEST_F(LostAnswersTest, TheDialogOfAReleasedPlayerCloses)
{
    const auto player = main().team->players.back();
    main().cui->showPlayer(player);
    program.loop.advance(1s);
    const auto dialog = main().cui->peekDialog<VPlayerDialog>();
    const auto& dialogs = main().display->root()->layerDialogs;
    ASSERT_TRUE(dialogs.hasView(dialog));
    // Here the answers to the release itself are lost. The dialog must still close, since the
    // player it shows is gone on the server.
    host.cause({ .path = "/players", .times = 2, .reply = server::Trouble::Cut });
    main().cteam->deletePlayer(player);
    program.loop.advance(3s);
    EXPECT_FALSE(dialogs.hasView(dialog));
}

TEST_F(LostAnswersTest, TheMarketKeepsItsFilterAfterABid)
{
    auto& market = *main().cauction;
    market.loadAuctions(std::vector<std::string> { "OL" });
    program.loop.advance(1s);
    ASSERT_FALSE(market.auctions.empty());
    // After the lost bid the market is loaded again. The reload must ask for the same post as
    // before, not for the whole market.
    host.cause({ .path = "/auctions", .times = 2, .reply = server::Trouble::Cut });
    market.bid(market.auctions.back(), market.auctions.back()->value + 1);
    program.loop.advance(13s);
    EXPECT_TRUE(logged("showAlert:"));
    for (const auto& auction : market.auctions)
        EXPECT_EQ(auction->player->post, "OL");
}

TEST_F(LostInTownTest, AClaimedRewardIsNotOfferedAgain)
{
    const auto loaded = main().cachievements->loadAchievements();
    program.loop.advance(1s);
    const auto goal = loaded.value().front();
    ASSERT_TRUE(goal->waitingReward());
    // Noted beforehand, since the goal is checked through the same object later. A claimed goal is
    // either complete or has moved on to a later step.
    const auto step = goal->step;
    host.cause({ .path = "/achievements", .times = 2, .reply = server::Trouble::Cut });
    main().cachievements->completeAchievement(goal);
    program.loop.advance(13s);
    EXPECT_TRUE(goal->complete || goal->step > step);
}

TEST_F(LostInTownTest, AStartedChallengeCanBeWatched)
{
    // Loads the opponents that the call below picks from.
    main().cchallenge->getChallenges();
    program.loop.advance(2s);
    host.cause({ .path = "/challenges/start", .times = 2, .reply = server::Trouble::Cut });
    main().cchallenge->startChallenge(main().cchallenge->challenges().front()->team);
    // The minute covers the two lost answers and what the client loads after them, until the match
    // can be watched.
    program.loop.advance(60s);
    EXPECT_TRUE(main().cfield->matchRunning());
}

// Until the club is reloaded, the manager doesn't see what he has built, and would build it again.
TEST_F(LostInTownTest, NothingCanBeTappedUntilTheClubIsReloaded)
{
    host.cause({ .path = "/buildings", .times = 2, .reply = server::Trouble::Cut });
    // Names no path, so the reload is slowed down too and is still under way when the cover is
    // checked.
    host.cause({ .late = 1s });
    const auto ordered = main().cbuilding->upgradeBuilding(main().cbuilding->getBuildingsPerType("shop").back());
    program.loop.advance(2s);
    EXPECT_TRUE(ordered.rejected());
    // The end of an unrelated call must not take away the cover that the reload still needs.
    main().cui->hideLoadingModal(); // another call has ended
    program.loop.advance(100ms);
    const auto* const cover = first<VMiniGameLoading>(main().display->root()->layerModal);
    EXPECT_TRUE(cover && cover->visible());
}

TEST_F(LostInTownTest, EachPartOfTheClubIsReloadedOnce)
{
    const auto stands = main().cbuilding->getBuildingsPerType("snack");
    host.cause({ .path = "/buildings/swap", .times = 2, .reply = server::Trouble::Cut });
    const auto swapped = main().cbuilding->swapBuildings(stands.front(), stands.back());
    // Taken before the loop runs, so the part cut out below holds what the swap has led to and
    // nothing from the start of the game.
    const auto before = Log::logs().size();
    program.loop.advance(20s);
    EXPECT_TRUE(swapped.rejected());
    const auto log = Log::logs().substr(before);
    const auto first = log.find("request: GET /buildings");
    ASSERT_NE(first, std::string::npos);
    // The search also matches longer paths that begin with /buildings, so no second request for
    // such a path may follow either.
    EXPECT_EQ(log.find("request: GET /buildings", first + 1), std::string::npos);
}

// The first answer gets lost. A second tap would add the same guilds again, and the page would leave out others.
TEST_F(LostInTownTest, TheNextGuildsAreAddedOnce)
{
    main().cui->showGuildsRanking();
    program.loop.advance(1s);
    const auto page = main().cui->peekDialog<VGuilds>();
    const auto former = page->ranking().size();
    auto* const more = first<Button>(
        *page, [this](const Button& button) { return button.textLabel() == main().lang.t("lib.general.more"); });
    // Each delay holds for one request, so the repetition is slow as well.
    for (const auto late : { 6000ms, 4500ms })
        host.cause({ .path = "/guilds/ranking", .times = 1, .late = late });
    for (int tap = 0; tap < 2; ++tap) {
        more->press();
        program.loop.advance(6s);
    }
    // Twice the former size means that one further page was added. Had both taps counted, it would
    // be three times as much.
    EXPECT_EQ(page->ranking().size(), 2 * former);
}
