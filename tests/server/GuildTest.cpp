/*
 * Plays several clubs through the calls for guilds, chats, messages and achievements, and checks
 * who may join, lead, give and receive. A call yields either the answer's record or the code of a
 * refusal as text, so tests compare its result directly with a code such as "guild.full". The
 * current sid decides which club acts: play() switches to another one, and some tests put an
 * earlier sid back by hand. Time moves only where a test passes it, which is what brings new
 * titles, heals, answers to letters and the replacement of absent founders.
 */
#include "ClubTest.h"
#include "Worlds.h"

#include <algorithm>

namespace {

struct GuildTest : ClubTest {
    // Asks for a recommendation each time, so a test that needs the same guild for several clubs
    // keeps the first answer.
    Value open() { return call("GET", "/guilds/recommended", "limit=1")["list"][0]; }
    // Returns the guild as it is after joining, or the code of the refusal.
    Value enter(const Value& guild) { return call("POST", "/guilds/join", "guildId=" + guild["guildId"].toText()); }
    // Returns the chat's news about members, with their titles.
    std::vector<std::string> events()
    {
        // Lines without a type and those about heals are skipped. A line of type "right" with 3 in
        // "m" becomes "right 3".
        std::vector<std::string> events;
        // The answer is a named variable of the loop, because items() of a temporary would be gone
        // before the first line is read.
        for (const Value chat = call("GET", "/chats", "d=0"); const Value& line : chat["list"].items())
            if (const std::string type(line["type"].text()); !type.empty() && type != "heals")
                events.push_back(type + " " + std::string(line["m"].text()));
        return events;
    }
    // Reads the inbox, and returns the last letter from a member of the guild.
    Value lastLetter()
    {
        // Later letters overwrite earlier ones. Without any letter of this type the result stays
        // an empty Value.
        Value last;
        for (const Value inbox = call("GET", "/messages"); const Value& letter : inbox["list"].items())
            if (letter["type"] == Value("message"))
                last = letter;
        return last;
    }
    // The world is chosen before the base class sets up, so that its set-up already takes place in
    // that world.
    void SetUp() override
    {
        host.world = played("city");
        ClubTest::SetUp();
    }
};

}

TEST_F(GuildTest, AdmitsOnlyClubsThatMeetItsConditions)
{
    const Value ranking = call("GET", "/guilds/ranking", "limit=100")["list"];
    ASSERT_EQ(ranking.size(), 40);
    // Collects what private guilds answer. Finding "guild.private" in it afterwards also proves
    // that the ranking held at least one such guild.
    std::set<std::string> refusals;
    for (const Value& guild : ranking.items()) {
        EXPECT_GE(guild["nbTeams"].number(), 20);
        // The views point into the guild fetched below, so they may be used only while that answer
        // lives, here until the end of the round.
        std::set<std::string_view> names;
        const Value found = call("GET", "/guilds", "guildId=" + guild["guildId"].toText());
        for (const Value& club : found["teams"].items())
            EXPECT_TRUE(names.insert(club["name"].text()).second) << guild["name"].text();
        // The order of the cases matters: a private guild may be full as well, so only a public
        // one is expected to answer "guild.full", and only one with a free place
        // "guild.lackPoints".
        if (!guild["isPublic"].flag())
            refusals.insert(std::string(enter(guild).text()));
        else if (guild["nbTeams"] == guild["maxTeams"])
            EXPECT_EQ(enter(guild), "guild.full");
        else if (guild["pointsRequired"].number() > team()["spectators"].number())
            EXPECT_EQ(enter(guild), "guild.lackPoints");
    }
    EXPECT_EQ(team()["guild"], Value(nullptr));
    EXPECT_TRUE(refusals.contains("guild.private"));

    const Value joined = enter(open());
    EXPECT_EQ(joined["teams"].size(), joined["nbTeams"].number());
    EXPECT_EQ(team()["guild"]["guildId"], joined["guildId"]);
    EXPECT_EQ(enter(open()), "guild.hasGuild");
    // A newcomer has title 0 and after 11 minutes title 1, and neither lets him change the guild.
    EXPECT_EQ(call("POST", "/guilds", "name=Mine"), "guild.noRight");
    EXPECT_EQ(team()["guildTitle"], Value(0));
    pass(11min);
    EXPECT_EQ(team()["guildTitle"], Value(1));
    EXPECT_EQ(call("POST", "/guilds", "name=Mine"), "guild.noRight");
    call("POST", "/guilds/leave");
    EXPECT_EQ(call("GET", "/guilds"), "guild.noGuild");
}

