/*
 * Plays through guild, chat, records, achievements and lists of the game against a host that the
 * tests can reach directly. A test starts the game, usually through start() or join(), calls a
 * controller, and waits with settled() for the promise it gets back. Where the answer matters in
 * detail, a server::Call put in with host.add() replies in place of the world's own data. Handlers
 * often hold their data by reference, so a test can change the next answer without adding a new
 * call. Several tests compare object references, because the controllers are expected to update
 * known objects rather than put new ones beside them.
 */
#include "GroundsTest.h"
#include "Worlds.h"
#include "core/Err.h"
#include "game/achievement/CAchievement.h"
#include "game/cup/CHCup.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/inbox/CMessage.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/match/Match.h"
#include "game/ranking/CRecords.h"
#include "game/war/CWar.h"
#include "server/host/Call.h"
#include "services/gamecenter/GameCenterAPI.h"

#include <algorithm>

namespace {

struct GuildTest : GroundsTest {
    // The world is set in the constructor, so it is in place before a test calls start().
    GuildTest() { host.world = played("city"); }
    CGuild& guilds() { return *main().cguild; }
    // Starts the game itself, so a test that uses it doesn't call start() as well. It takes the
    // front of the recommended guilds and therefore needs a world that recommends at least one.
    Ref<Guild> join()
    {
        start();
        return settled(guilds().joinGuild(settled(guilds().loadRecommended()).front()));
    }
};

}

TEST_F(GuildTest, JoinsAndLeaves)
{
    start();
    const auto listed = settled(guilds().loadRecommended()).front();
    // Being listed doesn't put a guild into the cache. Joining does, as the check after it shows.
    EXPECT_FALSE(guilds().hasCacheItem(listed->guildId));
    const auto joined = settled(guilds().joinGuild(listed));
    // The answer to joining has to go into the object that the list gave out, or whoever holds the
    // listed guild would keep a stale one.
    EXPECT_EQ(joined, listed);
    EXPECT_TRUE(joined->own && guilds().hasCacheItem(joined->guildId));
    EXPECT_EQ(team().guild, joined);
    EXPECT_EQ(std::ssize(joined->teams), joined->nbTeams);
    // Pairs are compared by title first and by spectators second, both descending: title 2 with
    // 100 spectators comes before title 1 with 900.
    EXPECT_TRUE(std::ranges::is_sorted(joined->teams, std::greater(),
        [](const auto& member) { return std::pair(member->guildTitle, member->team()->spectators()); }));

    // Fills the chat first, so that finding it empty after leaving means something.
    settled(main().cchat->loadMessages());
    EXPECT_FALSE(main().cchat->room.messages.empty());
    guilds().leaveGuild();
    // The result of leaveGuild() isn't awaited. The second gives the request time to be answered.
    program.loop.advance(1s);
    EXPECT_FALSE(team().guild || joined->own || team().guildTitle);
    EXPECT_TRUE(main().cchat->room.messages.empty());
}

TEST_F(GuildTest, ReloadsAGuildWhoseListOfMembersIsIncomplete)
{
    const auto guild = join();
    const int id = guild->guildId, members = guild->nbTeams;
    // One member stays in the list while nbTeams keeps the full number. That mismatch is the sign
    // of an incomplete guild.
    guild->teams.resize(1);
    settled(guilds().loadRanking());
    // Asserted, since the comparison below is worthless if the ranking has changed the number of
    // members.
    ASSERT_EQ(guild->nbTeams, members);
    // An answer from the cache as it stands would bring a single member, so getGuild() has to
    // notice the gap and load the guild again.
    EXPECT_EQ(std::ssize(settled(guilds().getGuild(id))->teams), members);
}

// A friend's page offers to invite him again.
TEST_F(GuildTest, WhoeverHasLeftIsKnownToHaveNoGuild)
{
    const auto guild = join();
    // The front member must be another club than the player's own, or the two expectations at the
    // end would contradict each other.
    const auto left = guild->teams.front()->team(), own = main().team;
    // The same guild arrives with the player's club as its sole member. Clubs that were in the old
    // list and are missing from the new one must lose their link to the guild, while the own club
    // keeps it.
    guilds().handleGuild(Value::record(
        { { "guildId", guild->guildId }, { "teams", Value { Value::record({ { "teamId", own->teamId } }) } } }));
    EXPECT_FALSE(left->guild);
    EXPECT_EQ(own->guild, guild);
}

