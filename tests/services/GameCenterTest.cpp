/*
 * Checks signing in to the store's game services, and the achievements and scores that need it.
 * The extension plays the store and leaves sign-ins and scores open until the test answers them,
 * so the steps between can be looked at. Calls go through the game center of a hub, which can be
 * replaced by a new one while the program, the system and the extension live on. What is
 * remembered across such a restart, above all a refusal, decides whether the player is asked
 * again.
 */
#include "Tap.h"
#include "TestProgram.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/gamecenter/GameCenterAPIPlayStore.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

// The store's game services on a phone. A sign-in is answered by the test.
struct Extension : GameCenterExtension {
    bool isSupported() const override { return true; }
    bool isSupported(Service service) const override { return service == Service::GooglePlay; }
    bool hasPlayServices() const override { return playServices; }
    Promise<> setUp(Service) override
    {
        asked += "set up;";
        return resolvedWith();
    }
    bool isSignedIn() const override { return signedIn; }
    bool signsInOverGame() const override { return overGame; }
    Promise<> signIn() override
    {
        asked += "sign in;";
        // Each sign-in gets a fresh answer, and the player counts as signed in when the test
        // resolves it.
        return (answer = {}).promise().then([this] { signedIn = true; });
    }
    Promise<Player> loadPlayer() override { return resolvedWith(Player { "7", "Ann" }); }
    bool disconnect() override { return false; }
    Promise<> signOut() override
    {
        signedIn = false;
        return resolvedWith();
    }
    bool hasAchievements() const override { return true; }
    void unlockAchievement(const std::string& id) override { asked += "unlock " + id + ";"; }
    Promise<> submitScore(const std::string& leaderboard, int score) override
    {
        asked += "submit " + leaderboard + " " + std::to_string(score) + ";";
        return (answer = {}).promise();
    }
    // Returns the record and empties it, so the next check sees later calls alone.
    std::string heard() { return std::exchange(asked, ""); }

    bool playServices = true;
    bool signedIn = false;
    bool overGame = false;
    // The answer to the latest sign-in or score, which share this one place. A new call replaces
    // it, after which the test can no longer settle the one before.
    Deferred<> answer;
    std::string asked;
};

struct GameCenterTest : testing::Test {
    GameCenterTest() { start(); }
    // Runs while the members are still alive, so the services can let go of the program and the
    // system in good order.
    ~GameCenterTest() override { hub->dispose(); }
    // Starts the services, or starts them again as after a reboot.
    void start()
    {
        // Still null when the constructor calls this for the first time.
        if (hub)
            hub->dispose();
        program.loop.advance(1s);
        // The system and the extension stay the same, so what they hold survives the restart.
        hub = make<ExternalAPI>(system);
        hub->gamecenter = make<GameCenterAPIPlayStore>(extension, Value { { "fans", "board" } },
            Value { { "wins_1", "a" }, { "wins_2", "b" }, { "wins_3", "c" } });
    }
    // Returns the result, or the code of the failure.
    template <class T> std::string outcome(const Promise<T>& promise)
    {
        program.loop.runUntilIdle();
        EXPECT_TRUE(promise.completed());
        if (promise.rejected())
            return promise.failure().code();
        if constexpr (std::is_void_v<T>)
            return "done";
        else
            return promise.value().toString();
    }
    std::string logIn()
    {
        // The loop has to run before the answer is given. The extension makes a new one when it is
        // asked to sign in, and resolving earlier would settle the old one.
        const auto login = hub->gamecenter->login(true);
        program.loop.runUntilIdle();
        extension->answer.resolve();
        return outcome(login);
    }

    TestProgram program;
    Ref<System> system = make<System>();
    Ref<Extension> extension = make<Extension>();
    Ref<ExternalAPI> hub;
};

TEST_F(GameCenterTest, DoesNotAskAgainAfterARefusal)
{
    // Without true the login is a quiet one that respects an earlier refusal.
    auto login = hub->gamecenter->login();
    program.loop.runUntilIdle();
    extension->answer.reject("no");
    EXPECT_EQ(outcome(login), "no");
    EXPECT_EQ(extension->heard(), "set up;sign in;");
    start();
    // The refusal is remembered across the restart, so the extension is not even asked.
    EXPECT_EQ(outcome(hub->gamecenter->login()), "gamecenter.rejected");
    EXPECT_EQ(extension->heard(), "");

    // With true the player is asked in spite of the refusal.
    EXPECT_EQ(logIn(), "playstoreId=7 username=Ann");
    EXPECT_EQ(extension->heard(), "sign in;") << "it is set up once in the life of the program";
    // The player is connected, so the answer comes without another sign-in.
    EXPECT_EQ(outcome(hub->gamecenter->login()), "playstoreId=7 username=Ann");
    EXPECT_EQ(extension->heard(), "");

    EXPECT_EQ(outcome(hub->gamecenter->logout()), "done");
    EXPECT_FALSE(hub->gamecenter->isConnected());
    // Logging out counts as a refusal, and a quiet login must not bring the player back.
    EXPECT_EQ(outcome(hub->gamecenter->login()), "gamecenter.rejected");
}

