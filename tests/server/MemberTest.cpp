/*
 * Checks accounts and sessions by sending forms over a real transfer to a host that runs within
 * the test. The data lies in a database file, so a second host with the same settings shows what
 * lasts. A member is known by memberId and code or by a device, while requests go by the sid of a
 * session. Repeated requests carry the same qid, and counters in added calls tell whether they
 * have run again. The clock stands still unless a test moves it, so times can be compared exactly.
 */
#include "Scratch.h"
#include "runtime/Form.h"
#include "runtime/Json.h"
#include "runtime/Transfers.h"
#include "server/host/Host.h"

#include <gtest/gtest.h>

using namespace server;

namespace {

struct MemberTest : testing::Test {
    // Returns the data of the reply, or the code of its error.
    Value call(const std::string& path, Value fields)
    {
        fields.set("method", "POST");
        Value reply;
        transfers.start({ host->address() + "/rest" + path, "POST", "", writeForm(fields) },
            [&](const TransferReply& received) {
                reply = readJson(std::string(received.body.begin(), received.body.end()));
            },
            {});
        // The answer arrives while the loop runs. It has to be done before this method returns, as
        // the callback writes into the local reply.
        loop.runUntilIdle();
        return reply.has("error") ? reply["error"]["message"] : reply["data"];
    }
    Value connect(const Value& fields) { return call("/connect", fields); }
    // Only what proves who the member is. Tests that continue a session add its sid themselves.
    static Value login(const Value& member) { return { { "memberId", member["memberId"] }, { "c", member["c"] } }; }
    // The old host is gone before the new one opens the same database, so nothing can survive in
    // memory.
    void restart()
    {
        host.reset();
        host.emplace(settings);
    }