TEST_F(GuildTest, FriendsAreThoseOfTheNetworkThenTheGuild)
{
    const Value me = team();
    const std::string mine = sid;
    play("other");
    const Value other = team();
    // Links the other club to the network's account f1, by which the first club finds it below.
    EXPECT_EQ(call("POST", "/linkService", "service=facebook&login=f1")["ok"], Value(true));

    sid = mine;
    const auto friends = [this] { return call("GET", "/teams/friends")["list"]; };
    EXPECT_EQ(friends().size(), 0);
    const Value guild = enter(open());
    // A guild of 20 clubs gives 19 friends.
    EXPECT_EQ(friends().size(), guild["teams"].size() - 1) << "without himself";
    // Connects again, now with two friends from the network. Only f1 has a club, so a guild of 20
    // gives 19 + 1 = 20 friends, with f1's club in front.
    sid = call("POST", "/connect", "deviceId=mine&friends=f1,f2")["sid"].text();
    const Value all = friends();
    EXPECT_EQ(all.size(), guild["teams"].size());
    EXPECT_EQ(all[0]["teamId"], other["teamId"]);
    EXPECT_EQ(all[0]["facebookId"], Value("f1"));
    EXPECT_GT(all[0]["ranking"].number(), 0);
}

TEST_F(GuildTest, IsFoundedForMoneyAndLedByItsFounder)
{
    set("money", 500000);
    EXPECT_EQ(call("PUT", "/guilds", "name=Bears"), "lackMoney");
    set("money", 1500000);
    // A refused founding costs nothing, as the unchanged money shows.
    EXPECT_EQ(call("PUT", "/guilds", "name=Golden Alliance"), "guild.nameTaken");
    EXPECT_EQ(money(), 1500000);
    // Spaces around the name are cut off, and founding takes 1500000 - 500000 = 1000000.
    const Value guild = call("PUT", "/guilds", "name= Bears ");
    EXPECT_EQ(guild["name"], "Bears");
    EXPECT_EQ(money(), 500000);
    // Title 3 is the founder's, the highest that these tests meet.
    EXPECT_EQ(team()["guildTitle"], Value(3));
    set("money", 1500000);
    EXPECT_EQ(call("PUT", "/guilds", "name=Wolves"), "guild.hasGuild");

    EXPECT_EQ(call("POST", "/guilds/invite", "teamId=27"), "guild.invitedHasGuild");
    call("POST", "/guilds/invite", "teamId=5000");
    EXPECT_EQ(call("GET", "/guilds")["teams"].size(), 2);
    // A right of -1 excludes the member, so the count falls from 2 to 1 and a second attempt finds
    // no member.
    EXPECT_EQ(call("POST", "/guilds/rights", "teamId=5000&right=-1")["nbTeams"], Value(1));
    EXPECT_EQ(call("POST", "/guilds/rights", "teamId=5000&right=-1"), "guild.notMember");

    // Saving under the same name costs no gems; only the changed name below takes the renamePrice.
    const double gems = team()["premium"].number();
    call("POST", "/guilds", "name=Bears&description=Hi&isPublic=false&pointsRequired=2000");
    EXPECT_EQ(team()["premium"].number(), gems);
    // The form has no description this time, and the stored "Hi" becomes empty rather than
    // staying.
    EXPECT_EQ(call("POST", "/guilds", "name=Wolves")["description"], "");
    EXPECT_EQ(team()["premium"].number(), gems - guild["renamePrice"].number());
    call("POST", "/guilds/leave");
    // The only member has left, so a search for the name finds no guild, although it is written
    // without the capital.
    EXPECT_EQ(call("GET", "/guilds/ranking", "name=wolves")["list"].size(), 0);
}

