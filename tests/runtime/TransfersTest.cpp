#include "runtime/Transfers.h"

#include "runtime/Form.h"
#include "server/host/Host.h"

#include <gtest/gtest.h>

using namespace runtime;
using server::Trouble;

namespace {

struct TransfersTest : testing::Test {
    // Returns what came, or why nothing came.
    std::string get(const std::string& path) { return finish({ .address = host.address() + path }); }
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
    transfers.start({ .address = host.address() + "/config/config.json" }, hear, hear).end();
    host.cause({ .reply = Trouble::None });
    transfers.start({ .address = host.address() + "/config/config.json" }, hear, hear);
    loop.advance(100s);
    EXPECT_FALSE(heard);
}

TEST(Transfers, AnEndedTransferIsClosed)
{
    Clock clock;
    Loop loop(clock);
    server::Host host({ Folder("/nowhere") });
    Transfers transfers;
    std::string log;
    const Transfer transfer { host.address() + "/config/config.json" };
    for (int i = 0; i < 20; ++i)
        transfers.start(transfer, [&] { log += "ended "; }, [&] { log += "failed "; }).end();
    loop.runUntilIdle();
    transfers.start(transfer, [&] { log += "reply"; }, [&] { log += "failed "; });
    loop.runUntilIdle();
    EXPECT_EQ(log, "reply");
}

}