TEST_F(GuildTest, RevertsWhatTheServerRefuses)
{
    const auto guild = join();
    const auto founder = guild->teams.front();
    // The promise is kept instead of settled, to look at the state in between. The exclusion shows
    // at once, before the loop has run, and the server's refusal then has to restore both the
    // guild and the founder's title.
    const auto excluded = guilds().saveGuildRights(founder, CGuild::EXCLUDED);
    EXPECT_FALSE(founder->team()->guild);
    program.loop.advance(1s);
    EXPECT_TRUE(excluded.rejected());
    EXPECT_EQ(founder->team()->guild, guild);
    EXPECT_TRUE(founder->isCreator());
    // Comparing the whole list also proves that the refusal is told once.
    EXPECT_EQ(main().errors, std::vector<std::string> { "guild.noRight" });
}

TEST_F(GuildTest, NoGuildIsFoundedWithARefusedName)
{
    start();
    // The word is given in small letters and the name has a capital, so the check has to ignore
    // case.
    main().obscenity.addWords({ "darn" });
    const auto founded = guilds().createGuild("The Darn Owls");
    program.loop.advance(1s);
    EXPECT_TRUE(founded.rejected());
    EXPECT_FALSE(team().guild);
    // Here the message is the translated text, whereas a refusal by the server is listed by its
    // code, as in the test before.
    EXPECT_EQ(main().errors, std::vector { main().lang.t("error.obscenity") });
}

// Other members may exclude the player from his first guild while he plays.
TEST_F(GuildTest, TheChatStartsAnewInAnotherGuild)
{
    join();
    auto& chat = *main().cchat;
    // NAN equals no number, so the checks below can't pass unless the handler has run.
    double from = NAN;
    // Notes the "d" of the request and answers with 7 and the same line each time. The first load
    // leaves one line and the value 7. The second sends that 7 back and adds a line, which makes
    // two even though both have the id 27.
    const server::Call call { "GET", "/chats", [&](server::Session&, const Value& params) {
                                 from = params["d"].toNumber();
                                 const Value line { { "id", 27 }, { "n", "Owls" }, { "m", "Hello" }, { "t", 0 } };
                                 return Value { { "d", 7 }, { "list", Value::list({ line }) } };
                             } };
    host.add({ &call, 1 });
    settled(chat.loadMessages());
    EXPECT_EQ(settled(chat.loadMessages()).size(), 2u);
    EXPECT_EQ(from, 7);
    // Puts the club into another guild on the client alone, without telling the chat. The chat has
    // to find out by itself.
    team().guild = make<Guild>();
    team().guild->guildId = 5;
    // With the new guild the old lines and the remembered 7 must be gone: the request starts from
    // 0 again, and one line is left instead of three.
    EXPECT_EQ(settled(chat.getMessages()).size(), 1u);
    EXPECT_EQ(from, 0);
}

// Other managers write the lines of the chat, and a server may pass them on unchecked.
TEST_F(GuildTest, ALineOfTheChatChangesNothingInTheGame)
{
    join();
    auto& chat = *main().cchat;
    std::string written;
    // The handler reads the text through a reference, so the loop below changes the answer by
    // assigning to it.
    const server::Call calls[] { { "GET", "/chats", [&](server::Session&, const Value&) {
                                      Value list = Value::list();
                                      list.push({ { "id", 27 }, { "n", "Owls" }, { "type", ChatMessage::TYPE_MATCH },
                                          { "m", written }, { "t", 0 } });
                                      return Value { { "d", 1 }, { "list", list } };
                                  } } };
    host.add(calls);
    const int premium = team().premium();
    const auto name = team().name();
    // The match in the line names the player's own club. If it were merged into the known club
    // with that id, it would overwrite the club's name and premium.
    const std::string self = R"("teamId":)" + std::to_string(team().teamId);
    const auto side = [&](const std::string& more) { return "{" + self + R"(,"name":"Mice","score":3)" + more + "}"; };
    // The first text is a whole match with harmful values for the own club. The others are a match
    // with sides of the wrong type, broken JSON and a plain null, none of which may become a
    // match.
    const std::pair<std::string, bool> lines[] {
        { R"({"matchId":7,"dom":)" + side(R"(,"premium":1,"money":1,"players":[{"playerId":1}])") + R"(,"ext":)"
                + side("") + "}",
            true },
        { R"({"dom":7,"ext":[]})", false },
        { R"([[[)", false },
        { "null", false },
    };
    for (const auto& [text, isMatch] : lines) {
        written = text;
        // Lines of earlier turns stay in the chat, so the one just loaded is at the back.
        const auto line = settled(chat.loadMessages()).back();
        // Unreadable text costs the line its match, but the line itself still has to arrive.
        EXPECT_EQ(bool(line->match), isMatch) << text;
        if (isMatch)
            EXPECT_EQ(line->match->dom->name(), "Mice");
    }
    EXPECT_EQ(team().premium(), premium);
    EXPECT_EQ(team().name(), name);
}