TEST_F(GuildTest, MembersSendHealsToWhoeverAsksInTheChat)
{
    EXPECT_EQ(call("GET", "/chats"), "guild.noGuild");
    enter(open());
    const Value first = call("GET", "/chats", "d=0");
    EXPECT_EQ(first["list"][first["list"].size() - 1]["type"], "join");
    EXPECT_GT(first["list"].size(), 3);

    const double heals = team()["heals"].number();
    // Starts reading at the position that the first answer gave in "d", so just the request itself
    // comes back as a new line.
    const Value asked = call("POST", "/chats", "type=heals&d=" + first["d"].toText());
    EXPECT_EQ(asked["list"].size(), 1);
    pass(10min);
    // Asks twice, because polling must report unread lines without marking them as read.
    for (int times = 0; times < 2; ++times)
        EXPECT_GT(call("GET", "/polling")["chats"].number(), 0);
    EXPECT_EQ(call("POST", "/chats", "type=heals"), "guild.healsTooSoon");
    // Read before the chat is fetched again, which shows that the heals arrive without a look into
    // the chat.
    const double received = team()["heals"].number();
    const Value given = call("GET", "/chats", "d=" + asked["d"].toText());
    int helpers = 0;
    // A line counts if it is of type "heals" and names this club in "m". The bool adds 1 or 0.
    for (const Value& line : given["list"].items())
        helpers += line["type"] == "heals" && line["m"] == team()["teamId"].toText();
    EXPECT_GE(helpers, 3);
    EXPECT_EQ(received, heals + helpers);
    // Reading the same lines again from the start must not pay their heals a second time.
    call("GET", "/chats", "d=0");
    EXPECT_EQ(team()["heals"].number(), heals + helpers);
}

// A manager can ask for heals without opening the chat.
TEST_F(GuildTest, ARequestForHealsReadsNoLines)
{
    enter(open());
    const auto countUnread = [&] { return call("GET", "/polling")["chats"].number(); };
    const double unread = countUnread();
    EXPECT_GT(unread, 0);
    // Even with d=0, which would return the whole chat, the request leaves the number of unread
    // lines as it was. Only the GET below brings it to 0.
    call("POST", "/chats", "type=heals&d=0");
    EXPECT_EQ(countUnread(), unread);
    call("GET", "/chats", "d=0");
    EXPECT_EQ(countUnread(), 0);
}

// When the last manager leaves, the guild is gone, and its name is free.
TEST_F(GuildTest, IsLedByManagersAsLongAsOneIsThere)
{
    const Value guild = call("PUT", "/guilds", "name=Bears");
    // Club 5000 is a rival that no test plays. It counts as a member, but doesn't keep the guild
    // alive when the last manager leaves.
    call("POST", "/guilds/invite", "teamId=5000");
    play("friend");
    enter(guild);
    play("mine");
    call("POST", "/guilds/leave");
    play("friend");
    EXPECT_EQ(team()["guildTitle"], Value(3));
    EXPECT_EQ(call("POST", "/guilds", "name=Bears&isPublic=true")["nbTeams"], Value(2));
    pass(11min);
    // Founding writes no line. The two who join come first, then the founder leaves with title 3,
    // the friend takes title 3 over, and after 11 minutes club 5000 gets title 1.
    EXPECT_EQ(events(), (std::vector<std::string> { "join 0", "join 0", "leave 3", "right 3", "right 1" }));
    call("POST", "/guilds/leave");
    EXPECT_EQ(call("GET", "/guilds", "guildId=" + guild["guildId"].toText()), "guild.notFound");
    EXPECT_EQ(call("PUT", "/guilds", "name=Bears")["nbTeams"], Value(1));
}

