/*
 * Checks how a club's plays and game plans are changed, limited and used in a match. Plays belong
 * to a plan, which the requests call a group. A play or plan that is sent with the id 0 is added,
 * and one with a known id is changed. Replies show what the server has kept, which may differ from
 * what was sent, so the tests compare both. The last test plays friendlies and reads from the
 * comments which play was called.
 */
#include "ClubTest.h"

#include <algorithm>
#include <string>

struct PlaybookTest : ClubTest {
    Value plans() { return call("GET", "/strategy"); }
    Value save(const Value& strategy) { return call("POST", "/strategy", "strategy=" + writeJson(strategy)); }
};

TEST_F(PlaybookTest, AChangedStandardPlayBecomesTheClubsOwn)
{
    const Value offered = plans();
    ASSERT_EQ(offered["groups"].size(), 1);
    ASSERT_EQ(offered["strategies"].size(), 6);
    // Standard plays have negative ids. The club's own ones are positive, as the next check shows.
    EXPECT_EQ(offered["strategies"][1]["strategyId"], Value(-2));

    EXPECT_GT(call("POST", "/strategy/enable", "strategyId=-2&enabled=false")["strategyId"].number(), 0);
    // The changed play has taken the place of the standard one, so the old id leads nowhere. The
    // list still has six plays, with this one in its former position.
    EXPECT_EQ(call("POST", "/strategy/enable", "strategyId=-2&enabled=false"), Value("strategy.notFound"));
    const Value changed = plans()["strategies"];
    ASSERT_EQ(changed.size(), 6);
    EXPECT_EQ(changed[1]["name"], offered["strategies"][1]["name"]);
    EXPECT_FALSE(changed[1]["enabled"].flag());
}

TEST_F(PlaybookTest, CorrectsOrRefusesPlaysThatCannotBePlayed)
{
    Value drawn = plans()["strategies"][0];
    drawn.set("strategyId", 0);
    // Wrong on purpose: a start far from the line and a run that ends outside the field.
    drawn.at("me").at(0) = { { "x0", 99 }, { "y0", 1 }, { "xf", 1e9 }, { "yf", -5 } };
    const Value kept = save(drawn);
    EXPECT_GT(kept["strategyId"].number(), 0);
    // In an attack this player is put back to 48, 16, and the end of his run is brought to the
    // edges at 100 and 0.
    EXPECT_EQ(kept["me"][0], Value::record({ { "x0", 48 }, { "y0", 16 }, { "xf", 100 }, { "yf", 0 } }));

    drawn.set("type", "D1");
    // The same drawing as a defence keeps its start, but the end of the run is dropped.
    EXPECT_EQ(save(drawn)["me"][0], Value::record({ { "x0", 99 }, { "y0", 1 } }));
    drawn.set("type", "X1");
    EXPECT_EQ(save(drawn), Value("request.invalidData"));
    // Back to a valid type, so that the unknown group is the only reason to refuse.
    drawn.set("type", "D1");
    drawn.set("groupId", 7);
    EXPECT_EQ(save(drawn), Value("strategy.groupNotFound"));

    const Value group = call("POST", "/strategy/group",
        R"(group={"groupId":0,"name":"Lead","enabled":true,"data":{"winning":1,"passRisk":50,"quarter":9,"other":1}})");
    EXPECT_GT(group["groupId"].number(), 1);
    // A new plan isn't switched on by its own request. Of its data, 1 stays, a passRisk of 50
    // comes down to 1, a quarter of 9 becomes -1 and an unknown field is left out.
    EXPECT_FALSE(group["enabled"].flag());
    EXPECT_EQ(group["data"]["winning"], Value(1));
    EXPECT_EQ(group["data"]["passRisk"], Value(1));
    EXPECT_EQ(group["data"]["quarter"], Value(-1));
    EXPECT_FALSE(group["data"].has("other"));
}

// The manager may still be asked on another device whether to delete the former play or plan.
TEST_F(PlaybookTest, NoIdIsGivenTwice)
{
    Value play = plans()["strategies"][0];
    play.set("strategyId", 0);
    const auto draw = [&] { return save(play)["strategyId"]; };
    const auto plan
        = [&] { return call("POST", "/strategy/group", R"(group={"groupId":0,"name":"Lead"})")["groupId"]; };
    const Value formerPlay = draw(), formerPlan = plan();
    call("DELETE", "/strategy", "strategyId=" + formerPlay.toText());
    call("DELETE", "/strategy/group", "groupId=" + formerPlan.toText());
    // The deleted play was the newest. Taking the highest id in use plus one would hand out its id
    // again, and a late request to delete would then hit the new play.
    EXPECT_NE(draw(), formerPlay);
    EXPECT_NE(plan(), formerPlan);
}

