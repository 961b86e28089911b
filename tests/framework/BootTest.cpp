/*
 * Starts whole games against a local host and checks the way from configuration to a ready game,
 * including every detour tried here: failures, missing network, newer builds, reboots and
 * absences. A game class writes each step it sees into a string that belongs to the fixture, so
 * the order survives the game itself. Tests set up the host's troubles and the fixture's flags
 * first, then call start, answer dialogs by the text of their buttons and let time pass. Several
 * tests replace the boot function to start a game from other sources.
 */
#include "TestGame.h"
#include "UsedMemory.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "runtime/Json.h"

namespace {

// Notes the steps of a start that the game and the manager see.
struct Steps : MiniGame {
    struct Screen : MiniGameUI {
        using MiniGameUI::MiniGameUI;
        void progressSplash(double progress) override
        {
            // Rounds to one decimal so that the text is stable: 0.7000001 becomes 7 / 10 and is
            // written as 0.7.
            static_cast<Steps&>(game).step(textOf(std::round(progress * 10) / 10));
        }
        void hideSplash(bool) override { static_cast<Steps&>(game).step("hide"); }
    };

    Steps(const Ref<ExternalAPI>& hub, std::string& told)
        : MiniGame(GameTest::BUILD, hub)
        , steps(told)
    {
        // Set in the constructor, before any file or server is read. These are the values that
        // code gives, and later sources must not replace them.
        config.set("cars", 3);
        config.set("list", Value::list({ 9 }));
    }
    void step(const std::string& name) { steps += name + " "; }

    Ref<MiniGameUI> createUI() override { return make<Screen>(*this); }
    void setConfig(Value cfg) override
    {
        step("config");
        MiniGame::setConfig(std::move(cfg));
    }
    Promise<> loadConnected() override
    {
        // Tells a start with a logged-in member from one that went on without a server.
        step(memberId().empty() ? "nobody" : "connected");
        return resolvedWith();
    }
    Promise<> loadSetup() override
    {
        step("setup");
        return resolvedWith();
    }
    void ready() override { step("ready"); }
    void onDispose() override
    {
        // The base class cleans up first, so the exception comes at the very end and only tests
        // what the caller does with it.
        MiniGame::onDispose();
        if (endsBadly)
            throw std::runtime_error("a bad end");
    }

    // Refers to the fixture's string, which outlives the game and so collects the steps of all its
    // successors too.
    std::string& steps;
    bool endsBadly = false;
};

struct BootTest : GameTest {
    // Runs at each boot, also after a reboot, so the flags below must be set before the start they
    // are meant for. The text "browser" is the platform under which builds are looked up later.
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override
    {
        if (isInWebPage)
            hub->device = make<DeviceAPI>(Ref<System>(windows.system), "browser");
        const auto made = make<Steps>(hub, steps);
        made->options.networkRequired = networkRequired;
        return made;
    }
    void chooses(const std::string& option)
    {
        windows.choose(option);
        // A choice only sets things going. The second lets the requests and the start that follow
        // from it finish.
        program.loop.advance(1s);
    }

