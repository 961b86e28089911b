/*
 * Checks what becomes of an error: the text the player sees, the report the server receives, and
 * the reboot afterwards. The fixture's screen writes the message into a string instead of drawing
 * it and keeps it open until the test resolves a promise. A server call collects the reports. Both
 * belong to the fixture and so survive a restart of the game.
 */
#include "TestGame.h"
#include "core/Err.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameUI.h"
#include "server/store/Store.h"

namespace {

struct ErrorsTest : GameTest {
    struct Screen : MiniGameUI {
        Screen(MiniGame& root, std::string& last)
            : MiniGameUI(root)
            , shown(last)
        {
        }
        Promise<> showError(Failure error, std::string text) override
        {
            shown = text + game.errors->formatErrorMessage(error);
            // Stays pending like a message nobody has closed yet, which lets a second error arrive
            // while the first is still shown.
            return closed.promise();
        }
        std::string& shown;
        Deferred<> closed;
    };
    struct Game : MiniGame {
        Game(const Ref<ExternalAPI>& hub, std::string& last)
            : MiniGame(GameTest::BUILD, hub)
            , shown(last)
        {
        }
        Ref<MiniGameUI> createUI() override { return make<Screen>(*this, shown); }
        void ready() override { }
        std::string& shown;
    };
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override { return make<Game>(hub, shown); }

    void SetUp() override
    {
        const server::Call calls[] { { "POST", "/log/error",
            [this](server::Session&, const Value& fields) {
                reports.push_back(fields);
                return Value();
            },
            server::Call::Anybody } };
        // Added before the start, as a report left over from an earlier run is sent during the
        // boot.
        host.add(calls);
        start();
    }
    void fail(const char* what)
    {
        // Thrown from the loop and not from the test, so no caller catches it and it ends up as an
        // uncaught error.
        program.loop.after(0ms, [what] { throw std::runtime_error(what); });
        program.loop.advance(100ms);
    }

    std::string shown;
    std::vector<Value> reports;
};

TEST_F(ErrorsTest, ShowsAMessageForEachError)
{
    const Value params { { "name", "Bears" } };
    // A known code is translated with its parameters, an unknown one is shown as it is. The word
    // "cancelled" is only silent if it doesn't come from the server. An Err also shows its code
    // and parameters below the text.
    const std::pair<Failure, std::string> cases[] {
        { { Failure::Kind::Server, "club.full", params }, "Bears is full" },
        { "club.closed", "club.closed" },
        { { Failure::Kind::Server, "cancelled" }, "cancelled" },
        { "cancelled", "" },
        { { Failure::Kind::Cancelled, "cancelled" }, "" },
        { Err("club.full", params), "Bears is full\n------------\nErr: club.full\n{\"name\":\"Bears\"}" },
    };
    for (const auto& [failure, text] : cases) {
        // Emptied in each round, since a cancelled failure shows nothing and would leave the
        // previous text standing.
        shown = "";
        game().errors->handleError(failure);
        EXPECT_EQ(shown, text);
    }
}

TEST_F(ErrorsTest, OnlyTheFirstUncaughtErrorIsShownAndReported)
{
    const auto root = Roots::current().running();
    fail("first");
    fail("second");
    EXPECT_TRUE(shown.starts_with("first"));
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0]["title"].text(), "Error: first");
    EXPECT_NE(reports[0]["error"].text().find("Uncaught Error: first"), std::string::npos);
    EXPECT_EQ(reports[0]["memberId"].text(), game().memberId());

    // Closing the message is what leads to the reboot. The old game is still held above, so the
    // pointers can be compared.
    static_cast<Screen&>(*game().ui).closed.resolve();
    program.loop.advance(1s);
    EXPECT_NE(Roots::current().running(), root);
    EXPECT_TRUE(isReady());
}

TEST_F(ErrorsTest, AnErrorThatWasShownIsNotUncaughtWhenItIsRethrown)
{
    const Promise<> broken = rejectedWith({ Failure::Kind::Exception, "broken" });
    // The handler shows the error and passes it on, and nobody takes the promise that results.
    // That must not be logged as a second, uncaught error.
    broken.otherwise(game().errors->getHandleError());
    program.loop.advance(1s);
    EXPECT_TRUE(shown.starts_with("broken"));
    EXPECT_FALSE(logged("Uncaught"));
}

TEST_F(ErrorsTest, AnUnsentReportIsSentAtTheNextStart)
{
    online = false;
    fail("offline");
    EXPECT_EQ(reports.size(), 0u);
    online = true;
    // The first start delivers the kept report. The second must find it gone, so the number stays
    // at 1.
    for (int i = 0; i < 2; ++i) {
        Roots::current().shutdown();
        program.loop.advance(1s);
        start();
        ASSERT_EQ(reports.size(), 1u);
    }
    EXPECT_EQ(reports[0]["title"].text(), "Report on boot");
    EXPECT_NE(reports[0]["error"].text().find("Uncaught Error: offline"), std::string::npos);
}

TEST_F(ErrorsTest, ALongLogLosesItsMiddle)
{
    std::string log;
    // Each line has 12 characters, so the log has 240000 and has to be shortened to about 150000.
    for (int i = 0; i < 20000; ++i)
        log += std::to_string(100000 + i) + " line\n";
    game().errors->reportError(log, "long");
    program.loop.advance(100ms);
    const std::string sent(reports.at(0)["error"].text());
    EXPECT_NEAR(double(sent.size()), 150000, 100);
    const auto gap = sent.find("\n[...]\n");
    EXPECT_TRUE(sent.starts_with("100000 line\n"));
    EXPECT_TRUE(sent.ends_with("119999 line\n"));
    // The cut falls between lines on both sides: a whole line ends before the mark. The mark is 7
    // characters long, and behind it a line number such as 11xxxx begins.
    EXPECT_EQ(sent.substr(gap - 5, 5), " line");
    EXPECT_EQ(sent.substr(gap + 7, 2), "11");
}

}
