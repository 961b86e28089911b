/*
 * Sends real requests to a Host in the same process, or to a bare socket, and checks which
 * callback of a transfer is called and when. Each test starts transfers and then runs the Loop,
 * during which the callbacks write to a local string or counter. The Host can be told beforehand
 * to refuse, cut, delay or withhold a reply. A transfer that was ended may call neither callback.
 */
#include "runtime/Transfers.h"

#include "runtime/Form.h"
#include "server/host/Host.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

using namespace runtime;
using server::Trouble;

namespace {

struct TransfersTest : testing::Test {
    // Returns what came, or why nothing came.
    std::string get(const std::string& path) { return finish({ .address = host.address() + path }); }
    // Starts the transfer and runs the loop until nothing is left to do, so the callbacks write to
    // the local outcome before it goes out of scope. A failure reads as its type, followed by the
    // HTTP status if there was one: "ioError 403" for a refusal, but plain "ioError" when no
    // server answered. "nothing" remains if neither callback ran.
    std::string finish(Transfer transfer)
    {
        std::string outcome = "nothing";
        transfers.start(
            std::move(transfer),
            [&](const TransferReply& reply) { outcome.assign(reply.body.begin(), reply.body.end()); },
            [&](const TransferFailure& failure) {
                outcome = failure.type + (failure.status ? " " + std::to_string(failure.status) : "");
            });
        loop.runUntilIdle();
        return outcome;
    }

