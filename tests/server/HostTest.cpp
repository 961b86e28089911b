/*
 * Runs a server on a scratch folder with two small calls of its own, and checks what holds for
 * calls in general: envelopes, repeated requests, sessions, files and payments. call() posts a
 * form below "/rest" and get() fetches a path; both go through fetch(), which runs the loop until
 * the transfer is over. The member "sid" is a ready piece of a form that belongs to the session of
 * "me", and tests append it to their fields. The "/pay" call counts its payments in the store, so
 * its answer shows how often it has really taken effect.
 */
#include "server/host/Host.h"

#include "Scratch.h"
#include "runtime/Amf.h"
#include "runtime/Form.h"
#include "runtime/Json.h"
#include "runtime/Transfers.h"

#include <gtest/gtest.h>

using namespace server;

namespace {

struct HostTest : testing::Test {
    // The members are built before this body runs, so the host exists already when the files
    // appear in its folder.
    HostTest()
    {
        files.file("config/data.json").write("[1]");
        files.file("config/versions_light.json").write("{}");
        files.file("clubs.db").write("secret");
        const Call calls[] {
            { "POST", "/pay",
                [](Session& session, const Value& fields) {
                    // Counts from 0 if nothing is stored yet, so the first payment answers 1.
                    const auto paid = session.store.load("count", "me").number(0) + 1;
                    // Saves before the refusal below is thrown, so that tests can see whether a
                    // refusal undoes what its call has stored.
                    session.store.save("count", "me", paid);
                    if (fields["wish"].text() == "moon")
                        throw Refusal("shop.tooFar", Value::record({ { "money", paid } }));
                    return Value(paid);
                },
                Call::Member, { text("wish") } },
            { "GET", "/nothing", [](Session&, const Value&) { return Value(); } },
        };
        host.add(calls);
    }
    // Gives a failure as the digits of its status, such as "404", so that callers compare text in
    // both cases. Status 0 means that the transfer has succeeded.
    Bytes fetch(Transfer transfer)
    {
        Bytes body;
        int status = 0;
        transfers.start(
            std::move(transfer), [&](TransferReply reply) { body = reply.body; },
            [&](TransferFailure failure) { status = failure.status; });
        loop.runUntilIdle();
        const auto text = std::to_string(status);
        return status ? Bytes(text.begin(), text.end()) : body;
    }
    std::string readText(Transfer transfer)
    {
        const auto reply = fetch(std::move(transfer));
        return { reply.begin(), reply.end() };
    }
    std::string call(const std::string& path, std::string form)
    {
        return readText({ host.address() + "/rest" + path, "POST", "", std::move(form) });
    }
    std::string get(const std::string& path) { return readText({ .address = host.address() + path }); }

