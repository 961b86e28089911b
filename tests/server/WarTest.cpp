/*
 * Takes guild wars from the declaration to the reward through the calls of single managers, and
 * reads the store where a test needs the saved record. A declared war waits for up to three
 * minutes, is prepared for ten, and is fought for 24 hours, so the spans given to pass() end
 * shortly before or after such a change. A refused call answers with a text such as
 * "guild.war.closed". Calls are made for whoever played last, so the order of play() and the calls
 * after it matters. AlliesTest adds two managers with full guilds, which can meet each other.
 */
#include "ClubTest.h"
#include "Worlds.h"
#include "core/JSONUtils.h"
#include "server/club/Club.h"
#include "server/club/NewClub.h"

#include <algorithm>

namespace {

struct WarTest : ClubTest {
    void SetUp() override
    {
        host.world = played("city");
        ClubTest::SetUp();
    }
    // This is the club of whoever plays now, so the result changes with play().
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
    // Returns how many more attacks the first side has won than the second.
    static int lead(const Value& fought)
    {
        // Only attacks that were won count, for the attacker's side. Drawn and lost ones change
        // nothing: three wins of the first side and one of the second give 2. As "teams" is the
        // side of the guild that asks, so is the sign.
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
    // Nobody has declared this war. The first look after joining finds it already in preparation.
    const Value prepared = war();
    ASSERT_EQ(prepared["state"], "preparation");
    EXPECT_EQ(prepared["teams"].size(), 20);
    EXPECT_EQ(prepared["opponentTeams"].size(), 20);
    EXPECT_TRUE(fights(prepared["teams"], team()["teamId"]));
    EXPECT_TRUE(team()["guild"]["loadWar"].flag());
    // In preparation the opponents can be seen but not attacked, and a plain member can't declare
    // a war.
    EXPECT_EQ(attack(prepared["opponentTeams"][0]), "guild.war.closed");
    EXPECT_EQ(call("POST", "/guilds/war"), "guild.noRight");

    pass(11min);
    EXPECT_EQ(war()["state"], "war");
    const Value letters = call("GET", "/messages")["list"];
    // One letter came with the preparation and one with the start.
    EXPECT_EQ(std::ranges::count_if(
                  letters.items(), [](const Value& each) { return each["type"].text().starts_with("guild.war."); }),
        2);
    // A club of his own side is no opponent, though it takes part in the war.
    EXPECT_EQ(attack(prepared["teams"][5]), "guild.war.notFighting");
    const Value match = attack(prepared["opponentTeams"][0]);
    EXPECT_EQ(match["type"], Value(4));
    EXPECT_EQ(match["dom"]["teamId"].toText(), own());
    attack(prepared["opponentTeams"][1]);
    // Each club has two attacks, and the refused one on his own side hasn't used up any.
    EXPECT_EQ(attack(prepared["opponentTeams"][2]), "guild.war.noAttackLeft");

    // With the 11 minutes above, this is 24 hours and 8 minutes after the preparation began, two
    // minutes before the end.
    pass(24h - 3min);
    const Value fought = war();
    EXPECT_GT(fought["matches"].size(), 20);
    const auto points = [this] { return team()["recruiterPoints"].number(); };
    const double before = points();
    pass(1min);
    // What one minute of scouting brings is measured while the war still runs. It is taken off
    // twice below, for this minute and for the next one, in which the reward comes.
    const double scouted = points() - before;
    pass(1min);
    EXPECT_EQ(war()["state"], Value(nullptr));
    const int ahead = lead(fought);
    const auto* const result = ahead > 0 ? "guild.war.won" : ahead < 0 ? "guild.war.lost" : "guild.war.drawn";
    const Value told = war()["last"];
    EXPECT_EQ(told["type"], result);
    EXPECT_EQ(told["data"]["name"], fought["opponentGuild"]["name"]);
    // The letter names two scores, and their difference must be the lead that was counted from the
    // matches.
    EXPECT_EQ(told["data"]["score"].number() - told["data"]["score2"].number(), ahead);
    const Value inbox = call("GET", "/messages")["list"];
    EXPECT_EQ(std::ranges::count(inbox.items(), told["data"], [](const Value& each) { return each["data"]; }), 1);
    EXPECT_EQ(war()["guild"]["warWins"].number(), fought["guild"]["warWins"].number() + (lead(fought) > 0));
    // The winner gets the full reward, the loser nothing, and a draw the rate from the rules.
    const double share = lead(fought) > 0 ? 1 : lead(fought) < 0 ? 0 : host.rules().data("guildWarDrawRate");
    EXPECT_NEAR(points() - before - 2 * scouted, share * host.rules().value("guild", 20), 2);
    EXPECT_NEAR(told["data"]["recruiterPoints"].number(), share * host.rules().value("guild", 20), 2);

    // The guild fights against several others before it meets one of them again.
    std::set<double> opponents { fought["opponentGuild"]["guildId"].number() };
    // insert() tells whether the guild is new, so together with the first war five different
    // opponents are needed. Each round goes a day ahead, into a war that has begun without a call,
    // and then past its end.
    for (int wars = 2; wars <= 5; ++wars) {
        pass(24h);
        const Value next = war();
        EXPECT_EQ(next["state"], "war") << "who looks in once a day can fight at once";
        EXPECT_TRUE(opponents.insert(next["opponentGuild"]["guildId"].number()).second);
        pass(24h + 11min);
    }
}

// Most new clubs join a small guild. It meets several others by turns, none twice in a row, and none that is twice as
// large, even while the other small guilds fight all the time, too.
TEST_F(WarTest, ASmallGuildMeetsNoneThatIsFarLarger)
{
    const Value guilds = call("GET", "/guilds/recommended", "limit=100")["list"];
    const auto fansOf = [](const Value& guild) { return guild["spectators"].number(); };
    std::vector<Value> bySize(guilds.items().begin(), guilds.items().end());
    std::ranges::sort(bySize, {}, fansOf);
    const std::string managers[] { "mine", "second", "third", "fourth", "fifth" };
    // The guilds are sorted from small to large, and each manager joins the next one, so the five
    // smallest have one manager each.
    for (auto guild = bySize.begin(); const auto& manager : managers) {
        play(manager);
        call("POST", "/guilds/join", "guildId=" + (*guild++)["guildId"].toText());
    }
    std::set<std::pair<std::string, double>> met;
    std::map<std::string, double> last;
    for (int wars = 0; wars < 8; ++wars) {
        for (const auto& manager : managers) {
            play(manager);
            const Value fought = war();
            // Only the opponent's size has a limit. A guild with 100 fans may meet one with 199
            // but not one with 200.
            EXPECT_LT(fansOf(fought["opponentGuild"]), 2 * fansOf(fought["guild"])) << manager << wars;
            const double opponent = fought["opponentGuild"]["guildId"].number();
            // exchange() stores the new opponent and returns the one before. In the first war that
            // is 0, as the map creates the entry.
            EXPECT_NE(std::exchange(last[manager], opponent), opponent) << manager << wars;
            met.emplace(manager, opponent);
        }
        pass(48h + 11min);
    }
    // The set holds each pair of manager and opponent once, so five managers need 15 pairs, three
    // opponents each on average, out of eight wars.
    EXPECT_GE(met.size(), 3 * std::size(managers));
}

// A manager who comes back when his guild fights again is paid, too.
TEST_F(WarTest, PaysEverybodyWhoFought)
{
    // This guild has room for both clubs.
    const Value guilds = call("GET", "/guilds/recommended", "limit=100")["list"];
    const Value guild = guilds[guilds.size() - 1]["guildId"];
    // The id is kept before another manager plays, since this club makes no more calls after
    // joining.
    const Value away = team()["teamId"];
    call("POST", "/guilds/join", "guildId=" + guild.toText());
    play("other");
    call("POST", "/guilds/join", "guildId=" + guild.toText());
    // Reads the war from the store, where warOf leads from the guild to its latest war. Unlike the
    // method of the same name, it makes no call that could move the war on.
    const auto war = [&] { return host.store().load("war", host.store().load("warOf", guild.toText()).toText()); };
    team(); // the guild begins a war
    const Value first = war();
    ASSERT_TRUE(std::ranges::count(first["teams"].items(), away)) << writeJson(first);
    // Loads the club as it was saved, without a call in its manager's name.
    const auto club = [&] { return core::JSONUtils::fromJSON(make<Club>(), host.store().load("club", away.toText())); };
    const auto before = club();
    pass(24h + 11min);
    team();
    const Value counted = war();
    ASSERT_TRUE(counted["counted"].flag());
    // The scouting goes by the hour, and 24 hours and 11 minutes have passed. What is left of the
    // gain must be the reward.
    const double lead = counted["lead"].number(), scouted = before->total(host.rules(), "auctions") * (24 + 11 / 60.0);
    const double share = lead > 0 ? 1 : lead < 0 ? 0 : host.rules().data("guildWarDrawRate");
    EXPECT_NEAR(
        club()->recruiterPoints - before->recruiterPoints - scouted, share * before->total(host.rules(), "guild"), 2);
    pass(24h);
    team();
    // By now warOf leads to the next war, so the reward didn't depend on the manager being there
    // in between.
    EXPECT_NE(war()["warId"], first["warId"]);
}

TEST_F(WarTest, ALeaderDeclaresItOnceHisGuildIsLargeEnough)
{
    call("PUT", "/guilds", "name=Bears");
    // With its founder the guild has 19 clubs at the last check, before 5018 is invited, and 20
    // once that is done. In the end it has 22, so two are left over when 20 fight.
    for (int teamId = 5000; teamId < 5021; ++teamId) {
        if (teamId < 5019) // the guild has fewer than 20 clubs
            ASSERT_EQ(call("POST", "/guilds/war"), "guild.war.tooSmall");
        call("POST", "/guilds/invite", "teamId=" + std::to_string(teamId));
    }
    EXPECT_EQ(call("POST", "/guilds/war")["state"], "wait");
    EXPECT_EQ(call("POST", "/guilds/war"), "guild.war.running");

    pass(3min);
    const Value prepared = war();
    EXPECT_EQ(prepared["state"], "preparation");
    // Ends up as the last member who isn't among the fighters.
    std::string spare;
    const Value guild = call("GET", "/guilds");
    for (const Value& member : guild["teams"].items())
        if (!fights(prepared["teams"], member["teamId"]))
            spare = member["teamId"].toText();
    const auto swap = [&](const std::string& teamId) {
        return call("POST", "/guilds/war/swap", "teamId1=" + own() + "&teamId2=" + teamId);
    };
    // The substitute must belong to the guild. A swap that works answers with null, and the
    // founder then has no place in the war.
    EXPECT_EQ(swap("4000"), "guild.notMember");
    EXPECT_EQ(swap(spare), Value(nullptr));
    EXPECT_FALSE(fights(war()["teams"], team()["teamId"]));
    // Together with the three minutes above, the preparation is over, so the sides are fixed. The
    // founder, who was replaced, can't attack either.
    pass(10min);
    EXPECT_EQ(swap(spare), "guild.war.closed");
    EXPECT_EQ(attack(prepared["opponentTeams"][0]), "guild.war.notFighting");
}

// One of two friends has filled his guild with some of the best clubs, and the other one with beginners.
TEST_F(WarTest, FriendsDontFightEachOtherWhenOneGuildIsFarLarger)
{
    // Both guilds get clubs with the same numbers but of very different levels, and both wait for
    // a war at the same time.
    for (const auto& [manager, level] : { std::pair("mine", server::OTHERS_LEVELS), std::pair("friend", 1) }) {
        play(manager);
        call("PUT", "/guilds", std::string("name=") + manager);
        for (int club = 300; club < 321; ++club)
            call("POST", "/guilds/invite", "teamId=" + std::to_string(server::clubOfLevel(level, club)));
        EXPECT_EQ(call("POST", "/guilds/war")["state"], "wait");
    }
    pass(3min);
    // The second friend played last, so this is his opponent. Guilds of equal strength would have
    // met, as the test of two allies below shows.
    EXPECT_NE(war()["opponentGuild"]["name"], "mine");
}

// Two managers found guilds and fill them up.
struct AlliesTest : WarTest {
    const std::string managers[2] { "mine", "friend" };
    void SetUp() override
    {
        WarTest::SetUp();
        // The number runs on from one guild to the next, so the first invites the clubs 5000 to
        // 5020 and the second 5021 to 5041. With its founder each has 22. "friend" plays last, so
        // a test that begins with declare() acts for him.
        for (int club = 5000; const auto& manager : managers) {
            play(manager);
            call("PUT", "/guilds", "name=" + manager);
            for (const int last = club + 21; club < last; ++club)
                call("POST", "/guilds/invite", "teamId=" + std::to_string(club));
        }
    }
    Value declare() { return call("POST", "/guilds/war"); }
    // Leaves the manager playing, so callers who want another one have to call play() again. He
    // must leave his old guild before he can join the one that the ranking finds under the name.
    Value join(const std::string& manager, const std::string& guild)
    {
        play(manager);
        call("POST", "/guilds/leave");
        const Value found = call("GET", "/guilds/ranking", "name=" + guild)["list"][0];
        return call("POST", "/guilds/join", "guildId=" + found["guildId"].toText());
    }
};

TEST_F(AlliesTest, FightEachOtherWhenBothWantAWar)
{
    // This is still "friend". A declaration binds only his own guild, so "mine" sees no war until
    // he declares one, too.
    declare();
    play("mine");
    pass(1min);
    EXPECT_EQ(war()["state"], Value(nullptr)) << "nobody has asked him";
    EXPECT_EQ(declare()["state"], "wait");
    // Two and a half minutes after the first declaration and 90 seconds after the second, both
    // must have been brought together.
    pass(90s);
    for (const auto& manager : managers) {
        play(manager);
        const Value prepared = war();
        EXPECT_EQ(prepared["state"], "preparation");
        EXPECT_NE(prepared["opponentGuild"]["name"].text(), manager);
        EXPECT_TRUE(prepared["opponentGuild"]["name"] == "mine" || prepared["opponentGuild"]["name"] == "friend");
        EXPECT_TRUE(fights(prepared["teams"], team()["teamId"]));
    }
}

TEST_F(AlliesTest, NamesAnOpponentThatIsNoMore)
{
    declare();
    play("mine");
    declare();
    pass(15min);
    // The founder of "mine" leaves while the war runs. The other side must still see the name,
    // both now and in the letter after the end.
    call("POST", "/guilds/leave");
    play("friend");
    const Value fought = war();
    EXPECT_EQ(fought["state"], "war");
    EXPECT_EQ(fought["opponentGuild"]["name"], "mine");
    pass(25h);
    EXPECT_EQ(war()["last"]["data"]["name"], "mine");
}

TEST_F(AlliesTest, AttackTheSameClubOnlyOneAfterTheOther)
{
    join("third", "mine");
    play("mine");
    declare();
    // Three minutes of waiting and ten of preparation, so the war has just begun.
    pass(13min);
    const Value target = war()["opponentTeams"][0];
    EXPECT_EQ(attack(target)["type"], Value(4));
    play("third");
    // While the first match is played, the target is closed to the others. After 30 minutes the
    // match has ended.
    EXPECT_EQ(attack(target), "guild.war.attacked");
    pass(30min);
    const Value fought = war()["matches"][0];
    const bool isWon = fought["dom"]["score"].number() > fought["ext"]["score"].number();
    const Value again = attack(target);
    // If the target was beaten, it can't be attacked again, and the reply is a text. Otherwise the
    // third manager gets a match of type 4.
    EXPECT_EQ(isWon ? again : again["type"], isWon ? Value("guild.war.defeated") : Value(4));
}

TEST_F(AlliesTest, AMemberWhoLeavesFightsNoMore)
{
    join("third", "mine");
    const Value third = team()["teamId"];
    play("friend");
    declare();
    play("mine");
    declare();
    pass(3min);
    join("third", "friend");
    play("mine");
    const Value prepared = war();
    // Changing guilds doesn't take him off the list of the side he stood on.
    EXPECT_TRUE(fights(prepared["teams"], third));
    play("friend");
    const auto swap = [&](const std::string& place, const std::string& substitute) {
        return call("POST", "/guilds/war/swap", "teamId1=" + place + "&teamId2=" + substitute);
    };
    EXPECT_EQ(swap(own(), third.toText()), "guild.notMember") << "he stands on the other side";
    pass(10min);
    play("third");
    // He belongs to neither side now, so he is refused whichever club he picks.
    for (const auto* side : { "teams", "opponentTeams" })
        EXPECT_EQ(attack(war()[side][0]), "guild.war.notFighting");
    pass(25h);
    play("mine");
    // The call to team() comes first, so a member has looked in after the end before the war is
    // read from the store.
    const Value guildId = team()["guild"]["guildId"];
    const Value over = host.store().load("war", host.store().load("warOf", guildId.toText()).toText());
    EXPECT_TRUE(std::ranges::count(over["rewarded"].items(), team()["teamId"]));
    EXPECT_FALSE(std::ranges::count(over["rewarded"].items(), third));
    // Each side gets its own result.
    for (const auto& manager : managers) {
        play(manager);
        const Value club = team();
        // The stored lead is that of the guild listed under "teams", so for the other one the sign
        // is turned. A lead of 3 is a win for the first and -3 for the second.
        const bool isFirst = std::ranges::count(over["teams"].items(), club["teamId"]);
        const double lead = over["lead"].number() * (isFirst ? 1 : -1);
        EXPECT_EQ(club["guild"]["warWins"], Value(int(lead > 0))) << manager;
        // A draw is paid as well, so only the losing side gets nothing.
        EXPECT_EQ(over["paid"][club["teamId"].toText()].number() > 0, lead >= 0) << manager;
    }
}

TEST_F(AlliesTest, AClubWhoseManagerHasStartedOverLeavesTheWarToStrongerOnes)
{
    // The guild now has 23 clubs for 20 places, so somebody has to stay out.
    join("third", "mine");
    set("spectators", 0);
    call("POST", "/unlinkService", "service=device&deviceId=third");
    const Value third = team()["teamId"];
    play("mine");
    declare();
    pass(3min);
    EXPECT_FALSE(fights(war()["teams"], third));
}

TEST_F(AlliesTest, ASubstituteIsToldOfTheWarOnce)
{
    declare();
    pass(3min);
    const auto replaced = war()["teams"][1]["teamId"].toText();
    join("third", "friend");
    const auto third = team()["teamId"].toText();
    play("friend");
    // He is put in, taken out and put in again, so he ends among the fighters after two entries.
    for (const auto& [out, in] : { std::pair(replaced, third), std::pair(third, replaced), std::pair(replaced, third) })
        call("POST", "/guilds/war/swap", "teamId1=" + out + "&teamId2=" + in);
    play("third");
    pass(10min);
    std::vector<std::string> told;
    const Value letters = call("GET", "/messages")["list"];
    for (const Value& letter : letters.items())
        if (letter["type"].text().starts_with("guild.war"))
            told.push_back(letter["type"].toText());
    // Comparing the whole list shows that neither letter came twice and that the preparation
    // stands before the start.
    EXPECT_EQ(told, (std::vector<std::string> { "guild.war.preparation", "guild.war.start" }));
}

TEST_F(AlliesTest, AMemberWhoLeavesBeforeTheWarIsReplaced)
{
    join("third", "mine");
    const Value third = team()["teamId"];
    play("mine");
    declare();
    pass(3min);
    play("third");
    call("POST", "/guilds/leave");
    play("mine");
    std::string spare;
    // The members are read after he has left, so the spare one is surely still in the guild.
    const Value prepared = war(), guild = call("GET", "/guilds");
    for (const Value& member : guild["teams"].items())
        if (!fights(prepared["teams"], member["teamId"]))
            spare = member["teamId"].toText();
    // The place of a club that is gone can still be filled. Only the substitute has to be a
    // member.
    EXPECT_EQ(call("POST", "/guilds/war/swap", "teamId1=" + third.toText() + "&teamId2=" + spare), Value(nullptr));
    EXPECT_FALSE(fights(war()["teams"], third));
}
