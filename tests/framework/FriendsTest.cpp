/*
 * Drives the requests, shares and rankings between friends through the game's dialogs on the
 * stage, while the social network and its own dialogs are played by test objects that record what
 * they are asked. The fixture logs the player in as "7" with three friends, a, b and c; receive
 * sets the list of waiting requests, and accept opens the dialog, presses its button and reports
 * the effects as one string. The graph, the network's dialogs and the Twitter object belong to the
 * fixture, so they outlast a restart of the game.
 */
#include "SocialNetwork.h"
#include "TestGame.h"
#include "framework/Member.h"
#include "framework/MiniGameAuthentificator.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "framework/facebook/MiniGameFacebook.h"
#include "framework/facebook/MiniGameRanking.h"
#include "services/twitter/TwitterAPI.h"
#include "ui/Input.h"

namespace {

struct Twitter : TwitterAPI {
    Promise<bool> showTweetDialog(const Tweet& tweet) override
    {
        shown = tweet.text + " " + tweet.url;
        return resolvedWith(true);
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
    // Runs at each start: the game gets a new network object, but the same graph and dialogs as
    // before.
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override
    {
        const auto network = make<FacebookAPIAndroid>(dialogs, "1", "club", "/v1", graph.address);
        network->withFriends = true;
        hub->facebook = network;
        hub->twitter = twitter;
        return make<Game>(hub);
    }

    FriendsTest()
    {
        const auto person
            = [](const char* id, const char* name) { return Value::record({ { "id", id }, { "name", name } }); };
        dialogs->next.permissions.push_back("user_friends");
        graph.replies["/v1/me"] = person("7", "Gina");
        graph.replies["/v1/me/invitable_friends"] = Value::record();
        graph.replies["/v1/me/friends"]
            = { { "data", Value::list({ person("a", "Ann Lee"), person("b", "Bob Ray"), person("c", "Cid Hall") }) } };
        host.config.set("fbGraphPrefix", "/v1");
        start();
        facebook().facebookReconnection();
        program.loop.advance(1s);
        dialogs->heard();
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
    // Replaces the whole list. The sender's id also serves as the request's id, so a deletion of
    // "/v1/a" means the request from a.
    void receive(const std::vector<std::pair<const char*, const char*>>& requests)
    {
        Value list = Value::list();
        for (const auto& [from, data] : requests)
            list.push(
                { { "id", from }, { "data", data }, { "from", Value::record({ { "id", from }, { "name", from } }) } });
        graph.replies["/v1/me/apprequests"] = { { "data", list } };
    }
    // Accepts all requests. Returns what the manager sends in reply, and the ids of the requests that the network
    // deletes.
    std::string accept()
    {
        accepted = facebook().showAcceptRequests();
        program.loop.advance(1s);
        graph.heard();
        press(text("lib.fb.requests.accept"));
        std::string forgotten;
        for (const auto* id : { "a", "b", "c" })
            if (graph.asked.find(std::string("/v1/") + id + "?method=delete") != std::string::npos)
                forgotten += id;
        return dialogs->heard() + forgotten;
    }

    SocialGraph graph;
    Ref<SocialExtension> dialogs = make<SocialExtension>();
    std::optional<Promise<>> accepted;
    Ref<Twitter> twitter = make<Twitter>();
};

// Two friends ask for heals and a third sends some. One dialog answers both, the gift becomes an
// action on the server, and a second gift within the ten seconds of its type has to wait.
TEST_F(FriendsTest, AnswersAllFriendsAtOnceAndAcceptsOneGiftAtATime)
{
    receive({ { "a", "ask_heals" }, { "b", "ask_heals" }, { "c", "send_heals" } });
    // Traced: two receivers, the answer of the type, the data "send_heals", then the deleted
    // requests of a, b and c.
    EXPECT_EQ(accept(), "request 2 Here you are. send_heals;abc");
    EXPECT_TRUE(accepted->resolved());
    const auto sent = host.store().list("action", me().memberId);
    const auto isGift = [](const Value& action) { return action["_a"].text() == "/facebook/confirm"; };
    const auto gift = std::ranges::find_if(sent.items(), isGift);
    ASSERT_NE(gift, sent.items().end());
    EXPECT_EQ((*gift)["from"], Value("c"));
    EXPECT_EQ((*gift)["type"], Value("confirm_heals"));

    receive({ { "c", "send_heals" } });
    EXPECT_EQ(accept(), "") << "too soon";
    // accept itself advances two seconds, less than the delay of ten, so the gift is refused until
    // this wait.
    program.loop.advance(10s);
    EXPECT_EQ(accept(), "c");
}

// The second call comes while the first dialog is open. By then a still waits and b is new: a must
// be answered once and deleted, and b must stay for a later dialog. With the key no answer is
// sent, yet a is deleted too.
TEST_F(FriendsTest, TwoCallsAcceptEachRequestOnceAndKeepLaterOnes)
{
    for (const bool isClosed : { false, true }) {
        receive({ { "a", "ask_heals" } });
        const auto first = facebook().showAcceptRequests();
        program.loop.advance(1s);
        receive({ { "a", "ask_heals" }, { "b", "ask_heals" } });
        const auto second = facebook().showAcceptRequests();
        program.loop.advance(1s);
        graph.heard();
        if (isClosed)
            goBack();
        else
            press(text("lib.fb.requests.accept"));
        EXPECT_TRUE(first.completed() && second.completed());
        EXPECT_EQ(dialogs->heard(), isClosed ? "" : "request 1 Here you are. send_heals;");
        EXPECT_NE(graph.asked.find("/v1/a?method=delete"), std::string::npos);
        EXPECT_EQ(graph.asked.find("/v1/b?method=delete"), std::string::npos);
    }
}

TEST_F(FriendsTest, AGiftStaysIfAKeyClosesItsDialogUnseen)
{
    receive({ { "c", "send_heals" } });
    const auto offered = facebook().showAcceptRequests();
    // So early the button exists, but the player can hardly have seen it. Closing now must reject
    // and keep the gift, unlike in the test above, where a full second passes and the request
    // goes.
    program.loop.advance(100ms);
    ASSERT_TRUE(find(stage(), text("lib.fb.requests.accept")));
    graph.heard();
    goBack();
    EXPECT_TRUE(offered.rejected());
    EXPECT_EQ(graph.asked.find("/v1/c?method=delete"), std::string::npos);
}

// The refused answer keeps a out of the deleted ones, while the gift of c needs no answer and is
// taken. The promise still fails, which tells the caller that something is left.
TEST_F(FriendsTest, ARequestThatCouldNotBeAnsweredStays)
{
    receive({ { "a", "ask_heals" }, { "c", "send_heals" } });
    dialogs->refuses = true;
    EXPECT_EQ(accept(), "request 1 Here you are. send_heals;c");
    EXPECT_TRUE(accepted->rejected());
}

TEST_F(FriendsTest, ALaunchCanBringARequestOnce)
{
    // The parameters name a type and a sender: "heals_from" with b gives "ask_heals" from him. "7"
    // is the player's own id, and no request from it is expected. The query is emptied, so the
    // second call adds nothing.
    game().config.set(
        "query", Value::record({ { "heals_from", "b" }, { "heals_fromName", "Bob" }, { "invite_from", "7" } }));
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
    press("Bob Ray"); // deselects him
    ASSERT_TRUE(find(stage(), text("lib.fb.requests.send") + " (2)"));
    // A selected friend whom the search hides is asked, too.
    auto& search = *first<Input>(stage());
    // Matches Cid in spite of the capitals and hides Ann, whose selection has to stay in the
    // count.
    search.setText("CID");
    search.signalChange.dispatch();
    program.loop.advance(1s);
    press(text("lib.fb.requests.send") + " (2)");
    EXPECT_EQ(dialogs->heard(), "request 2 Help! ask_heals;");

    const auto closed = facebook().showSendRequest("ask_heals");
    program.loop.advance(1s);
    goBack();
    EXPECT_TRUE(closed.rejected());
}

TEST_F(FriendsTest, SharesAsAPostOrAShortMessage)
{
    game().config.set("mainUrl", "http://club/");
    const auto open = [this] {
        const auto shared = facebook().showShare({ .type = "match", .uri = "?matchId=5" });
        program.loop.advance(1s);
        return shared;
    };
    const auto posted = open();
    press(text("lib.fb.share"));
    EXPECT_TRUE(posted.value());
    EXPECT_EQ(dialogs->heard(), "share http://club/?matchId=5  ;");
    const auto tweeted = open();
    press(text("lib.fb.tweet"));
    EXPECT_TRUE(tweeted.value());
    EXPECT_EQ(twitter->shown, "!{fb.share.match.tweet} http://club/?matchId=5");
    // Closing gives false here, whereas the dialog for sending requests rejects.
    const auto closed = open();
    goBack();
    EXPECT_FALSE(closed.value());
}

TEST_F(FriendsTest, AsksNothingMoreOnceTheShareDialogIsClosed)
{
    // Without an id the share has to link the account first, and that answer comes after three
    // seconds. The player closes the dialog about one second after the press: the link is still
    // kept, but no share may open.
    game().member->setAccount("facebookId", "");
    host.cause({ .path = "/linkService", .times = 1, .late = 3s });
    facebook().showShare({ .type = "match" });
    program.loop.advance(1s);
    press(text("lib.fb.share"));
    goBack();
    program.loop.advance(5s);
    EXPECT_EQ(me().facebookId, "7");
    EXPECT_EQ(dialogs->heard().find("share"), std::string::npos);
}

TEST_F(FriendsTest, ASignOutLastsOnThisDevice)
{
    game().server->authentificator->unlinkFacebook();
    program.loop.advance(1s);
    press("Ok");
    EXPECT_EQ(me().facebookId, "");
    // Neither a reload nor a restart may bring the id back from the server; that takes the
    // explicit reconnection below.
    game().member->reload();
    program.loop.advance(1s);
    EXPECT_EQ(me().facebookId, "") << "the server knows him still";
    Roots::current().shutdown();
    program.loop.advance(1s);
    start();
    EXPECT_EQ(me().facebookId, "");
    facebook().facebookReconnection();
    program.loop.advance(1s);
    EXPECT_EQ(me().facebookId, "7");
}

TEST_F(FriendsTest, RanksThePlayerAmongHisFriends)
{
    const auto score = [this](const char* id, int points) {
        host.store().save("facebook", id, id);
        host.store().save("member", id, { { "memberId", id }, { "data", Value::record({ { "best", points } }) } });
    };
    score("a", 50);
    score("b", 30);
    // The stranger has no member on the server and appears in no ranking below.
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
    // A friend is beaten when the player's score passes his since the call before: 40 passes Bob's
    // 30, then 60 passes Ann's 50. An equal or lower score beats nobody.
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
    // Resolves at the first look and after a friend's score has changed, here from 50 to 51; with
    // no change in between it doesn't.
    EXPECT_TRUE(changed());
    EXPECT_FALSE(changed());
    score("a", 51);
    EXPECT_TRUE(changed());
}

}