    // The order counts: the loop needs the clock, the host needs the folder, and sid is opened on
    // the finished host.
    Clock clock { 1'700'000'000'000 };
    Loop loop { clock };
    Scratch files;
    Host host { { files } };
    Transfers transfers;
    std::string sid = "&sid=" + host.openSession("me");
};

TEST_F(HostTest, AnswersInAnEnvelope)
{
    // A "%" without two hex digits is a broken form and gives the status 400, as does a method
    // that the path doesn't have. Refusals come as an error inside a normal answer instead.
    const struct {
        std::string path, form, reply;
    } cases[] = {
        { "/nothing", "method=GET" + sid, R"({"data":null})" },
        { "/nothing", "method=GET&sid=old", R"({"error":{"message":"session_expired"}})" },
        { "/pay", "method=POST&wish=moon" + sid, R"({"error":{"message":"shop.tooFar","params":{"money":1}}})" },
        { "/pay", "method=GET" + sid, "400" },
        { "/pay", "method=%" + sid, "400" },
    };
    for (const auto& [path, form, reply] : cases)
        EXPECT_EQ(call(path, form), reply) << path << " " << form;
    // With "amf=1" the same envelope comes in the binary format.
    const auto reply = fetch({ host.address() + "/rest/nothing", "POST", "", "method=GET&amf=1" + sid });
    EXPECT_EQ(readAmf(reply), Value::record({ { "data", nullptr } }));
}

TEST_F(HostTest, ARefusalOrARepeatedCallChangesNothing)
{
    const auto pay = "method=POST" + sid;
    // "qid" numbers a request. Sent again with number 1, it gets the first answer and doesn't pay
    // twice.
    EXPECT_EQ(call("/pay", pay + "&qid=1"), R"({"data":1})");
    EXPECT_EQ(call("/pay", pay + "&qid=1"), R"({"data":1})");
    // This payment saves 2 and is then refused. Were it not undone, the next one would answer 3.
    call("/pay", pay + "&qid=2&wish=moon");
    EXPECT_EQ(call("/pay", pay + "&qid=3"), R"({"data":2})");
    // The kept answer must outlast the logins of 200 others.
    for (int other = 0; other < 200; ++other)
        host.openSession("other" + std::to_string(other));
    EXPECT_EQ(call("/pay", pay + "&qid=3"), R"({"data":2})");
}

// Otherwise two devices that both stay on would make each other log in for ever.
TEST_F(HostTest, AnotherDeviceEndsASessionOnlyByAChange)
{
    // A second session of the same member. Reading with either leaves both alive.
    const auto other = "&sid=" + host.openSession("me");
    for (const auto& each : { other, sid })
        EXPECT_EQ(call("/nothing", "method=GET" + each), R"({"data":null})");
    // The refused payment has changed nothing, so the older session stays. The successful one
    // below ends it, while the session opened last goes on.
    call("/pay", "method=POST&wish=moon" + other);
    EXPECT_EQ(call("/nothing", "method=GET" + sid), R"({"data":null})");
    const auto fresh = "&sid=" + host.openSession("me");
    call("/pay", "method=POST" + other);
    EXPECT_EQ(call("/nothing", "method=GET" + sid), R"({"error":{"message":"session_expired"}})");
    EXPECT_EQ(call("/nothing", "method=GET" + fresh), R"({"data":null})");
}

// Answers may be large, and anybody can log in, so an answer is only kept where a second one could differ.
TEST_F(HostTest, ARepeatedGetIsAnsweredAnewUnlessItHasChangedSomething)
{
    // Both calls share this counter, so a number that appears twice shows that the handler didn't
    // run again.
    int asked = 0;
    const Call calls[] {
        { "GET", "/look", [&](Session&, const Value&) { return Value(++asked); } },
        { "GET", "/news",
            [&](Session& session, const Value&) {
                session.store.save("count", "read", ++asked);
                return Value(asked);
            } },
    };
    host.add(calls);
    const auto get = "method=GET" + sid;
    call("/look", get + "&qid=1");
    EXPECT_EQ(call("/look", get + "&qid=2"), R"({"data":2})");
    EXPECT_EQ(call("/look", get + "&qid=2"), R"({"data":3})");
    // The counter stood at 3, so this call saves 4. The repeated one gets 4 once more because the
    // first has written to the store.
    EXPECT_EQ(call("/news", get + "&qid=3"), R"({"data":4})");
    EXPECT_EQ(call("/news", get + "&qid=3"), R"({"data":4})");
}

TEST_F(HostTest, ServesOnlyItsFolders)
{
    files.file("pages/tou.html").write("terms");
    // The address ends in ".php", but the answer is the page of the same name with ".html"; the
    // query plays no part.
    EXPECT_EQ(get("/tou.php?server=1"), "terms");
    EXPECT_EQ(get("/policy.php"), "404");
    const auto listed = readJson(get("/config/versions_light.json"))["config"];
    EXPECT_FALSE(listed.has("versions_light.json"));
    const auto version = listed["data.json"].number();
    // Goes through long, since to_string of a double would put decimals into the file's name.
    const auto named = [](double at) { return "/config/data_" + std::to_string(long(at)) + ".json"; };
    // A file is found with its listed version or with none, but not with another version.
    // "%2e%2e%2f" is "../" when decoded, which would lead out of the config folder to the database
    // beside it.
    const std::pair<std::string, std::string> cases[] = {
        { "/config/data.json", "[1]" },
        { named(version), "[1]" },
        { named(version + 1), "404" },
        { "/clubs.db", "404" },
        { "/config/%2e%2e%2fclubs.db", "400" },
        { "/config/%2Fetc/hostname", "400" },
    };
    for (const auto& [path, reply] : cases)
        EXPECT_EQ(get(path), reply) << path;
}

TEST_F(HostTest, RefusesCallsAndEndsSessionsOnDemand)
{
    const auto refused = R"({"error":{"message":"shop.closed","params":{"until":3}}})";
    // The refusal is ordered for one call only. It keeps the payment from happening, so the next
    // call answers 1.
    host.cause({ .path = "/pay", .times = 1, .code = "shop.closed", .params = Value::record({ { "until", 3 } }) });
    EXPECT_EQ(call("/pay", "method=POST" + sid), refused);
    EXPECT_EQ(call("/pay", "method=POST" + sid), R"({"data":1})");
    host.endSessions();
    EXPECT_EQ(call("/pay", "method=POST" + sid), R"({"error":{"message":"session_expired"}})");
}

TEST_F(HostTest, CreditsOnlyWhatItSells)
{
    const auto refused = R"({"error":"payment.invalidReceipt"})", paid = "key=us-me&productId=gems&receipt=1";
    Host shop({ .files = files, .sellsForNothing = true });
    // Both servers get the same member and the same goods, so only "sellsForNothing" makes them
    // differ.
    for (Host* each : { &host, &shop }) {
        each->store().save("member", "me", Value::record());
        each->config.set("items",
            { { "prices",
                { { "playstore", Value::list({ { { "id", "gems" }, { "quantity", 10 }, { "bonus", 2 } } }) } } } });
    }
    const auto pay = [&](const Host& at, std::string form) {
        return readText({ at.address() + "/rest/action/payment?provider=mplay", "POST", "", std::move(form) });
    };
    EXPECT_EQ(pay(host, paid), refused);
    // Each form lacks one thing: all fields, the receipt, a known product, a known member or a
    // key.
    for (const auto* form : { "", "key=us-me&productId=gems", "key=us-me&productId=moon&receipt=1",
             "key=us-you&productId=gems&receipt=1", "key=&productId=gems&receipt=1" })
        EXPECT_EQ(pay(shop, form), refused) << form;
    EXPECT_FALSE(shop.store().load("member", "me")["isPayer"]);
    EXPECT_EQ(readJson(pay(shop, paid))["memberId"], Value("me"));
    EXPECT_TRUE(shop.store().load("member", "me")["isPayer"]);
    // The same receipt counts once. The member therefore ends with 10 + 2 = 12 gems and not with
    // 24.
    EXPECT_EQ(pay(shop, paid), R"({"error":"already_validated"})");
    EXPECT_EQ(shop.store().load("member", "me")["premium"], Value(12));
}

TEST_F(HostTest, APortHasOneServer)
{
    // Takes the port from behind the last colon of the address.
    const int port = std::stoi(host.address().substr(host.address().rfind(':') + 1));
    EXPECT_THROW(Host({ .files = files, .port = port }), std::runtime_error);
}

}
