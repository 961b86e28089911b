#include "TestGame.h"
#include "core/TimeUtils.h"
#include "framework/Member.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/facebook/MiniGameFacebook.h"
#include "framework/facebook/MiniGameRanking.h"
#include "runtime/Form.h"
#include "runtime/Json.h"
#include "server/Web.h"
#include "services/twitter/TwitterAPI.h"
#include "ui/Input.h"

#include <set>

namespace {

// The social network, where the player is "me7": its dialogs say yes, and its graph answers over HTTP.
struct SocialNetwork : FacebookAPI {
    SocialNetwork()
    {
        withFriends = true;
        graphUrl = "http://127.0.0.1:" + std::to_string(web.port());
    }
    bool isAvailable() const override { return true; }
    Promise<Login> login(bool) override
    {
        const Login session { "me7", "t0ken" };
        openSession(session, TimeUtils::now() + 1e12);
        return resolvedWith(session);
    }
    Promise<> withPermissions(std::vector<std::string>) override { return resolvedWith(); }
    Promise<std::vector<std::string>> request(
        std::string message, std::string data, std::vector<std::string> ids) override
    {
        if (data == refused)
            return rejectedWith("refused");
        asked += data + " " + textOf(ids) + " " + message + ";";
        return resolvedWith(ids);
    }
    Promise<Value> share(Post post) override
    {
        asked += "share " + post.title + " " + post.url + " " + post.picture + ";";
        return resolvedWith(Value("post"));
    }
    void receive(const server::Asked& question, const server::Web::Reply& reply)
    {
        const auto fields = readForm(question.body);
        if (fields["method"].text() == "delete")
            deleted.insert(question.path);
        const auto found = graph.find(question.path);
        reply({ .body = found == graph.end() ? "{}" : writeJson(found->second) });
    }
    std::string heard()
    {
        for (const auto& path : std::exchange(deleted, {}))
            asked += "delete " + path + ";";
        return std::exchange(asked, "");
    }

    std::map<std::string, Value> graph;
    std::string refused;
    std::string asked;
    std::set<std::string> deleted; // in any order
    server::Web web { 0,
        [this](const server::Asked& question, const server::Web::Reply& reply) { receive(question, reply); } };
};

struct Twitter : TwitterAPI {
    Promise<> showTweetDialog(const Tweet& tweet) override
    {
        shown = tweet.text + " " + tweet.url;
        return resolvedWith();
    }
    std::string shown;
};

struct FriendsTest : ShownGameTest {
    // Friends help each other with heals, once in ten seconds.
    struct Requests : MiniGameFacebook {
        using MiniGameFacebook::MiniGameFacebook;
        const RequestTypes& requestTypes() override
        {
            static const RequestTypes types { { "heals", { "Help!", "Here you are.", 10s } },
                { "invite", { "Come!", "Come!" } } };
            return types;
        }
    };
    struct Game : MiniGame {
        explicit Game(const Ref<ExternalAPI>& hub)
            : MiniGame(BUILD, hub)
        {
        }
        Ref<MiniGameFacebook> createFacebook() override { return make<Requests>(*this); }
    };
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override
    {
        hub->facebook = network;
        hub->twitter = twitter;
        return make<Game>(hub);
    }

    FriendsTest()
    {
        const auto person = [](const char* id, const char* name) {
            return Value::record({ { "id", id }, { "name", name } });
        };
        network->graph["/v1/me/friends"]
            = { { "data", Value::list({ person("a", "Ann Lee"), person("b", "Bob Ray"), person("c", "Cid Hall") }) } };
        host.config.set("fbGraphPrefix", "/v1");
        start();
        facebook().facebookReconnection();
        program.loop.advance(1s);
        network->heard();
    }

    MiniGameFacebook& facebook() { return *game().facebook; }
    Member& me() { return *game().member->me; }
    Stage& stage() { return *game().display->root()->stage(); }
    static std::string text(const std::string& key) { return "!{" + key + "}"; }
    void press(const std::string& label)
    {
        tap(stage(), label);
        program.loop.advance(1s);
    }
    void goBack()
    {
        program.loop.enter([this] { window.pressKey({ .code = Key::BACK }); });
        program.loop.enter([this] { window.releaseKey({ .code = Key::BACK }); });
        program.loop.advance(1s);
    }
    void receive(const std::vector<std::pair<const char*, const char*>>& requests)
    {
        Value list = Value::list();
        for (const auto& [from, data] : requests)
            list.push({ { "id", std::string(from) + data }, { "data", data },
                { "from", Value::record({ { "id", from }, { "name", from } }) } });
        network->graph["/v1/me/apprequests"] = { { "data", list } };
    }

