/*
 * Checks how a game's calls to its server are queued, shared, repeated, numbered and cut off, with
 * a host for them running in the test. SetUp adds a /club call whose handler writes to heard and
 * asked and answers with the running count in calls, so an answer tells which handled call it came
 * from. The tests post through server(), advance program.loop by a set time and turn the promises
 * into text with outcome(). These records belong to the fixture and so outlast a reboot.
 */
#include "TestGame.h"
#include "framework/Member.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "runtime/Json.h"

namespace {

struct SessionTest : GameTest {
    // Screen and Game refer to the fixture's signs, because a reboot makes new ones through
    // create() and the count of shown errors must go on.
    struct Screen : MiniGameUI {
        Screen(MiniGame& root, int& count)
            : MiniGameUI(root)
            , signs(count)
        {
        }
        void showNetworkError() override { ++signs; }
        int& signs;
    };
    struct Game : MiniGame {
        Game(const Ref<ExternalAPI>& hub, int& count)
            : MiniGame(GameTest::BUILD, hub)
            , signs(count)
        {
        }
        Ref<MiniGameUI> createUI() override { return make<Screen>(*this, signs); }
        void ready() override { }
        int& signs;
    };
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override { return make<Game>(hub, signs); }

    void SetUp() override
    {
        // Notes each call that reaches the server, and answers with the number of calls so far.
        const auto note = [this](server::Session&, const Value& fields) {
            heard += std::string(fields["method"].text()) + fields["a"].toText() + " ";
            asked = fields;
            return Value(++calls);
        };
        for (const auto* verb : { "GET", "POST", "DELETE" }) {
            const server::Call noted { verb, "/club", note, server::Call::Member, { server::text("a") } };
            host.add({ &noted, 1 });
        }
        start();
        ASSERT_TRUE(isReady());
    }
    MiniGameServer& server() { return *game().server; }
    // completed() is asked first, since an open promise has neither a value nor a failure.
    static std::string outcome(const Promise<Value>& call)
    {
        return !call.completed() ? "pending" : call.resolved() ? call.value().toText() : call.failure().code();
    }