TEST_F(GuildTest, ShowsHealsWithWhoGivesThem)
{
    join();
    auto& chat = *main().cchat;
    const int former = team().heals();
    // Sets the count of unread lines to 3. Asking for heals also brings lines, yet it must not
    // count as reading them.
    chat.handleNewMessages(3);
    const auto lines = settled(chat.askHeals());
    EXPECT_EQ(team().newChatMessages, 3) << "the manager hasn't opened the chat";
    const auto request = lines.back();
    EXPECT_EQ(request->heals(), 0);
    // A second request is refused while the first is still open.
    EXPECT_TRUE(chat.askHeals().rejected());
    // Gives other members time to contribute. The gifts reach the client with the next load, which
    // also clears the count of unread lines.
    program.loop.advance(10min);
    const auto later = settled(chat.loadMessages());
    EXPECT_EQ(team().newChatMessages, 0);
    EXPECT_GE(request->heals(), 3);
    // What the request shows as given has to be the amount that the club has gained.
    EXPECT_EQ(team().heals(), former + request->heals());
    // The request is still the object from before, updated in place. A copy would have left the
    // checks above at 0.
    EXPECT_TRUE(std::ranges::count(later, request));
}

// The answer to a request for heals brings all lines of the chat, before the manager has opened it.
TEST_F(GuildTest, WhoeverHasOpenedTheChatHasReadIt)
{
    join();
    settled(main().cchat->askHeals());
    // Asks the server for its own count by polling, since a count kept on the client could be
    // right while the server still takes the lines for unread.
    const auto countUnread = [this] { return settled(main().cserver->polling())["chats"].number(); };
    EXPECT_GT(countUnread(), 0);
    // The lines are already here, but opening the chat still has to let the server know, or the
    // next poll would report them as unread again.
    settled(main().cchat->getMessages());
    EXPECT_EQ(countUnread(), 0);
}

// A server may leave out an empty text.
TEST_F(GuildTest, ARequestForHealsNeedsNoText)
{
    join();
    Value list = Value::list();
    // The line has neither "m" nor "t". It must still become a request that one can contribute to.
    list.push({ { "id", 27 }, { "n", "Owls" }, { "type", ChatMessage::TYPE_HEALS } });
    const server::Call call { "GET", "/chats",
        [&](server::Session&, const Value&) { return Value { { "d", 1 }, { "list", list } }; } };
    host.add({ &call, 1 });
    const auto lines = settled(main().cchat->loadMessages());
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_TRUE(lines.front()->canContribute());
}

TEST_F(GuildTest, GroupsRecordsOfTournamentsByPlace)
{
    start();
    Value list = Value::list();
    // Seven tournaments are to shrink to three records. The two places 2, for instance, become one
    // record with the multiplier 2.
    for (const int position : { 1, 2, 2, 3, 4, 4, 6 })
        list.push(Value::record({ { "type", "tournament" }, { "position", position } }));
    for (const int level : { 3, 8 })
        list.push(Value::record({ { "type", "league" }, { "level", level }, { "position", 2 } }));
    const server::Call call { "GET", "/records",
        [&](server::Session&, const Value&) { return Value::record({ { "list", list } }); } };
    host.add({ &call, 1 });
    const auto records = settled(main().crecords->getRecords());
    // One row of numbers checks both grouping and order: the level where a record has one,
    // otherwise the multiplier. The expected 0 is a record with neither. The leagues come last,
    // level 8 before level 3, though they were sent the other way round.
    std::vector<unsigned> counts;
    for (const auto& record : records)
        counts.push_back(record->level ? unsigned(record->level) : record->multiplier);
    EXPECT_EQ(counts, (std::vector<unsigned> { 1, 2, 0, 8, 3 }));

    // After a season, whose end a letter tells, the new place shows at once.
    list.push(Value::record({ { "type", "league" }, { "level", 9 }, { "position", 1 } }));
    // The handler already answers with the new league, but the records are kept from the first
    // call, so there are still 5.
    EXPECT_EQ(settled(main().crecords->getRecords()).size(), 5u);
    // One unread letter more than before makes the kept records outdated, and the next call loads
    // 6.
    main().cmessage->handleNbUnreadMessages(team().nbUnreadMessages + 1);
    EXPECT_EQ(settled(main().crecords->getRecords()).size(), 6u);
    // The new place also shows if the manager reads the letter before the game has heard of it.
    for (const std::size_t count : { 7, 8 }) {
        // Adds a copy of the last league. Leagues aren't grouped, so the size grows by one each
        // turn, from 6 to 7 and then 8, provided that loading the letters has dropped the kept
        // records.
        list.push(list[list.size() - 1]);
        settled(main().cmessage->loadMessages());
        EXPECT_EQ(settled(main().crecords->getRecords()).size(), count);
    }
}