    // The order matters: the loop is built on the clock, and the transfers, being declared last,
    // are destroyed first.
    Clock clock { 1'700'000'000'000 };
    Loop loop { clock };
    server::Host host { { Folder("/nowhere") } };
    Transfers transfers;
};

TEST_F(TransfersTest, OnlyAWholeReplyIsASuccess)
{
    host.cause({ .path = "/config/refused.json", .status = 403 });
    host.cause({ .path = "/config/config_1.json", .reply = Trouble::Cut });
    EXPECT_NE(get("/config/config.json").find("\"restUrl\""), std::string::npos);
    EXPECT_EQ(get("/config/refused.json"), "ioError 403");
    EXPECT_EQ(get("/config/missing.json"), "ioError 404");
    // A status of 200 is not enough. A body that breaks off, or one longer than maxReply as in the
    // next check, fails although the server reported success.
    EXPECT_EQ(get("/config/config_1.json"), "ioError 200");
    EXPECT_EQ(finish({ .address = host.address() + "/config/config.json", .maxReply = 10 }), "ioError 200");
    EXPECT_EQ(finish({ .address = "file:///etc/hostname" }), "securityError");
    host.goDown();
    EXPECT_EQ(get("/config/config.json"), "ioError");
    host.goUp();
    EXPECT_NE(get("/config/config.json"), "ioError");
}

TEST_F(TransfersTest, SendsLongForms)
{
    // Each "&" separates fields in a form and must travel as "%26", so the body is more than
    // 300,000 bytes long. The call is registered as "/save" and reached below "/rest".
    const std::string text(100'000, '&');
    const server::Call calls[] {
        { "POST", "/save", [](server::Session&, const Value& fields) { return Value(fields["data"]); },
            server::Call::Anybody, { server::text("data", 100'000) } },
    };
    host.add(calls);
    const auto form = writeForm(Value::record({ { "method", "POST" }, { "data", text } }));
    const Transfer transfer { host.address() + "/rest/save", "POST", "application/x-www-form-urlencoded", form };
    EXPECT_EQ(finish(transfer), "{\"data\":\"" + text + "\"}");
}

TEST_F(TransfersTest, TheClockWaitsForARequestButNotForALateReply)
{
    host.cause({ .late = 3s });
    std::string log;
    Scope scope;
    loop.after(scope, 2900ms, [&] { log += "before "; });
    loop.after(scope, 3100ms, [&] { log += "after "; });
    transfers.start({ .address = host.address() + "/config/config.json" }, [&] { log += "reply "; }, nullptr);
    loop.advance(4s);
    EXPECT_EQ(log, "before reply after ");
}

TEST_F(TransfersTest, AnEndedTransferIsNotHeard)
{
    bool heard = false;
    const auto hear = [&] { heard = true; };
    // This one is ended at once. The next stays unanswered, and even after 100 s it must report
    // neither a reply nor a failure.
    transfers.start({ .address = host.address() + "/config/config.json" }, hear, hear).end();
    host.cause({ .reply = Trouble::None });
    transfers.start({ .address = host.address() + "/config/config.json" }, hear, hear);
    loop.advance(100s);
    EXPECT_FALSE(heard);
}

TEST_F(TransfersTest, ThisMachineIsReachedWithoutAProxy)
{
    // Requests sent through this proxy address would fail without a status, which is the plain
    // "ioError" checked below. The variable holds for the whole process, so it is removed at the
    // end.
    setenv("http_proxy", "http://127.0.0.1:9", 1);
    const auto port = host.address().substr(host.address().rfind(':'));
    for (const std::string name : { "127.0.0.1", "localhost" })
        EXPECT_NE(finish({ .address = "http://" + name + port + "/config/config.json" }), "ioError");
    unsetenv("http_proxy");
}

TEST(Transfers, AnEndedTransferIsClosed)
{
    Clock clock;
    Loop loop(clock);
    server::Host host({ Folder("/nowhere") });
    Transfers transfers;
    std::string log;
    const Transfer transfer { host.address() + "/config/config.json" };
    // All twenty are ended before the loop runs, so none of their callbacks may write to the log,
    // and the request after them must still get through.
    for (int i = 0; i < 20; ++i)
        transfers.start(transfer, [&] { log += "ended "; }, [&] { log += "failed "; }).end();
    loop.runUntilIdle();
    transfers.start(transfer, [&] { log += "reply"; }, [&] { log += "failed "; });
    loop.runUntilIdle();
    EXPECT_EQ(log, "reply");
}

// The network may drop idle connections in silence, such as during a computer's sleep.
TEST(Transfers, AnOverdueReplyReplacesIdleConnections)
{
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    // The socket was not bound, so listening gives it a free port, which getsockname then reads
    // for the address.
    listen(listener, 10);
    sockaddr_in place {};
    socklen_t length = sizeof place;
    getsockname(listener, reinterpret_cast<sockaddr*>(&place), &length);
    // Answers only the first request of each connection.
    std::thread server([&] {
        char request[1000];
        constexpr std::string_view REPLY = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
        // Client sockets stay open but are read just once, so a second request on the same
        // connection waits for ever. The loop ends when accept fails.
        for (int client = 0; (client = accept(listener, nullptr, nullptr)) >= 0;)
            if (recv(client, request, sizeof request, 0) > 0)
                send(client, REPLY.data(), REPLY.size(), MSG_NOSIGNAL);
    });
    Clock clock;
    Loop loop(clock);
    Transfers transfers;
    int replies = 0;
    const auto ask = [&] {
        transfers.start({ "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) }, [&] { ++replies; }, nullptr);
    };
    // These two run at once and need a connection each, since each connection is answered once.
    // Both are then idle but dead.
    ask();
    ask();
    loop.runUntilIdle();
    // This request goes out on a dead connection and gets no reply. The one 3 s later must open a
    // new connection instead of taking the other idle one, so four requests give three replies.
    ask();
    loop.after(3s, ask);
    loop.after(4s, [&] { loop.quit(); });
    loop.run();
    EXPECT_EQ(replies, 3);
    // Makes the waiting accept fail, without which the join would not return. The descriptor is
    // closed after the thread has ended, so the thread cannot use a number that was given to
    // something else.
    shutdown(listener, SHUT_RDWR);
    server.join();
    close(listener);
}

}