TEST_F(GuildTest, AFounderWhoStaysAwayIsReplaced)
{
    const Value guild = call("PUT", "/guilds", "name=Bears");
    play("friend");
    enter(guild);
    // The days add up: after 20 the founder still leads and the friend has title 1, after 20 + 15
    // = 35 the friend has title 3.
    for (const auto& [away, title] : { std::pair(20, 1), std::pair(15, 3) }) {
        pass(24h * away);
        EXPECT_EQ(team()["guildTitle"], Value(title));
    }
    play("mine");
    // The founder comes back with title 2 and doesn't get the lead again.
    EXPECT_EQ(team()["guildTitle"], Value(2));
}

TEST_F(GuildTest, AFounderWhoStaysAwayIsReplacedInAGuildOfAnOlderServer)
{
    const Value guild = call("PUT", "/guilds", "name=Bears");
    play("friend");
    enter(guild);
    const auto id = guild["guildId"].toText();
    // Takes "seenTime" out of both members' records, the founder's and the friend's, as in a guild
    // that was stored without it.
    Value stored = host.store().load("guild", id);
    for (const int member : { 0, 1 })
        stored.at("members").at(member).remove("seenTime");
    host.store().save("guild", id, stored);
    // A missing time must not count as a long absence, or the founder would lose his place at this
    // first look. He loses it only after another 31 days.
    EXPECT_EQ(team()["guildTitle"], Value(0));
    pass(24h * 31);
    EXPECT_EQ(team()["guildTitle"], Value(3));
}

// The answer may get lost, and then he plays on, so he stays a member.
TEST_F(GuildTest, AFounderWhoStartsOverIsReplaced)
{
    const Value guild = call("PUT", "/guilds", "name=Bears");
    play("friend");
    enter(guild);
    // Puts the friend's session aside, so that the founder can unlink his device under a session
    // of his own and both can be used afterwards.
    const auto friendSid = std::exchange(sid, "");
    play("mine");
    call("POST", "/unlinkService", "service=device&deviceId=mine");
    const auto mine = std::exchange(sid, friendSid);
    EXPECT_EQ(team()["guildTitle"], Value(3));
    // The founder's old session still works after the unlinking, and shows him as a member with
    // title 2.
    sid = mine;
    EXPECT_EQ(team()["guildTitle"], Value(2));
}

TEST_F(GuildTest, NewsInItsChatHaveTheTitleOfTheMember)
{
    const Value guild = call("PUT", "/guilds", "name=Bears");
    const auto setRight = [&](const Value& teamId, int right) {
        return call("POST", "/guilds/rights", "teamId=" + teamId.toText() + "&right=" + std::to_string(right));
    };
    const Value founder = team()["teamId"];
    call("POST", "/guilds/invite", "teamId=5000");
    play("friend");
    enter(guild);
    const Value mate = team()["teamId"];
    play("mine");
    setRight(mate, 2);
    play("friend");
    // With title 2 the friend can neither exclude the founder, nor lower his own title, nor raise
    // club 5000 to 3.
    for (const auto& [teamId, right] : { std::pair(founder, -1), { mate, 1 }, { Value(5000), 3 } })
        EXPECT_EQ(setRight(teamId, right), "guild.noRight") << right;
    play("mine");
    pass(11min);
    setRight(mate, -1);
    // The friend leaves with the title 2 that he held. "right 1" belongs to club 5000, which has
    // been a member for 11 minutes.
    EXPECT_EQ(events(), (std::vector<std::string> { "join 0", "join 0", "right 2", "right 1", "leave 2" }));
    play("friend");
    const Value letters = call("GET", "/messages")["list"];
    EXPECT_EQ(letters[letters.size() - 1]["type"], "guild.excluded");
    EXPECT_EQ(letters[letters.size() - 1]["data"]["name"], "Bears");
}