    // The order of these fields matters: the loop takes the clock, the settings take the folder
    // and the host takes the settings. At the end they go in reverse, so the host closes its
    // database before the folder goes.
    Clock clock { 1'700'000'000'000 };
    Loop loop { clock };
    Scratch files;
    const Host::Settings settings { .files = files, .database = files.path() / "members.db", .hasOnePlayer = true };
    std::optional<Host> host { settings };
    Transfers transfers;
};

TEST_F(MemberTest, IsFoundByCodeOrDeviceAndLasts)
{
    const auto made = connect({ { "deviceId", "phone" } });
    call("/save", { { "sid", made["sid"] }, { "data", R"({"tutorial":{"intro":1}})" } });
    restart();
    EXPECT_EQ(connect(login(made))["data"]["tutorial"]["intro"], 1);
    // The code alone is enough, and so is a known device. An unknown device gets a new member.
    EXPECT_EQ(connect({ { "c", made["c"] } })["memberId"], made["memberId"]);
    EXPECT_EQ(connect({ { "deviceId", "phone" } })["memberId"], made["memberId"]);
    EXPECT_NE(connect({ { "deviceId", "tablet" } })["memberId"], made["memberId"]);
    // A memberId without its code, or with a wrong one, must lead to an error and not to a new
    // member.
    EXPECT_EQ(connect({ { "memberId", made["memberId"] } }), "connect.badLogin");
    EXPECT_EQ(connect({ { "memberId", made["memberId"] }, { "c", "guessed" } }), "connect.badLogin");

    // Unlinking needs a current session. Afterwards the phone counts as unknown, so connecting
    // with it makes another member.
    const auto again = connect(login(made));
    call("/unlinkService", { { "sid", again["sid"] }, { "service", "device" }, { "deviceId", "phone" } });
    EXPECT_NE(connect({ { "deviceId", "phone" } })["memberId"], made["memberId"]);
}

TEST_F(MemberTest, ANewSessionKnowsTheAnswersOfTheSessionThatItContinues)
{
    // Goes up whenever the call really runs. An unchanged number in the answer therefore means
    // that it came from memory.
    int paid = 0;
    const Call calls[] { { "POST", "/pay", [&](Session&, const Value&) { return Value(++paid); } } };
    host->add(calls);
    auto member = connect({});
    EXPECT_EQ(call("/pay", { { "sid", member["sid"] }, { "qid", 7 } }), 1);

    host->endSessions();
    // The ended session is refused before the call runs, or the count further down would be 2
    // instead of 1.
    EXPECT_EQ(call("/pay", { { "sid", member["sid"] }, { "qid", 7 } }), "session_expired");
    auto reconnecting = login(member);
    // The old sid tells the server which session is continued, and so whose answers the new one
    // has to know.
    reconnecting.set("sid", member["sid"]);
    // The game then tries again with the same old sid. The second new session must know the
    // answers as well as the first.
    connect(reconnecting); // its reply is lost
    member = connect(reconnecting);
    EXPECT_EQ(call("/pay", { { "sid", member["sid"] }, { "qid", 7 } }), 1);
    EXPECT_EQ(call("/pay", { { "sid", member["sid"] }, { "qid", 8 } }), 2);

    // A session knows nothing of another member's answers.
    const auto stranger = connect({ { "sid", member["sid"] } });
    // Giving a sid without a login makes a new member. Number 8 was already answered for the other
    // one, but here it has to run and count to 3.
    EXPECT_EQ(call("/pay", { { "sid", stranger["sid"] }, { "qid", 8 } }), 3);
}

// While a manager can't reach the server, many others log in.
TEST_F(MemberTest, ARepeatedCallCountsOnceWhoeverLogsInMeanwhile)
{
    int paid = 0;
    const Call calls[] { { "POST", "/pay", [&](Session&, const Value&) { return Value(++paid); } } };
    host->add(calls);
    // The answer must be kept both after a few and after many other logins.
    for (const int others : { 30, 130 }) {
        const auto member = connect({});
        const auto pay
            = [&](const Value& session) { return call("/pay", { { "sid", session["sid"] }, { "qid", 7 } }); };
        const auto first = pay(member);
        for (int other = 0; other < others; ++other)
            host->openSession("other" + std::to_string(other));
        auto reconnecting = login(member);
        reconnecting.set("sid", member["sid"]);
        // The first round pays 1 and the second 2. A repeated payment would answer one more than
        // its first answer.
        EXPECT_EQ(pay(connect(reconnecting)), first) << others;
    }
}

// The phone of a manager loses its line before the answer comes, and he goes on with his tablet.
TEST_F(MemberTest, ARepeatedCallCountsOnceThoughAnotherDeviceHasEndedItsSession)
{
    int paid = 0;
    const auto pay = [&](Session& session, const Value&) {
        session.store.save("count", "paid", ++paid);
        return Value(paid);
    };
    const Call calls[] { { "POST", "/pay", pay } };
    host->add(calls);
    const auto phone = connect({});
    call("/pay", { { "sid", phone["sid"] }, { "qid", 7 } });
    for (int other = 0; other < 130; ++other)
        host->openSession("other" + std::to_string(other));
    // The tablet logs in without the phone's sid, so it continues nothing, and its own payment is
    // the second one that counts.
    call("/pay", { { "sid", connect(login(phone))["sid"] }, { "qid", 1 } });
    host->openSession("somebody");
    auto reconnecting = login(phone);
    reconnecting.set("sid", phone["sid"]);
    // The phone repeats number 7 with its old sid. Only the phone's first payment and the tablet's
    // may have counted, which makes 2.
    call("/pay", { { "sid", connect(reconnecting)["sid"] }, { "qid", 7 } });
    EXPECT_EQ(paid, 2);
}

TEST_F(MemberTest, StoresARepeatedActionOnce)
{
    const Call calls[] { { "POST", "/actions",
        [](Session& session, const Value&) { return session.store.list("action", session.memberId); } } };
    host->add(calls);
    const auto sid = connect({})["sid"];
    const auto save = [&](const char* actions) { call("/save", { { "sid", sid }, { "actions", actions } }); };
    save(R"([{"_a":"/share","_d":5,"_t":0}])");
    // An action is the same if _a and _d agree, whatever _t says. The first one here is therefore
    // known already, and the other two make three in all.
    save(R"([{"_a":"/share","_d":5,"_t":9},{"_a":"/share","_d":6},{"_a":"/rate","_d":6}])");
    EXPECT_EQ(call("/actions", { { "sid", sid } }).size(), 3u);

    // Of a member's many actions only the latest ones are kept.
    Value many = Value::list();
    // Sends 2000 actions, from 7000 to 8999. The latest 1000 begin with 8000, which is what the
    // first entry must show.
    for (int time = 7000; time < 9000; ++time)
        many.push({ { "_a", "/share" }, { "_d", time } });
    save(writeJson(many).c_str());
    // An early action with a name of 10,000 characters must leave the kept list as it was.
    save((R"([{"_a":")" + std::string(10'000, 'x') + R"(","_d":1}])").c_str());
    const auto kept = call("/actions", { { "sid", sid } });
    ASSERT_EQ(kept.size(), 1000u);
    EXPECT_EQ(kept[0]["_d"], 8000);
}

TEST_F(MemberTest, RefusesInvalidData)
{
    const auto sid = connect({})["sid"];
    // Empty, cut off, a list, a text and a record with odd keys: valid JSON alone isn't enough to
    // be stored.
    for (const auto* data : { "", "{", "[1]", "\"--delete\"", R"({"list":{"4000000000":1,"--l":1}})" })
        EXPECT_EQ(call("/save", { { "sid", sid }, { "data", data } }), "dataMofidied") << data;
    // None of the refused saves may have left anything behind.
    EXPECT_EQ(call("/load", { { "sid", sid } })["data"], Value::record());
}

TEST_F(MemberTest, AnAccountElsewhereHasOneGame)
{
    const auto first = connect({ { "pseudo", "Ann" } }), second = connect({});
    const auto link = [&](const Value& member, bool override) {
        return call("/linkService",
            { { "sid", member["sid"] }, { "service", "playstore" }, { "login", "p1" }, { "override", override } });
    };
    EXPECT_EQ(link(first, false)["ok"], true);
    // Linking the same account to the same member again is no conflict.
    EXPECT_EQ(link(first, false)["ok"], true);
    const auto taken = link(second, false);
    EXPECT_EQ(taken["ok"], false);
    // The refusal names the member who has the account, with code and name, so that the game can
    // offer to change over to it.
    EXPECT_EQ(taken["c"], first["c"]);
    EXPECT_EQ(taken["name"], "Ann");
    EXPECT_EQ(link(second, true)["ok"], true);
    EXPECT_EQ(call("/load", { { "sid", second["sid"] } })["playstoreId"], "p1");
    // Overriding moves the link. The account must not stay with both members.
    EXPECT_FALSE(call("/load", { { "sid", first["sid"] } }).has("playstoreId"));

    call("/unlinkService", { { "sid", second["sid"] }, { "service", "playstore" } });
    // Once unlinked, the account is free and can be taken without overriding.
    EXPECT_EQ(link(first, false)["ok"], true);
}

TEST_F(MemberTest, TellsTheAgeOfTheAccount)
{
    const auto made = connect({});
    // This is an age in milliseconds and not a date, and a later login doesn't start it again.
    EXPECT_EQ(made["registrationTime"], 0);
    clock.moveTo(8s);
    EXPECT_EQ(call("/load", { { "sid", made["sid"] } })["registrationTime"], 8000);
    EXPECT_EQ(connect(login(made))["registrationTime"], 8000);
}

TEST_F(MemberTest, CountsTheTimeSinceNamedMoments)
{
    const auto sid = connect({})["sid"];
    // A moment that lies 5000 ahead counts as -5000. After 8000 it is 8000 - 5000 = 3000 ago.
    EXPECT_EQ(call("/times", { { "sid", sid }, { "keys", "gift,video" }, { "time", 5000 } })["gift"], -5000);
    clock.moveTo(8s);
    EXPECT_EQ(call("/times", { { "sid", sid } })["video"], 3000);

    std::string many;
    for (int name = 0; name < 1000; ++name)
        many += std::to_string(name) + ",";
    EXPECT_EQ(call("/times", { { "sid", sid }, { "keys", many } }), "request.invalidData");
    // The long list was refused as a whole, so only "gift" and "video" are there.
    EXPECT_EQ(call("/times", { { "sid", sid } }).size(), 2);
}

// If a member could register another member's device, notifications could go to the wrong person.
TEST_F(MemberTest, AMemberRegistersPushTokensOnlyForItsOwnDevice)
{
    const auto one = connect({ { "deviceId", "phone" } }), other = connect({ { "deviceId", "tablet" } });
    const auto tell = [&](const Value& member) {
        return call("/pushToken", { { "sid", member["sid"] }, { "deviceId", "phone" }, { "pushToken", "here" } });
    };
    EXPECT_EQ(tell(one), Value(nullptr));
    // The phone belongs to the first member, so the second can't name it, though the request is
    // otherwise the same.
    EXPECT_EQ(tell(other), "request.invalidData");
}

}
