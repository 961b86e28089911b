#include "ClubTest.h"

#include <algorithm>

namespace {

struct WarTest : ClubTest {
    void SetUp() override
    {
        host.world = "city";
        ClubTest::SetUp();
    }
    std::string own() { return team()["teamId"].toText(); }
    Value war() { return call("GET", "/guilds/war"); }
    Value attack(const Value& opponent)
    {
        return call("POST", "/guilds/war/match", "teamId=" + opponent["teamId"].toText());
    }
    static bool fights(const Value& side, const Value& teamId)
    {
        return std::ranges::any_of(side.items(), [&](const Value& each) { return each["teamId"] == teamId; });
    }
    // How many more attacks the first side has won.
    static int lead(const Value& fought)
    {
        int lead = 0;
        for (const Value& match : fought["matches"].items())
            if (match["dom"]["score"].number() > match["ext"]["score"].number())
                lead += fights(fought["teams"], match["dom"]["teamId"]) ? 1 : -1;
        return lead;
    }
};

}

TEST_F(WarTest, IsFoughtByGuildsThatNobodyLeads)
{
    EXPECT_EQ(war(), "guild.noGuild");
    call("POST", "/guilds/join",
        "guildId=" + call("GET", "/guilds/recommended", "limit=1")["list"][0]["guildId"].toText());
    const Value prepared = war();
    ASSERT_EQ(prepared["state"], "preparation");
    EXPECT_EQ(prepared["teams"].size(), 20);
    EXPECT_EQ(prepared["opponentTeams"].size(), 20);
    EXPECT_TRUE(fights(prepared["teams"], team()["teamId"]));
    EXPECT_TRUE(team()["guild"]["loadWar"].flag());
    EXPECT_EQ(attack(prepared["opponentTeams"][0]), "guild.war.closed");
    EXPECT_EQ(call("POST", "/guilds/war"), "guild.noRight");

    pass(11min);
    EXPECT_EQ(war()["state"], "war");
    const Value letters = call("GET", "/messages")["list"];
    EXPECT_EQ(std::ranges::count_if(
                  letters.items(), [](const Value& each) { return each["type"].text().starts_with("guild.war."); }),
        2);
    EXPECT_EQ(attack(prepared["teams"][5]), "guild.war.notFighting");
    const Value match = attack(prepared["opponentTeams"][0]);
    EXPECT_EQ(match["type"], Value(4));
    EXPECT_EQ(match["dom"]["teamId"].toText(), own());
    attack(prepared["opponentTeams"][1]);
    EXPECT_EQ(attack(prepared["opponentTeams"][2]), "guild.war.noAttackLeft");

    pass(24h - 3min);
    const Value fought = war();
    EXPECT_GT(fought["matches"].size(), 20);
    const auto points = [this] { return team()["recruiterPoints"].number(); };
    const double before = points();
    pass(1min);
    const double scouted = points() - before;
    pass(1min);
    EXPECT_EQ(war()["state"], Value(nullptr));
    EXPECT_EQ(war()["guild"]["warWins"].number(), fought["guild"]["warWins"].number() + (lead(fought) > 0));
    const double share = lead(fought) > 0 ? 1 : lead(fought) < 0 ? 0 : host.rules().data("guildWarDrawRate");
    EXPECT_NEAR(points() - before - 2 * scouted, share * host.rules().value("guild", 20), 2);

    pass(24h);
    EXPECT_EQ(war()["state"], "preparation");
}

// Also who comes back when his guild fights again.
TEST_F(WarTest, PaysEverybodyWhoFought)
{
    // One that has room for both.
    const Value guilds = call("GET", "/guilds/recommended", "limit=100")["list"];
    const Value guild = guilds[guilds.size() - 1]["guildId"];
    const Value away = team()["teamId"];
    call("POST", "/guilds/join", "guildId=" + guild.toText());
    sid = std::string(call("POST", "/connect", "deviceId=other")["sid"].text());
    call("POST", "/guilds/join", "guildId=" + guild.toText());
    const auto fought = [&] { return host.store().load("war", host.store().load("warOf", guild.toText()).toText()); };
    team(); // the guild begins a war
    const Value first = fought();
    ASSERT_TRUE(std::ranges::count(first["teams"].items(), away)) << writeJson(first);
    pass(24h * 2 + 11min);
    team();
    EXPECT_NE(fought()["warId"], first["warId"]);
    const Value rewarded = host.store().load("war", first["warId"].toText())["rewarded"];
    EXPECT_EQ(std::ranges::count(rewarded.items(), away), 1);
}

TEST_F(WarTest, IsDeclaredByWhoLeadsAGuildThatIsLargeEnough)
{
    call("PUT", "/guilds", "name=Bears");
    EXPECT_EQ(call("POST", "/guilds/war"), "guild.war.lackTeams");
    for (int teamId = 5000; teamId < 5021; ++teamId)
        call("POST", "/guilds/invite", "teamId=" + std::to_string(teamId));
    EXPECT_EQ(call("POST", "/guilds/war")["state"], "wait");
    EXPECT_EQ(call("POST", "/guilds/war"), "guild.war.running");

    pass(3min);
    const Value prepared = war();
    EXPECT_EQ(prepared["state"], "preparation");
    std::string spare;
    const Value guild = call("GET", "/guilds");
    for (const Value& member : guild["teams"].items())
        if (!fights(prepared["teams"], member["teamId"]))
            spare = member["teamId"].toText();
    const auto swap = [&](const std::string& teamId) {
        return call("POST", "/guilds/war/swap", "teamId1=" + own() + "&teamId2=" + teamId);
    };
    EXPECT_EQ(swap("4000"), "guild.notMember");
    EXPECT_EQ(swap(spare), Value(nullptr));
    EXPECT_FALSE(fights(war()["teams"], team()["teamId"]));
    pass(10min);
    EXPECT_EQ(swap(spare), "guild.war.closed");
    EXPECT_EQ(attack(prepared["opponentTeams"][0]), "guild.war.notFighting");
}
