#include "core/transport/HttpServer.h"
#include "TestProgram.h"
#include "runtime/Json.h"
#include "server/host/Host.h"
#include "spare/Request.h"

#include <gtest/gtest.h>

using namespace spare;
using server::Trouble;

namespace {

// Returns the answer as JSON, or the failure.
std::string outcome(const Promise<Value>& promise)
{
    if (promise.resolved())
        return writeJson(promise.value());
    return promise.rejected() ? promise.failure().code() + writeJson(promise.failure().params()) : "pending";
}

class HttpServerTest : public testing::TestWithParam<bool> {
protected:
    HttpServerTest()
    {
        const server::Call calls[] {
            { "POST", "/echo",
                [](server::Session&, const Value& fields) {
                    auto echo = fields;
                    echo.remove("amf");
                    return echo;
                },
                server::Call::Anybody, { server::text("a"), server::text("map") } },
            { "GET", "/null", [](server::Session&, const Value&) { return Value(nullptr); }, server::Call::Anybody },
            { "GET", "/refused",
                [](server::Session&, const Value&) -> Value {
                    throw server::Refusal("guild.noGuild", Value::record({ { "money", 5 } }));
                },
                server::Call::Anybody },
        };
        host.add(calls);
        rest->amf = GetParam();
    }

    std::string settled(const Promise<Value>& promise)
    {
        program.loop.runUntilIdle();
        return outcome(promise);
    }

    TestProgram program;
    server::Host host { { Folder("/nowhere") } };
    Ref<HttpServer> rest = make<HttpServer>(host.address() + "/rest/", Value::record({ { "sid", "s1" }, { "a", 0 } }));
};

INSTANTIATE_TEST_SUITE_P(
    , HttpServerTest, testing::Bool(), [](const auto& form) { return form.param ? "Amf" : "Json"; });

TEST_P(HttpServerTest, SendsEveryCallAsAForm)
{
    const auto params = Value::record({ { "a", 1 }, { "none", nullptr }, { "map", Value::record({ { "x", true } }) } });
    EXPECT_EQ(settled(rest->request("post", "/echo", params)),
        R"({"method":"POST","sid":"s1","a":"1","map":"{\"x\":true}"})");
}

TEST_P(HttpServerTest, TellsDataFromErrors)
{
    EXPECT_EQ(settled(rest->request("GET", "null")), "null");
    EXPECT_EQ(settled(rest->request("GET", "refused")), R"(guild.noGuild{"money":5})");
    EXPECT_EQ(settled(rest->request("GET", "unknown")), "request.failednull");
    host.cause({ .reply = Trouble::Malformed });
    EXPECT_EQ(settled(rest->request("GET", "null")), GetParam() ? "request.failednull" : "request.invalidDatanull");
    host.goDown();
    EXPECT_EQ(settled(rest->request("GET", "null")), "request.failednull");
}

TEST_P(HttpServerTest, GivesUpAtTheTimeLimit)
{
    host.cause({ .times = 2, .late = 6s });
    const auto late = rest->request("GET", "null", {}, 5000ms), patient = rest->request("GET", "null");
    program.loop.advance(4999ms);
    EXPECT_EQ(outcome(late), "pending");
    program.loop.advance(1ms);
    EXPECT_EQ(outcome(late), "request.failednull");
    EXPECT_EQ(outcome(patient), "pending");
    program.loop.advance(2s);
    EXPECT_EQ(outcome(patient), "null");
}

struct Receiving : Server {
    using Server::receive;
};

TEST(Server, FindsTheOutcomeInTheEnvelope)
{
    TestProgram program;
    const std::pair<const char*, const char*> cases[] {
        { R"({"data":null})", "null" },
        { R"({"data":1,"error":{"message":"x"}})", "1" },
        { R"({"error":{"message":"x"}})", "xnull" },
        { "{}", "request.nodata.noerrornull" },
        { "null", "request.nodata.noerrornull" },
        { "12", "request.nodata.noerrornull" },
    };
    for (const auto& [reply, expected] : cases) {
        const Deferred<Value> deferred;
        Receiving::receive(deferred, readJson(reply), false);
        EXPECT_EQ(outcome(deferred.promise()), expected) << reply;
    }
}

TEST(Request, SendsItsDataAndRunsOutOfTime)
{
    TestProgram program;
    server::Host host { { Folder("/nowhere") } };
    const auto sent = Request(host.address() + "/rest/connect").data("method=POST").post();
    program.loop.runUntilIdle();
    EXPECT_NE(outcome(sent).find("memberId"), std::string::npos);
    host.cause({ .reply = Trouble::None });
    const auto late = Request(host.address() + "/rest/connect").timeout(2).get();
    program.loop.advance(2s);
    EXPECT_EQ(outcome(late), "timeoutnull");
}

}