TEST_F(GuildTest, AGuildThatNobodyLeadsKeepsAPlaceFree)
{
    const Value guild = open();
    // Five clubs enter one after the other, and after each the guild still has fewer than 30
    // members, so the next one finds a place.
    for (int club = 0; club < 5; ++club) {
        play("friend" + std::to_string(club));
        const Value joined = enter(guild);
        ASSERT_LT(joined["nbTeams"].number(), 30) << club;
        EXPECT_EQ(team()["guild"]["guildId"], guild["guildId"]);
    }
}

TEST_F(GuildTest, SendsNoHealToAMemberWhoHasLeft)
{
    const Value guild = call("PUT", "/guilds", "name=Bears");
    play("friend");
    enter(guild);
    call("POST", "/chats", "type=heals");
    const auto mate = team()["teamId"].toText();
    // The message of a "heals" line holds the id of the club that shall get the heal.
    const auto give = [&] { return call("POST", "/chats", "type=heals&message=" + mate); };
    play("mine");
    const double heals = team()["heals"].number();
    give();
    EXPECT_EQ(team()["heals"], Value(heals - 1));
    play("friend");
    // Reads the stored club instead of calling team(), since the gift may be added by that look.
    // The 1 is the heal on its way.
    const double received = host.store().load("club", mate)["heals"].number() + 1;
    // The friend leaves after the gift was sent, and must still receive it.
    call("POST", "/guilds/leave");
    EXPECT_EQ(team()["heals"], Value(received));
    play("mine");
    EXPECT_EQ(give(), "guild.notMember");
    // The refused gift costs the giver nothing, so he is short of one heal and not of two.
    EXPECT_EQ(team()["heals"], Value(heals - 1));
}

TEST_F(GuildTest, HealsArriveAfterTheirChatLinesAreGone)
{
    const Value guild = open();
    enter(guild);
    call("POST", "/chats", "type=heals&d=0");
    const double heals = team()["heals"].number();
    // Keeps the first club's session and goes on as another club, which enters the same guild and
    // fills its chat.
    const auto own = std::exchange(sid, std::string(call("POST", "/connect", "deviceId=other")["sid"].text()));
    enter(guild);
    pass(10min);
    // Writes so many lines that those with the heals drop out of the chat before the first club
    // looks.
    for (int line = 0; line < 250; ++line)
        call("POST", "/chats", "message=Hello&d=9999");
    sid = own;
    call("GET", "/chats", "d=0");
    const double given = team()["heals"].number() - heals;
    EXPECT_GE(given, 3);
    // A second look must not add the heals again.
    call("GET", "/chats", "d=0");
    EXPECT_EQ(team()["heals"].number(), heals + given);
}

TEST_F(GuildTest, AnswersLetters)
{
    const Value guild = enter(open());
    const auto mate = guild["teams"][0]["teamId"].toText();
    call("GET", "/messages"); // the guild goes to war
    call("POST", "/messages", "message=Hello&teamIds=9999," + mate); // one of them has left
    // One addressee who is a member is enough for the letter above to be sent; with none it is
    // refused.
    EXPECT_EQ(call("POST", "/messages", "message=Hello&teamIds=9999"), "guild.notMember");
    // The answer takes its time: there is none at once, and one after 2 minutes.
    EXPECT_EQ(call("GET", "/polling")["messages"], Value(0));
    pass(2min);
    EXPECT_EQ(call("GET", "/polling")["messages"], Value(1));
    // Fetching the inbox marks the letter as read only for the next time. This first answer still
    // shows it as unread.
    const Value letter = lastLetter();
    EXPECT_EQ(letter["data"]["teamId"].toText(), mate);
    EXPECT_FALSE(letter["read"].flag());
    EXPECT_EQ(call("GET", "/polling")["messages"], Value(0));
    EXPECT_TRUE(lastLetter()["read"].flag());
}

