/*
 * Checks which account a game plays on when the store knows the player, and what the game tells
 * the server when it connects. Store takes the part of the game services and Answers that of the
 * dialogs, which draw their replies in order from the fixture's list; a test fills it before the
 * step that asks. The switches withStore and refuses are read when a game is created, so they
 * count from the next start on. The server's store outlasts the restarts, which lets a test
 * compare accounts.
 */
#include "TestGame.h"
#include "framework/MiniGameAuthentificator.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "services/facebook/FacebookFriend.h"
#include "services/gamecenter/GameCenterAPI.h"

namespace {

// The store's game services, where the manager is "p1" unless he refuses.
struct Store : GameCenterAPI {
    explicit Store(bool refuses)
        : GameCenterAPI("playstore", "playstoreId")
        , refused(refuses)
    {
    }
    bool isAvailable() const override { return true; }
    bool isConnected() const override { return !refused; }
    Promise<GameCenterPlayer> login(bool) override
    {
        return refused ? Promise<GameCenterPlayer>(rejectedWith("gamecenter.rejected"))
                       : resolvedWith(GameCenterPlayer { "playstoreId", "p1", "Ann" });
    }
    Promise<> logout() override
    {
        refused = true;
        return resolvedWith();
    }
    bool refused;
};

// Answers every question as the test wants.
struct Answers : MiniGameUI {
    Answers(MiniGame& root, std::vector<std::string>& given)
        : MiniGameUI(root)
        , answers(given)
    {
    }
    std::string next()
    {
        // With no answer left a dialog is closed, so an unexpected question cancels what asked it.
        const auto answer = answers.empty() ? "close" : answers.front();
        if (!answers.empty())
            answers.erase(answers.begin());
        return answer;
    }
    Promise<> showConfirm(std::string, Question) override
    {
        return next() == "yes" ? resolvedWith() : Promise<>(rejectedWith("cancelled"));
    }
    Promise<bool> showLink(std::string, std::string, std::string) override
    {
        const auto answer = next();
        // Three outcomes: "load" gives true, "close" rejects, and another word such as "overwrite"
        // gives false.
        return answer == "close" ? Promise<bool>(rejectedWith("cancelled")) : resolvedWith(answer == "load");
    }
    std::vector<std::string>& answers;
};

struct LoginTest : GameTest {
    struct Game : MiniGame {
        Game(const Ref<ExternalAPI>& hub, std::vector<std::string>& given)
            : MiniGame(BUILD, hub)
            , answers(given)
        {
        }
        Ref<MiniGameUI> createUI() override { return make<Answers>(*this, answers); }
        std::vector<std::string>& answers;
    };
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override
    {
        if (withStore)
            hub->gamecenter = make<Store>(refuses);
        return make<Game>(hub, answers);
    }
    MiniGameAuthentificator& login() { return *game().server->authentificator; }
    Member& me() { return *game().member->me; }
    Value saved() { return host.store().load("member", game().memberId()); }
    // Starts the game on a device that the server doesn't know.
    void startAnew()
    {
        // The device is unlinked on the server first, while the game still runs; then the member
        // is forgotten here, and the next start finds no account.
        login().unlinkDevice();
        program.loop.advance(100ms);
        game().member->reset();
        Roots::current().shutdown();
        program.loop.advance(100ms);
        start();
    }
    template <class T> Promise<T> wait(Promise<T> promise)
    {
        program.loop.advance(1s);
        return promise;
    }

    bool withStore = true;
    bool refuses = false;
    std::vector<std::string> answers;
};

TEST_F(LoginTest, TheStoresPlayerIsLinkedAtTheStart)
{
    start();
    EXPECT_EQ(me().playstoreId, "p1");
    EXPECT_EQ(saved()["playstoreId"], "p1");
    EXPECT_EQ(saved()["pseudo"], "Ann");

    refuses = true;
    startAnew();
    EXPECT_TRUE(isReady());
    EXPECT_FALSE(saved().has("playstoreId") || saved().has("pseudo"));
}

// Goes through the three choices for a store player who already has an account: closing keeps the
// new one unlinked, overwriting moves the id to it, and loading returns to the account that has
// the id.
TEST_F(LoginTest, AnAccountWithAGameLetsThePlayerChoose)
{
    start();
    const auto first = game().memberId();
    answers = { "close" };
    startAnew();
    const auto second = game().memberId();
    EXPECT_NE(second, first);
    EXPECT_TRUE(isReady());
    EXPECT_FALSE(saved().has("playstoreId"));

    answers = { "overwrite" };
    // This call asks nothing, so "overwrite" is still in the list for the question at the restart.
    EXPECT_TRUE(wait(login().linkGamecenter(true)).rejected()) << "it was refused before";
    Roots::current().shutdown();
    program.loop.advance(100ms);
    start();
    EXPECT_EQ(game().memberId(), second);
    EXPECT_EQ(saved()["playstoreId"], "p1");
    EXPECT_FALSE(host.store().load("member", first).has("playstoreId"));

    answers = { "load" };
    startAnew();
    program.loop.advance(1s);
    EXPECT_EQ(game().memberId(), second);
}

TEST_F(LoginTest, OnlyTheSecondQuestionEndsALink)
{
    // The first "yes" signs out on this device and keeps the link on the server; a "yes" to the
    // second question ends both. The next start signs in again, which the later cases rely on.
    const struct {
        std::vector<std::string> answers;
        bool unlinked, signedOut;
    } cases[] { { { "yes" }, false, true }, { { "no", "no" }, false, false }, { { "no", "yes" }, true, true } };
    for (const auto& [given, unlinked, signedOut] : cases) {
        start();
        answers = given;
        EXPECT_EQ(wait(login().unlinkGamecenter()).resolved(), signedOut);
        EXPECT_EQ(saved().has("playstoreId"), !unlinked);
        EXPECT_EQ(me().playstoreId.empty(), signedOut);
        Roots::current().shutdown();
        program.loop.advance(100ms);
    }
}

TEST_F(LoginTest, TellsWhereThePlayerCameFrom)
{
    withStore = false;
    start();
    game().options.trackingSourcePrefix = "us_";
    const struct {
        Value query;
        const char* source;
    } cases[] {
        { Value::record(), "store" },
        { { { "s", "web" } }, "web" },
        { { { "s", "web" }, { "ref", "ad" } }, "us_ad" },
        { { { "gameref", "friend" }, { "ref", "ad" }, { "subid", 7 } }, "us_friend_7" },
    };
    // Used when the query names no source. "gameref" goes before "ref" and "ref" before "s"; the
    // prefix is put before the first two, and "subid" is appended: "us_" + "friend" + "_7".
    game().config.set("source", "store");
    for (const auto& [query, source] : cases) {
        game().config.set("query", query);
        EXPECT_EQ(login().getConnectParameters(false)["source"], source);
    }

    // One friend has no id and f2 is no user of the game, so two are left.
    for (const auto* id : { "f1", "", "f2", "f3" }) {
        me().facebookFriends.push_back(
            make<FacebookFriend>(Value { { "uid", id }, { "is_app_user", id != std::string("f2") } }));
    }
    EXPECT_EQ(login().getConnectParameters(true)["friends"], "f1,f3");
}

}
