/*
 * Checks how the game treats friends from the social network: which of their requests stay open,
 * and how clubs are linked to them. The first test answers the network's calls from prepared
 * replies, which must be in place before the login. The second one changes the member's friends
 * directly and dispatches the signal that the game listens to.
 */
#include "ClubTest.h"
#include "GroundsTest.h"
#include "SocialNetwork.h"
#include "framework/Member.h"
#include "framework/MiniGameMember.h"
#include "game/facebook/CFacebook.h"
#include "services/facebook/FacebookFriend.h"

// An invited or challenged player is here already, so only heals wait for an answer.
TEST_F(ClubTest, FriendsWhoInviteNeedNoAnswer)
{
    SocialGraph graph;
    const auto network = make<FacebookAPIAndroid>(make<SocialExtension>(), "1", "club", "/v1", graph.address);
    main->external().facebook = network;
    graph.replies["/v1/me"] = { { "id", "7" } };
    Value list = Value::list();
    // The id of each request equals its kind, so the paths of the calls below tell which kind was
    // deleted.
    for (const auto* kind : { "ask_invite", "send_heals", "ask_challenge", "ask_heals" })
        list.push(
            { { "id", kind }, { "data", kind }, { "from", Value::record({ { "id", "a" }, { "name", "Ann" } }) } });
    graph.replies["/v1/me/apprequests"] = { { "data", list } };
    network->login(false);
    program.loop.runUntilIdle();
    graph.heard();

    const auto pending = main->cfacebook->getPendingRequests();
    program.loop.runUntilIdle();
    std::string waiting;
    // The remaining requests keep the order in which the network listed them.
    for (const auto& request : pending.value())
        waiting += request->data + " ";
    EXPECT_EQ(waiting, "send_heals ask_heals ");
    for (const auto* forgotten : { "/v1/ask_invite?method=delete", "/v1/ask_challenge?method=delete" })
        EXPECT_NE(graph.asked.find(forgotten), std::string::npos) << graph.asked;
}

// The clubs are known from the moment that the player links his account, not only after the next start.
TEST_F(GroundsTest, ThePlayerKnowsTheClubsOfHisFriends)
{
    start();
    // The club arrives before the friend is known, so it has just the facebookId to be matched by
    // later.
    const auto club = main().cteam->handleTeam({ { "teamId", 77 }, { "facebookId", "a" } });
    EXPECT_FALSE(club->facebookFriend);
    const auto ann = make<FacebookFriend>();
    ann->id = "a";
    auto& me = *main().member->me;
    me.facebookFriends = { ann };
    // Filling the list alone tells nobody. The signal makes the game search the clubs it already
    // holds and link this same object.
    me.signalChanged.dispatch();
    EXPECT_EQ(club->facebookFriend, ann);
}