TEST_F(GameCenterTest, ALongSignInCanBeGivenUp)
{
    auto& stage = system->stage();
    for (const bool givesUp : { true, false }) {
        const auto login = hub->gamecenter->login(true);
        // The button to give up is not there at 29 s and is there at 31 s.
        program.loop.advance(29s);
        EXPECT_FALSE(find(stage, "Abort"));
        program.loop.advance(2s);
        ASSERT_TRUE(find(stage, "Abort"));
        if (givesUp)
            tap(stage, "Abort");
        else
            extension->answer.resolve();
        // Gives the window time to close before the stage is checked.
        program.loop.advance(1s);
        EXPECT_EQ(outcome(login), givesUp ? "cancelled" : "playstoreId=7 username=Ann");
        EXPECT_TRUE(stage.children().empty());
    }
    hub->gamecenter->login(true);
    program.loop.advance(31s);
    // A restart in the middle of a login must leave no window behind.
    start();
    EXPECT_TRUE(stage.children().empty());
    extension->heard();
    hub->gamecenter->login();
    program.loop.runUntilIdle();
    EXPECT_EQ(extension->heard(), "sign in;") << "a reboot is no refusal";

    extension->overGame = true;
    hub->gamecenter->login(true);
    program.loop.advance(31s);
    EXPECT_TRUE(stage.children().empty()) << "it has a button of its own to give up";
}

TEST_F(GameCenterTest, UnlocksAndSubmitsOneAfterTheOther)
{
    // No one is signed in yet, so the score fails without reaching the extension.
    EXPECT_EQ(outcome(hub->gamecenter->submitScore("fans", 1)), "gamecenter.notConnected");
    logIn();
    extension->heard();
    auto& service = *hub->gamecenter;
    // The unknown achievement stands between two known ones. It fails by itself and does not hold
    // up the one after it.
    const auto unlocked = service.unlockAchievement("wins_1"), unknown = service.unlockAchievement("wins_4");
    const auto last = service.unlockAchievement("wins_2");
    EXPECT_EQ(outcome(unknown), "gamecenter.achievementUnknown");
    EXPECT_EQ(outcome(last), "done");
    EXPECT_EQ(extension->heard(), "unlock a;unlock b;");

    const auto first = service.submitScore("fans", 5), second = service.submitScore("fans", 6);
    // The second score waits until the first is answered, so just the 5 has been sent.
    program.loop.runUntilIdle();
    EXPECT_EQ(extension->heard(), "submit board 5;");
    // A failure frees the way as well. The loop then runs inside outcome(), the second score is
    // sent, and the answer resolved below is its own.
    extension->answer.reject("down");
    EXPECT_EQ(outcome(first), "down");
    EXPECT_EQ(extension->heard(), "submit board 6;");
    extension->answer.resolve();
    EXPECT_EQ(outcome(second), "done");
    EXPECT_EQ(outcome(service.showLeaderboard("goals")), "gamecenter.leaderboardUnknown");
}

TEST(GameCenterWithoutPlayServicesTest, FailsAlsoAfterAReboot)
{
    TestProgram program;
    const auto extension = make<Extension>();
    extension->playServices = false;
    // The second round uses the same program and extension. It must fail for the same reason, not
    // with the code of a remembered refusal.
    for (int boot = 0; boot < 2; ++boot) {
        const auto service = make<GameCenterAPIPlayStore>(extension, Value(), Value());
        // The services are offered all the same. The lack of Play services shows at the login,
        // before the extension is asked to set up or sign in.
        EXPECT_TRUE(service->isAvailable());
        const auto login = service->login(true);
        program.loop.runUntilIdle();
        EXPECT_EQ(login.failure().code(), "gamecenter.notSupported");
    }
    EXPECT_EQ(extension->heard(), "");
    TestProgram other;
    // The plain extension supports no service, and then nothing is offered.
    EXPECT_FALSE(make<GameCenterAPIPlayStore>(make<GameCenterExtension>(), Value(), Value())->isAvailable());
}

}