TEST_F(GuildTest, ClaimsRewards)
{
    start();
    auto& goals = *main().cachievements;
    const auto first = settled(goals.getAchievements()).front();
    // The rest of the test needs an achievement whose reward is still to be claimed.
    ASSERT_TRUE(first->waitingReward());
    const int waiting = team().newAchievements;
    EXPECT_GT(waiting, 0);
    // Reckoned before the claim, because the same object moves on to step 2 and may then show
    // another reward.
    const double premium = team().premium() + first->premium;
    settled(goals.completeAchievement(first));
    EXPECT_EQ(team().premium(), premium);
    EXPECT_EQ(first->step, 2);
}

// An achievement that the game service doesn't know must not keep back the others.
TEST_F(GuildTest, TellsTheGameServiceOfAllStepsThatAreDone)
{
    // Stands in for the game service. It counts as connected, and it notes the ids that it is told
    // to unlock.
    struct Games : GameCenterAPI {
        bool isConnected() const override { return true; }
        Promise<> submitScore(const std::string&, int) override { return resolvedWith(); }
        Promise<> unlockAchievement(const std::string& id) override
        {
            // Noted before the refusal, so the string also shows the id that is rejected and what
            // was tried after it.
            unlocked += id + " ";
            return id == "juggling_1" ? rejectedWith(Err::GAMECENTER_ACHIEVEMENT_UNKNOWN) : resolvedWith();
        }
        std::string unlocked;
    };
    start();
    const auto games = make<Games>();
    main().external().gamecenter = games;
    Value list = Value::list();
    // The step is the one still being worked on, so step 2 means that step 1 is done, and step 3
    // that 1 and 2 are. With "complete" the current step counts too, which gives three ids for
    // "goals".
    list.push({ { "type", "juggling" }, { "step", 2 } });
    list.push({ { "type", "wins" }, { "step", 3 } });
    // Its last reward may have been claimed before the manager signed in to the service.
    list.push({ { "type", "goals" }, { "step", 3 }, { "complete", true } });
    const server::Call call { "GET", "/achievements",
        [&](server::Session&, const Value&) { return Value::record({ { "list", list } }); } };
    host.add({ &call, 1 });
    settled(main().cachievements->getAchievements());
    EXPECT_EQ(games->unlocked, "juggling_1 wins_1 wins_2 goals_1 goals_2 goals_3 ");
}

TEST_F(GuildTest, LeavesOutWhatAServerSendsEmpty)
{
    start();
    // The null comes first, so a loader that stops at it would miss the item behind it.
    const auto with = [](const Value& item) { return Value::list({ nullptr, item }); };
    // A list with a null in it, which is not the same as an empty list: it has a size of 1 until
    // the null is left out.
    const Value none = Value::list({ nullptr }), club { { "teamId", 27 } }, guild { { "guildId", 5 } };
    const std::pair<const char*, Value> replies[] {
        { "/messages", { { "list", with({ { "type", "league.up" } }) } } },
        { "/guilds", { { "guildId", 5 }, { "teams", with(club) } } },
        { "/guilds/war",
            { { "guild", guild }, { "teams", with(club) }, { "opponentTeams", none }, { "matches", none } } },
        { "/hcup", { { "leagues", with({ { "teams", none }, { "matchs", none } }) }, { "cup", none } } },
        { "/auctions",
            { { "list", Value::list({ nullptr, { { "value", 3 } }, { { "player", { { "playerId", 7 } } } } }) } } },
        { "/gears", { { "list", none }, { "gears", with({ { "type", "gloves" } }) } } },
    };
    for (const auto& [path, reply] : replies) {
        // The reply is captured by value, because the handlers are called after this loop has
        // ended.
        const server::Call call { "GET", path, [reply](server::Session&, const Value&) { return reply; } };
        host.add({ &call, 1 });
    }
    EXPECT_EQ(settled(main().cmessage->loadMessages()).size(), 1u);
    EXPECT_EQ(settled(guilds().loadGuild(5))->teams.size(), 1u);
    EXPECT_EQ(settled(main().cwar->loadWar())->teams.size(), 1u);
    const auto cup = settled(main().chcup->loadHCup());
    EXPECT_EQ(cup->leagues.size(), 1u);
    EXPECT_TRUE(cup->matches.empty());
    EXPECT_EQ(settled(main().cauction->loadAuctions()).size(), 1u);
    // The offers and the club's own gear come in one answer. The null offer vanishes, while the
    // gloves go to the club.
    EXPECT_TRUE(settled(main().cgears->loadGears()).empty());
    EXPECT_EQ(team().gears.size(), 1u);
}