TEST_F(GuildTest, TwoClubsAnswerALetterToAllOfThem)
{
    const Value guild = enter(open());
    call("GET", "/messages"); // the guild goes to war
    std::string all;
    // Each id gets a comma in front, so the list can follow the 9999 directly. The club's own id
    // is among them.
    for (const Value& club : guild["teams"].items())
        all += "," + club["teamId"].toText();
    call("POST", "/messages", "message=Hello&teamIds=9999" + all);
    pass(2min);
    EXPECT_EQ(call("GET", "/polling")["messages"], Value(2)) << "from two of them, and none from himself";
    const Value inbox = call("GET", "/messages")["list"];
    // items() gives a view into inbox, which therefore has to be a named variable.
    const auto answers = inbox.items().last(2);
    EXPECT_NE(answers[0]["data"]["message"], answers[1]["data"]["message"]);
}

TEST_F(GuildTest, NoLetterFillsTheInbox)
{
    enter(open());
    const auto received = [&](std::string written) {
        // Encodes line breaks for the form. The inserted text holds no line break itself, so
        // searching on from the same place finds the next one.
        for (auto at = written.find('\n'); at != written.npos; at = written.find('\n', at))
            written.replace(at, 1, "%0A");
        // Writes to the club itself, so its own inbox shows what has become of the text.
        call("POST", "/messages", "message=" + written + "&teamIds=" + team()["teamId"].toText());
        return std::string(lastLetter()["data"]["message"].text());
    };
    // A blank line between paragraphs stays, and the break at the end goes. Below, the break at
    // the start goes as well, and 900 in a row become 2.
    EXPECT_EQ(received("Hello\n\nWe play on:\n- Monday\n"), "Hello\n\nWe play on:\n- Monday");
    EXPECT_EQ(received("\nHello" + std::string(900, '\n') + "you"), "Hello\n\nyou");
    std::string column;
    // Here no two breaks follow each other, so only a limit on the number of lines can bring 300
    // breaks below 40.
    for (int line = 0; line < 300; ++line)
        column += "a\n";
    EXPECT_LT(std::ranges::count(received(column), '\n'), 40);
}

TEST_F(GuildTest, NobodySendsAMessageThatShowsNothing)
{
    enter(open());
    const auto own = team()["teamId"];
    // The second text is a zero-width space, which takes up no room on the screen and isn't an
    // ordinary blank.
    for (const std::string nothing : { " \n ", "\u200b" }) {
        EXPECT_EQ(
            call("POST", "/messages", writeForm({ { "message", nothing }, { "teamIds", own } })), "message.empty");
        EXPECT_EQ(call("POST", "/chats", writeForm({ { "message", nothing } })), "message.empty");
    }
}

TEST_F(GuildTest, RewardsEachStepOnce)
{
    // Returns a copy, since the list it comes from ends with the loop. An unknown type gives an
    // empty Value.
    const auto feat = [&](std::string_view type) {
        for (const Value all = call("GET", "/achievements"); const Value& each : all["list"].items())
            if (each["type"].text() == type)
                return each;
        return Value();
    };
    const double gems = team()["premium"].number();
    EXPECT_EQ(call("POST", "/achievements", "type=tournament"), "achievements.notReached");
    double paid = 0;
    for (int step = 1; step <= 3; ++step) {
        // Reads the reward before claiming it, because afterwards the achievement shows its next
        // step. The answer's "premium" is the club's whole stock, hence the running sum.
        paid += feat("stadium")["premium"].number();
        EXPECT_EQ(call("POST", "/achievements", "type=stadium")["premium"].number(), gems + paid);
    }
    EXPECT_TRUE(feat("stadium")["complete"].flag());
    EXPECT_EQ(call("POST", "/achievements", "type=stadium"), "achievements.notReached");

    // After years, the game still shows the goal as reached.
    set("feats", { { "productions", 0x1p32 } });
    // 2 to the power of 32 is one more than 32 bits can hold and would wrap round to 0, below the
    // goal. The value sent must still reach the goal after that conversion.
    const Value productions = feat("productions");
    EXPECT_GE(runtime::toUint(productions["value"].number()), productions["max"].number());
}