TEST_F(PlaybookTest, TheLastGamePlanCannotBeDeleted)
{
    EXPECT_EQ(call("DELETE", "/strategy/group", "groupId=1"), Value("strategy.lastGroup"));
    const Value lead = call("POST", "/strategy/group", R"(group={"groupId":0,"name":"Lead"})")["groupId"];
    call("POST", "/strategy/group/enable", "enabled=true&groupId=" + lead.toText());
    const auto enabled = [](const Value& groups) {
        return std::ranges::count_if(groups.items(), [](const Value& group) { return group["enabled"].flag(); });
    };
    // Switching one plan on switches the other off, so that exactly one is in use.
    EXPECT_EQ(enabled(plans()["groups"]), 1);
    call("DELETE", "/strategy/group", "groupId=1");
    EXPECT_EQ(plans()["groups"].size(), 1);
    // The plays of a deleted plan go with it, and the new plan has none yet.
    EXPECT_EQ(plans()["strategies"].size(), 0);
}

TEST_F(PlaybookTest, LimitsTheNumberOfPlans)
{
    const auto add = [this] { return call("POST", "/strategy/group", R"(group={"groupId":0,"name":"One more"})"); };
    add();
    const auto id = team()["teamId"].toText();
    // Fills the club up in the store, which spares some two hundred requests. The first plan, the
    // added one and those from 3 to 199 make 199, so one more is taken as the 200th and the next
    // is refused.
    Value club = host.store().load("club", id);
    for (int groupId = 3; groupId < 200; ++groupId)
        club.at("plans").at("groups").push({ { "groupId", groupId }, { "name", "One more" } });
    host.store().save("club", id, club);
    EXPECT_TRUE(add().isRecord());
    EXPECT_EQ(add(), "strategy.tooMany");
    // The limit is for new plans only. A plan that exists can still be changed.
    EXPECT_TRUE(call("POST", "/strategy/group", R"(group={"groupId":5,"name":"Renamed"})").isRecord());
}

// A match uses the plan that is made for the moment, and only those plays that are switched on.
TEST_F(PlaybookTest, AMatchFollowsThePlans)
{
    for (const auto* strategyId : { "-1", "-2" })
        call("POST", "/strategy/enable", std::string("enabled=false&strategyId=") + strategyId);
    // The third attack is the only one left on in the usual plan, and its new name makes it
    // recognizable in the comments.
    Value usual = plans()["strategies"][2];
    usual.set("name", "Sweep");
    save(usual);
    const Value plan
        = call("POST", "/strategy/group", R"(group={"groupId":0,"name":"Late","data":{"quarter":4}})")["groupId"];
    Value late = plans()["strategies"][1];
    // A copy with the id 0 becomes a new play in the late plan. It has to be switched on, as the
    // play that it is copied from was switched off above.
    late.set("strategyId", 0);
    late.set("groupId", plan);
    late.set("name", "Bomb");
    late.set("enabled", true);
    save(late);

    // A friendly match can have a plan of its own, too.
    for (const std::string data : { R"({"quarter":4})", R"({"match":2})" }) {
        // Sends the same plan with other data, so the second round replaces the condition of the
        // first.
        call("POST", "/strategy/group",
            R"(group={"name":"Special","groupId":)" + plan.toText() + R"(,"data":)" + data + "}");
        const Value match = call("POST", "/matches", "teamId=7");
        pass(1h);
        const Value phases = call("GET", "/matches/replay", "matchId=" + match["matchId"].toText())["phases"];
        int called = 0;
        for (const Value& phase : phases.items())
            for (const Value& comment : phase["comments"].items())
                if (comment["type"] == Value("strategy")) {
                    ++called;
                    // With the condition on the quarter, a play in period 3 must be "Sweep" and
                    // one in period 4 "Bomb". With the condition on the match it is "Bomb"
                    // throughout.
                    const bool isSpecial = phase["period"] == Value(4) || data.find("match") != std::string::npos;
                    EXPECT_EQ(comment["name"], Value(isSpecial ? "Bomb" : "Sweep")) << data;
                }
        // Without any such comment the loop would have compared nothing.
        EXPECT_GT(called, 8);
    }
}
