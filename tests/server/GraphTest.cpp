/*
 * Sends forms to a running server's "/graph" paths and checks logins by name, accounts kept from
 * stores that told capitals apart, and friends who answer invitations with gifts. A request starts
 * on the shared transfers, and the loop then runs until it is idle, so the callback has filled the
 * reply before a test reads it. Answers come back as parsed JSON and failures as the bare status
 * number, so one comparison serves for both. The last test also calls "/rest", where a club is
 * linked to the account from the login and sees the same friends.
 */
#include "runtime/Form.h"
#include "runtime/Json.h"
#include "runtime/Transfers.h"
#include "server/host/Host.h"

#include <gtest/gtest.h>

using namespace server;

namespace {

struct GraphTest : testing::Test {
    // Returns the network's answer, or the status.
    Value ask(const std::string& path, const Value& fields = {}) { return ask(path, fields, host); }
    // Takes the server as a parameter, so that a test can ask a second one through the same loop
    // and transfers.
    Value ask(const std::string& path, const Value& fields, const Host& asked)
    {
        return receive({ asked.address() + "/graph" + path, "POST", "", writeForm(fields) });
    }
    // The callbacks write to a local by reference, which relies on runUntilIdle() finishing the
    // transfer before this method returns.
    Value receive(const Transfer& transfer)
    {
        Value reply;
        transfers.start(
            transfer,
            [&](const TransferReply& received) {
                reply = readJson(std::string(received.body.begin(), received.body.end()));
            },
            [&](const TransferFailure& failure) { reply = failure.status; });
        loop.runUntilIdle();
        return reply;
    }

    // The loop is built from the clock, so the clock has to be declared first.
    Clock clock { 1'700'000'000'000 };
    Loop loop { clock };
    Host host { { .files = Folder(FILES), .hasOnePlayer = true } };
    Transfers transfers;
};

TEST_F(GraphTest, KnowsWhoHasLoggedInByHisToken)
{
    const auto logIn = [&](const char* name) { return ask("/login", { { "name", name } }); };
    const auto nameOf = [&](const Value& token) { return ask("/v3.2/me", { { "access_token", token } }); };
    const auto ann = logIn("Ann"), bo = logIn("Bo");
    // Compares the whole record, so a field beyond id and name, such as the token, would fail
    // here.
    EXPECT_EQ(nameOf(ann["token"]), Value::record({ { "id", ann["id"] }, { "name", "Ann" } }));
    EXPECT_EQ(nameOf(bo["token"])["name"], "Bo");
    // A second login under the same name gives the same id and token instead of a new account.
    EXPECT_EQ(logIn("Ann"), ann);
    EXPECT_EQ(nameOf("guessed"), 400);
    EXPECT_EQ(nameOf(""), 400);
    // A picture on another web site would send this request.
    EXPECT_EQ(receive({ host.address() + "/graph/login?name=Cy", "GET" }), 400);
    // On a server for many, anybody could log in under any name.
    const Host forMany { { .files = Folder(FILES) } };
    EXPECT_EQ(ask("/login", { { "name", "Ann" } }, forMany), 404);
}

// Earlier versions distinguished capitals.
TEST_F(GraphTest, FormerAccountsStayTheirOwnersAccounts)
{
    const auto logIn = [&](const char* name) { return ask("/login", { { "name", name } })["id"].toText(); };
    // Writes the three records by which an account is found: by its id, by its name and by its
    // token. With id "2" the token is "t2".
    const auto keep = [&](const char* name, const char* id) {
        host.store().save("account", id, { { "id", id }, { "name", name }, { "token", std::string("t") + id } });
        host.store().save("accountName", name, id);
        host.store().save("accountToken", std::string("t") + id, id);
    };
    keep("Ann", "1");
    keep("ann", "2");
    keep("Bo", "3");
    // An exact spelling comes first, so "ann" and "Ann" stay two accounts. "bo" has no record of
    // its own and finds "Bo", and of a new name both spellings lead to one account.
    EXPECT_EQ(logIn("ann"), "2");
    EXPECT_EQ(logIn("Ann"), "1");
    EXPECT_EQ(logIn("bo"), "3");
    EXPECT_EQ(logIn("Cy"), logIn("cy"));
}

// An invited friend founds a club, and sends a gift that counts once.
TEST_F(GraphTest, FriendsAnswerInvitationsAndSendGifts)
{
    // The transfer itself is a POST in each case; the form's "method" field says which method is
    // meant, and is filled in where a caller leaves it out.
    const auto call = [&](const std::string& path, Value fields) {
        if (!fields.has("method"))
            fields.set("method", "POST");
        Value reply;
        transfers.start({ host.address() + "/rest" + path, "POST", "", writeForm(fields) },
            [&](const TransferReply& received) {
                reply = readJson(std::string(received.body.begin(), received.body.end()))["data"];
            },
            {});
        loop.runUntilIdle();
        return reply;
    };
    const auto account = ask("/login", { { "name", "Ann" } });
    const auto asAnn = [&](const char* path, Value fields = Value::record()) {
        fields.set("access_token", account["token"]);
        return ask(path, fields);
    };
    const auto sid = call("/connect", { { "deviceId", "mine" } })["sid"];
    call("/linkService", { { "sid", sid }, { "service", "facebook" }, { "login", account["id"] } });
    const auto list = [&](const char* path) { return asAnn(path)["data"]; };
    const auto clubs = [&] { return call("/teams/friends", { { "sid", sid }, { "method", "GET" } })["list"].size(); };

    // Without the permission granted next, the list of friends is empty.
    EXPECT_EQ(list("/me/friends").size(), 0u);
    asAnn("/me/permissions", { { "method", "post" }, { "permissions", "email,user_friends" } });
    const Value invited = list("/me/invitable_friends")[0];
    const auto playing = list("/me/friends").size();
    EXPECT_EQ(playing, 3u);
    EXPECT_EQ(list("/me/apprequests").size(), 0u);
    asAnn("/me/apprequests", { { "method", "post" }, { "to", invited["id"] }, { "data", "ask_invite" } });
    // The friend's answer is looked for after the clock has moved. The 3 friends are then 4, for
    // the network as well as for the linked club.
    clock.moveTo(1min);
    EXPECT_EQ(list("/me/friends").size(), playing + 1);
    EXPECT_EQ(clubs(), playing + 1);

    const Value requests = list("/me/apprequests");
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0]["data"], "ask_heals");
    EXPECT_EQ(requests[1]["data"], "send_heals");
    EXPECT_EQ(requests[1]["from"], invited);
    const auto heals = [&] { return call("/teams", { { "sid", sid }, { "method", "GET" } })["heals"].number(); };
    const double before = heals();
    // Confirms one request twice with different "_d" values, so the second isn't a mere repetition
    // of the first action. Heals still rise by 5 and not by 10.
    for (const int date : { 1, 2 }) {
        const Value action { { "_a", "/facebook/confirm" }, { "_d", date }, { "id", requests[1]["id"] },
            { "type", "confirm_heals" } };
        call("/save", { { "sid", sid }, { "actions", writeJson(std::vector<Value> { action }) } });
    }
    EXPECT_EQ(heals(), before + 5);
    EXPECT_EQ(list("/me/apprequests").size(), 1u);
}

}