    std::string heard;
    Value asked;
    int calls = 0;
    int signs = 0;
};

TEST_F(SessionTest, SendsOneCallAfterTheOther)
{
    // The trouble holds back the answer, not the handling: after 900 ms the server has heard the
    // first call, while the second still waits for that answer. By 1.1 s both are done.
    host.cause({ .path = "/club", .times = 1, .late = 1s });
    const auto first = server().post("/club", { { "a", 1 } }), second = server().get("/club", { { "a", 2 } });
    program.loop.advance(900ms);
    EXPECT_EQ(outcome(first) + outcome(second), "pendingpending");
    EXPECT_EQ(heard, "POST1 ");
    program.loop.advance(200ms);
    EXPECT_EQ(outcome(first) + outcome(second), "12");
}

TEST_F(SessionTest, SharesEqualCallsUntilSomethingChanges)
{
    const auto once
        = [&](auto verb, int a) { return (server().*verb)("/club", { { "a", a } }, { .kind = CallKind::Repeats }); };
    constexpr auto get = &MiniGameServer::get, post = &MiniGameServer::post, del = &MiniGameServer::del;
    // Braces evaluate their elements from left to right, so the calls are made in this order.
    // Equal neighbours share one request and its answer. The last GET equals the first but gets an
    // answer of its own, 5, since a POST and a DELETE came between.
    const std::vector<Promise<Value>> all { once(get, 1), once(get, 1), once(get, 2), once(post, 1), once(post, 1),
        once(del, 1), once(get, 1) };
    program.loop.advance(100ms);
    EXPECT_EQ(heard, "GET1 GET2 POST1 DELETE1 GET1 ");
    std::string values;
    for (const auto& call : all)
        values += outcome(call);
    EXPECT_EQ(values, "1123345");
}

TEST_F(SessionTest, RepeatsCallsAfterTemporaryFailures)
{
    // A trouble with a status or code answers in place of the handler, so calls grows by one per
    // success and the expected answers run 1, 2, 3, 4 down the table. By default a call is
    // repeated once: a single status 500 is overcome, two fail and show the error. serverIsLoading
    // is repeated too, while club.full is handed to the caller without a repetition.
    const struct {
        server::Trouble trouble;
        std::string outcome;
        int signs;
        RequestOptions options {};
    } cases[] {
        { { .times = 1, .status = 500 }, "1", 0 },
        { { .times = 2, .status = 500 }, "request.failed", 1 },
        { { .times = 2, .status = 500 }, "request.failed", 0, { .showNetworkError = false } },
        { { .times = 2, .status = 500 }, "2", 0, { .retries = 2, .retryDelay = 1s } },
        { { .times = 1, .status = 500 }, "request.failed", 1, { .retries = 0 } },
        { { .times = 1, .code = "serverIsLoading" }, "3", 0 },
        { { .times = 1, .code = "club.full" }, "club.full", 0 },
        { { .times = 1, .late = 6s }, "4", 0 },
    };
    for (const auto& [trouble, expected, shown, options] : cases) {
        signs = 0;
        host.cause(trouble);
        const auto call = server().post("/club", {}, options);
        program.loop.advance(15s);
        EXPECT_EQ(outcome(call), expected);
        EXPECT_EQ(signs, shown) << expected;
        host.endTroubles();
    }
}

// The server has carried out a call whose answer gets lost.
TEST_F(SessionTest, ARepeatedCallGetsTheLostAnswer)
{
    host.cause({ .path = "/club", .times = 1, .reply = server::Trouble::Cut });
    const auto call = server().post("/club", { { "data", "{}" } });
    program.loop.advance(1s);
    // The repetition gets the answer of the first run. Had the handler run again, the answer would
    // be 2.
    EXPECT_EQ(outcome(call), "1");
    EXPECT_EQ(calls, 1);
}

TEST_F(SessionTest, OfflineNothingGoesOut)
{
    online = false;
    const auto call = server().post("/club", {}, { .retries = 5 });
    program.loop.advance(1s);
    EXPECT_EQ(outcome(call), "network.notConnected");
    EXPECT_EQ(signs, 1);
    online = true;
    const auto next = server().post("/club");
    program.loop.advance(1s);
    // An answer of 1 shows that the offline call did not reach the handler, despite its five
    // retries.
    EXPECT_EQ(outcome(next), "1");
}

TEST_F(SessionTest, AnExpiredSessionIsRenewedUnderTheCall)
{
    const auto former = game().member->me->sid;
    host.endSessions();
    const auto first = server().post("/club", { { "a", 1 } }), second = server().post("/club", { { "a", 2 } });
    program.loop.advance(1s);
    EXPECT_EQ(outcome(first) + outcome(second), "12");
    EXPECT_NE(game().member->me->sid, former);
    EXPECT_EQ(asked["sid"].text(), game().member->me->sid);
}

TEST_F(SessionTest, NumbersItsCallsBeyondAReboot)
{
    server().post("/club");
    program.loop.advance(1s);
    const auto number = asked["qid"].toNumber();
    game().booter->reboot();
    program.loop.advance(1s);
    server().post("/club");
    program.loop.advance(1s);
    // One more than before: the restart neither begins the count again nor uses up a number.
    EXPECT_EQ(asked["qid"].toNumber(), number + 1);
}

TEST_F(SessionTest, ARebootCutsOffTheCallThatCausedIt)
{
    host.cause({ .path = "/club", .times = 1, .code = "force_reboot" });
    const auto root = Roots::current().running();
    // Whoever wants to send something before the end holds up nothing.
    server().signalLeaving.listen(root->life(), [this] { server().post("/club"); });
    const auto call = server().post("/club"), next = server().post("/club");
    program.loop.advance(5ms);
    EXPECT_EQ(outcome(call) + outcome(next), "pendingpending");
    program.loop.advance(500ms);
    EXPECT_NE(Roots::current().running(), root);
    EXPECT_TRUE(isReady());
    // No call was handled: not the refused one, not the one queued behind it, and not the one sent
    // while leaving.
    EXPECT_EQ(calls, 0);
}

TEST_F(SessionTest, APageThatCannotBeSavedDoesNotKeepTheGameFromStartingAgain)
{
    const auto root = Roots::current().running();
    // The exception must not break off the reboot, or no new root would run.
    server().signalLeaving.listen(root->life(), [] { throw std::logic_error("page"); });
    game().booter->reboot();
    program.loop.advance(1s);
    EXPECT_NE(Roots::current().running(), root);
    EXPECT_TRUE(isReady());
}

TEST_F(SessionTest, TheProgramWaitsThreeSecondsForItsLastAnswers)
{
    // No times is given, as the delay must hold for the posts of both rounds. Calls go one after
    // the other, so one takes 2 s and two would take 4 s; in the second round finish() therefore
    // stops waiting at 3 s.
    host.cause({ .path = "/club", .late = 2s });
    for (const auto& [count, end] : { std::pair(1, 2s), { 2, 3s } }) {
        for (int i = 0; i < count; ++i)
            server().post("/club");
        const auto finished = server().finish();
        program.loop.advance(end - 100ms);
        EXPECT_FALSE(finished.completed()) << count;
        program.loop.advance(200ms);
        EXPECT_TRUE(finished.completed()) << count;
    }
}

TEST_F(SessionTest, AnotherAccountStartsAnew)
{
    // Makes /connect answer with the data, then ends the sessions and posts a call, which forces a
    // new connect. Returns whether another root runs afterwards, that is, whether the game started
    // again.
    const auto connect = [this](const Value& data) {
        const server::Call call[] { { "POST", "/connect", [data](server::Session&, const Value&) { return data; },
            server::Call::Anybody } };
        host.add(call);
        host.endSessions();
        const auto root = Roots::current().running();
        server().post("/club");
        program.loop.advance(2s);
        return Roots::current().running() != root;
    };
    const auto own = game().memberId();
    EXPECT_FALSE(connect({ { "memberId", own }, { "sid", "1" } }));
    EXPECT_TRUE(connect({ { "memberId", "other" }, { "sid", "1" } }));
    EXPECT_EQ(game().memberId(), "other");
}

TEST_F(SessionTest, ARefusalThatNamesNoOtherAccountLeavesThePlayerHisOwn)
{
    const auto root = Roots::current().running();
    const auto own = Value::record({ { "memberId", game().memberId() }, { "c", game().member->me->c } });
    const auto refuse = [this](const Value& named) {
        host.cause({ .path = "/connect", .times = 1, .code = "connect.changeAccount", .params = named });
        host.endSessions();
        server().post("/club");
        program.loop.advance(2s);
    };
    // A refusal that names nobody, or the player's own account, must neither restart the game nor
    // change c.
    for (const auto& named : { Value::record(), own }) {
        refuse(named);
        EXPECT_EQ(Roots::current().running(), root);
        EXPECT_EQ(game().member->me->c, own["c"].text());
    }
    game().member->me->memberId.clear(); // as after a log-in by code
    refuse(own);
    EXPECT_EQ(game().memberId(), own["memberId"].text());
}

TEST_F(SessionTest, TheLogCarriesNoSecrets)
{
    const auto& me = *game().member->me;
    server().post("/club", { { "c", me.c }, { "verif", "token-of-the-store" } });
    program.loop.advance(1s);
    for (const auto& secret : { me.c, me.sid, std::string("token-of-the-store") })
        EXPECT_FALSE(logged(secret));
    // Shows that the call was logged at all; with an empty log the checks above would pass too.
    EXPECT_TRUE(logged("http: POST /club"));
}

}