    std::string steps;
    bool networkRequired = true;
    bool isInWebPage = false;
};

TEST_F(BootTest, GoesThroughItsStepsInTheirOrder)
{
    start();
    EXPECT_EQ(steps, "config 0.2 0.7 0.8 connected 1 setup hide ready ");
}

TEST_F(BootTest, CodeOverridesConfigurationFilesAndTheServerOverridesBoth)
{
    host.config.set("cars", 20);
    host.config.set("list", Value::list({ 1, 2 }));
    host.config.set("birds", 5);
    start();
    // A function, as the same three values are read before and after the change.
    const auto read = [&] {
        return writeJson(Value::list({ game().config["cars"], game().config["list"], game().config["birds"] }));
    };
    // Code wins over the host for "cars", 3 against 20. Lists are merged by position: [9] over
    // [1,2] gives [9,2]. Only the host knows "birds", so its 5 comes through.
    EXPECT_EQ(read(), "[3,[9,2],5]");
    // What is added while the game runs wins even over the values from its constructor.
    game().booter->addConfig(Value::record({ { "cars", 7 } }));
    EXPECT_EQ(read(), "[7,[9,2],5]");
}

TEST_F(BootTest, CanStartFromItsOwnFilesAlone)
{
    const Folder installed = program.files.install();
    installed.file("config/config.json").write(writeJson({ { "restUrl", host.address() + "/rest" }, { "birds", 5 } }));
    Roots::current().boot = [this] {
        // The hub's own address leads nowhere, so the start only succeeds if the installed
        // configuration supplies the one of the host.
        const auto made = make<MiniGame>(BUILD, localHub("http://nowhere"));
        started = MiniGameAir::initAllLocal(*made);
        return made;
    };
    start();
    EXPECT_TRUE(isReady());
    EXPECT_EQ(game().config["birds"], 5);
    EXPECT_EQ(game().lang.t("error.club.full", { { "name", "Bears" } }), "Bears is full");
}

TEST_F(BootTest, AnArchiveOfAssetsReplacesInstalledOnes)
{
    const Value texts { { "error.club.full", "archived" } };
    // The archive maps paths to contents. The installed file of the same path still exists, so the
    // text "archived" shows which of them was used.
    program.files.install().file("all.amf").write(writeAmf({ { "lang/en.amf", texts } }));
    Roots::current().boot = [this] {
        const auto made = create(localHub(host.address(), screen));
        started = MiniGameAir::init(*made, host.address() + "/assets/", {}, "all.amf");
        return made;
    };
    start();
    EXPECT_EQ(game().lang.t("error.club.full"), "archived");
}

// The first one takes longer, as it is only found at the second attempt.
TEST_F(BootTest, TheLanguageAskedForLastStays)
{
    const auto texts = program.files.install().folder("assets/lang");
    texts.file("en.amf").remove();
    texts.file("en.json").write("{}");
    texts.file("fr.amf").write(writeAmf(Value::record()));
    start();
    // Begins with a third language, so that "fr" at the end can only come from the load. The
    // English texts arrive later than the French ones and must not replace them.
    game().lang.change("none", Value::record());
    game().options.languages = { "en", "fr" };
    game().booter->loadLanguage("en");
    game().booter->loadLanguage("fr");
    program.loop.advance(1s);
    EXPECT_EQ(game().lang.language(), "fr");
}

TEST_F(BootTest, AFailureLetsThePlayerTryAgain)
{
    const struct {
        server::Trouble trouble;
        std::string error;
        // Tells whether the failure is also written to the error log: a plain failed request
        // isn't, a refusal with a code of its own is.
        bool reports;
    } cases[] {
        { { .path = "/connect", .status = 500 }, "request.failed", false },
        { { .path = "/connect", .code = "member.banned" }, "member.banned", true },
    };
    for (const auto& [trouble, error, reports] : cases) {
        host.cause(trouble);
        // The log's message is static and would otherwise carry over from the start before.
        Log::setErrorMessage("");
        start();
        EXPECT_EQ(windows.last(), "Loading error|Error: " + error + "|Help & Support|Try again");
        EXPECT_EQ(!Log::errorMessage().empty(), reports) << error;
        host.endTroubles();
        chooses("Try again");
        EXPECT_TRUE(isReady()) << error;
        // Ends the game and empties the storage, so the next case begins like a first start and
        // not with what this one saved.
        Roots::current().shutdown();
        program.files.storage().remove();
    }
}

TEST_F(BootTest, TellsTheServerWhatHappenedBeforeItShowsItsOwnSupportPage)
{
    int reports = 0;
    // Open to anybody, as the connection fails and the report has to arrive without a logged-in
    // member.
    const server::Call log[] { { "POST", "/log/error",
        [&](server::Session&, const Value&) {
            ++reports;
            return Value();
        },
        server::Call::Anybody } };
    host.add(log);
    host.cause({ .path = "/connect", .status = 500 });
    program.files.install().file("pages/support.html").write("<title>Support</title>");
    start();
    chooses("Help & Support");
    EXPECT_TRUE(logged("showPage:"));
    // The report must have been sent by the time the page is shown, and only once.
    EXPECT_EQ(reports, 1);
}

TEST_F(BootTest, ShowsItsOwnSupportPageAlsoWithoutAnyConfiguration)
{
    Roots::current().boot = [this] {
        const auto hub = localHub("http://127.0.0.1:1", screen);
        // This boot function builds its own hub, so the test's windows have to be pointed at the
        // system of that hub before the first dialog opens.
        windows.system = &hub->device->system();
        const auto made = create(hub);
        started = MiniGameAir::init(*made, {});
        return made;
    };
    program.files.install().file("pages/support.html").write("<title>Support</title>");
    start();
    EXPECT_NE(windows.last().find("Loading error"), std::string::npos) << windows.last();
    chooses("Help & Support");
    EXPECT_TRUE(logged("showPage:"));
}

TEST_F(BootTest, GoesOnWithoutAServerWhereNoneIsNeeded)
{
    // Read when the game is created, so it has to precede the start.
    networkRequired = false;
    host.cause({ .path = "/connect", .code = "closed" });
    start();
    // The whole rest of the start takes place, with "nobody" where "connected" would stand.
    EXPECT_TRUE(steps.ends_with("nobody 1 setup hide ready ")) << steps;
}

TEST_F(BootTest, WaitsForTheNetwork)
{
    start();
    Roots::current().shutdown();
    program.loop.advance(1s);
    online = false;
    start();
    // Confirming while still offline must bring the same window back, not end the waiting or the
    // game.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(windows.last(), "|Internet is required to continue.|Ok");
        chooses("Ok");
    }
    online = true;
    chooses("Ok");
    EXPECT_TRUE(isReady());
}

