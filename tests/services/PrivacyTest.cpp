/*
 * Tests when the player is asked to accept terms and policy, and what is remembered of the answer.
 * The system lives through a whole test while start() replaces the hub, so a consent given in one
 * run has to be found in the next. prompt() opens the dialog on the system's stage, and press()
 * taps its buttons by their text, with time for the program to react. The promise from prompt()
 * tells whether the dialog is over.
 */
#include "Tap.h"
#include "TestProgram.h"
#include "core/Lang.h"
#include "runtime/display/Stage.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/network/NetworkAPI.h"
#include "services/privacy/PrivacyAPI.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

// A network that the test switches on and off. The runs share it, so its state outlasts a restart.
struct Line : NetworkAPI {
    bool isConnected() const override { return on; }
    bool on = true;
};

struct PrivacyTest : testing::Test {
    PrivacyTest() { start(); }
    ~PrivacyTest() override { hub->dispose(); }
    // Starts the next run of the program.
    void start()
    {
        if (hub)
            hub->dispose();
        hub = make<ExternalAPI>(system);
        hub->network = line;
    }
    PrivacyAPI& privacy() { return *hub->privacy; }
    // The dialog is normally still open when this returns, so the promise may not be settled yet.
    Promise<bool> prompt()
    {
        const auto asked = privacy().promptConsent({ .stage = &system->stage(),
            .lang = &lang,
            .goSupport = [this] { ++supports; },
            .name = "Game",
            .developer = "Us" });
        program.loop.advance(1s);
        return asked;
    }
    void press(const std::string& text)
    {
        tap(system->stage(), text);
        program.loop.advance(1s);
    }
    bool shows(const std::string& text) { return find(system->stage(), text); }

    TestProgram program { 1'700'000'000'000 };
    Ref<System> system = make<System>();
    Ref<Line> line = make<Line>();
    Ref<ExternalAPI> hub;
    int supports = 0;
    Lang lang { "en",
        { { "lib.privacy.both.titleUpdate", "New terms" }, { "lib.privacy.both.titleFirst", "Welcome" },
            { "lib.privacy.both.message", "{game} by {developer}" }, { "lib.privacy.both.accept", "Accept" },
            { "lib.privacy.tou.accept", "Accept terms" }, { "lib.privacy.pp.accept", "Accept policy" },
            { "lib.privacy.tou.button", "Terms" }, { "lib.privacy.pp.button", "Policy" } } };
};

TEST_F(PrivacyTest, AsksForEachNewVersionOnce)
{
    EXPECT_FALSE(privacy().requiresConsent());
    privacy().init({ { "mode", "both" } });
    // A mode without a version gives nothing to consent to.
    EXPECT_FALSE(privacy().requiresConsent());

    const Value config { { "buttons", true }, { "both", { { "version", 2 } } } };
    privacy().init(config);
    EXPECT_TRUE(privacy().requiresConsent());
    const auto asked = prompt();
    EXPECT_TRUE(shows("New terms") && shows("Game by Us"));
    press("Terms");
    press("Policy");
    // The buttons for reading the texts don't end the dialog.
    EXPECT_FALSE(asked.completed());
    press("Accept");
    EXPECT_TRUE(asked.value());
    EXPECT_FALSE(shows("New terms"));

    start();
    privacy().init(config);
    EXPECT_FALSE(privacy().requiresConsent());
    // With nothing to ask, the promise is settled at once with false.
    EXPECT_FALSE(prompt().value());
    // Consent to version 1 must not undo the one to version 2, or the player would be asked again.
    privacy().consent("both", 1);
    EXPECT_FALSE(privacy().isUpdated("both"));
    privacy().init({ { "tou", { { "version", 3 } } } });
    EXPECT_TRUE(privacy().isUpdated("tou"));
    EXPECT_FALSE(privacy().isUpdated("pp"));
}

TEST_F(PrivacyTest, AsksForOneTextAfterTheOther)
{
    const Value newer { { "version", 1 } };
    // In this mode the version of "both" plays no part: terms and policy are asked for one by one.
    privacy().init({ { "mode", "separate" }, { "both", newer }, { "tou", newer }, { "pp", newer } });
    const auto asked = prompt();
    EXPECT_FALSE(shows("Accept policy"));
    press("Accept terms");
    EXPECT_FALSE(asked.completed());
    press("Accept policy");
    EXPECT_TRUE(asked.value());
}

TEST_F(PrivacyTest, TakesOverAnEarlierConsentUnlessTheDataWasDeletedSince)
{
    hub->privacy = make<PrivacyAPI>(2);
    const Value config { { "mode", "separate" }, { "both", { { "version", 2 } } }, { "tou", { { "version", 2 } } },
        { "pp", { { "version", 2 } } } };
    const auto asked = privacy().checkLegacy(config, { .stage = &system->stage(), .lang = &lang, .name = "Game" });
    program.loop.advance(1s);
    // The earlier consent covers the terms in version 2, so the dialog goes straight to the
    // policy.
    EXPECT_FALSE(shows("Accept terms"));
    press("Accept policy");
    EXPECT_TRUE(asked.value());

    privacy().deleteData();
    EXPECT_FALSE(privacy().initialConsent("tou", 3));
    // Deleting the data rules out taking over a consent afterwards, and the refused call leaves
    // the stored version at 2, not 3.
    EXPECT_EQ(privacy().settings()["tou"]["version"], 2);
}

TEST_F(PrivacyTest, DeletedDataWaitsForTheNetwork)
{
    privacy().init(Value::record());
    privacy().deleteData();
    line->on = false;
    // Deletion demands a new consent even though no version is configured.
    EXPECT_TRUE(privacy().requiresConsent());
    const auto asked = prompt();
    press("Support");
    EXPECT_EQ(supports, 1);
    // Offline the dialog offers support, and asking for it doesn't count as an answer.
    EXPECT_FALSE(asked.completed());

    line->on = true;
    const auto again = prompt();
    // After a deletion the player is greeted as a new one, not told of an update.
    EXPECT_TRUE(shows("Welcome"));
    press("Accept");
    EXPECT_TRUE(again.value());
    EXPECT_FALSE(privacy().requiresConsent());
}

}
