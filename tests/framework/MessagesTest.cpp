/*
 * Lets a game and a test server run in one simulated program and checks how stored messages reach
 * the game's listeners. Each listener appends what it hears to one string, so a comparison with
 * that string checks order, repetition and loss at once. Messages get to the game with the reply
 * to connect, after a posted call, or through a polling loop, and time passes only when a test
 * advances the program's loop.
 */
#include "server/host/Messages.h"
#include "TestGame.h"
#include "framework/MiniGamePolling.h"
#include "framework/MiniGameServer.h"

namespace {

struct MessagesTest : GameTest {
    // Notes the messages that it hears, from the start on.
    struct Game : MiniGame {
        // The text belongs to the fixture and is held by reference, so it outlives a game and goes
        // on growing when a test starts another one.
        Game(const Ref<ExternalAPI>& hub, std::string& told)
            : MiniGame(GameTest::BUILD, hub)
            , heard(told)
        {
        }
        void construct() override
        {
            MiniGame::construct();
            // The second argument is true for "payment" alone. As the first test shows, those
            // messages wait until the game is ready, while "packs" are heard before that.
            for (const std::string type : { "payment", "packs" })
                polling->registerByType(type, type == "payment").listen(life(), [this](const Value& message) {
                    // The text is noted before the throw below, so a message whose listener fails
                    // still shows up, as in "packsbad, ".
                    heard += message["type"].toText() + message["data"].toText();
                    heard += message["isOffline"] ? " offline, " : ", ";
                    if (message["data"] == Value("bad"))
                        throw std::runtime_error("a listener that fails");
                });
        }
        void ready() override { heard += "ready, "; }
        std::string& heard;
    };
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override { return make<Game>(hub, heard); }

    void SetUp() override
    {
        const server::Call calls[] { { "POST", "/send",
            [](server::Session& session, const Value& fields) {
                server::Messages(session.store, session.memberId).send(fields["type"].text(), fields["text"]);
                return Value::record();
            },
            server::Call::Member, { server::text("type"), server::text("text") } } };
        host.add(calls);
    }
    void send(const std::string& type, const std::string& text)
    {
        game().server->post("/send", { { "type", type }, { "text", text } });
        program.loop.advance(100ms);
    }

    std::string heard;
};

TEST_F(MessagesTest, SomeMessagesWaitUntilTheGameIsReady)
{
    // The ids are out of order on purpose, and one type has no listener.
    const server::Call connect[] { { "POST", "/connect",
        [](server::Session&, const Value&) -> Value {
            const auto message = [](int id, const char* type, const char* data) {
                return Value::record({ { "id", id }, { "type", type }, { "data", data } });
            };
            return { { "memberId", "1" }, { "sid", "s" }, { "connect", true },
                { "polling",
                    Value::list({ message(4, "payment", "bad"), message(3, "packs", "1"), message(5, "payment", "2"),
                        message(6, "unknown", "3") }) } };
        },
        server::Call::Anybody } };
    host.add(connect);
    start();
    // Message 5 is heard although the listener threw on message 4 just before it.
    EXPECT_EQ(heard, "packs1 offline, ready, paymentbad offline, payment2 offline, ");
    // The highest id counts, even though nobody listened to message 6.
    EXPECT_EQ(game().polling->pid(), 6u);
    EXPECT_TRUE(logged("handleMessage: unhandled message"));
}

TEST_F(MessagesTest, EachMessageComesOnce)
{
    start();
    heard = "";
    send("packs", "1");
    send("packs", "bad");
    send("payment", "2");
    EXPECT_EQ(heard, "packs1, packsbad, payment2, ");
    host.endSessions();
    send("packs", "3");
    program.loop.advance(2s);
    EXPECT_EQ(heard, "packs1, packsbad, payment2, packs3, ");

    // All messages were acknowledged, so none comes again.
    start();
    // Anything delivered again would stand between "packs3, " and "ready, " or after it.
    EXPECT_TRUE(heard.ends_with("packs3, ready, ")) << heard;
}

TEST_F(MessagesTest, ALoopFetchesMessagesUntilItIsStopped)
{
    start();
    program.loop.advance(1s);
    heard = "";
    auto& polling = *game().polling;
    const auto post
        = [this](const char* text) { server::Messages(host.store(), game().memberId()).send("packs", text); };
    // Counted from here, the message is stored at 1s, still unheard at 9s, and heard by 11s, after
    // the fetch at about 10s.
    polling.start(10s);
    program.loop.advance(1s);
    post("1");
    program.loop.advance(8s);
    EXPECT_EQ(heard, "");
    program.loop.advance(2s);
    EXPECT_EQ(heard, "packs1, ");

    // After a failure it waits three times as long.
    host.cause({ .path = "/polling", .times = 1, .status = 500 });
    // The fetch at about 20s fails, so the next one is due at about 50s. The checks below fall at
    // 49s and 52s.
    program.loop.advance(11s);
    post("2");
    program.loop.advance(27s);
    EXPECT_EQ(heard, "packs1, ");
    program.loop.advance(3s);
    EXPECT_EQ(heard, "packs1, packs2, ");

    polling.stop();
    post("3");
    program.loop.advance(60s);
    EXPECT_EQ(heard, "packs1, packs2, ");
}

TEST_F(MessagesTest, ANameHasOneSignal)
{
    start();
    auto& polling = *game().polling;
    auto& packs = polling.registerByType("packs");
    // Both ways to register must give the same object, hence the comparison of addresses.
    EXPECT_EQ(&polling.register_("packs", {}), &packs);
    polling.unregister("packs");
    heard = "";
    send("packs", "1");
    EXPECT_EQ(heard, "");
}

}