TEST_F(BootTest, AsksForANewerBuild)
{
    const auto builds = [](const char* kind) {
        // One more than the running build is the smallest number that counts as newer.
        return Value::record({ { kind, Value::record({ { "playstore", GameTest::BUILD + 1 } }) } });
    };
    host.config.set("builds", builds("recommended"));
    start();
    EXPECT_EQ(windows.last(), "Update available|A new version is available|Update now|Continue");
    chooses("Continue");
    EXPECT_TRUE(isReady());

    Roots::current().shutdown();
    // Without this the second half would begin with the data of the first, which had already
    // chosen to continue.
    program.files.storage().remove();
    host.config.set("builds", builds("required"));
    start();
    EXPECT_EQ(windows.last(), "Update required|Update required to continue. (v7.41 / v8.41)|Update");
    chooses("Update");
    // A required update offers no way on, so the start stays open even after the choice.
    EXPECT_FALSE(started->completed());
}

TEST_F(BootTest, AWebPageThatIsTooOldLeadsToTheSupport)
{
    isInWebPage = true;
    host.config.set("builds", Value::record({ { "required", Value::record({ { "browser", GameTest::BUILD + 1 } }) } }));
    start();
    EXPECT_EQ(windows.last(), "Update required|Update required to continue. (v7.41 / v8.41)|Support");
    chooses("Support");
    // Unlike the app, a page has no store to go to. The choice opens the support, and the game
    // becomes ready all the same.
    EXPECT_TRUE(logged("goSupport"));
    EXPECT_TRUE(isReady());
}

TEST_F(BootTest, ASecondRebootInARowForTheServerIsAnError)
{
    // Happens once: the game reboots by itself, the second attempt connects, and the player
    // notices nothing.
    host.cause({ .path = "/connect", .times = 1, .code = "force_reboot" });
    start();
    EXPECT_TRUE(isReady());
    // Without a limit the trouble also meets the automatic reboot, and the second one in a row is
    // shown as an error instead of going round forever.
    host.cause({ .path = "/connect", .code = "force_reboot" });
    game().booter->reboot();
    program.loop.advance(1s);
    EXPECT_TRUE(windows.last().ends_with("Error: force_reboot|Help & Support|Try again")) << windows.last();
}

TEST_F(BootTest, ValuesSetByATesterLastOneBoot)
{
    // Set before the game exists, and used up by the next boot: the game after the reboot has none
    // of these values left.
    MiniGameTesting::setForNextBoot("memberLanguage", "fr");
    start();
    EXPECT_EQ(windows.last(), "|WARNING: release build with dangerous testing values: memberLanguage|OK");
    EXPECT_EQ(game().testing->memberLanguage, "fr");
    game().booter->reboot();
    program.loop.advance(1s);
    EXPECT_EQ(game().testing->getUnsafeValues().size(), 0u);
}

TEST_F(BootTest, StartsAnewAlsoWhenTheLastGameEndsBadly)
{
    start();
    // Holding the old game keeps its address taken, so the comparison below can't mistake a new
    // game for it.
    const auto root = Roots::current().running();
    static_cast<Steps&>(*root).endsBadly = true;
    game().booter->reboot();
    program.loop.advance(1s);
    ASSERT_TRUE(Roots::current().running());
    EXPECT_NE(Roots::current().running(), root);
    EXPECT_TRUE(isReady());
}

TEST_F(BootTest, StartsAnewAfterALongAbsence)
{
    start();
    const auto root = Roots::current().running();
    root->options.rebootAfterInactivity = 60s;
    auto& system = root->external().device->system();
    // Tries both sides of the limit. The check at the top of the second round shows that 59 s
    // changed nothing, and the one after the loop that 60 s led to a new game.
    for (const auto absence : { 59s, 60s }) {
        EXPECT_EQ(Roots::current().running(), root);
        system.signalDeactivated.dispatch();
        program.loop.advance(absence);
        system.signalActivated.dispatch();
        program.loop.advance(1s);
    }
    EXPECT_NE(Roots::current().running(), root);
}

TEST_F(BootTest, AWebPageStaysAfterALongAbsence)
{
    isInWebPage = true;
    start();
    const auto root = Roots::current().running();
    root->options.rebootAfterInactivity = 60s;
    auto& system = root->external().device->system();
    system.signalDeactivated.dispatch();
    program.loop.advance(60s);
    system.signalActivated.dispatch();
    program.loop.advance(1s);
    // The same 60 s that restart an app leave a page as it is.
    EXPECT_EQ(Roots::current().running(), root);
}

TEST_F(BootTest, LeavesNothingBehind)
{
    start();
    const auto used = [&](int reboots) {
        for (int i = 0; i < reboots; ++i) {
            // The second call changes nothing.
            game().booter->reboot();
            game().booter->reboot();
            program.loop.advance(1s);
        }
        // Swapping with an empty string also gives back the memory, which clear() may keep. The
        // log's own buffer is subtracted for the same reason: both grow with each boot and are no
        // leak of the game.
        std::string().swap(steps);
        return usedMemory() - Log::traces().capacity();
    };
    keepNoSessions();
    // A weak reference, as the test itself would otherwise keep the game alive.
    const WeakRef<MiniGame> first = Roots::current().running();
    // The first 40 reboots fill whatever is only allocated once. A leak in the 100 that follow
    // would count a hundredfold and stand out from the noise.
    const auto before = used(40);
    EXPECT_EQ(first.lock(), nullptr);
    const auto after = used(100);
    EXPECT_TRUE(isReady());
    EXPECT_LT(after, before + NOISE);
}

}
