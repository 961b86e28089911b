#include "Page.h"
#include "SocialNetwork.h"
#include "TestProgram.h"
#include "core/TimeUtils.h"
#include "runtime/gpu/Bitmap.h"
#include "web/FacebookAPIWeb.h"

#include <gtest/gtest.h>

using namespace web;

namespace {

struct FacebookTest : testing::Test {
    FacebookTest()
    {
        graph.replies["/v3/me"] = { { "id", "7" }, { "name", "Ann" } };
        // Makes a login ask for user_friends besides email.
        facebook->withFriends = true;
    }
    // Returns the result, or the code of the failure.
    template <class T> std::string outcome(const Promise<T>& promise)
    {
        // Runs the loop until nothing is left to do. A promise that is still open then waits for
        // something the test has not supplied.
        program.loop.runUntilIdle();
        EXPECT_TRUE(promise.completed());
        if (promise.rejected())
            return promise.failure().code();
        // Decided at compile time, since a promise of void has no value that could be turned into
        // text.
        if constexpr (std::same_as<T, FacebookAPI::Login>)
            return promise.value().id + " " + promise.value().token;
        else if constexpr (std::is_void_v<T>)
            return "done";
        else
            return textOf(promise.value());
    }

    TestProgram program { 1.8e12 };
    SocialGraph graph;
    Ref<SocialExtension> extension = make<SocialExtension>();
    // Declared after the extension and the graph, because it is built from both.
    Ref<FacebookAPI> facebook = make<FacebookAPIAndroid>(extension, "1", "club", "/v3", graph.address);
};

TEST_F(FacebookTest, LogsInOnceAndForgetsThePlayerWhoLeft)
{
    // Without a session the call fails before the graph is asked.
    EXPECT_EQ(outcome(facebook->getInfo()), "session_expired");
    EXPECT_EQ(graph.heard(), "");
    EXPECT_EQ(outcome(facebook->login(false)), "7 t0ken");
    EXPECT_EQ(extension->heard(), "login email,user_friends;");
    EXPECT_EQ(graph.heard(), "/v3/me?fields=id%2Cname%2Cverified%2Ccurrency%2Clocale;");
    // A valid session answers further logins by itself, whatever their argument, so neither the
    // extension nor the graph hears of them.
    EXPECT_EQ(outcome(facebook->login(false)), "7 t0ken");
    EXPECT_EQ(outcome(facebook->login(true)), "7 t0ken");
    EXPECT_EQ(extension->heard() + graph.heard(), "");

    facebook->logout();
    EXPECT_FALSE(facebook->isSessionValid());
    extension->next = { .text = "0ther", .userId = "8" };
    graph.replies["/v3/me"] = { { "id", "8" } };
    EXPECT_EQ(outcome(facebook->login(false)), "8 0ther");

    // Another player has logged in to the network meanwhile.
    extension->current = { .text = "th1rd", .userId = "9" };
    // The session of player 8 is still there but no longer fits the extension's current token, so
    // it must not be reused.
    graph.replies["/v3/me"] = { { "id", "9" } };
    EXPECT_EQ(outcome(facebook->login(false)), "9 th1rd");
    for (const auto& token : graph.tokens)
        EXPECT_EQ(Log::traces().find(token), std::string::npos);
}

TEST_F(FacebookTest, AsksAgainWhenTheNetworkRefusesTheLogin)
{
    extension->current = { .text = "old", .userId = "7" };
    // The extension still has a token, but the graph has no reply for it. That leads to a new
    // login, which the player then refuses.
    graph.replies.clear();
    extension->refuses = true;
    EXPECT_EQ(outcome(facebook->login(false)), "cancelled");
    EXPECT_EQ(extension->heard(), "login email,user_friends;");
}

TEST_F(FacebookTest, AnExpiringSessionIsNone)
{
    // Five minutes are kept in reserve: a session with exactly 5 min left is over, one with a
    // millisecond more is valid.
    for (const auto& [left, isValid] : { std::pair(Millis(5min), false), std::pair(Millis(5min + 1ms), true) }) {
        // Otherwise a session that is still valid would answer the login, and the new expiry would
        // not be taken up.
        facebook->logout();
        extension->next.expiry = TimeUtils::now() + left.count();
        outcome(facebook->login(true));
        EXPECT_EQ(facebook->isSessionValid(), isValid);
    }
}

TEST_F(FacebookTest, FindsFriends)
{
    extension->next.permissions.push_back("user_friends");
    outcome(facebook->login(false));
    graph.heard();
    // The picture's data is a text where an object is expected. The friend must still be listed,
    // with an empty picture.
    graph.replies["/v3/me/friends"]
        = { { "data", Value::list({ { { "id", "1" }, { "name", "Bo Lee" }, { "picture", { { "data", "x" } } } } }) } };
    graph.replies["/v3/me/invitable_friends"] = { { "data",
        Value::list({ { { "id", "2" }, { "picture", { { "data", { { "url", "http://a/b.jpg" } } } } } } }) } };
    const auto all = facebook->getFriends();
    // A list of friends has no text form here, so the promise is turned into one of a plain 0. A
    // failure still comes through with its code.
    outcome(all.using_(0));
    ASSERT_EQ(all.value().size(), 2);
    EXPECT_EQ(all.value()[0]->toString(), "[FacebookFriend id=1, name=Bo Lee, isAppUser=true]");
    EXPECT_EQ(all.value()[0]->picture, "");
    // Those who play already come first, and those who can merely be invited follow.
    EXPECT_EQ(all.value()[1]->picture, "http://a/b.jpg");
    EXPECT_FALSE(all.value()[1]->isAppUser);
    graph.heard();
    // With true, just the friends who use the app are asked for, in a single request.
    outcome(facebook->getFriends(true).using_(0));
    EXPECT_EQ(graph.heard(), "/v3/me/friends?fields=id%2Cname%2Cpicture%2Cis_verified&limit=1000;");
    facebook->withFriends = false;
    // Gives a result rather than a failure, and the graph is not asked.
    EXPECT_EQ(outcome(facebook->getFriends().using_(0)), "0");
    EXPECT_EQ(graph.heard(), "");
}

TEST_F(FacebookTest, GivesEachRequestOnce)
{
    outcome(facebook->login(false));
    graph.heard();
    const auto request = [](const char* id, const char* data, const char* from) -> Value {
        return { { "id", id }, { "data", data }, { "from", { { "id", from } } } };
    };
    // Request 2 has the data and the sender of request 1, so it is left out and deleted at the
    // network. Request 3 has another sender. Requests 4 and 5 are alike too, but without data they
    // do not count as duplicates.
    graph.replies["/v3/me/apprequests"] = { { "data",
        Value::list({ request("1", "ask_heals", "5"), request("2", "ask_heals", "5"), request("3", "ask_heals", "6"),
            request("4", "", "5"), request("5", "", "5") }) } };
    const auto requests = facebook->getRequests();
    outcome(requests.using_(0));
    std::string ids;
    for (const auto& each : requests.value())
        ids += each->id;
    EXPECT_EQ(ids, "1345");
    EXPECT_EQ(graph.heard(), "/v3/me/apprequests;/v3/2?method=delete;");
}

TEST_F(FacebookTest, ShowsTheNetworksDialogs)
{
    std::vector<std::string> ids;
    for (int i = 0; i < 80; ++i)
        ids.push_back(std::to_string(i));
    EXPECT_EQ(outcome(facebook->request("Hi", "ask_heals", ids).using_(0)), "facebook.sessionExpired");
    outcome(facebook->login(false));
    extension->heard();
    // Of the 80 receivers the dialog gets 50, and no second dialog follows for the other 30.
    outcome(facebook->request("Hi", "ask_heals", ids).using_(0));
    outcome(facebook->request("Hi", "ask_heals", { "1", "2" }).using_(0));
    EXPECT_EQ(outcome(facebook->share({ .title = "T", .url = "u", .to = { "1", "2" }, .ref = "r" })), "post");
    // Leaves no entry in what the extension heard, as email is held already. Further down
    // user_friends is missing, so the player is asked and refuses.
    outcome(facebook->withPermissions({ "email" }));
    EXPECT_EQ(extension->heard(), "request 50 Hi ask_heals;request 2 Hi ask_heals;share u r 1,2;");
    extension->refuses = true;
    EXPECT_EQ(outcome(facebook->request("Hi", "ask_heals", ids).using_(0)), "cancelled");
    EXPECT_EQ(outcome(facebook->withPermissions({ "email", "user_friends" })), "cancelled");

    int heard = 0;
    Scope scope;
    facebook->signalRequestReceived.listen(scope, [&] { ++heard; });
    extension->signalRequested.dispatch();
    EXPECT_EQ(heard, 1);
}

TEST_F(FacebookTest, TellsStoriesUntilTheyAreRefused)
{
    extension->next.permissions.push_back("publish_actions");
    outcome(facebook->login(false));
    graph.heard();
    const FacebookAPI::Story story { .title = "Cup", .action = "win", .object = "cup" };
    // The permission alone is not enough. Stories stay off until the setting below is turned on.
    EXPECT_EQ(outcome(facebook->openGraph(story)), "facebook.openGraphDisabled");
    facebook->requestPublishActionsOnShare = true;
    // A story takes two steps: the object is created first, and its id 9 is then sent with the
    // action as "cup=9".
    graph.replies["/v3/me/objects/club:cup"] = { { "id", "9" } };
    graph.replies["/v3/me/club:win"] = { { "id", "10" } };
    EXPECT_EQ(outcome(facebook->openGraph(story)), R"({"id":"10"})");
    EXPECT_TRUE(graph.heard().ends_with("/v3/me/club:win?cup=9&method=post;"));
    graph.replies.clear();
    // Fails because the graph has no replies any more. From then on stories are turned off, and
    // the next one is not even tried.
    outcome(facebook->openGraph(story));
    EXPECT_EQ(outcome(facebook->openGraph(story)), "facebook.openGraphDisabled");
    // Stories are still off here, so this shows that the app's name is checked first.
    facebook->appName = "";
    EXPECT_EQ(outcome(facebook->openGraph(story)), "facebook.invalidAppId");
}

TEST_F(FacebookTest, LeavesItsDialogsToThePage)
{
    const auto page = make<Page>();
    facebook = make<FacebookAPIWeb>(make<JSBridge>(page), "1", "club", "/v3", graph.address);
    EXPECT_EQ(outcome(facebook->share({})), "session_expired");
    // The page can answer just one login. The later call cancels the earlier one and gets the
    // answer.
    const auto first = facebook->login(false), second = facebook->login(true);
    EXPECT_EQ(decodeUri(page->heard()),
        "javascript:ex.facebook.login(false);void(0);;javascript:ex.facebook.login(true);void(0);;");
    page->callBack(
        "facebookLoginSuccessCallback", { { "accessToken", "t" }, { "userID", "7" }, { "expiresIn", "3600" } });
    EXPECT_EQ(outcome(first), "cancelled");
    EXPECT_EQ(outcome(second), "7 t");
    EXPECT_TRUE(facebook->isSessionValid());
    // 3600 s are 60 min, and with 5 min in reserve the session is valid for 55. At 56 it is over.
    program.loop.advance(56min);
    EXPECT_FALSE(facebook->isSessionValid());
    page->callBack(
        "facebookLoginSuccessCallback", { { "accessToken", "t" }, { "userID", "7" }, { "expiresIn", "3600" } });

    // Nothing is granted yet, so the page has to ask the player.
    graph.replies["/v3/me/permissions"] = { { "data", Value::list() } };
    const auto asked = facebook->withPermissions({ "email" });
    program.loop.runUntilIdle();
    EXPECT_NE(page->heard(), "");
    graph.replies["/v3/me/permissions"]
        = { { "data", Value::list({ { { "permission", "email" }, { "status", "granted" } } }) } };
    page->callBack(
        "facebookLoginSuccessCallback", { { "accessToken", "t" }, { "userID", "7" }, { "expiresIn", "3600" } });
    // The first call ends with the page's answer. The second finds email granted at the graph and
    // leaves the page alone.
    EXPECT_EQ(outcome(asked) + outcome(facebook->withPermissions({ "email" })), "donedone");
    EXPECT_EQ(page->heard(), "");

    const auto sent = facebook->request("Hi", "ask_heals", { "1", "2" });
    program.loop.advance(1ms);
    EXPECT_EQ(page->heard(), R"(ex.facebook.request(["Hi","ask_heals","1,2"]);)");
    // Names one of the two receivers. The result follows this answer, not what was asked for.
    page->callBack("facebookRequestSuccessCallback", { { "to", Value::list({ "1" }) } });
    EXPECT_EQ(outcome(sent), "1");
    // The callback does not say which share it belongs to, so it goes to the later one.
    const auto shared = facebook->share({ .title = "T" }), failed = facebook->share({ .title = "T" });
    page->callBack("facebookShareErrorCallback", { { "error_code", 4201 } });
    EXPECT_EQ(outcome(failed), "cancelled");

    std::string heard;
    Scope scope;
    facebook->signalRequestReceived.listen(scope, [&] { heard += "request "; });
    facebook->signalUrlChanged.listen(scope, [&](const std::string& path) { heard += path + " "; });
    // A path with request_ids announces a request before the change of address. The next path has
    // none and announces just the change.
    page->callBack("facebookUrlCallback", { { "path", "/a?request_ids=1" } });
    page->callBack("facebookUrlCallback", { { "path", "/b" } });
    EXPECT_EQ(heard, "request /a?request_ids=1 /b ");
    facebook->dispose();
    facebook = nullptr;
    // The page outlives the API and may still call. Nothing is checked afterwards: the call just
    // has to come to nothing.
    page->callBack("facebookUrlCallback", { { "path", "/c" } });
}

}