    Ref<SocialNetwork> network = make<SocialNetwork>();
    Ref<Twitter> twitter = make<Twitter>();
};

TEST_F(FriendsTest, AnswersQuestionsTogetherAndTakesOneGiftAtATime)
{
    receive({ { "a", "ask_heals" }, { "b", "ask_heals" }, { "c", "send_heals" } });
    const auto accept = [this] {
        const auto accepted = facebook().showAcceptRequests();
        program.loop.advance(1s);
        press(text("lib.fb.requests.accept"));
        EXPECT_TRUE(accepted.completed());
        return network->heard();
    };
    EXPECT_EQ(
        accept(), "send_heals a,b Here you are.;delete /v1/aask_heals;delete /v1/bask_heals;delete /v1/csend_heals;");
    const auto sent = host.store().list("action", me().memberId);
    const auto isGift = [](const Value& action) { return action["_a"].text() == "/facebook/confirm"; };
    const auto gift = std::ranges::find_if(sent.items(), isGift);
    ASSERT_NE(gift, sent.items().end());
    EXPECT_EQ((*gift)["from"], Value("c"));
    EXPECT_EQ((*gift)["type"], Value("confirm_heals"));

    receive({ { "c", "send_heals" } });
    EXPECT_EQ(accept(), "") << "too soon";
    program.loop.advance(10s);
    EXPECT_EQ(accept(), "delete /v1/csend_heals;");
}

TEST_F(FriendsTest, WhatCouldNotBeAnsweredStays)
{
    receive({ { "a", "ask_heals" }, { "c", "send_heals" } });
    network->refused = "send_heals";
    const auto accepted = facebook().showAcceptRequests();
    program.loop.advance(1s);
    press(text("lib.fb.requests.accept"));
    EXPECT_TRUE(accepted.rejected());
    EXPECT_EQ(network->heard(), "delete /v1/csend_heals;");
}

TEST_F(FriendsTest, ALaunchCanBringARequestOnce)
{
    game().config.set(
        "query", Value::record({ { "heals_from", "b" }, { "heals_fromName", "Bob" }, { "invite_from", "me7" } }));
    MiniGameFacebook::Requests requests;
    for (int i = 0; i < 2; ++i)
        facebook().addURIRequests(requests);
    ASSERT_EQ(requests.size(), 1);
    EXPECT_EQ(requests[0]->data, "ask_heals");
    EXPECT_EQ(requests[0]->fromName, "Bob");
    EXPECT_EQ(game().config["query"].size(), 0);
}

TEST_F(FriendsTest, AsksThoseWhomThePlayerPicks)
{
    online = false;
    const auto offline = facebook().showSendRequest("ask_heals");
    program.loop.advance(1s);
    EXPECT_TRUE(offline.rejected());
    online = true;
    facebook().showSendRequest("ask_heals");
    program.loop.advance(1s);
    press("Bob Ray"); // not him
    ASSERT_TRUE(find(stage(), text("lib.fb.requests.send") + " (2)"));
    // Who is out of sight is still asked.
    auto& search = *first<Input>(stage());
    search.setText("CID");
    search.signalChange.dispatch();
    program.loop.advance(1s);
    press(text("lib.fb.requests.send") + " (2)");
    EXPECT_EQ(network->heard(), "ask_heals a,c Help!;");

    const auto closed = facebook().showSendRequest("ask_heals");
    program.loop.advance(1s);
    goBack();
    EXPECT_TRUE(closed.rejected());
}

TEST_F(FriendsTest, SharesAsAPostOrAShortMessage)
{
    game().config.set("mainUrl", "http://club/");
    game().config.set("publicUrl", "http://files/");
    const auto open = [this] {
        const auto shared = facebook().showShare({ .type = "match", .uri = "?matchId=5" });
        program.loop.advance(1s);
        return shared;
    };
    const auto posted = open();
    press(text("lib.fb.share"));
    EXPECT_TRUE(posted.value());
    EXPECT_EQ(network->heard(),
        "share !{fb.share.match.postTitle} http://club/?matchId=5 http://files/facebook/share/match.jpg;");
    const auto tweeted = open();
    press(text("lib.fb.tweet"));
    EXPECT_TRUE(tweeted.value());
    EXPECT_EQ(twitter->shown, "!{fb.share.match.tweet} http://club/?matchId=5");
    const auto closed = open();
    goBack();
    EXPECT_FALSE(closed.value());
}

TEST_F(FriendsTest, RanksThePlayerAmongHisFriends)
{
    const auto score = [this](const char* id, int points) {
        host.store().save("facebook", id, id);
        host.store().save("member", id, { { "memberId", id }, { "data", Value::record({ { "best", points } }) } });
    };
    score("a", 50);
    score("b", 30);
    host.store().save("friends", me().memberId, "a,b,stranger");
    const auto rank = [this](double mine, Millis maxAge = MiniGameRanking::UPDATE_DELAY) {
        const auto ranking = game().ranking->getRanking("best", mine, maxAge);
        program.loop.advance(100ms);
        std::string places;
        for (const auto& item : ranking.value().ranking)
            places += item->friend_->firstName() + std::to_string(item->position) + " ";
        const auto& beaten = ranking.value().friendBeaten;
        return places + (beaten ? "beats " + beaten->friend_->firstName() : "");
    };
    EXPECT_EQ(rank(40), "Ann1 me2 Bob3 beats Bob");
    score("b", 45);
    EXPECT_EQ(rank(60), "me1 Ann2 Bob3 beats Ann");
    EXPECT_EQ(rank(60, 0ms), "me1 Ann2 Bob3 ");
    EXPECT_EQ(rank(46), "Ann1 me2 Bob3 ");
    EXPECT_EQ(rank(10), "Ann1 Bob2 me3 ");

    const auto changed = [this] {
        const auto change = game().ranking->checkChanges("best");
        program.loop.advance(100ms);
        return change.resolved();
    };
    EXPECT_TRUE(changed());
    EXPECT_FALSE(changed());
    score("a", 51);
    EXPECT_TRUE(changed());
}

}
